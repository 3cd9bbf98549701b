// Unpacks pictures from outside, one at a time, so that no picture can hold up a frame and no
// number of them can fill the memory. A game in a window does so on another thread. One that is
// driven does so within the next frame, since its run is a function of its seed and its input.
#pragma once

#include <deque>
#include <future>
#include <memory>
#include <string>

#include "engine/callback.h"

class Picture;

class PictureDecoder {
 public:
  // Null when the bytes are no picture of a sane size.
  using OnDone = Callback<std::shared_ptr<const Picture>>;

  bool usesThreads = false;

  // `onDone` runs once, in a later frame. A picture with a longer side than `longestSide` is shrunk
  // to it.
  void Decode(std::string bytes, int longestSide, OnDone onDone);

 private:
  struct Order {
    std::string bytes;
    int longestSide = 0;
    OnDone onDone;
  };

  void Start();
  void Collect();

  std::deque<Order> orders;
  std::future<std::shared_ptr<const Picture>> unpacking;  // The first order's.
};
