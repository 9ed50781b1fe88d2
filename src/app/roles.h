// What the running game asks of the rooms above this one. Each fills in its part before the game starts.
#pragma once
#include "engine/platform/sound.h"
#include "messages/windows.h"

namespace KVR7 {

struct Roles {
    std::function<SoundClipPtr(const std::string& szName)> GetSound; // null: there is none of that name

    std::function<bool()> IsWindowOpen;
    std::function<void(int32_t nTheTitleIdx, int32_t nTheTextIdx, Dele_VoidCallback apply, Dele_VoidCallback cancel)>
        ShowCommonPopup; // rows of "StringInfo"
    std::function<void(int32_t nTheTitleIdx, int32_t nTheTextIdx, ENUM_VACATION_TYPE, Dele_VoidCallback apply)>
        ShowDisconnectPopup;

    Dele_VoidCallback StartAdvertisements; // null: there are none

    // Stores are told when the hero has what was bought.
    std::function<void(const std::string& szOrderId)> ConfirmPurchase;
    std::function<void(const std::string& szReceipt)> ConsumeOneStorePurchase;
};
inline Roles roles;
}
