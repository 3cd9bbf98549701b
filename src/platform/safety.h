// The two questions to ask of any text that comes from outside the game before acting on it.
#pragma once

#include <string>
#include <string_view>

// True for one plain path component: letters, digits, '-', '_' and '.', and no leading dot.
bool IsSafeFileName(std::string_view name);

// True for an http or https address with a host, which may be fetched or opened.
bool IsWebAddress(std::string_view address);

// True for https, and for plain http to this machine: where tokens and keys may be sent.
bool IsConfidentialAddress(std::string_view address);

// "https://host:port" of an address. Paths and queries can hold keys, so this is all that is
// logged.
std::string OriginOf(std::string_view address);

// No address of any scheme holds these.
bool HasBlankOrControl(std::string_view text);
