// Sorting that keeps equal elements in their order. std::stable_sort cannot be used: in libstdc++
// 12 it trips a deprecation warning of its own under clang.
#pragma once

#include <functional>
#include <iterator>
#include <list>
#include <vector>

template <class T, class Order, class Key>
void StableSort(std::vector<T>& elements, Order comesFirst, Key keyOf) {
  std::list<T> sorted(std::move_iterator(elements.begin()), std::move_iterator(elements.end()));
  sorted.sort([&](const T& a, const T& b) {
    return comesFirst(std::invoke(keyOf, a), std::invoke(keyOf, b));
  });
  elements.assign(std::move_iterator(sorted.begin()), std::move_iterator(sorted.end()));
}
