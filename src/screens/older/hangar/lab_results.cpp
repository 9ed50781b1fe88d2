// What comes up when a try of the older weapon lab is answered: a short scene, and the outcome.
#include "app/messages/items.h"
#include "core/result_codes.h"
#include "engine/motion/animation.h"
#include "lab_panels.h"
#include "records/item_messages.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/growth.h"
#include "texts/town.h"
#include "ui/popup.h"

namespace KVR7 {

// Shows a thing of the selected item's kind, and plays two clips on it.
class UI_WeaponLab_Upgrade_RTT : public UI_Base {
    BOUND(Transform, trn_item_upgrade_Bomb, trn_item_upgrade_Engine, trn_item_upgrade_gun, trn_item_upgrade_Prop,
          trn_item_upgrade_Rocket);
    // One name serves for starting and stopping, so OnHide() ends the very routine that DoMsg()
    // restarted.
    static constexpr const char* kRoutine = "UI_WeaponLab_Upgrade_RTT";

    void InitSetting() override { SetModel(nullptr); }
    void SetModel(const ItemInfo* p) {
        // Each call sets all five models, which also turns off the one shown before. Armor borrows
        // the engine, cannons the gun, missiles the rocket, air mines and torpedoes the bomb.
        // Without an item, as at InitSetting(), the engine alone is on; an item with none of these
        // flags shows no model.
        SetActive(trn_item_upgrade_Engine, !p || p->bIsEngine || p->bIsArmor);
        SetActive(trn_item_upgrade_Prop, p && p->bIsPropeller);
        SetActive(trn_item_upgrade_gun, p && (p->bIsMachineGun || p->bIsCannon));
        SetActive(trn_item_upgrade_Rocket, p && (p->bIsRocket || p->bIsMissile));
        SetActive(trn_item_upgrade_Bomb, p && (p->bIsBomb || p->bIsAirMine || p->bIsTorpedo));
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) SetModel(ItemData(p->p_ItemInfo).infoItem);
        if (As<SM_K7_Req_ItemUpgrade>(pThePacket) && m_bIsReady) {
            Show();
            Restart(kRoutine, DoUpgrade());
        }
        if (As<_Msg4Client_UI_Popup_Item_Upgrade_Finish>(pThePacket)) Hide();
    }
    void OnHide() override {
        // Skip can come in the middle of a clip, so both the routine and the clip player are
        // stopped here. Were the routine left running, it would go on to the next clip and post a
        // finish for a scene that is already closed.
        StopRoutine(kRoutine);
        if (auto* pAnimation = Clips()) pAnimation->Stop();
    }

    ClipPlayer* Clips() const { // null: its template has none, and the scene is over at once
        const auto all = GetGameObject().GetInChildren<ClipPlayer>(true);
        return all.empty() ? nullptr : all[0];
    }
    Routine DoUpgrade() {
        static constexpr const char* kClips[] = {"Item_Upgrade_Ready", "Item_Upgrade_Active"};
        const Ref<ClipPlayer> pAnimation = Clips();
        for (auto* szClip : kClips) {
            // The second clip starts only after the first has ended, as each is waited for frame
            // by frame. The Ref is tested again after every wait, so a player that is gone by then
            // ends the loop.
            if (pAnimation) pAnimation->Play(szClip);
            while (pAnimation && pAnimation->IsPlaying()) co_await NextFrame();
        }
        Post<_Msg4Client_UI_Popup_Item_Upgrade_Finish>();
    }
};
WINDOW(UI_WeaponLab_Upgrade_RTT)

class UI_WeaponLab_Upgrade_Popup : public UI_BasePopup<UI_WeaponLab_Upgrade_Popup> {
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeE);
    SUB(UI_WeaponLab_Upgrade_RTT, m_pWeaponLab_Upgrade_RTT);

    void FrameWorkInit() override {
        SetTitle(Say::ForgeTitle);
        // Posts the message that DoUpgrade() posts at its natural end, instead of hiding this
        // popup directly: popup and scene each close on it, so skipping takes both down together.
        m_pFrameWork_Button_TypeE->Set(Say::Skip, [] { Post<_Msg4Client_UI_Popup_Item_Upgrade_Finish>(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Req_ItemUpgrade>(pThePacket)) Show();
        if (As<_Msg4Client_UI_Popup_Item_Upgrade_Finish>(pThePacket)) Hide();
    }
};
WINDOW(UI_WeaponLab_Upgrade_Popup)

class UI_WeaponLabResult_Popup : public UI_BasePopup<UI_WeaponLabResult_Popup> {
    BOUND(Transform, trn_UpGrade_Effect, trn_Upgrade_Fail_Effect, trn_Upgrade_Broken_Effect);
    BOUND(UILabel, lbl_WeaponLabResult_Description);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    Ptr<_ItemInfo> m_p_ItemInfo; // that was selected last
    bool m_bResult = false;

    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] { Hide(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) m_p_ItemInfo = p->p_ItemInfo;
        if (auto* p = As<SM_K7_Req_ItemUpgrade>(pThePacket); p && m_bIsReady) ShowOutcome(p->nErrCode);
    }
    void ShowOutcome(ERRCODE nCode) {
        using enum ERRCODE;
        // SUCCESS alone counts as a win. A failure with the protecting item, a destroyed item and
        // any other code all share the title Say::ItWentOut.
        m_bResult = nCode == SUCCESS;
        // Comes before Show(), because UpdateView_Main() draws from m_p_ItemInfo.
        TakeCurrentRecord(m_p_ItemInfo);
        Show();
        const std::pair<ERRCODE, Transform*> effects[] = {
            {SUCCESS, trn_UpGrade_Effect},
            {ITEMBUILDUP_FAIL_PERCENT_USE_PROTECTITEM, trn_Upgrade_Fail_Effect},
            {ITEMBUILDUP_FAIL_PERCENT_ITEM_DESTORY, trn_Upgrade_Broken_Effect}};
        // Runs through all three effects so that one left over from an earlier try goes off. For
        // ITEMBUILDUP_FAIL_PERCENT_ITEM_DESTORY the first two are switched off and the third is
        // played; a code that is not in the table leaves all three off.
        for (auto [nFor, pEffect] : effects)
            if (nFor == nCode)
                DoFx(pEffect);
            else
                SetActive(pEffect, false);
    }
    void UpdateView_Main() override {
        const ItemData item(m_p_ItemInfo);
        SetTitle(m_bResult ? Say::ItBurnsHigher : Say::ItWentOut);
        // The slot is hidden when there is no item to draw, so that it can't keep the icon of an
        // earlier one.
        m_pFrameWork_IconSlot->SetViewState(bool(item));
        if (item) m_pFrameWork_IconSlot->SetItemIcon(item);
        SetLabelText(lbl_WeaponLabResult_Description, item.szDesc());
    }
};
WINDOW(UI_WeaponLabResult_Popup)
}
