/*
 * Keeps the one table of hero classes and draws from it what the account screens show of a hero. A
 * save is boiled down to summaries, in which the equipped item leads to the class, and the class
 * to the portrait on the card. The check of a name stands apart and answers with the text of the
 * refusal.
 */
#include "heroes.h"
#include "records/pilot.h"
#include "records/save.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "texts/account.h"

namespace KVR7 {
WINDOW(UI_HeroCard)

std::span<const HeroClass> HeroClass::All() {
    using G = GlobalValue;
    // The order counts, because the creation screen sends a place in this list as the player's
    // choice. Being static, the entries outlive the pointers that Of hands out.
    static const HeroClass classes[] = {
        {41, Say::Warrior, Say::AboutWarriors, "Player_Icon_Warrior", G::fMakeStat0Atk, G::fMakeStat0Def,
         G::fMakeStat0Hp},
        {42, Say::Paladin, Say::AboutPaladins, "Player_Icon_Paladin", G::fMakeStat1Atk, G::fMakeStat1Def,
         G::fMakeStat1Hp},
        {43, Say::Wizard, Say::AboutWizards, "Player_Icon_Wizard", G::fMakeStat2Atk, G::fMakeStat2Def, G::fMakeStat2Hp},
    };
    return classes;
}
const HeroClass* HeroClass::Of(int32_t nInfoIdx) {
    for (auto& heroClass : All())
        if (heroClass.nInfoIdx == nInfoIdx) return &heroClass;
    return nullptr;
}
std::string HeroClass::Model() const {
    auto* pRow = Infoz<AirplaneInfo>(nInfoIdx);
    // A class without a row in the table gives an empty model name.
    return pRow ? std::string(pRow->szModelFileName) : "";
}

HeroSummary HeroSummary::Of(const _PCInfo& pc) {
    // Either the equipment or the item in it may be missing; the summary then has no class but
    // still has its name and level.
    auto pItem = pc.dicEquipped ? pc.dicEquipped->equippedPlaneItem() : nullptr;
    return {pc.szNickName, pc.nLevel, pItem ? HeroClass::Of(pItem->nInfoIdx) : nullptr};
}
std::vector<HeroSummary> HeroSummary::Of(const _VDL_SaveFileData* pFile) {
    std::vector<HeroSummary> heroes;
    // No file gives the same empty list as a file without slots, so callers need not check first.
    if (pFile)
        for (auto& pSlot : pFile->saveSlotz) heroes.push_back(Of(*pSlot->pcinfo));
    return heroes;
}

void UI_HeroCard::Draw(UI_HeroCard& card, const HeroSummary& hero) {
    card.SetTexture(card.txr_Character_Portrait, hero.pClass ? hero.pClass->szPortrait : "");
    card.SetPlainText(card.lbl_Character_Name, hero.szNickName);
    card.SetLabelText(card.lbl_Character_Level, Lang(Say::LevelOfHero, hero.nLevel));
}

int32_t NameRefusal(std::string_view szName, bool bMayHaveBlanks) {
    // The first objection wins: "a b" is refused for its blank before the other two checks are
    // asked.
    if (!bMayHaveBlanks && szName.find(' ') != szName.npos) return Say::NoSpacesInName;
    if (!K7DAzi::Util::CheckProhibitionName(szName)) return Say::RatherNotCallYouThat;
    return K7DAzi::Util::CheckNickNameLength(szName) ? 0 : Say::NameTooShortOrLong;
}
}
