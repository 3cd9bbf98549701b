/*
 * Runs the tests with one shared log, which a listener empties before each test and checks after
 * it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "support/test_log.h"

namespace {

class FailOnLoggedErrors final : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { TestLog().Clear(); }

  void OnTestEnd(const testing::TestInfo&) override {
    for (const std::string& error : TestLog().TakeErrors()) ADD_FAILURE() << "Logged: " << error;
  }
};

}  // namespace

LogCapture& TestLog() {
  static LogCapture log;
  return log;
}

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  SetLogLevel(std::getenv("FENNELWICK_LOG") ? LogLevel::Info : LogLevel::Off);
  // The list takes ownership of the listener. End events reach listeners in reverse order, so this
  // one adds its failures before the default printer reports the test's result.
  testing::UnitTest::GetInstance()->listeners().Append(new FailOnLoggedErrors);
  return RUN_ALL_TESTS();
}
