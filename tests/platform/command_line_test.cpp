#include "app/command_line.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <sstream>

#include "platform/files.h"
#include "support/temporary_folder.h"

namespace {

using testing::HasSubstr;
using testing::Not;

class CommandLineTest : public testing::Test {
 protected:
  CommandLine Read(std::vector<const char*> arguments) {
    errors.str("");
    arguments.insert(arguments.begin(), {"fennelwick", "--data-dir", folder.Path().c_str()});
    return CommandLine::Read(static_cast<int>(arguments.size()), arguments.data(), "1.2.3", out,
                             errors);
  }

  void Configure(std::string_view json) { Files(folder.Path()).Write("configuration.json", json); }

  void ExpectOneLineAbout(const CommandLine& line, const char* subject) {
    EXPECT_NE(line.exitCode.value_or(0), 0) << subject;
    EXPECT_THAT(errors.str(), HasSubstr(subject));
    EXPECT_EQ(std::ranges::count(errors.str(), '\n'), 1) << errors.str();
  }

  TemporaryFolder folder;
  std::ostringstream out;
  std::ostringstream errors;
};

TEST_F(CommandLineTest, OptionsWinOverTheConfigurationFile) {
  Configure(R"({"liveServerHost": "https://a.example", "geoIpHost": "https://geo.example/"})");
  const CommandLine line = Read({"--server", "http://localhost:1/", "--offline", "--seed", "7"});
  EXPECT_EQ(line.exitCode, std::nullopt);
  EXPECT_EQ(line.configuration.liveServerHost, "http://localhost:1");
  EXPECT_EQ(line.configuration.geoIpHost, "https://geo.example");
  EXPECT_EQ(line.configuration.eventStreamUrl, "");
  EXPECT_TRUE(line.isOffline);
  EXPECT_EQ(line.seed, 7u);
}

TEST_F(CommandLineTest, HelpAndVersionEndWell) {
  EXPECT_EQ(Read({"--help"}).exitCode, 0);
  EXPECT_EQ(Read({"--version"}).exitCode, 0);
  EXPECT_THAT(out.str(), testing::AllOf(HasSubstr("--offline"), HasSubstr("1.2.3")));
}

TEST_F(CommandLineTest, AMistakeGetsOneLineThatNamesIt) {
  ExpectOneLineAbout(Read({"--fly"}), "--fly");
  ExpectOneLineAbout(Read({"--seed", "many"}), "--seed");
  ExpectOneLineAbout(Read({"--server", "http://example.org"}), "--server");
  ExpectOneLineAbout(Read({"--config", "/no/such/file"}), "/no/such/file");

  const std::pair<const char*, const char*> files[] = {
      {"{", "JSON"},
      {R"({"liveSever": ""})", "liveSever"},
      {R"({"geoIpKey": 5})", "geoIpKey"},
      {R"({"errorWebhookUrl": "http://example.org/secret"})", "errorWebhookUrl"},
  };
  for (const auto& [json, subject] : files) {
    Configure(json);
    ExpectOneLineAbout(Read({}), subject);
    EXPECT_THAT(errors.str(), Not(HasSubstr("secret")));
  }
}

}  // namespace
