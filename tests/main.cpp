// Of every test program. Unless they are asked for, it leaves out what measures (budget.h) and what needs a window.
#include <gmock/gmock.h>

int main(int argc, char** argv) {
    const std::string usual = "-*.Speed*:RealWindow.*";
    GTEST_FLAG_SET(filter, usual);
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", true); // or Ctrl-C would only close a test's window
    testing::InitGoogleMock(&argc, argv);
    const int result = RUN_ALL_TESTS();
    const std::string asked = GTEST_FLAG_GET(filter);
    if (asked == usual || testing::UnitTest::GetInstance()->test_to_run_count() > 0) return result;

    std::printf("No test here is called %s. There are:\n", asked.c_str());
    GTEST_FLAG_SET(filter, "*");
    GTEST_FLAG_SET(list_tests, true);
    return 1 + RUN_ALL_TESTS();
}
