// What the screens around the account tell of a hero, and ask of a name.
#pragma once
#include "ui/ui_base.h"

namespace _Preset {
struct _PCInfo;
struct _VDL_SaveFileData;
}

namespace KVR7 {

struct HeroClass {
    int32_t nInfoIdx, nNameIdx, nDescIdx;
    const char* szPortrait;
    const float &fAtk, &fDef, &fHp; // shares of the best
    std::string Model() const;

    static std::span<const HeroClass> All();
    static const HeroClass* Of(int32_t nInfoIdx); // null: that is no hero's item
};

struct HeroSummary { // a copy: a save goes on with its hero
    std::string szNickName;
    int32_t nLevel = 0;
    const HeroClass* pClass = nullptr;
    static HeroSummary Of(const _PCInfo&);
    static std::vector<HeroSummary> Of(const _VDL_SaveFileData*);
};

class UI_HeroCard : public UI_Base {
    BOUND(UILabel, lbl_Character_Name, lbl_Character_Level);
    BOUND(UITexture, txr_Character_Portrait);

public:
    static void Draw(UI_HeroCard&, const HeroSummary&);
};

inline constexpr int kLongestTypedName = 32; // more than a name may have, so that the player hears why
int32_t NameRefusal(std::string_view szName, bool bMayHaveBlanks); // the text that says why it won't do; 0: it will
}
