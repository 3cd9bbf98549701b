// Asks for a rating after a won level. Any number of stars leads to the store page. A player who
// declines is offered the help desk instead, and one who has gone to either is never asked again.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class PushButton;

class ReviewPopup final : public PopupSingleton<ReviewPopup> {
 public:
  ReviewPopup() : PopupSingleton(POPUP_DEFINE::POPUP_REVIEW) {}

  void Close() override { OnCloseClick(); }

 private:
  void Build() override;
  void InitPopup() override;
  void ShowStars(int rate);
  void OnStarClick(int index);
  void OnRateItClick();
  void OnCloseClick();

  std::array<Ref<Node>, 5> listStarts;
  Ref<Node> finger, buttonRate;
};

class ReviewSorryPopup final : public PopupSingleton<ReviewSorryPopup> {
 public:
  ReviewSorryPopup() : PopupSingleton(POPUP_DEFINE::POPUP_REVIEW_SORRY) {}

  void Close() override { OnLaterClick(); }

 private:
  void Build() override;
  void InitPopup() override;
  void OnSureClick();
  void OnLaterClick();
};
