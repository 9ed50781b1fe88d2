// A thing as players know it: its icon in a frame of its grade's colour, with its count or level. It fills a place of
// any size from 64 to 160 units. Its name is seen only in a place that `shows UI_FrameWork_IconSlot_Named`, or `_Line`.
#pragma once
#include "state/item_data.h"
#include "ui/ui_base.h"

namespace _Preset {
struct _UserShopItem;
}

namespace KVR7 {
class DragableItem;

class UI_FrameWork_IconSlot : public UI_Base {
public:
    BOUND(Transform, trn_ItemInfo, trn_ItemTimeInfo);
    BOUND(UILabel, lbl_Upgrade, lbl_Name, lbl_Item_Time_Info);
    BOUND(UITexture, txr_Thumbnail, txr_Background, txr_ItemGradeStar, txr_Thumbnail_Blank);
    BOUND(UIButton, btn_IconItemSlot);

    // -- Each shows that in place of what was there. The label is its count, level and name.
    void SetItemIcon(const Ptr<_ItemInfo>&, const ItemInfo*, bool bTheShowLabel = true);
    void SetItemIcon(const Ptr<_ItemInfo>& p, bool bTheShowLabel = true) { SetItemIcon(ItemData(p), bTheShowLabel); }
    void SetItemIcon(const ItemInfo* p, bool bTheShowLabel = true) { SetItemIcon(nullptr, p, bTheShowLabel); }
    void SetItemIcon(int32_t nTheInfoIdx, bool bTheShowLabel = true);
    void SetItemIcon(const ItemData& d, bool bShowLabel = true) { SetItemIcon(d.itemInfo, d.infoItem, bShowLabel); }
    void SetItemIcon(const _EventRewardInfo&); // of quests, mail, events, dungeons, the arena; also ghem and cash
    void SetItemIcon(const _UserShopItem&);
    void SetThingIcon(const Ptr<_BaseItemInfo>&); // whatever a purchase or a box has brought

    void SetSkillIcon(const Ptr<_SkillItemInfo>&, const SkillInfo*, bool bTheShowLabel = true);
    void SetSkillIcon(const Ptr<_SkillItemInfo>& p, bool bShowLabel = true) { SetSkillIcon(SkillData(p), bShowLabel); }
    void SetSkillIcon(const SkillInfo* p, bool bTheShowLabel = true) { SetSkillIcon(nullptr, p, bTheShowLabel); }
    void SetSkillIcon(int32_t nTheInfoIdx, bool bTheShowLabel = true);
    void SetSkillIcon(const SkillData& d, bool bLabel = true) { SetSkillIcon(d.skillInfo, d.infoSkill, bLabel); }

    void SetAirplaneIcon(const AirplaneInfo*, bool bTheShowLabel = true); // a hero's or a mercenary's face
    void SetAirplaneIcon(int32_t nTheInfoIdx, bool bTheShowLabel = true);
    void SetShopIcon(const ShopListInfo*, const std::string& szTheBackground, bool bTheShowLabel = true);
    void SetIcon(const std::string& szTheIcon, const std::string& szTheBackground = kPlainFrame);
    void SetEquipIcon(const std::string& szTheIcon, const std::string& szTheBackground = {}); // of an empty position

    void SetPassiveItemName(std::string szTheName); // until it shows something else
    // Until it is enabled, taps go through to what it lies on.
    void SetButtionEnable(bool bTheEnable, Dele_VoidCallback deleTheOnButton = {});
    void SetDragableItem_ItemInfo(const ItemData&); // what a press on it tells of

    const ItemInfo* m_pItemInfo = nullptr; // the item that it shows, and its record if there is one
    Ptr<_ItemInfo> m_pItemInfoData;
    static constexpr const char* kPlainFrame = "item_bg_1";

private:
    struct Picture {
        std::string szIconName, szBackgroundName, szBlankName;
        int32_t nNameIdx = -1;
        bool bShowLabel = false;
        std::string szLevel; // of a skill
        std::optional<std::string> szPassiveName;
    };
    void Set(Picture, const ItemInfo* = nullptr, Ptr<_ItemInfo> = {});
    std::string CountText() const;

    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override { UpdateView_Main(); }
    void UpdateView_Main() override;
    Picture m_picture;
    Ref<DragableItem> m_pDragableItem;
};

// A strip of rewards: one slot for each, the others hide.
void ShowRewards(const SubList<UI_FrameWork_IconSlot>&, const List<Ptr<_EventRewardInfo>>& rewardz);
}
