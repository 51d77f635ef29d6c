/*
 * Shows the flags, changes the game's language on a tap and moves the mark to the new flag.
 * `CodeList` ties it together: a language's place there is also the index of its card. The current
 * flag is worked out anew from `LocaleManager` each time, so its value changes in the middle of
 * `ChangeLanguage`.
 */
#include "services/settings/panels/language_panel.h"

#include <algorithm>
#include <array>

#include "economy/audio/audio_manager.h"
#include "economy/locale/locale_manager.h"

namespace {
// The order must match that of `_cards` and the indices passed to `ChangeLanguage`. The first
// entry also stands in for a language that is not listed.
constexpr std::array CodeList{SystemLanguage::Russian, SystemLanguage::Polish,     SystemLanguage::English,
                              SystemLanguage::German,  SystemLanguage::Spanish,    SystemLanguage::Dutch,
                              SystemLanguage::French,  SystemLanguage::Portuguese, SystemLanguage::Italian};
constexpr float MarkStepTime = 0.1f, MarkSwell = 1.2f;

std::size_t CurrentFlagIndex() {
    return std::size_t(LanguagePanel::GetIndexByLang(LocaleManager::CurrentLanguage()));
}
Image& FlagOn(Object& card) {
    return *card.Find("flag")->Get<Image>();
}
Object& MarkOn(Object& card) {
    return *card.Find("mark");
}
}  // namespace

int LanguagePanel::GetIndexByLang(SystemLanguage language) {
    // German, the fourth entry, gives 3.
    const auto found = std::ranges::find(CodeList, language);
    return found == CodeList.end() ? 0 : int(found - CodeList.begin());
}
SystemLanguage LanguagePanel::GetLangByIndex(int langIndex) {
    // `at` throws for an index outside 0 to 8; a negative one turns into a huge number and throws
    // too.
    return CodeList.at(std::size_t(langIndex));
}

void LanguagePanel::InitialInitialize(std::function<void()> refreshMainPanel) {
    _refreshMainPanel = std::move(refreshMainPanel);
    GetObject().SetActive(false);
}

void LanguagePanel::LoadDependency(const Atlas& flagAtlas) {
    // Needs a card for each listed language, and looks its sprite up by the language's name.
    for (std::size_t i = 0; i < CodeList.size(); ++i)
        FlagOn(*_cards.at(i)).SetSprite(flagAtlas.Find(NameOf(CodeList[i])));
}

const Sprite* LanguagePanel::CurrentFlag() const {
    // Reads the sprite back from the card, so it depends on `LoadDependency`.
    return FlagOn(*_cards.at(CurrentFlagIndex())).Sprite();
}

// ---- in and out

void LanguagePanel::Initialize() {
    // Marks the current language's flag anew, since another save may have brought another language.
    for (std::size_t i = 0; i < _cards.size(); ++i) {
        MarkOn(*_cards[i]).SetActive(i == CurrentFlagIndex());
        // `HideIcon` leaves a mark at 0.4 of its size, so the scale is restored as well.
        MarkOn(*_cards[i]).SetScale(1);
    }
    GetObject().SetActive(true);
    _content->SetScale(0.8f);
    // Stops a closing that is still running, which would otherwise switch the reopened panel off
    // at its end.
    _sequencePanel.Kill();
    _sequencePanel.Append(ScaleTo(_content, 1, 0.2f)).Join(FadeTo(_subFadeBackground, 0.5f, 0.5f));
    AudioManager::SfxPlayer.Play("Button2");
}

void LanguagePanel::CleanUp() {
    constexpr float HideTime = 0.05f;
    _sequencePanel.Kill();
    _sequencePanel.Append(ScaleTo(_content, 0.6f, HideTime))
        .Join(FadeTo(_subFadeBackground, 0, HideTime))
        .Call([this] { GetObject().SetActive(false); })
        .EndWith(*this);
}

// ---- the choice

void LanguagePanel::ChangeLanguage(int indexLang) {
    if (std::size_t(indexLang) == CurrentFlagIndex()) return;
    // Completes the last animation of the marks on the flags: if it stopped halfway, two flags would stay marked.
    _sequenceShow.Complete();
    _sequenceHide.Complete();
    // Must come before the language changes, since `CurrentFlagIndex` gives the new card
    // afterwards.
    HideIcon(MarkOn(*_cards.at(CurrentFlagIndex())));
    LocaleManager::SetCurrentLanguage(GetLangByIndex(indexLang));
    LocaleManager::UpdateLangState();
    ShowIcon(MarkOn(*_cards.at(CurrentFlagIndex())));
    // Comes last, so that the settings are filled in the new language.
    _refreshMainPanel();
}

void LanguagePanel::ShowIcon(Object& icon) {
    icon.SetActive(true);
    _sequenceShow.Append(ScaleTo(icon, MarkSwell, MarkStepTime)).Append(ScaleTo(icon, 1, MarkStepTime));
}

void LanguagePanel::HideIcon(Object& icon) {
    // The mark swells to 1.2 and shrinks to 0.4, each in 0.1, and is switched off only then.
    _sequenceHide.Append(ScaleTo(icon, MarkSwell, MarkStepTime))
        .Append(ScaleTo(icon, 0.4f, MarkStepTime))
        .Call([&icon] { icon.SetActive(false); })
        .EndWith(icon);
}

void LanguagePanel::Describe(Fields<LanguagePanel>& f) {
    using P = LanguagePanel;
    f("subFadeBackground", &P::_subFadeBackground);
    f("content", &P::_content);
    f("cards", &P::_cards);
    f.Method("ChangeLanguage", &P::ChangeLanguage);
    f.Method("CleanUp", &P::CleanUp);
}
