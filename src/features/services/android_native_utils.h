// What the game asks of the native plugin. Where there is none, every call does nothing.
#pragma once

#include <string_view>

namespace AndroidNativeUtils {

void CheckFBPushOpen();
void SendToFacebookPushToken(std::string_view token);
void ShowToast(std::string_view message);
int GetMediaVolume();

}  // namespace AndroidNativeUtils
