// The headers that tools/name_texts makes of the names in StringInfo.table.
#include "core/files.h"
#include <fstream>
#include <gmock/gmock.h>

using testing::HasSubstr;

// Runs the real tool on small tables in a temporary folder and reads back the headers it makes.
// The process number in the folder's name keeps test programs that run side by side apart.
class NameTexts : public testing::Test {
protected:
    NameTexts() { std::filesystem::create_directories(folder); }
    ~NameTexts() override { std::filesystem::remove_all(folder); }
    std::string Read(const char* name) {
        return std::string(ByteView(ReadFile(folder / name).value_or(Bytes())).text());
    }
    // True if the tool ends with status 0. The stream is a temporary, closed at the end of its
    // line, so the table is on disk before the tool starts. What the tool complains of goes to the
    // file "faults".
    bool Make(std::string_view table) {
        std::ofstream(folder / "t.table") << table;
        auto out = folder.string();
        return std::system(
                   (TEST_DATA "/../../tools/name_texts " + out + "/t.table " + out + " 2>" + out + "/faults").c_str())
               == 0;
    }
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("name_texts" + std::to_string(getpid()));
};

TEST_F(NameTexts, WritesOnlyWhatChanged) {
    // Row 8 has no name, so the header has a constant for 7 alone.
    const std::string door = "nIdx | name | szString_ENG\n# texts/door.h: Door\n7 | OpenDoor | Open\n8 | | Old door\n";
    ASSERT_TRUE(Make(door + "# texts/lamp.h: Lamp\n9 | Lamp | A lamp\n")) << Read("faults");
    EXPECT_THAT(Read("door.h"), HasSubstr("namespace Say {\ninline constexpr int OpenDoor = 7;\n}\n"));
    EXPECT_THAT(Read("lamp.h"), HasSubstr("{\ninline constexpr int Lamp = 9;\n}\n"));

    // Both headers get a very old time, so a rewritten one gives itself away even if the clock has
    // hardly moved on.
    const std::filesystem::file_time_type old{};
    last_write_time(folder / "door.h", old);
    last_write_time(folder / "lamp.h", old);
    ASSERT_TRUE(Make(door + "# texts/lamp.h: Lamp\n9 | Lamp | Another word\n10 | Wick | A wick\n"));
    EXPECT_EQ(last_write_time(folder / "door.h"), old) << "whoever includes it would compile again";
    EXPECT_THAT(Read("lamp.h"), HasSubstr("Wick = 10;"));
}

TEST_F(NameTexts, RefusesWhatWouldNotCompile) {
    for (auto [rows, fault] : {std::pair{"5 | Lamp | A\n6 | Lamp | B\n", "line 3: Lamp is the name of 5 already"},
                               {"5 | not today | A\n", "line 2: \"not today\" is no name"},
                               {"# Doors\n5 | Door | A\n", "line 3: the section of Door names no header"}}) {
        EXPECT_FALSE(Make(std::string("# texts/lamp.h: Lamp\n") + rows));
        EXPECT_THAT(Read("faults"), HasSubstr(fault));
    }
}
