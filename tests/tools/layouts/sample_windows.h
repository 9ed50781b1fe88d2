// Windows like those of the game. make_layouts reads this file as it reads theirs.
#pragma once
#include "core/text.h"
#include "engine/ui/bound.h"

namespace samples {
using namespace engine;

class UI_Base : public Component, public Bindable {
public:
    BOUND(Transform, trn_UIObj);
};
template <class T> class UI_BasePopup : public UI_Base {};
class UI_BaseItem : public UI_Base {};

// Nothing here is a field: BOUND(UILabel, lbl_Comment);
inline const char* const kNoCode = R"({ BOUND(UILabel, lbl_Raw); "{)";
#define NO_CODE {
// With a layout text: a shop of eight rows
class UI_Sample_Shop_Row : public UI_BaseItem {
public:
    BOUND(UILabel, lbl_Name, lbl_About, lbl_Price);
    BOUND(UITexture, txr_Icon);
    BOUND(UIButton, btn_Buy);
};
class UI_Sample_Shop : public UI_BasePopup<UI_Sample_Shop> {
public:
    BOUND(UILabel, lbl_Title, lbl_Purse);
    BOUND(UIButton, btn_Close);
    BOUND(UITexture, txr_Keeper);
    BOUND(Transform, trn_ScrollView);
    BOUND(UIWidget, pref_Sample_Shop_Row00, pref_Sample_Shop_Row01, pref_Sample_Shop_Row02, pref_Sample_Shop_Row03,
          pref_Sample_Shop_Row04, pref_Sample_Shop_Row05, pref_Sample_Shop_Row06, pref_Sample_Shop_Row07);
    BOUND(UILabel, lbl_Forgotten); // the layout does not name it
    struct Order;
    struct Refund;
};
struct UI_Sample_Shop::Order {}; // neither of these is the shop anew
struct UI_Sample_Shop::Refund final : samples::UI_Sample_Shop::Order {};

// The bar of a battle
class UI_Sample_Battle : public ::samples::UI_Base {
public:
    BOUND(UITexture, txr_Portrait, txr_Skill01, txr_Skill02, txr_Skill03, txr_Skill04);
    BOUND(UILabel, lbl_Name, lbl_Level, lbl_Life, lbl_Stage, lbl_Wave, lbl_Gold, lbl_Glimmer);
    BOUND(UISprite, spr_Life, spr_Exp);
    BOUND(UIButton, btn_Skill01, btn_Skill02, btn_Skill03, btn_Skill04, btn_Pack, btn_Shop, btn_Road, btn_Boss);
    BOUND(UILabel, lbl_Pack, lbl_Shop, lbl_Road, lbl_Boss, lbl_Skill01, lbl_Skill02, lbl_Skill03, lbl_Skill04);
    BOUND(UITexture, txr_Pack, txr_Shop, txr_Road);
};

// Without one: a question, and a screen full of things
class UI_Sample_Question : public UI_BasePopup<UI_Sample_Question> {
public:
    BOUND(UILabel, lbl_Question_Title, lbl_Question, lbl_Yes, lbl_No);
    BOUND(UIButton, btn_Yes, btn_No, btn_Question_Close);
};
class UI_Sample_Hall : public UI_Base {
public:
    BOUND(UILabel, lbl_Hall_Title, lbl_Name01, lbl_Name02, lbl_Name03, lbl_Level01, lbl_Level02, lbl_Level03);
    BOUND(UILabel, lbl_Power, lbl_Power_Value, lbl_Stage, lbl_Stage_Value, lbl_Load, lbl_Gift_Count);
    BOUND(UIButton, btn_Hero01, btn_Hero02, btn_Hero03, btn_Make01, btn_Make02, btn_Make03, btn_Load, btn_Gift);
    BOUND(UIButton, btn_Friends, btn_Mail, btn_Quests, btn_Ranking, btn_Options, btn_Hall_Close);
    BOUND(UILabel, lbl_Friends, lbl_Mail, lbl_Quests, lbl_Ranking, lbl_Options);
    BOUND(UITexture, txr_Hero01, txr_Hero02, txr_Hero03, txr_Hall_BG, txr_Gift, txr_Mail);
    BOUND(Transform, trn_Load, trn_Mail_Lock, trn_Effects);
    BOUND(UISprite, spr_Hall_Gauge);
};
}
