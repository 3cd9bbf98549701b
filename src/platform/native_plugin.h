// The maker's native plugin, which exists only on Android. Nobody provides it on a desktop.
#pragma once

#include <initializer_list>
#include <string_view>

class NativePlugin {
 public:
  virtual ~NativePlugin() = default;

  // Answers the method's result, or 0 when it has none. Throws when the call fails.
  virtual int CallStatic(std::string_view className, std::string_view method,
                         std::initializer_list<std::string_view> arguments) = 0;
};
