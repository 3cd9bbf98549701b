/*
 * Runs the language system against a scripted web host: parsing a table, filling placeholders,
 * grouping numbers, choosing a language, and downloading and storing newer tables. The Languages
 * fixture feeds answers through web.bodies, starts the manager with a server version and steps the
 * game until the download has been dealt with. Results are read through Tr, the labels on screen,
 * the stored file and the version kept on the device.
 */
#include <gtest/gtest.h>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "platform/files.h"
#include "platform/settings_store.h"
#include "support/game.h"
#include "support/scripted_web.h"
#include "ui/theme.h"

namespace {

using Code = LocaleManager::LOCALE_CODE;

constexpr const char* kHost = "https://texts.example";

// The text is pasted into the JSON as it is, so it must not contain a quote or a lone backslash.
std::string TableSaying(std::string_view ok) {
  return fmt::format(R"([[1, "Button_OK", "{}"]])", ok);
}

class Languages : public testing::Test {
 protected:
  // Sets up English with that version on the host, and answers how often it was announced.
  int SetUpWith(int serverVersion) {
    // The subscription is tied to the whole run and not to this call, so the lambda shares
    // ownership of the counter. A later call gets a fresh counter and reports only its own
    // announcements.
    const auto announced = std::make_shared<int>();
    locale->SubscribeLocaleChange({WholeRun(), [announced] { ++*announced; }});
    locale->Initialize_v2(LocaleManager::LocaleVersions{.lang_en_ver = serverVersion});
    game.Step(10);
    return *announced;
  }

  // Members are built in this order and destroyed in reverse, so the game is there before the web
  // is installed and the manager is fetched, and it goes last.
  Game game{{.configuration = {.languageHost = kHost}}};
  ScriptedWeb& web = ScriptedWeb::Install(kHost);
  Ref<LocaleManager> locale = LocaleManager::Instance();
};

TEST(LanguageTable, KeepsEscapesAsWrittenAndTheFirstOfTwoRows) {
  // The bare number and the row without a text are skipped, the second "a" loses to the first, and
  // a fourth column is ignored. Escapes stay untouched here because the lookup undoes them.
  const auto table = ParseLanguageTable(
      R"([[0,"a","x\\ny \"q\" \u00e9"], [0,"a","second"], [0,"short"], 5, [0,"b","B","extra"]])");
  EXPECT_EQ(table, (LanguageTable{{"a", R"(x\\ny \"q\" \u00e9)"}, {"b", "B"}}));
  // The last one breaks off in the middle of an escape. All four must give no table at all.
  for (const char* bad : {"", "<html>", "{}", R"([[0,"a","b\)"}) {
    EXPECT_FALSE(ParseLanguageTable(bad)) << bad;
  }
}

TEST(Placeholders, AreFilledOrLeftAlone) {
  const std::string values[] = {"7", "12345", "{0}"};
  // The value for {2} is itself "{0}" and comes out unchanged, so inserted values are not scanned
  // again. For the value 7, {0:00} gives 07 and {0:D3} gives 007.
  EXPECT_EQ(FillPlaceholders("{1} {0:00} {0:D3} {1:N0} {2}", values), "12345 07 007 12,345 {0}");
  EXPECT_EQ(FillPlaceholders("{9} {x} {} {-1} {0", values), "{9} {x} {} {-1} {0");
}

TEST(Numbers, AreGroupedAsTheChosenLanguageDoes) {
  const std::tuple<Code, const char*, const char*> cases[] = {
      {Code::en, "3,040", "-1,234,567"}, {Code::de, "3.040", "-1.234.567"},
      {Code::it, "3.040", "-1.234.567"}, {Code::fr, "3\u00a0040", "-1\u00a0234\u00a0567"},
      {Code::pt, "3.040", "-1.234.567"}, {Code::ru, "3\u00a0040", "-1\u00a0234\u00a0567"},
      {Code::es, "3040", "-1.234.567"},  {Code::ja, "3,040", "-1,234,567"},
      {Code::ko, "3,040", "-1,234,567"}, {Code::zh, "3,040", "-1,234,567"},
  };
  Game game;
  for (const auto& [language, coins, debt] : cases) {
    SCOPED_TRACE(LocaleManager::NameOf(language));
    LocaleManager::Instance()->SetLocaleCode(language);
    EXPECT_EQ(GameUtils::GetCurrencyNumberString(3040), coins);
    EXPECT_EQ(Tr("{0:N0}", -1234567), debt);
    // SetCommaText keeps to commas whatever language is chosen.
    EXPECT_EQ(GameUtils::SetCommaText(3040), "3,040");
  }
}

TEST_F(Languages, LookupFallsBackToEnglishAndThenToTheKey) {
  // The empty text for Button_OK counts as missing, so the built-in English one is used. The raw
  // string holds two backslashes before the n: Tr turns them into a line break, while
  // GetStringLocalPush hands them out as stored.
  web.bodies = {R"([[1,"Button_OK",""], [2,"Two","a\\nb"]])"};
  SetUpWith(1);
  EXPECT_EQ(Tr("Button_OK"), "OK");
  EXPECT_EQ(Tr("Two"), "a\nb");
  EXPECT_EQ(Tr("Nothing"), "Nothing");
  EXPECT_EQ(locale->GetStringLocalPush("Two"), R"(a\\nb)");
  EXPECT_EQ(locale->GetStringLocalPush("Nothing"), "");
}

TEST_F(Languages, TheDevicesLanguageIsTakenUntilThePlayerChooses) {
  // "nl" is not among the supported languages and ends as "en". The stored "3" is no language
  // code, so it counts as no choice and the device decides.
  for (const auto& [stored, device, expected] :
       {std::tuple{"", "zh", "zh"}, {"", "nl", "en"}, {"fr", "de", "fr"}, {"3", "de", "de"}}) {
    Service<SettingsStore>().SetString("locale_code_str", stored);
    game.device->language = device;
    locale->Initialize();
    EXPECT_EQ(Service<SettingsStore>().GetString("locale_code_str"), expected);
  }
  EXPECT_TRUE(web.requests.empty());
}

TEST_F(Languages, ATableIsDownloadedOncePerVersionAndReachesTheLabels) {
  Button("Button_OK", Hue::Green, {}).AddTo(CurrentScene().interface);
  web.bodies = {TableSaying("Five"), TableSaying("Six")};
  EXPECT_EQ(SetUpWith(5), 1);
  // The version is already on the device, so nothing may be requested; a second download would
  // also use up the answer meant for version 6.
  SetUpWith(5);
  EXPECT_EQ(game.TextOf("Button_OK"), "Five");
  ASSERT_EQ(web.requests.size(), 1);
  EXPECT_TRUE(web.requests[0].url.ends_with("language/real/en.txt"));

  SetUpWith(6);
  EXPECT_EQ(game.TextOf("Button_OK"), "Six");
  EXPECT_EQ(LocaleManager::GetDeviceLocaleVersion(Code::en), 6);
}

TEST_F(Languages, BadAnswersAreRetriedTwiceAndNeverReplaceAGoodTable) {
  web.bodies = {TableSaying("Five"), "<html>Sign in</html>", "{}"};
  SetUpWith(5);
  EXPECT_EQ(SetUpWith(6), 1);
  // One request fetched version 5, and version 6 took a first try and two retries.
  EXPECT_EQ(web.requests.size(), 4);
  // After the failure the lookup answers with the built-in text, while the stored file and its
  // version remain those of the last good download.
  EXPECT_EQ(Tr("Button_OK"), "OK");
  EXPECT_EQ(Service<Files>().Read("en.txt"), TableSaying("Five"));
  EXPECT_EQ(LocaleManager::GetDeviceLocaleVersion(Code::en), 5);
}

TEST_F(Languages, ALateTableIsNotStoredUnderTheNextLanguage) {
  web.bodies = {TableSaying("Five")};
  locale->Initialize_v2(LocaleManager::LocaleVersions{.lang_en_ver = 5});
  // The language changes before any frame has run, so the English answer arrives when German is
  // already current.
  locale->ChangeLocale(Code::de, false);
  game.Step(5);
  EXPECT_FALSE(LocaleManager::IsExistLangFileInDevice(Code::de));
  EXPECT_TRUE(locale->Loaded());
}

TEST_F(Languages, ValuesThatAreNoNumbersAreSkipped) {
  web.bodies = {R"([[1,"Outgame_Description_Dulcie_Ment_Bored_70","a"],
                    [2,"Outgame_Description_Dulcie_Ment_Bored_x","b"]])"};
  const auto versions =
      ParseJson(R"({"lang_de_ver":"new", "lang_nl_ver":3, "odd":1, "lang_en_ver":"2"})");
  locale->Initialize(versions.get());
  game.Step(5);
  EXPECT_TRUE(locale->Loaded());
  EXPECT_EQ(locale->GetServerLanguageVersion(Code::de), 0);
  // The count is taken from the number that ends the key, 70 here, and not from the number of
  // rows. The key ending in x is passed over.
  EXPECT_EQ(Globals().dulcieFeelingDescCount[1], 70);
}

}  // namespace
