// What the game relies on in its tables.
#pragma once
#include "problems.h"

// Checks the tables of InfozMgr::Instance(): every number that names a row of another sheet finds it, and the rules
// hold without which a hero would have no life, a stage no end or a purchase no price.
void CheckTables(Problems&);
