// Of every test program. Unless they are asked for, it leaves out what measures (budget.h) and what needs a window.
#include <fstream>
#include <gmock/gmock.h>

// Notes what fails, so that ./test can tell it at the very end: the game's log would hide it.
class Failures : public testing::EmptyTestEventListener {
public:
    explicit Failures(const char* szFile) : m_file(szFile, std::ios::app) {}

private:
    void OnTestStart(const testing::TestInfo& test) override {
        m_szTest = std::string(test.test_suite_name()) + "." + test.name();
    }
    void OnTestPartResult(const testing::TestPartResult& part) override {
        if (!part.failed()) return;
        std::ostringstream lines; // written at once, as other programs write there too
        lines << '\n'
              << (part.file_name() ? part.file_name() : "") << ':' << part.line_number() << ": " << m_szTest << '\n'
              << part.message() << '\n';
        m_file << lines.str() << std::flush;
    }
    std::ofstream m_file;
    std::string m_szTest;
};

int main(int argc, char** argv) {
    const std::string usual = "-*.Speed*:RealWindow.*";
    GTEST_FLAG_SET(filter, usual);
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", true); // or Ctrl-C would only close a test's window
    testing::InitGoogleMock(&argc, argv);
    if (auto* szFile = std::getenv("LANTERN_FAILURES"))
        testing::UnitTest::GetInstance()->listeners().Append(new Failures(szFile));
    const int result = RUN_ALL_TESTS();
    const std::string asked = GTEST_FLAG_GET(filter);
    if (asked == usual || testing::UnitTest::GetInstance()->test_to_run_count() > 0) return result;

    std::printf("No test here is called %s. There are:\n", asked.c_str());
    GTEST_FLAG_SET(filter, "*");
    GTEST_FLAG_SET(list_tests, true);
    return 1 + RUN_ALL_TESTS();
}
