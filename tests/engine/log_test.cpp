/*
 * A logged argument comes out with control characters as \x escapes and other UTF-8 text
 * unchanged.
 */
#include "engine/log.h"

#include <gtest/gtest.h>

namespace {

TEST(Log, ATextFromOutsideCannotSteerTheTerminal) {
  const LogCapture log;
  LogInfo("{}", "\x1b[31m\nerror:\x7f \xC2\x9BK Привет, 你好 é");
  EXPECT_EQ(log.Lines().at(0).text, R"(\x1b[31m\x0aerror:\x7f \x9bK Привет, 你好 é)");
}

}  // namespace
