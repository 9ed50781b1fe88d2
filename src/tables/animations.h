// When animations hit and sound, in seconds.
#pragma once
#include "row.h"

namespace InfozLib {

// By unit. szAnimName_...: the clip, fEndTime_...: its end, szTime_...: when it hits ("0.3,0.6"), szTime_..._FX: when
// effects start.
RECORD(AnimInfo) {
    // A motion has one end but may hit several times, so ends are single numbers while hit times
    // are texts: "0.3,0.6" is two hits.
    float FIELDS(fEndTime_Attack01, fEndTime_Attack02, fEndTime_Attack03);
    // Each of the attacks 01 to 03 and specials 01 to 16, and also the run and the death, has four
    // columns: clip, end, hits and effects. They lie scattered over the record, so look for them
    // by name.
    Text FIELDS(szTime_Special_FX13, szAnimName_Special12, szAnimName_Special13, szAnimName_Special10);
    Text FIELDS(szAnimName_Special11, szAnimName_Special16, szAnimName_Special14, szAnimName_Special15);
    float FIELD(fEndTime_Run);
    Text FIELDS(szTime_Special13, szTime_Special_FX08, szTime_Special_FX09);
    float FIELDS(fEndTime_Special08, fEndTime_Special09);
    Text FIELDS(szTime_Run_FX, szTime_Special12);
    float FIELDS(fEndTime_Special04, fEndTime_Special05, fEndTime_Special06, fEndTime_Special07);
    Text FIELD(szTime_Special_FX06);
    float FIELDS(fEndTime_Special01, fEndTime_Special02, fEndTime_Special03, fEndTime_Special13, fEndTime_Special12);
    float FIELDS(fEndTime_Special11, fEndTime_Special10);
    Text FIELD(szAnimName_Attack03);
    float FIELDS(fEndTime_Special16, fEndTime_Special15, fEndTime_Special14);
    Text FIELDS(szTime_Special11, szTime_Special04, szTime_Special_FX12, szTime_Run, szTime_Special05);
    Text FIELD(szTime_Special_FX16);
    float FIELD(fEndTime_Death);
    Text FIELDS(szTime_Special_FX01, szTime_Special15, szAnimName_Death, szTime_Special16);
    int32_t FIELD(nIdx);
    Text FIELDS(szTime_Special09, szTime_Attack01, szTime_Attack02, szTime_Attack03, szAnimName_Run, szTime_Special08);
    Text FIELDS(szTime_Special_FX02, szTime_Special_FX15, szAnimName_Special05, szAnimName_Special04);
    Text FIELDS(szAnimName_Special07, szAnimName_Special06, szAnimName_Special01, szTime_Special_FX10);
    Text FIELDS(szAnimName_Special03, szAnimName_Special02, szTime_Special_FX05, szTime_Special01, szTime_Special02);
    Text FIELDS(szTime_Special03, szAnimName_Special09, szAnimName_Special08, szTime_Special06, szAnimName_Attack02);
    // For effects the number follows FX: szTime_Attack_FX02 goes with the hits of szTime_Attack02.
    Text FIELDS(szTime_Attack_FX02, szTime_Special07, szTime_Death, szAnimName_Attack01, szTime_Attack_FX03);
    Text FIELDS(szTime_Special_FX04, szTime_Death_FX, szTime_Special_FX07, szTime_Attack_FX01, szTime_Special14);
    Text FIELDS(szTime_Special_FX14, szTime_Special_FX03, szTime_Special_FX11, szTime_Special10);
};

// One clip to a row, with the columns of an attack 01 but no time for effects.
RECORD(AnimSkillInfo) {
    float FIELD(fEndTime_Attack01);
    int32_t FIELD(nIdx);
    Text FIELDS(szAnimName_Attack01, szTime_Attack01);
};

// The attacks 01 to 19 are split over two prefixes: 02, 03 and 04 are szAttack_, the others
// szR_Attack_. No number is in both, so code that makes a column name from a number has to choose
// the prefix by it.
RECORD(AnimStateInfo) {
    Text FIELDS(sz_R_Dead_01, szR_Attack_13, szR_Attack_12, szR_Attack_11, szR_Attack_10, szR_Attack_17, szR_Attack_16);
    Text FIELDS(szR_Attack_15, szR_Attack_14, szR_Attack_19, szR_Attack_18);
    int32_t FIELD(nIdx);
    Text FIELDS(szR_Attack_08, szR_Attack_09, szR_Attack_05, szR_Attack_06, szR_Attack_07, szR_Attack_01, szRun);
    Text FIELDS(szAttack_04, szAttack_03, szAttack_02);
};

}
