/*
 * Shows one panel whose button closes it; once closed, it switches on the lobby's quest button at
 * once and queues the quest board half a second later.
 */
#include "features/quests/bunny_quest_popup.h"

#include "engine/timer.h"
#include "lobby/lobby.h"

void BunnyQuestPopup::Build() {
  Panel("Quest_Bunny_Title", Hue::Green,
        Column(Shining(Icon("loading/nibs", 280), 420)
                   .With(Icon("icons/coin_bag", 130).At(Anchor::kBottomRight, {10, 70})),
               Paragraph("Quest_Bunny_Description"),
               Button("Quest_Button_Go", Hue::Green, &BunnyQuestPopup::Close)));
}

void BunnyQuestPopup::OnClosed() {
  constexpr float kUntilBoard = 0.5f;
  Lobby::Instance()->SetQuestButton(true);
  After(this, kUntilBoard, [] { POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_QUEST); });
}
