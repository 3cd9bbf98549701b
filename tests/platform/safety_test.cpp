#include "platform/safety.h"

#include <gmock/gmock.h>

#include "platform/desktop_device.h"
#include "platform/files.h"
#include "platform/headless_device.h"
#include "support/temporary_folder.h"

namespace {

TEST(Safety, FileNames) {
  for (const char* name : {"1234", "sale_title-2.png"}) EXPECT_TRUE(IsSafeFileName(name)) << name;
  for (const char* name : {"", "..", ".hidden", "a/b", "a\\b", "a b", "a\n"}) {
    EXPECT_FALSE(IsSafeFileName(name)) << name;
  }
}

TEST(Safety, Addresses) {
  const struct {
    const char* address;
    bool isWeb;
    bool isConfidential;
  } cases[] = {
      {"https://example.org/a?b=c", true, true},
      {"HTTPS://example.org", true, true},
      {"http://127.0.0.1:8737", true, true},
      {"http://[::1]/", true, true},
      {"http://example.org", true, false},
      {"http://localhost.example.org", true, false},
      {"http://127.0.0.1@example.org", true, false},
      {"file:///etc/passwd", false, false},
      {"javascript:alert(1)", false, false},
      {"example.org", false, false},
      {"https://", false, false},
      {"https://example.org/ --flag", false, false},
  };
  for (const auto& [address, isWeb, isConfidential] : cases) {
    EXPECT_EQ(IsWebAddress(address), isWeb) << address;
    EXPECT_EQ(IsConfidentialAddress(address), isConfidential) << address;
  }
  EXPECT_EQ(OriginOf("https://me:secret@example.org:8443/json?key=secret"),
            "https://example.org:8443");
}

TEST(Device, OpensOnlyWebPagesAndTheNamedScheme) {
  HeadlessDevice device;
  for (const char* address : {"https://example.org", "market://details", "file:///bin/sh"}) {
    device.OpenURL(address, "market");
  }
  device.OpenURL("market://other");
  EXPECT_THAT(device.openedAddresses,
              testing::ElementsAre("https://example.org", "market://details"));
}

TEST(Device, TheLanguageAndTheRegionAreTheUsers) {
  const TemporaryFolder folder;
  Files files(folder.Path());
  const DesktopDevice device(files, DesktopDevice::Connection::Never);
  constexpr const char* kVariables[] = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
  const struct {
    std::array<const char*, 4> values;
    const char* language;
    const char* region;
  } cases[] = {
      {{"", "", "", ""}, "en", ""},
      {{"", "", "", "C.UTF-8"}, "en", ""},
      {{"", "", "", "pt_BR"}, "pt", "BR"},
      {{"", "", "de_AT.UTF-8", "en_US.UTF-8"}, "de", "AT"},
      {{"", "it_IT@euro", "de_AT", "en_US"}, "it", "IT"},
      {{"fr_CA:en", "", "", "en_US.UTF-8"}, "fr", "US"},
  };
  for (const auto& [values, language, region] : cases) {
    for (std::size_t i = 0; i < values.size(); ++i) setenv(kVariables[i], values[i], 1);
    EXPECT_EQ(device.Language(), language);
    EXPECT_EQ(device.Region(), region);
  }
  for (const char* variable : kVariables) unsetenv(variable);
}

TEST(Device, TheIdentifierBelongsToTheDataFolder) {
  const TemporaryFolder folder;
  const auto identifierIn = [&](const char* name) {
    Files files(folder.Path() / name);
    return DesktopDevice(files, DesktopDevice::Connection::Never).UniqueIdentifier();
  };
  EXPECT_EQ(identifierIn("mine"), identifierIn("mine"));
  EXPECT_NE(identifierIn("mine"), identifierIn("yours"));
}

}  // namespace
