// Counts how often something has happened in a row, against a threshold or a period.
#pragma once

#include <string>
#include <utility>

class ConditionCounter {
 public:
  ConditionCounter(int condition, std::string name) : name(std::move(name)), condition(condition) {}

  void IncreaseCount() { ++counter; }
  void Reset() { counter = 0; }
  int Count() const { return counter; }
  void SetCondition(int newCondition) { condition = newCondition; }
  void SetActivate(bool bActivate) { activated = bActivate; }

  // The condition comes from the server, and may be 0.
  bool IsMultipleOf() const { return counter != 0 && condition != 0 && counter % condition == 0; }
  // Also true on reaching the condition.
  bool IsGreater() const { return counter >= condition; }

  std::string name;
  // For the owner to consult; the tests above do not.
  bool activated = true;

 private:
  int counter = 0;
  int condition;
};
