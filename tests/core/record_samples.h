// Records for the tests of the record model: one member of every kind, and what is special about tables.
#pragma once
#include "core/message.h"

namespace samples {

enum class Colour : int32_t { Red = 1, Blue = 2 };

RECORD(Part) {
    int32_t FIELD(nCnt, "c");
    Text FIELD(szName, "n");
};
RECORD(Wheel, Part) { // indices 0, 1, 4
    GAP(2);
    float FIELD(fSize);
};
RECORD(Slot, Part) { // indices 1, 2
    UNSTORED(nCnt);
    Ptr<Part> FIELD(part);
};

RECORD(Shape) {
    int32_t FIELD(nId);
    virtual ~Shape() = default;
    virtual int Corners() const = 0;
};
const record::Cases& cases_(Shape**);
RECORD(Circle, Shape) {
    float FIELD(fRadius);
    int Corners() const override { return 0; }
};
RECORD(Square, Shape) {
    float FIELD(fSide);
    int Corners() const override { return 4; }
};
struct Tile : Square {}; // no record of its own
struct Line : Shape {    // of no case
    int Corners() const override { return 2; }
};

RECORD(Everything) {
    bool FIELD(bFlag);
    uint8_t FIELD(nByte);
    int16_t FIELD(nShort);
    int32_t FIELDS(nInt, nNext);
    Colour FIELD(colour, "col");
    int64_t FIELD(nLong);
    float FIELD(fFloat);
    DateTime FIELD(when);
    Decimal FIELD(price);
    Text FIELD(szText);
    Text FIELD(szPassword, "pw", record::Secret);
    Text FIELD(szOwn, nullptr); // not in JSON
    Ptr<Part> FIELD(part);
    List<uint8_t> FIELD(bytes);
    List<bool> FIELD(flags);
    List<int32_t> FIELD(numbers);
    List<Text> FIELD(texts);
    List<Ptr<Part>> FIELD(parts);
    Dict<int64_t, int32_t> FIELD(counts);
    Dict<Text, Dict<Colour, Ptr<Part>>> FIELD(shelves);
    Dict<int32_t, Ptr<Shape>> FIELD(shapes);
    int nUnstored = 7;
};
MESSAGE(SM_Ask, 410101) { int32_t FIELD(nAnswer); };

Ptr<Everything> Filled();
Ptr<Part> NewPart(int32_t nCnt, Text szName);
}
