#include "type_hint.h"
#include "airplanes.h"
#include "animations.h"
#include "areas.h"
#include "core/record_tables.h"
#include "dungeons.h"
#include "events.h"
#include "guides.h"
#include "guild.h"
#include "items.h"
#include "missions.h"
#include "progress.h"
#include "pvp.h"
#include "quests.h"
#include "realm_war.h"
#include "rewards.h"
#include "settings.h"
#include "shop.h"
#include "skills.h"
#include "strings.h"

namespace InfozLib {

RECORD_TABLES(TypeHint, After_TypeHint, _InfozBinaryHeader);

}
