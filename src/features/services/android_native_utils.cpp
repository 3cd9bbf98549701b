/*
 * Passes each request by class and method name to static methods of the native plugin, all through
 * one helper that copes with a missing plugin.
 */
#include "features/services/android_native_utils.h"

#include "engine/run.h"
#include "platform/native_plugin.h"

namespace AndroidNativeUtils {
namespace {

constexpr std::string_view CLASS_NAME = "com.brindles.androidutils.AndroidNativeUtils";
constexpr std::string_view kToastClass = "com.brindles.androidutils.Util";

// The plugin is looked up on each call and may be null, which gives 0. For GetMediaVolume that 0
// cannot be told apart from a volume of 0.
int Call(std::string_view className, std::string_view method,
         std::initializer_list<std::string_view> arguments = {}) {
  auto* plugin = FindService<NativePlugin>();
  return plugin ? plugin->CallStatic(className, method, arguments) : 0;
}

}  // namespace

void CheckFBPushOpen() { Call(CLASS_NAME, "ResumeEvent"); }

void SendToFacebookPushToken(std::string_view token) {
  Call(CLASS_NAME, "SendToFacebookPushToken", {token});
}

void ShowToast(std::string_view message) { Call(kToastClass, "showToast", {message}); }

int GetMediaVolume() { return Call(CLASS_NAME, "getMediaVolume"); }

}  // namespace AndroidNativeUtils
