/*
 * Turns type codes and row numbers into places on a hero or an airplane, classes and grades. Hero
 * items go through one shared search of VDL_ITEM_TYPE::posz, so their bit and their place come
 * from the same row; airplane items have a table of their own. No state is kept, and unknown input
 * gets a fallback value instead of an error.
 */
#include "codes.h"
#include "text.h"

namespace _Preset {

// Compares the whole code and returns a pointer into the constant table, which stays valid; null
// means that no hero can wear it.
static const VDL_ITEM_TYPE::Position* Find(std::string_view code) {
    for (auto& position : VDL_ITEM_TYPE::posz)
        if (position.code == code) return &position;
    return nullptr;
}
VDL_ITEM_BIT VDL_ITEM_TYPE::ToBit(std::string_view code) {
    auto* position = Find(code);
    return position ? position->bit : VDL_ITEM_BIT::NONE;
}
ITEM_EQUIPPOS VDL_ITEM_TYPE::ToEquipPos(std::string_view code) {
    auto* position = Find(code);
    return position ? position->pos : ITEM_EQUIPPOS::NOT_EQUIPPED;
}

// The three decal codes differ only in their last part but go to three places, so the full code is
// compared.
ITEM_EQUIPPOS Util::GetEquipPos(std::string_view code) {
    static constexpr struct {
        std::string_view code;
        ITEM_EQUIPPOS pos;
    } positions[] = {
        {ITEM_TYPE::GUN, ITEM_EQUIPPOS::WEAPON_GUN},
        {ITEM_TYPE::CANNON, ITEM_EQUIPPOS::WEAPON_CANNON},
        {ITEM_TYPE::HEAVYCANNON, ITEM_EQUIPPOS::WEAPON_HEAVYCANNON},
        {ITEM_TYPE::HEAVYCANNONBULLET, ITEM_EQUIPPOS::WEAPON_HEAVYCANNON_BULLET},
        {ITEM_TYPE::ROCKET, ITEM_EQUIPPOS::WEAPON_ROCKET},
        {ITEM_TYPE::MISSILE, ITEM_EQUIPPOS::WEAPON_MISSILE},
        {ITEM_TYPE::AIRMINE, ITEM_EQUIPPOS::WEAPON_AIRMINE},
        {ITEM_TYPE::BOMB, ITEM_EQUIPPOS::WEAPON_BOMB},
        {ITEM_TYPE::TORPEDO, ITEM_EQUIPPOS::WEAPON_TORPEDO},
        {ITEM_TYPE::ARMOR, ITEM_EQUIPPOS::ARMOR},
        {ITEM_TYPE::PROPELLER, ITEM_EQUIPPOS::PROP},
        {ITEM_TYPE::ENGINE, ITEM_EQUIPPOS::ENGINE},
        {ITEM_TYPE::DECAL_NATION, ITEM_EQUIPPOS::DECAL1},
        {ITEM_TYPE::DECAL_NOSE, ITEM_EQUIPPOS::DECAL2},
        {ITEM_TYPE::DECAL, ITEM_EQUIPPOS::DECAL3},
    };
    for (auto& position : positions)
        if (position.code == code) return position.pos;
    return ITEM_EQUIPPOS::UNKNOWN;
}

// Whatever is not 42 or 43 becomes a warrior, 0 and unknown rows included.
VDL_CHARACTER_CLASS Util::GetCharacterInfoIdx2Class(int32_t nTheInfoIdx) {
    return nTheInfoIdx == 43   ? VDL_CHARACTER_CLASS::WIZARD
           : nTheInfoIdx == 42 ? VDL_CHARACTER_CLASS::PALADIN
                               : VDL_CHARACTER_CLASS::WARRIOR;
}

// "5s" takes grade 6, which pushes "6" up to 7; both must be caught before the text is read as a
// plain number.
int32_t Util::ItemStart2Grade(std::string_view stars) {
    return stars == "5s" ? 6 : stars == "6" ? 7 : ParseNumber<int32_t>(stars).value_or(0);
}

}
