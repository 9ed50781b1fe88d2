/*
 * Registers component classes of the air combat by name, so that templates can carry them.
 */
#include "flight_scripts.h"
#include "engine/scene/registry.h"
#include "movement.h"
#include "projectiles.h"
#include "unit_npc_airplane.h"

namespace KVR7 {

// Templates refer to these strings: change one, and they must change too.
void AddFlightScripts(ComponentRegistry& registry) {
    registry.Add<Unit_Npc_Airplane>("Unit_Npc_Airplane");
    registry.Add<Move_Npc_Ship>("Move_Npc_Ship");
    registry.Add<Move_Npc_Vehicle>("Move_Npc_Vehicle");
    registry.Add<Rocket>("Rocket");
    registry.Add<Missile>("Missile");
    registry.Add<Effect_GroundDust>("Effect_GroundDust");
    registry.Add<BrokenAirplane>("BrokenAirplane");
}
}
