// From checked tables to the packs that the game loads.
#pragma once
#include "core/bytes.h"
#include <filesystem>
#include <map>
#include <string>

// Writes infoz.infoz, infoz_lang.infoz, infoz_mission.infoz and their key from the tables of InfozMgr::Instance(),
// which then hold only English texts. `others` are entries that belong into infoz.infoz beside the tables.
void WritePacks(const std::filesystem::path& key, const std::filesystem::path& content,
                std::map<std::string, Bytes> others);
