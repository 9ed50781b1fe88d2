// Of every test program. Unless they are asked for, it leaves out what measures (budget.h) and what needs a window.
#include <gmock/gmock.h>

int main(int argc, char** argv) {
    GTEST_FLAG_SET(filter, "-*.Speed*:RealWindow.*");
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", true); // or Ctrl-C would only close a test's window
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
