// The theme's pieces, and the smallest dialogs made of them.

#include "gallery.h"
#include "puzzle/dialogs/in_game_connection_lost_popup.h"
#include "puzzle/dialogs/quit_popup.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/image_manager.h"
#include "ui/ui_portrait.h"
#include "ui/widgets/progress_bar.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/text_field.h"
#include "ui/widgets/toggle_button.h"

namespace {

// Lays out the pieces that show rewards, prices and progress. Sample words go through Verbatim and
// appear as written, while a bare key such as Common_Free is for the translations.
class RewardsSample final : public PopupSingleton<RewardsSample> {
 public:
  // The class is private to the gallery, so it needs no id among the game's popups.
  RewardsSample() : PopupSingleton(kNoPopupId) {}

 private:
  void Build() override {
    // These are needed only while Build runs: the layout fills them in, and the lines after Panel
    // use them to set values.
    Ref<ProgressBar> bar;
    Ref<Text> progress;
    Ref<Text> time;
    Panel(Verbatim("Rewards"), Hue::Purple,
          Column(Row(Shining(Icon("icons/chest_open", 170), 260),
                     Column(Headline(Verbatim("12,480")), Counter("icons/clock").As(time))),
                 Heading(Verbatim("Heading")),
                 Well(Row(Reward("icons/coin", "250"), Reward("items/punch_gun", "x3"),
                          Reward("icons/heart_infinite", "30min"))),
                 Grid(4, RewardTile("items/booster_ufo", "x1"), RewardTile("items/dart", "x2"),
                      RewardTile("items/tnt_buff", "1hr"),
                      RewardTile("icons/medal", "40").With(Badge(Verbatim("2")))),
                 Bar().As(bar).As(progress),
                 Row(Amount("icons/coin", "1,250"), Tag(Verbatim("Best value"), Hue::Orange),
                     Caption(Verbatim("Small print"))),
                 Row(IconButton("icons/video", "Common_Free", Hue::Purple, {}),
                     IconButton("icons/coin", Verbatim("90"), Hue::Green, {}))));
    // The bar and its label are separate, although one piece fills both refs. Here 13 of 20 fills
    // 65 percent, and the text has to be kept in step by hand.
    bar->Set(13, 20);
    progress->text = "13/20";
    time->text = "2d 4h";
  }
};

// Lays out the controls, with several of them in both states side by side, so that on and off can
// be compared in one picture.
class ControlsSample final : public PopupSingleton<ControlsSample> {
 public:
  ControlsSample() : PopupSingleton(kNoPopupId) {}

 private:
  void Build() override {
    // Just the controls that Build changes afterwards get a ref; their neighbours stay as they
    // were made.
    Ref<ToggleButton> tab, box, lever;
    Ref<PushButton> unusable;
    Ref<TextField> name;
    Panel(Verbatim("A title that runs rather long"), Hue::Green,
          Column(RadioGroup(Row(Tab(Verbatim("World"), {}).As(tab), Tab(Verbatim("Friends"), {}),
                                Tab(Verbatim("Teams"), {}))
                                .Gap(8)),
                 Row(CheckBox().As(box), CheckBox(), Label("Common_SelectAll"), Spring(),
                     OnOffSwitch().As(lever), OnOffSwitch()),
                 Field(Verbatim("Team name"), 20).As(name), Field(Verbatim("About us"), 80, 2),
                 Row(Label(Verbatim("Who may join")).Left().Grow(), Choice({"Anyone", "Invited"})),
                 Divider(),
                 Row(SquareButton("glyphs/music", Hue::Blue, {}),
                     SquareButton("items/booster_tnt", Hue::Green, {}).With(Badge(Verbatim("5"))),
                     RoundButton("glyphs/help", Hue::Orange, {}), Link(Verbatim("Privacy"), {})),
                 Row(Portrait(Mascot::Wave, 170),
                     Bubble(Paragraph(Verbatim("Hello! I am Dulcie.")), Anchor::kLeft)),
                 Row(Button("Button_Later", Hue::Blue, {}),
                     Button("Button_Claim", Hue::Green, {}).As(unusable))));
    // This has to follow Panel, since the refs are empty until the layout is made. The list copies
    // the refs, but the copies still lead to the same widgets.
    for (const auto& toggle : {tab, box, lever}) toggle->SetIsOn(true);
    // Puts the disabled look of a button next to a usable one.
    unusable->SetInteractable(false);
    // One field is filled while the other stays empty, so both the text and the hint are on show.
    name->SetText("Fennel Foxes");
  }
};

// Shows one short phrase in many languages, each once as a plain label and once outlined, so that
// a glyph missing from either style stands out beside the other.
class ScriptsSample final : public PopupSingleton<ScriptsSample> {
 public:
  ScriptsSample() : PopupSingleton(kNoPopupId) {}

 private:
  void Build() override {
    // A widget is a handle: lines added through it, even as a const, are there when the column
    // goes into the scroll view below.
    const Widget lines = Column().Gap(8);
    for (const char* line :
         {"Well played!", "Großartig gespielt!", "Però, che bravo!", "Très bien joué, ça !",
          "Parabéns, campeão!", "Отличная игра!", "¡Qué campeón, señor!", "よくできました！",
          "정말 잘했어요!", "干得漂亮！"}) {
      lines.With(Card(Row(Label(Verbatim(line)).Left().Grow(), Outlined(Verbatim(line), 26))));
    }
    Panel(Verbatim("Языки 言語 언어"), Hue::Pink, Scroll(820, lines));
  }
};

// One row of ListSample. OnCreate builds the widgets once and Show fills them for an index. As the
// list recycles its rows, a row may still hold another player's values, so Show has to set
// everything that differs between rows.
class PlayerRow final : public Component {
 public:
  void Show(int index) {
    rank->text = std::to_string(index + 1);
    // The pictures repeat after eleven rows: index 10 gives 10 and index 11 gives 0 again.
    portrait->ShowPlayer("", index % 11);
    // The fourth row gets a long name, to show how the label deals with one that may not fit
    // beside the button.
    name->text = index == 3 ? "Wilhelmina Featherstonehaugh" : "Marlo";
    // The comparison serves as the array index: the third row takes frame 1 and the others frame
    // 0.
    card->name = ImageManager::userFrameImage[index == 2];
  }

 private:
  void OnCreate() override {
    Card(Row(Outlined().Width(50).As(rank), Avatar().As(portrait),
             Column(Label().Left().As(name), Amount("icons/medal", "320", 36)).Left().Gap(0).Grow(),
             SmallButton("Button_Send", Hue::Green, {}).MaxWidth(170)))
        .As(card)
        .FillParent()
        .AddTo(*node);
  }

  Ref<Sprite> card;
  Ref<Text> rank;
  Ref<Text> name;
  Ref<UIPortrait> portrait;
};

// Shows a long list made of few rows. Build makes the empty list and InitPopup fills it, so Build
// has to come first or the ref would lead nowhere.
class ListSample final : public PopupSingleton<ListSample> {
 public:
  ListSample() : PopupSingleton(kNoPopupId) {}

 private:
  void Build() override {
    Panel(Verbatim("List"), Hue::Orange, Well(RecyclingList(760).As(list)).Pad(4, 10));
  }
  void InitPopup() override {
    // Forty rows of 120 with gaps of 8 come to 40 * 120 + 39 * 8 = 5112, far more than the 760
    // given to the list, so scrolling makes it reuse rows.
    list->ShowRows<PlayerRow>({.maxListCount = 40, .itemSize = 120, .itemSpacing = 8},
                              {this, [](PlayerRow& row, int index) { row.Show(index); }});
  }

  Ref<DynamicScrollRect> list;
};

const GalleryRoom kRoom{
    {"QuitPopup", Show<QuitPopup>},
    {"InGameConnectionLostPopup", Show<InGameConnectionLostPopup>},
    {"ThemeRewards", Show<RewardsSample>},
    {"ThemeControls", Show<ControlsSample>},
    {"ThemeScripts", Show<ScriptsSample>},
    {"ThemeList", Show<ListSample>},
};

}  // namespace
