/*
 * Reads the error code from a reply's first element and tells goods already granted from a real
 * failure.
 */
#include "features/store/commands/verdicts.h"

#include "net/command.h"

RestoreErrorType ErrorOf(const Reply& reply) {
  using enum RestoreErrorType;
  const Json* result = reply.Find(0, "result");
  const Json* code = result ? FindMember(*result, "code") : nullptr;
  const auto error = code ? FromJson<RestoreErrorType>(*code) : UNKNOWN;
  // A code outside the server's own range becomes UNKNOWN, like a missing one.
  return error >= SERVER_UNKNOWN_DEVICE && error <= SERVER_AOS_SSL_ERROR ? error : UNKNOWN;
}

bool WasGrantedBefore(const Reply& reply) {
  if (ErrorOf(reply) != RestoreErrorType::SERVER_DUPLICATED_RECEIPT) return false;
  for (std::size_t rider = 1; rider < reply.Size(); ++rider) {
    if (!reply.Succeeded(rider)) return false;
  }
  return true;
}
