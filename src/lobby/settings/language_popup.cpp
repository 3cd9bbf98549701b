/*
 * Builds one card per language and passes a choice to LocaleManager. rows and kLanguages run in
 * parallel, so index i means the same language in both. A tap raises the wait and subscribes; the
 * locale's change then ends the wait, redraws the cards, tells onChanged and closes the popup.
 */
#include "lobby/settings/language_popup.h"

#include "analytics/facebook_manager.h"
#include "ui/widgets/push_button.h"

void LanguagePopup::Build() {
  const Widget grid = Grid(2);
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const Language& language = kLanguages[i];
    LanguageRow& row = rows[i];
    grid.With(Card(Row(Label(Verbatim(language.ownName)).FontSize(32).Left().Grow(),
                       Icon("icons/check", 54).As(row.check), Icon("icons/lock", 48).As(row.lock))
                       .Gap(4)
                       .Pad(8, 0, 0, 0))
                  .Height(100)
                  .Named(language.ownName)
                  .OnTap([this, code = language.code] { OnLanguageSelect(code); })
                  .As(row.button)
                  .As(row.card));
  }
  Panel("Popup_Title_Language", Hue::Orange,
        Column(grid, Caption("Popup_Description_Language_ComingSoon").As(txtComingSoon)));
}

void LanguagePopup::ToggleLanguageButton() {
  const Ref<LocaleManager> locale = LocaleManager::Instance();
  txtComingSoon->SetActive(false);
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const LOCALE_CODE code = kLanguages[i].code;
    const bool isOffered = locale->CanBeChosen(code);
    // A locked language is not marked as current, even if it is the one in use.
    const bool isCurrent = isOffered && code == locale->LocaleCode();
    rows[i].button->SetInteractable(isOffered);
    rows[i].card->name = isCurrent ? InHue("ui/card_lit", Hue::Green) : "ui/card";
    rows[i].check->SetActive(isCurrent);
    rows[i].lock->SetActive(!isOffered);
    // One locked language is enough to show the caption, which was hidden before the loop.
    if (!isOffered) txtComingSoon->SetActive(true);
  }
}

void LanguagePopup::OnLanguageSelect(LOCALE_CODE code) {
  loading = ServerWait::Full();
  // Subscribed before the change is asked for, so that the answer is heard even if it comes within
  // the call.
  LocaleManager::Instance()->SubscribeLocaleChange({this, &LanguagePopup::OnLangChange});
  LocaleManager::Instance()->ChangeLocale(code, false);
  FacebookManager::SendAppEventClickOptionLanguage(code);
}

void LanguagePopup::OnLangChange() {
  loading.End();
  // Listens for one change per choice, so that a change made elsewhere does not close the popup.
  LocaleManager::Instance()->UnsubscribeLocaleChange(this);
  ToggleLanguageButton();
  onChanged();
  Close();
}
