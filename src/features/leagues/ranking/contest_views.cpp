/*
 * Builds a dialog that sends the player on to the minimap, and rows whose views OnCreate makes
 * once and SetItem rewrites for each entry.
 */
#include "features/leagues/ranking/contest_views.h"

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/leagues/rank_widgets.h"
#include "ui/image_manager.h"
#include "ui/ui_image_text_pair.h"
#include "ui/ui_portrait.h"

void TrophyContestPopup::Build() {
  Panel("TrophyContest_Title", Hue::Purple,
        Column(Row(Icon("icons/trophy_silver", 130),
                   Shining(Icon("icons/trophy_crystal", 220), 360), Icon("icons/trophy_gold", 130))
                   .Gap(0),
               Paragraph("TrophyContest_Text"),
               Button("TrophyContest_Button_Go", Hue::Green, &TrophyContestPopup::GoButton)));
}

void TrophyContestPopup::GoButton() {
  // The access mark is set before the minimap is added, so that it is in place by the time the map
  // opens.
  Globals().crystalAccess = GameGlobalData::CrystalAccess::CONTEST;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_MINIMAP);
  Close();
}

void UICrownRankSlotItem::OnCreate() {
  // rewardViews[1] goes into the row ahead of rewardViews[0], so the first reward stands last.
  Card(Row(RankMark::Make().As(rankMark), Avatar(72).As(portrait),
           Column(Label().FontSize(27).Lines(1).Left().As(txtName),
                  Amount("icons/crown_gold", {}, 36).As(txtScore))
               .Left()
               .Gap(0)
               .Grow(),
           Reward({}, {}, 56).As(rewardViews[1]), Reward({}, {}, 56).As(rewardViews[0])))
      .As(frame)
      .FillParent()
      .AddTo(*node);
}

void UICrownRankSlotItem::SetItem(const CrownRankSlotData& data) {
  frame->name = ImageManager::userFrameImage[data.isPlayer];
  rankMark->Show(data.rank);
  portrait->ShowPlayer(data.fb_uid, 0);
  txtName->text = data.name;
  txtScore->text = std::to_string(data.score);
  // The loop runs over the views, not the rewards: a third reward is left out, and with a single
  // one the second view is switched off, so nothing stays from an earlier entry.
  for (std::size_t i = 0; i < rewardViews.size(); ++i) {
    rewardViews[i]->node->SetActive(i < data.rewards.size());
    if (i >= data.rewards.size()) continue;
    rewardViews[i]->Init(ImageManager::GetRewardImage(data.rewards[i].id),
                         GameUtils::RewardCountToString(data.rewards[i].count));
  }
}
