/*
 * Parses JSON text into nested records and writes it back, so that one string comparison shows
 * field order, conversions and defaults together. The remaining tests give the string helpers the
 * edge cases of reading numbers, splitting, counting characters and rounding.
 */
#include "engine/record.h"

#include <gmock/gmock.h>

#include "engine/strings.h"

namespace {

using testing::ElementsAre;

struct Inner {
  int count = 0;
  RECORD_FIELDS(count)
};

struct Outer : Inner {
  std::string name = "none";
  bool on = false;
  std::vector<Inner> list;
  std::optional<Inner> maybe;
  RECORD_FIELDS_AFTER(Inner, name, on, list, maybe)
};

// A refused text has no value, so value() throws and the calling test fails.
std::string RoundTrip(std::string_view text) {
  return ToJsonText(ParseRecord<Outer>(text).value());
}

TEST(Records, KeysAreWrittenInTheOrderOfTheFields) {
  EXPECT_EQ(
      RoundTrip(R"({"maybe":{},"list":[{"count":"7"}],"other":1,"on":true,"name":12,"count":-3})"),
      R"({"count":-3,"name":"12","on":true,"list":[{"count":7}],"maybe":{"count":0}})");
}

TEST(Records, AbsentAndMisshapenValuesLeaveTheDefaults) {
  // 3000000000 lies above INT32_MAX, 2147483647, so count stays 0 instead of wrapping or being
  // clamped.
  for (const char* text : {"{}", R"({"count":"x","name":[],"on":{},"list":5,"maybe":[]})",
                           R"({"count":3000000000,"name":null})", R"({"count":1e300})"}) {
    EXPECT_EQ(RoundTrip(text), ToJsonText(Outer{})) << text;
  }
}

TEST(Records, TextsThatAreNoRecordAreRefused) {
  // The brackets balance, so it is the nesting, 100,000 deep, that gets this text refused.
  const std::string abyss =
      "{\"list\":" + std::string(100'000, '[') + std::string(100'000, ']') + "}";
  // The crowd names one key 1001 times.
  std::string crowd = "{\"count\":1";
  for (int i = 0; i < 1000; ++i) crowd += ",\"count\":1";
  crowd += "}";
  for (const std::string text : {"", "[]", "null", "{\"count\":", abyss.c_str(), crowd.c_str()}) {
    EXPECT_FALSE(ParseRecord<Outer>(text)) << text.substr(0, 20);
  }
}

TEST(Records, AListMayBeOfAnyLength) {
  // These elements lie side by side at one depth, so the limits that refuse the texts above must
  // not count them.
  const std::vector<Inner> levels(100'000);
  EXPECT_EQ(ParseRecord<std::vector<Inner>>(ToJsonText(levels)).value().size(), levels.size());
}

TEST(Strings, NumbersAreReadStrictly) {
  EXPECT_EQ(ParseInt(" +12 "), 12);
  EXPECT_EQ(ParseInt("-2147483648"), INT32_MIN);
  EXPECT_EQ(ParseDouble("7.9"), 7.9);
  for (const char* text : {"", " ", "1x", "1.5", "+-1", "1 2", "2147483648"})
    EXPECT_FALSE(ParseInt(text)) << text;
  for (const char* text : {"nan", "inf", "1,5", "1e999"}) EXPECT_FALSE(ParseFloat(text)) << text;
}

TEST(Strings, SplitsCountsAndFormats) {
  EXPECT_THAT(Split("a__b_", '_'), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(SplitInts("1,x,,3", ','), ElementsAre(1, 3));
  // Characters are counted, not bytes: 6 + 2 here, though the UTF-8 text takes 13 bytes.
  EXPECT_EQ(CharacterCount("Jürgen日本"), 8u);
  EXPECT_EQ(FirstCharacters("ü日本", 2), "ü日");
  EXPECT_EQ(WithThousandsSeparators(-123456), "-123,456");
  EXPECT_EQ(WithThousandsSeparators(1000), "1,000");
  EXPECT_EQ(RoundHalfToEven(2.5), 2);
  EXPECT_EQ(RoundHalfToEven(3.5), 4);
}

}  // namespace
