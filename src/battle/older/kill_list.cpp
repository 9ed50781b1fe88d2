// Who brought down whom, and with what: the latest first.
#include "battle/scene_in_game.h"
#include "battle/units/unit_base.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "ui/ui_base.h"

namespace KVR7 {

// One row of the list. It keeps nothing of the kill itself: SetDmgInfo looks the names up anew
// whenever it is filled.
class UI_InList_ListItem : public UI_Base {
    BOUND(UILabel, lbl_Attack_Result_From, lbl_Attack_Result_To);
    BOUND(UITexture, txr_Attack_Result_Type);

public:
    // Both keys are dereferenced without a test, so the caller must have them set; DoMsg lets
    // through only hits that carry both.
    void SetDmgInfo(const _DmgInfo& kill) {
        auto name = [](const _MissionObjKey& key) { // only players have one
            auto* pUnit = key.bIsPilot() ? SceneMgr_InGame::GetUser(key.nObjKey) : nullptr;
            return pUnit ? pUnit->m_szUnitName() : "";
        };
        SetPlainText(lbl_Attack_Result_From, name(*kill.fromKey));
        SetPlainText(lbl_Attack_Result_To, name(*kill.toKey));
        // Equal keys mean that the unit brought itself down, and this goes before the weapon,
        // whatever position the hit names.
        SetTexture(txr_Attack_Result_Type,
                   *kill.fromKey == *kill.toKey ? "ui_kill_icon_suicide" : IconOf(kill.nWeaponEquipPos));
    }

private:
    // Related positions share an icon: the heavy cannon and its bullet, for instance, show the
    // cannon's. A weapon without a case here falls to the default.
    static const char* IconOf(ITEM_EQUIPPOS nWeapon) {
        using enum ITEM_EQUIPPOS;
        switch (nWeapon) {
        case WEAPON_GUN:
        case WEAPON_BACKGUN1:
        case WEAPON_BACKGUN2: return "ui_kill_icon_gun";
        case WEAPON_CANNON:
        case WEAPON_HEAVYCANNON:
        case WEAPON_HEAVYCANNON_BULLET: return "ui_kill_icon_cannon";
        case WEAPON_ROCKET: return "ui_kill_icon_rocket";
        case WEAPON_MISSILE: return "ui_kill_icon_missile";
        case WEAPON_AIRMINE: return "ui_kill_icon_airmine";
        case WEAPON_BOMB: return "ui_kill_icon_bomb";
        case WEAPON_TORPEDO: return "ui_kill_icon_torpedo";
        default: return "";
        }
    }
};

class UI_InList : public UI_Base {
    SUB_LIST(UI_InList_ListItem, m_lstItemz, "pref_InList_ListItem01..08");
    std::map<int64_t, int32_t> m_dicList; // by victim: the second of the battle in which it last fell
    std::vector<Ptr<_DmgInfo>> m_lstDmgInfoz;

    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Msg_MissionEnd>(pThePacket)) Hide();
        // One packet may carry several hits, and each is judged alone. A victim left below 1
        // health has fallen.
        if (auto* p = As<SM_K7_Req_Hit>(pThePacket))
            for (auto& pDamage : p->listDmgInfo)
                if (pDamage && pDamage->nNowHp < 1 && pDamage->fromKey && pDamage->toKey) AddKill(pDamage);
    }
    // Takes a kill once per victim and second. If a unit falls at 75, a further blow at 75 is
    // dropped, but its next fall at 90 is listed.
    void AddKill(const Ptr<_DmgInfo>& pKill) {
        auto& nLastSecond = m_dicList[pKill->toKey->nObjKey];
        if (SceneMgr_InGame::nMissionTick() <= nLastSecond) return; // several blows may hit it as it falls
        nLastSecond = SceneMgr_InGame::nMissionTick();
        m_lstDmgInfoz.insert(m_lstDmgInfoz.begin(), pKill);
        // One kill comes in at a time, so taking one off the end is enough: with eight rows, the
        // ninth kill pushes out the oldest.
        if (m_lstDmgInfoz.size() > m_lstItemz.size()) m_lstDmgInfoz.pop_back();
        m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        m_lstItemz.Fill(m_lstDmgInfoz, [](auto& row, auto& pKill) { row.SetDmgInfo(*pKill); });
    }
};

WINDOW(UI_InList_ListItem)
WINDOW(UI_InList)
}
