// What the player has and is: resources, level and flag, and a gauge. They keep themselves current.
#pragma once
#include "core/enumeration.h"
#include "ui/ui_base.h"

namespace _Preset {
struct _MissionPCInfo;
struct _PCSimpleInfo;
struct _RankPCInfo;
}

namespace KVR7 {

ENUM(ENUM_MY_RESOURCES, None, Cash, Ghem, SkillPoint, TechPoint, Fuel, RemodelTicket, MERCENARY_MARK_NORMAL,
     MERCENARY_MARK_ADVANCED);

// Icon and amount, and a plus that leads to the store.
class UI_MyResources : public UI_Base {
    BOUND(Transform, trn_Button_Slot);
    BOUND(UILabel, lbl_Resources_Name, lbl_Resources_Value);
    BOUND(UIButton, btn_Slot);
    BOUND(UITexture, txr_MyResourcesIcon);

public:
    void SetShowResources(ENUM_MY_RESOURCES);

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnClick_Btn_Slot();
    ENUM_MY_RESOURCES m_nShowResources{};
};

// The plain counter, with the resource's name.
class UI_FrameWork_MyResource : public UI_Base {
    BOUND(UILabel, lbl_Resource_Type, lbl_Resource_Value);
    BOUND(UITexture, txr_Resource_Icon);

public:
    enum Type : int32_t { FUEL = 1, CASH, GHEM, TECH_POINT, SKILL_POINT };
    void SetResourceType(int32_t nTheType);

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    int32_t m_nResourceType = 0;
};

class UI_FrameWork_MyLevelInfo : public UI_Base {
    BOUND(UILabel, lbl_PlayerLevel, lbl_MyLevelInfo_Medal, lbl_PlayerName);
    BOUND(UITexture, txr_Classes_Icon, txr_MyLevelInfo_MedalIcon);
    BOUND(UISprite, spr_PlayerExp_Gauge);

    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};

// The bar of the lobby's screens: six counters and the level.
class UI_MyResources_N : public UI_Base {
    SUB(UI_MyResources, m_pMyResources_SkillPoint);
    SUB(UI_MyResources, m_pMyResources_TechPoint);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_MyResources, m_pMyResources_Fuel);
    SUB(UI_MyResources, m_pMyResources_Ticket);
    SUB(UI_FrameWork_MyLevelInfo, m_pFrameWork_MyLevelInfo);

    void FrameWorkInit() override;
};

// How far something is, and how far it would get. Both from 0 to 1; the second includes the first.
class UI_FrameWork_Gauge : public UI_Base {
    BOUND(UILabel, lbl_Gauge_Value);
    BOUND(UISprite, spr_Gauge_Value, spr_Gauge_Addition);

public:
    void SetGaugeValue(float fTheValue, float fTheAddValue = 0);
    void SetTweenColor_All(float r, float g, float b, float a);

private:
    void InitSetting() override { SetGaugeValue(0); }
};

class UI_FrameWork_FlagIcon : public UI_Base {
    BOUND(UITexture, txr_FlagIcon);

public:
    static const char* FlagOf(int32_t nTheNationCode); // its picture; "": it has none
    void SetFlagIcon(int32_t nTheNationCode) { SetTexture(txr_FlagIcon, FlagOf(nTheNationCode)); }
    void SetFlagInfo(int32_t nTheNationCode) { SetFlagIcon(m_nNationCode = nTheNationCode); }
    void SetFlagInfo(const _MissionPCInfo*); // a unit's
    void SetFlagInfo(const _RankPCInfo*);
    void SetFlagInfo(const _PCSimpleInfo*);
    void SetFlagInfo(std::string_view szTheSystemLanguage); // of the country where that is spoken
    int32_t m_nNationCode = -1;

private:
    Routine Initialize() override;
};
}
