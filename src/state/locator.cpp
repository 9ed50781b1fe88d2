/*
 * Builds on the spot the messages that the game's logic expects as answers and hands them to
 * SendToLogic, so screens learn of changes to the player's data. The refreshes first let the
 * player's data check its equipment slots again, and do nothing without a player.
 */
#include "locator.h"
#include "chatting_data.h"
#include "core/result_codes.h"
#include "records/account_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "user_data.h"

namespace Link {

// The pointer is only lent: mydata keeps the ownership, so don't store it.
_PCInfo* _::mypcinfo() { return mydata ? mydata->pcinfo.get() : nullptr; }
int32_t _::nBattleStage() { return mydata ? mydata->nBattleStage() : 0; }

template <class T> static Ptr<T> Answer() {
    auto answer = Make<T>();
    // Some messages have no error code; for those this line is left out when compiling, so one
    // template serves both sorts.
    if constexpr (requires { answer->nErrCode; }) answer->nErrCode = ERRCODE::SUCCESS;
    return answer;
}

void RequestBase::SendLocalPilotRefresh() {
    if (!_::mydata) return;
    _::mydata->CheckEquipSlotUpgradeAble();
    auto answer = Answer<SM_K7_Msg_PilotRefresh>();
    answer->PCInfo = _::mydata->pcinfo;
    SendToLogic(answer);
}

void RequestBase::SendLocalItemRefresh(const ItemList& listTheItem) {
    if (!_::mydata) return;
    _::mydata->CheckEquipSlotUpgradeAble();
    auto answer = Answer<SM_K7_Msg_ItemRefresh>();
    answer->ItemList = Make<_List_ItemBase>(listTheItem);
    // Items waiting in the repo travel with this refresh. The exchange leaves the repo empty, so
    // they aren't sent again next time, and Distinct then removes repeats, such as an item both
    // waiting and passed in.
    for (auto& item : std::exchange(_::mydata->itemRefreshRepo, {})) answer->ItemList->Add(item);
    answer->ItemList->Distinct();
    SendToLogic(answer);
}
void RequestBase::SendLocalItemRefresh(const Ptr<_BaseItemInfo>& item) { SendLocalItemRefresh(ItemList{item}); }

void RequestBase::SendLocalPowerUp(int64_t nTheFrom, int64_t nTheTo) {
    auto answer = Answer<SM_VD_Msg_PowerUp>();
    answer->nFromPower = nTheFrom;
    answer->nToPower = nTheTo;
    SendToLogic(answer);
}

void RequestBase::SendLocalSimpleNoti(SIMPLENOTI nTheCode, const Text& szTheValue) {
    auto answer = Answer<SM_K7_Msg_SimpleNoti>();
    answer->nNotiCode = nTheCode;
    answer->szSubValue = szTheValue;
    SendToLogic(answer);
}

void RequestBase::SendLocalSystemOpenNoti(int32_t nTheStage) {
    auto answer = Answer<SM_VD_Msg_SytemOpenNoti>();
    answer->nBattleStage = nTheStage;
    SendToLogic(answer);
}

void RequestBase::SendLocalMercenaryOpen() { SendToLogic(Answer<SM_VD_Msg_MercenaryOpen>()); }

// Sends a message of its own for each notice, in the order of the list; an empty list sends
// nothing.
void RequestBase::SendLocalScrollNotice(const List<Text>& szTheNoticez) {
    for (auto& szNotice : szTheNoticez) {
        auto answer = Answer<SM_VD_Msg_ScrollNotice>();
        answer->szNotice = ChattingData::ConvertSystemChat(CHAT_TYPE::SYSTEM, szNotice);
        SendToLogic(answer);
    }
}
}
