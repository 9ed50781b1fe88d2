/*
 * Defines the member tables of the sample records and builds filled ones, whose exact values and
 * order the tests rely on.
 */
#include "record_samples.h"
#include "core/record_tables.h"

namespace samples {

RECORD_TABLES(Part, Wheel, Slot, Shape, Circle, Square, Everything, SM_Ask);

// The parameter only selects this overload by its type and is not used. The list is closed: a
// Shape that is neither Circle nor Square, such as Line, cannot be written.
const record::Cases& cases_(Shape**) {
    static const record::Cases cases{record::CaseList<Circle, Square>()};
    return cases;
}

Ptr<Part> NewPart(int32_t nCnt, Text szName) {
    auto p = Make<Part>();
    p->nCnt = nCnt;
    p->szName = std::move(szName);
    return p;
}

Ptr<Everything> Filled() {
    auto e = Make<Everything>();
    e->bFlag = true;
    e->nByte = 200;
    e->nShort = -2;
    e->nInt = -3;
    e->colour = Colour::Blue;
    e->nLong = 9'007'199'254'740'993; // a double cannot hold it
    e->fFloat = 0.1f;
    e->when = {1'706'691'600, 500'000'000};
    e->price = {0x80020000, 0, 1250, 0};
    e->szText = "텍스트 \"x\"\n";
    e->szPassword = "hidden";
    e->szOwn = "own";
    e->part = NewPart(1, "");
    e->bytes = {1, 2, 255};
    e->flags = {true, false};
    e->numbers = {3, -1, 2};
    e->texts = {"a", nullptr, ""};
    e->parts = {NewPart(2, "two"), nullptr};
    e->counts = {{int64_t(1) << 40, 1}, {-5, 2}};
    e->shelves = {{"low", {{Colour::Red, NewPart(3, "three")}}}, {"high", {}}};
    auto circle = Make<Circle>();
    circle->nId = 8;
    circle->fRadius = 2;
    // The three entries cover a listed class, a null and a Tile, which has no table and is stored
    // as its base Square.
    e->shapes = {{1, circle}, {2, nullptr}, {3, Make<Tile>()}};
    return e;
}
}
