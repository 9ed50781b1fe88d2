/*
 * Answers five refusal codes of raising an item, three with a text and two with an offer in the
 * lobby; any other code, success included, passes without a word.
 */
#include "upgrade_refusals.h"
#include "core/result_codes.h"
#include "texts/gear.h"
#include "ui/common_popup.h"

namespace KVR7 {

void TellUpgradeRefusal(ERRCODE nCode) {
    using enum ERRCODE;
    if (nCode == ITEMUPGRADE_FAIL_MAXUPGRADE) UI_Common_Popup::Refuse(Say::PieceAtItsHighest);
    if (nCode == ITEMBUILDUP_FAIL_MAXBUILDUP) UI_Common_Popup::Refuse(Say::CantBeBuiltUpFurther);
    if (nCode == ITEMBUILDUP_FAIL_GHEM) UI_Common_Popup::Refuse(Say::NoGlimmerToRaisePiece);
    if (nCode == ITEMBUILDUP_FAIL_STABILIZERITEM) OfferInLobby(3);
    if (nCode == ITEMBUILDUP_FAIL_PROTECTITEM) OfferInLobby(4);
}
}
