/*
 * Answers questions about the machine from SDL, the environment and the Linux system. Most answers
 * are looked up afresh at each call; the identifier is read or made once, in the constructor, and
 * kept through Files. Where the system has nothing to tell, a plain substitute is given, such as
 * "en" or "Unknown". KeepScreenAwake also leaves an event watch behind, which acts on later
 * changes of focus.
 */
#include "platform/desktop_device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <cstdlib>
#include <fstream>
#include <initializer_list>

#include "engine/log.h"
#include "engine/strings.h"
#include "platform/files.h"

namespace {

constexpr std::string_view kIdentifierFile = "device-id";

bool IsAnyNetworkUp() {
  ifaddrs* interfaces = nullptr;
  // If the list cannot be had, the network is taken to be up.
  if (getifaddrs(&interfaces) != 0) return true;
  bool isUp = false;
  for (const ifaddrs* entry = interfaces; entry; entry = entry->ifa_next) {
    // Entries may lack an address, so the pointer is checked first. One running interface with an
    // IPv4 or IPv6 address is enough; loopback does not count, since it works without a network.
    const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
    isUp |= (family == AF_INET || family == AF_INET6) && (entry->ifa_flags & IFF_RUNNING) &&
            !(entry->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(interfaces);
  return isUp;
}

std::string FirstSet(std::initializer_list<const char*> variables) {
  for (const char* variable : variables) {
    const char* value = std::getenv(variable);
    // A variable that is set but empty counts as not set.
    if (value && *value) return value;
  }
  return "";
}

utsname System() {
  // Zeroed first, so that every field is an empty text if uname fails.
  utsname system{};
  uname(&system);
  return system;
}

// As on a phone, only the game in front keeps the screen awake.
int FollowFocus(void*, SDL_Event* event) {
  if (event->type != SDL_WINDOWEVENT) return 0;
  if (event->window.event == SDL_WINDOWEVENT_FOCUS_GAINED) SDL_DisableScreenSaver();
  if (event->window.event == SDL_WINDOWEVENT_FOCUS_LOST) SDL_EnableScreenSaver();
  // SDL ignores what an event watch returns.
  return 0;
}

}  // namespace

DesktopDevice::DesktopDevice(Files& files, Connection connection)
    : connection(connection), identifier(files.Read(kIdentifierFile).value_or("")) {
  // An empty saved identifier counts as none, and a new one is made and stored for later starts.
  if (!identifier.empty()) return;
  identifier = NewGuid();
  files.Write(kIdentifierFile, identifier);
}

bool DesktopDevice::IsInternetReachable() const {
  // With WhenNetworkIsUp, true says only that an interface is running, not that anything on the
  // internet has answered.
  return connection == Connection::WhenNetworkIsUp ? IsAnyNetworkUp()
                                                   : connection == Connection::Always;
}

void DesktopDevice::RequestAdvertisingIdentifier(Callback<const std::string&> onAnswer) {
  // The callback runs before this returns, with an empty identifier.
  onAnswer(std::string());
}

std::string DesktopDevice::Language() const {
  const std::string wanted = FirstSet({"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"});
  // "de_DE.UTF-8" gives "de", and a list such as "fr:en" gives its first entry, "fr". What is not
  // two characters long, such as "C", becomes "en".
  const std::string language = wanted.substr(0, wanted.find_first_of("_.@:"));
  return language.size() == 2 ? language : "en";
}

std::string DesktopDevice::Region() const {
  // LANGUAGE is left out here, unlike in Language(). "pt_BR.UTF-8" is cut to "pt_BR" and split,
  // giving "BR"; "C" has no second part and gives an empty text.
  const std::string locale = FirstSet({"LC_ALL", "LC_MESSAGES", "LANG"});
  const auto parts = Split(locale.substr(0, locale.find_first_of(".@")), '_');
  return parts.size() > 1 ? parts[1] : "";
}

std::string DesktopDevice::Manufacturer() const {
  std::ifstream firmware("/sys/class/dmi/id/sys_vendor");
  std::string vendor;
  // The file may be absent or unreadable, and then reading the line fails.
  return std::getline(firmware, vendor) ? vendor : "Unknown";
}

std::string DesktopDevice::Model() const { return std::string("PC ") + System().machine; }

std::string DesktopDevice::OperatingSystem() const {
  const utsname system = System();
  return std::string(system.sysname) + " " + system.release;
}

int DesktopDevice::MemoryMegabytes() const { return SDL_GetSystemRAM(); }

Vec2 DesktopDevice::ScreenResolution() const {
  // Zeroed, so that the size is 0 by 0 if SDL cannot tell the mode of the first display.
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(0, &mode);
  return {1.f * mode.w, 1.f * mode.h};
}

std::string DesktopDevice::Clipboard() const {
  char* contents = SDL_GetClipboardText();
  std::string text = contents ? contents : "";
  // The text belongs to the caller and must be released with SDL's own function, after it has been
  // copied.
  SDL_free(contents);
  return text;
}

void DesktopDevice::SetClipboard(std::string_view text) {
  // SDL needs a closing zero, which a string_view does not promise, hence the copy.
  SDL_SetClipboardText(std::string(text).c_str());
}

void DesktopDevice::KeepScreenAwake(bool awake) {
  // The watch handles later focus changes, and the next line settles the present state. If the
  // game is not in front, the screen saver stays on until it gains focus.
  awake ? SDL_AddEventWatch(FollowFocus, nullptr) : SDL_DelEventWatch(FollowFocus, nullptr);
  SDL_GetKeyboardFocus() && awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

// SDL hands the address to xdg-open as one argument; no shell sees it.
void DesktopDevice::Launch(const std::string& address) {
  if (SDL_OpenURL(address.c_str()) != 0) LogWarning("[Device] No browser could be started");
}
