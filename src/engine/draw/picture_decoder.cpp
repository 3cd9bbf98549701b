/*
 * Works through a queue of orders, one picture at a time. The front order stays queued while its
 * bytes are unpacked, so a queue of one tells Decode that nothing was running. Collect looks again
 * through a timer until the result is ready.
 */
#include "engine/draw/picture_decoder.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "engine/draw/picture.h"
#include "engine/run.h"
#include "engine/timer.h"

namespace {

std::shared_ptr<const Picture> Unpack(const std::string& bytes, int longestSide) {
  auto picture = Picture::FromBytes(bytes);
  const int side = picture ? std::max(picture->Width(), picture->Height()) : 0;
  if (side <= longestSide) return picture;
  // With a limit of 256, a picture of 1024 by 2 becomes 256 by 1: the division alone would give 0.
  const auto shrunk = [&](int length) { return std::max(1, length * longestSide / side); };
  return std::make_shared<const Picture>(
      picture->Shrunk(shrunk(picture->Width()), shrunk(picture->Height())));
}

}  // namespace

void PictureDecoder::Decode(std::string bytes, int longestSide, OnDone onDone) {
  orders.push_back({std::move(bytes), longestSide, std::move(onDone)});
  if (orders.size() == 1) Start();
}

void PictureDecoder::Start() {
  Order& order = orders.front();
  unpacking = std::async(usesThreads ? std::launch::async : std::launch::deferred, Unpack,
                         std::move(order.bytes), order.longestSide);
  AfterRealTime(WholeRun(), 0, [this] { Collect(); });
}

void PictureDecoder::Collect() {
  // Deferred work answers `deferred`, not `timeout`, so it passes here and runs inside get().
  if (unpacking.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) {
    AfterRealTime(WholeRun(), 0, [this] { Collect(); });
    return;
  }
  auto finished = std::move(unpacking);
  const OnDone onDone = std::move(orders.front().onDone);
  orders.pop_front();
  if (!orders.empty()) Start();
  onDone(finished.get());
}
