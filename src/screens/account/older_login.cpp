// How the older game let its players in: a typed id, a name, a side, and a list of servers. No scene loads these.
#include "app/k7dazi_mgr.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "login_form.h"
#include "records/account_messages.h"
#include "records/pilot.h"
#include "state/data.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "ui/common_popup.h"

namespace KVR7 {

// Signs the player in and offers a list of servers. UI_Login starts by calling its own login
// click, and the replies then lead on to the name step or close the form. UI_Title_Frame holds
// that form and shows itself after waiting on m_pCamp. UI_ServerName hands servers from _gValueMgr
// to its rows, and a row draws its server and connects to it when pressed.
class UI_Login : public UI_BaseLoginForm {
public:
    // Measured in bytes, not letters, so a letter that takes several bytes uses up more of the
    // limit.
    static bool CheckNickNameLength(std::string_view szTheNickName) { // with the blanks around it
        return _Preset::Util::Between(_Preset::Util::GetByteCount(szTheNickName), GlobalValue::nMinNickNameLen,
                                      GlobalValue::nMaxNickNameLen);
    }

private:
    Routine Initialize() override {
        co_await UI_Base::Initialize();
        co_await Seconds(1);
        SetStep(LoginStep::Login);
        OnClick_Btn_Login();
        Show();
        SetActive(trn_Login_Button, false);
        Bus().PostRefresh();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_Show_UI_Login>(pThePacket)) SetStep(LoginStep::Login);
        if (auto* p = As<SM_K7_Login>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            _MsgMgr::ReqEventList();
            // bMakePilot decides whether a name is still needed; if it is, the form stays open
            // until SM_K7_Req_NickNameCheck brings a success.
            if (K7DAziMgr::bMakePilot())
                SetStep(LoginStep::CheckNickName);
            else
                Hide();
        }
        if (auto* p = As<SM_K7_Req_NickNameCheck>(pThePacket)) {
            if (p->nErrCode == ERRCODE::SUCCESS) return Hide();
            // The login button comes back through the error popup's callback, so the player can
            // try again. The callback holds this, hence WhileAlive, as the form may be gone by
            // then.
            UI_Common_Popup::SetErrorPopup(p->nErrCode, {}, WhileAlive([this] { SetActive(btn_Login, true); }));
        }
    }
};
WINDOW(UI_Login)

class UI_Title_Frame : public UI_Base {
    SUB(UI_Login, m_pLogin);
    POPUPS(m_pCamp);

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        co_await WaitFor(m_pCamp.get());
        Show();
    }
};
WINDOW(UI_Title_Frame)

class UI_Server_Select_ListItem : public UI_Base {
    BOUND(UILabel, lbl_ServerName, lbl_ServerState, lbl_Server_Select_Create_ID, lbl_Server_Select_Create_Level);
    BOUND(UIButton, btn_Server_Select_ListItem);
    BOUND(UITexture, txr_ServerStats_Label);

public:
    Ptr<_ServerListInfo> m_pServerListInfo;

private:
    // Empty until the first press, which is therefore not held back even when the game clock is
    // still below 3.
    std::optional<double> m_fConnectGameServerTick;

    void InitSetting() override {
        SetButtonEvent(btn_Server_Select_ListItem, [this] {
            if (!m_pServerListInfo || !m_pServerListInfo->bIsUse()) return;
            // A press within 3 seconds of the last connect is dropped: after one at 10.0 the next
            // counts from 13.0. Dropped presses do not move the tick, and each row keeps its own.
            if (m_fConnectGameServerTick && Clock::GameTime() - *m_fConnectGameServerTick < 3) return;
            m_fConnectGameServerTick = Clock::GameTime();
            DebugEx::LogWarning("Log~~!! ConnectGameServer [{0}] [{1}]", m_pServerListInfo->szIP,
                                m_pServerListInfo->nPort);
            _MsgMgr::Connect(*m_pServerListInfo);
        });
    }
    void UpdateView_Main() override {
        if (!m_pServerListInfo) return;
        auto& server = *m_pServerListInfo;
        SetPlainText(lbl_ServerName, Data::ConvertServerKey2Name(server.szServerKey));
        SetLabelText(lbl_ServerState, server.nUserRatio);
        // myPCInfo may be null, and name and level are then left blank.
        SetPlainText(lbl_Server_Select_Create_ID, server.myPCInfo ? server.myPCInfo->szNickName : Text());
        SetLabelText(lbl_Server_Select_Create_Level, server.myPCInfo ? Format("{0}", server.myPCInfo->nLevel) : "");
        // Below 40 is New, 40 to 79 is Hot and 80 to 100 is Full. Above 100 the picture is left as
        // it was.
        if (const int32_t nLoad = server.nUserRatio; nLoad <= 100)
            SetTexture(txr_ServerStats_Label, Format("Icon_Sever_State_{0}", nLoad < 40   ? "New"
                                                                             : nLoad < 80 ? "Hot"
                                                                                          : "Full"));
    }
};
WINDOW(UI_Server_Select_ListItem)

class UI_ServerName : public UI_Base {
    BOUND(UILabel, lbl_Server_Recommand);
    SUB_LIST(UI_Server_Select_ListItem, m_lstServer_Select_Recommendz, "pref_Server_Select_ListItem00..01");
    SUB_LIST(UI_Server_Select_ListItem, m_lstServer_Select_Normalz, "pref_Server_Select_ListItem02..05");

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        Show();
        RefreshUI();
    }
    void UpdateView_Main() override {
        auto fill = [](auto& rows, auto& dicServerz) {
            std::vector<Ptr<_ServerListInfo>> servers;
            for (auto& [szKey, pServer] : dicServerz) servers.push_back(pServer);
            rows.Fill(servers, [](auto& row, auto& pServer) { row.m_pServerListInfo = pServer; });
        };
        auto& values = *_gValueMgr::Instance();
        // Worked out again from the normal servers at each redraw and stored before the fill, so
        // both lists come from the same state.
        values.m_dicServerListInfoRecommendz = Data::GetRecommendServerz(values.m_dicServerListInfoNormalz);
        fill(m_lstServer_Select_Recommendz, values.m_dicServerListInfoRecommendz);
        fill(m_lstServer_Select_Normalz, values.m_dicServerListInfoNormalz);
        SetTexts({{lbl_Server_Recommand, Say::SuggestedServer}});
    }
};
WINDOW(UI_ServerName)
}
