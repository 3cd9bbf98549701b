// What the running test has logged. An error that is still in it when the test ends fails the
// test, so a test that provokes errors takes them:
//
//   EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("No parameter")));
//
// Set FENNELWICK_LOG=1 to see every line on the terminal.
#pragma once

#include "engine/log.h"

LogCapture& TestLog();
