// What the screens of guild and friends are made of.
#pragma once
#include "core/enums.h"
#include "records/older/guild.h"
#include "scenes/older/npc_standing.h"
#include "screens/older/common/flash.h"
#include "screens/older/common/lobby_screen.h"
#include "screens/older/common/text_field.h"
#include "ui/widgets/tabs.h"
#include <span>

namespace InfozLib {
struct GuildUpgrade;
}

namespace KVR7 {

// -- The player's own guild
int64_t OwnFleetIdx(); // -1: he is in none
inline bool IsRegistered() { return OwnFleetIdx() != -1; }
FLEET_MEMBERTYPE OwnMemberType();
void AskForOwnWing(); // if he is in one

// Keeps the record that an answer about the guild or its growth brings. False: it is another message, or a refusal.
bool TakeWing(const BasePacket*, Ptr<_FleetInfo>& pKept);
const GuildUpgrade* WingLevelRow(const Ptr<_FleetInfo>&, int32_t nLevelsAhead = 0); // null: none

std::string RankTag(FLEET_MEMBERTYPE); // "[Deputy]", for a label that reads no markup

// A message box with the text that is listed for this code.
void TellByCode(ERRCODE, std::initializer_list<std::pair<ERRCODE, int32_t>> texts, int32_t nOtherwiseIdx);

// A main screen with a guide at its left and a bar of tabs.
class UI_BaseSocialScreen : public UI_BaseLobbyScreen {
protected:
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
};

// The pages behind a bar of tabs, by their classes. Unlike the windows in a window they are not shown with their host:
// a page that appears asks the server.
class TabPages {
public:
    struct Tab {
        int32_t nLabelIdx;
        const char* szPage;
    };
    using Tabs = std::span<const Tab>;
    static std::vector<Wording> Labels(Tabs);
    static const char* PageOf(Tabs tabs, int32_t i) { return i >= 0 && i < std::ssize(tabs) ? tabs[i].szPage : ""; }

    Routine Load(Ref<Transform> pPlace, Tabs);    // those that are not there yet; waits until they are ready
    UI_Base* Find(std::string_view szPage) const; // null: not loaded
    void ShowOnly(std::string_view szPage);       // "": none

private:
    std::map<std::string, Ref<UI_Base>, std::less<>> m_pages;
};

// A window with a long list. Only a main screen can scroll one, so it asks the screen that it is in.
class UI_BaseWingList : public UI_Base {
public:
    virtual UI_ScrollViewSetupInfo Listing() const = 0;
    virtual void SetupListItem(UI_BaseItem&, int32_t nInfoOrderIdx) = 0; // one of its present entries

protected:
    static void AskForLayout() { Post<_Msg4Client_Make_ScrollView>(); }
    template <class Row> static UI_ScrollViewSetupInfo ListOf(const SubList<Row>& rows, const auto& entries) {
        return {{rows.begin(), rows.end()}, int32_t(std::size(entries))};
    }
};

// The guild's place, and where its points came from.
class UI_WingScores : public UI_Base {
    BOUND_LIST(UILabel, m_lstCaptionz, "lbl_Wing_Score0..4");
    BOUND_LIST(UILabel, m_lstValuez, "lbl_Wing_ScoreValue0..4");

public:
    void SetWing(const Ptr<_FleetInfo>&); // null: zeros
};

// Whether newcomers walk in or have to ask.
class UI_WingJoinType : public UI_Base {
    BOUND(Transform, trn_Created_CheckBox_JoinCheck00, trn_Created_CheckBox_JoinCheck01);
    BOUND(UILabel, lbl_Wing_Created_JoinType00, lbl_Wing_Created_JoinType01);
    BOUND(UIButton, btn_Created_JoinCheck00, btn_Created_JoinCheck01);

public:
    int32_t m_bIsAutoJoin = 1;
    void SetAutoJoin(int32_t nTheIsAutoJoin) {
        m_bIsAutoJoin = nTheIsAutoJoin;
        RefreshUI();
    }

private:
    void InitSetting() override;
    void UpdateView_Main() override;
};
}
