// An item in words: its extra properties and its set.
#pragma once
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_Item_Properties : public UI_Base { // what the two panels below are made of
    BOUND_LIST(UITexture, m_lstIconz, "txr_Option_Icon01..05");
    BOUND_LIST(UILabel, m_lstLevelz, "lbl_Option_Level01..05");
    BOUND_LIST(UILabel, m_lstNamez, "lbl_Option_Name01..05");
    BOUND_LIST(UILabel, m_lstMemberz, "lbl_SetItem_Member01..04");
    BOUND_LIST(UILabel, m_lstPiecez, "lbl_SetItem_Effect2..4");
    BOUND_LIST(UILabel, m_lstBonusz, "lbl_SetItem_Value2..4");
    BOUND(UILabel, lbl_Option_Title, lbl_SetItem_Title);

public:
    enum class View { NAMES, LEVELS, NEXT_LEVEL };
    void SetItemInfo(const Ptr<_ItemInfo>&, View); // null: blank

private:
    void DrawOptions(const _ItemInfo*, View);
    void DrawSet(const _ItemInfo*);
};

std::string AttackText(const Ptr<_ItemInfo>&); // in the older game; a dash where the tables have no weights for that

class UI_FrameWork_ItemInfo : public UI_Base { // also takes what is chosen in the pack or at a stall
    BOUND(UILabel, lbl_Common_Item_Compare_Other, lbl_ItemCompare_Stat_Other, lbl_ItemCompare_Value_Other);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot_Other);
    SUB(UI_Item_Properties, m_pItem_Properties);

public:
    void SetItemInfo(const Ptr<_ItemInfo>& pTheItem) { m_pItemInfo_Other = pTheItem; } // its owner redraws

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnHide() override { m_pItemInfo_Other = nullptr; }
    Ptr<_ItemInfo> m_pItemInfo_Other;
};

class UI_FrameWork_ItemOptions : public UI_Base { // before and after one more level
    BOUND(Transform, trn_Item_Option_Noti);
    BOUND(UILabel, lbl_ItemOption_Noti);
    SUB(UI_Item_Properties, m_pItem_Properties_Before);
    SUB(UI_Item_Properties, m_pItem_Properties_After);

public:
    void SetItemInfo(const ItemData& TheItemData) { SetItemInfo(TheItemData.itemInfo); }
    void SetItemInfo(const Ptr<_ItemInfo>&);

private:
    void UpdateView_Main() override;
    Ptr<_ItemInfo> m_p_ItemInfo_Before;
};
}
