// The lifecycle events and device parameters that every analytics module shares.
#pragma once

namespace AppEvents::GeneralAppEventNames {
// Being inline, each array is one object for the whole program, however many source files include
// this header. The event names share the prefix br_, which the parameter names below do not have.
inline constexpr char EVENT_APP_INSTALLED[] = "br_app_installed";
inline constexpr char EVENT_APP_LAUNCHED[] = "br_app_launched";
inline constexpr char EVENT_APP_ACTIVATED[] = "br_app_activated";
inline constexpr char EVENT_APP_DEACTIVATED[] = "br_app_deactivated";
inline constexpr char EVENT_APP_QUIT[] = "br_app_quit";
inline constexpr char EVENT_TIME_SPENT[] = "br_time_spent";
}  // namespace AppEvents::GeneralAppEventNames

namespace AppEvents::GeneralAppEventParams {
inline constexpr char PARAM_DEVICE_MODEL[] = "device_model";
// The text differs from the constant's name: the install's id goes by device_id, so a search for
// install_id finds nothing here.
inline constexpr char PARAM_INSTALL_ID[] = "device_id";
inline constexpr char PARAM_INSTALL_TIME[] = "install_time";
inline constexpr char PARAM_PLATFORM[] = "platform";
inline constexpr char PARAM_DEVICE_MANUFACTURER[] = "device_manufacturer";
inline constexpr char PARAM_DEVICE_OS_VERSION[] = "os_version";
inline constexpr char PARAM_APP_VERSION[] = "app_version";
inline constexpr char PARAM_TIMEZONE_OFFSET[] = "timezone_offset";
inline constexpr char PARAM_IS_FIRST_SESSION[] = "is_first_session";
inline constexpr char PARAM_SCREEN_RESOLUTION[] = "screen_resolution";
inline constexpr char PARAM_SCREEN_ORIENTATION[] = "screen_orientation";
inline constexpr char PARAM_DAYS_SINCE_INSTALL[] = "days_since_install";
inline constexpr char PARAM_LOCALE_CODE[] = "locale_code";
inline constexpr char PARAM_LANGUAGE[] = "language";
// The PROP_ names are plain strings like the PARAM_ ones, so the compiler does not notice when one
// is used in place of the other.
inline constexpr char PROP_USER_ID[] = "user_id";
inline constexpr char PROP_SESSION_ID[] = "session_id";
}  // namespace AppEvents::GeneralAppEventParams
