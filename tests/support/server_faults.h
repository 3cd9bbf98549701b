// The ways in which a server can let a request down without having seen it.
#pragma once

#include "standins/server/stand_in_http_client.h"

inline constexpr ServerFault kFaults[] = {
    ServerFault::Absent,    ServerFault::Timeout,       ServerFault::Refusal,
    ServerFault::Status500, ServerFault::HtmlPage,      ServerFault::EmptyBody,
    ServerFault::EmptyList, ServerFault::TruncatedJson, ServerFault::WrongTypes,
};
