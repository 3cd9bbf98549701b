// For a component whose buttons, which lie beneath its node, are at times not to answer.
#pragma once

class TapGuard {
 public:
  virtual bool IgnoresTaps() const = 0;

 protected:
  ~TapGuard() = default;
};
