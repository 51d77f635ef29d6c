/*
 * Shows the saved cities as cards and reports which one the player goes on with. `FindCities`
 * fills `_cities`, which has one slot for each card, and an empty slot hides its card.
 * `SelectButtonAction` keeps the choice in `_current` and switches to the panel that asks for
 * confirmation. From there `BackButtonAction` returns to the cards, while `SubmitButtonAction`
 * passes the answer to `RequestSavedDataManager` and closes the window.
 */
#include "ui/main/saves/select_save_window.h"

#include "economy/account/user_manager.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/motion/motion.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/time/unix_time.h"

namespace {

constexpr int NameLength = 21;

/// Tells how long ago the player was in a city, as "Here 3 d ago"; empty for less than a minute.
std::string TimeSpanToString(std::int64_t seconds) {
    // The order matters, since the first unit that fits is used, and the division drops the rest:
    // 200000 s gives 2 of the first unit, 3599 s gives 59 of the last.
    constexpr std::pair<int, const char*> units[] = {
        {86400, "flash:1495784236245"}, {3600, "flash:1587111630"}, {60, "flash:1587111689"}};
    for (const auto& [length, name] : units)
        if (seconds >= length)
            return Replace(PointerHelper::LoadLocale("flash:1589358162"), "%d",
                           fmt::format("{} {}", seconds / length, PointerHelper::LoadLocale(name)));
    return {};
}
std::string TimeSince(std::int64_t visit) {
    // A visit of 0 counts as unknown and leaves the text empty.
    return visit == 0 ? std::string() : TimeSpanToString(UnixTime::GetPassedTimeProcess(visit));
}

std::string NewcomersName() {
    return PointerHelper::LoadLocale("flash:1544696120");
}

SavedCity FoundCity(const SaveTexts& records) {
    // These values stay on the card when a record is missing or can't be parsed. Each field is set
    // only after its record has been read, so a failure in the time record keeps the name and
    // level already found.
    SavedCity city{"Player", 1, {}, false};
    try {
        if (const JsonText* record = records.Find("UserManager_User")) {
            UserSaveData save;
            FromJson(record->Text, save);
            city.NameText = save.Profile.Common.Name.empty() ? NewcomersName() : save.Profile.Common.Name;
            city.Level = save.UserLevel;
        }
        if (const JsonText* record = records.Find("UnixTime_User"))
            city.LastText = TimeSince(UnixTime::GetLastVisitFromSave(record->Text));
    } catch (const JsonError& e) {
        Log::Warning("the card of the server's save is incomplete: {}", e.what());  // the city can still be chosen
    }
    return city;
}

SavedCity CityOfDevice() {
    return {UserManager::MyProfile().Name(), UserManager::UserLevel(), TimeSince(UnixTime::LastVisit()), true};
}

}  // namespace

// ---- a card

void ExceptionsHandlerSavingItem::Initialize(const SavedCity& city) {
    _textMeshTitle->SetText(StringExtension::Ellipsis(city.NameText, NameLength));
    _textMeshLevel->SetText(CountedWords::Level(std::to_string(city.Level), "flash:1501490370011"));
    _textMeshLast->SetText(city.LastText);
}

void ExceptionsHandlerSavingItem::Describe(Fields<ExceptionsHandlerSavingItem>& f) {
    using I = ExceptionsHandlerSavingItem;
    f("title", &I::_textMeshTitle);
    f("level", &I::_textMeshLevel);
    f("last", &I::_textMeshLast);
    f("button", &I::_textMeshButton);
}

// ---- the window

Routine SelectSaveWindow::LoadDependency(Ref<IWindowParams>) {
    // `SelectButtonAction` later copies the sprite from one of these images, so the confirmation
    // needs no loading of its own.
    _oldTown->SetSprite(co_await AddressableManager::LoadSprite("B_Office", AssetKey()));
    _newTown->SetSprite(co_await AddressableManager::LoadSprite("B_SpringVillage", AssetKey()));
    _accountTown->SetSprite(co_await AddressableManager::LoadSprite("B_Street", AssetKey()));
}

void SelectSaveWindow::Initialize(IWindowParams*) {
    SetTexts();
    FindCities();
    const std::pair<ExceptionsHandlerSavingItem*, Card> cards[] = {
        {_savingItemServer.Get(), Server}, {_savingItemNew.Get(), New}, {_savingItemSocial.Get(), Social}};
    for (const auto& [item, card] : cards) {
        // Two of the three cards are shown: the server's with either the new city or the one from
        // the account.
        item->GetObject().SetActive(_cities[card].has_value());
        if (_cities[card]) item->Initialize(*_cities[card]);
    }
    // Without the right to put off the choice, the player gets no close button.
    _close->SetActive(RequestSavedDataManager::CanPutOffChoice());
    ShowPanel(_select);
    FadeWindow(1, 0.2f);
}

void SelectSaveWindow::SetTexts() {
    const auto text = [](const char* key) { return PointerHelper::LoadLocale(key); };
    _selectTitle->SetText(text("flash:1554824148"));
    // This sets only the text of the card's button; `Initialize` fills the other labels and leaves
    // it alone.
    _savingItemNew->InitializeByDefault(text("flash:1554825370"));
    _savingItemServer->InitializeByDefault(text("flash:1554825408"));
    _savingItemSocial->InitializeByDefault(text("flash:1554825459"));
    // The marker "#sp" in the text stands for a line break.
    _submitTitle->SetText(Replace(text("flash:1554806109"), "#sp", "\n"));
    _backText->SetText(text("flash:1554806308"));
    _submitText->SetText(text("flash:1554806600"));
}

void SelectSaveWindow::FindCities() {
    // Emptied first, because each branch below fills only two slots, and the third could keep a
    // city from an earlier opening.
    _cities = {};
    const SavedCity found = FoundCity(RequestSavedDataManager::ReceivedFromServerData().userData);
    if (RequestSavedDataManager::LoadedSocialType() == ShouldSerializeSocial::NewGame) {
        _cities[Server] = found;
        // A city just begun on the device has no visit to tell of, so its time stays empty.
        _cities[New] = SavedCity{NewcomersName(), 1, {}, true};
    } else {
        _cities[Social] = found;
        // Here the `Server` slot holds the city of the device. `IsOfDevice`, not the slot, tells
        // the two kinds apart when the player confirms.
        _cities[Server] = CityOfDevice();
    }
}

void SelectSaveWindow::ShowPanel(const Ref<Object>& panel) {
    _select->SetActive(panel == _select);
    _submit->SetActive(panel == _submit);
}

void SelectSaveWindow::SelectButtonAction(int saveId) {
    // The range is checked before the number becomes an index: 0 is `Server`, 1 `New`, 2 `Social`.
    // A number outside it, or one of an empty slot, keeps the earlier choice, which is `Server` at
    // first.
    if (saveId >= 0 && saveId < Count && _cities[std::size_t(saveId)]) _current = Card(saveId);
    if (!_cities[_current]) return;
    // Listed in the order of `Card`, so that `_current` can be the index.
    const Ref<Image> towns[] = {_oldTown, _newTown, _accountTown};
    _chosenTown->SetSprite(towns[_current]->Sprite());
    _chosenItem->Initialize(*_cities[_current]);
    ShowPanel(_submit);
}

void SelectSaveWindow::BackButtonAction() {
    ShowPanel(_select);
}

void SelectSaveWindow::SubmitButtonAction() {
    // The answer is true for the city of the device, whether new or already played, and false for
    // the one that was received. The slot must be filled, which `SelectButtonAction` checks before
    // it shows this panel.
    RequestSavedDataManager::SetIsNeedStartNewGame(_cities[_current]->IsOfDevice);
    CleanUp();
}

void SelectSaveWindow::OnCleanUp() {
    // An empty answer names neither city; it is sent only where the choice may be put off.
    if (RequestSavedDataManager::CanPutOffChoice()) RequestSavedDataManager::SetIsNeedStartNewGame(std::nullopt);
    FadeWindow(0, 0.2f);
}

void SelectSaveWindow::FadeWindow(float alpha, float seconds) {
    // If the window closes within the 0.2 s of its opening fade, that fade must stop, or both
    // would set the alpha.
    Motion::Kill(_canvasGroup->GetObject());
    Motion::Play(FadeTo(_canvasGroup, alpha, seconds));
}

void SelectSaveWindow::Describe(Fields<SelectSaveWindow>& f) {
    using W = SelectSaveWindow;
    f.Base<IWindow>();
    f("canvasGroup", &W::_canvasGroup);
    f("select", &W::_select);
    f("submit", &W::_submit);
    f("close", &W::_close);
    f("selectTitle", &W::_selectTitle);
    f("submitTitle", &W::_submitTitle);
    f("submitText", &W::_submitText);
    f("backText", &W::_backText);
    f("server", &W::_savingItemServer);
    f("new", &W::_savingItemNew);
    f("social", &W::_savingItemSocial);
    f("chosen", &W::_chosenItem);
    f("serverTown", &W::_oldTown);
    f("newTown", &W::_newTown);
    f("socialTown", &W::_accountTown);
    f("chosenTown", &W::_chosenTown);
    f.Method("SelectButtonAction", &W::SelectButtonAction);
    f.Method("BackButtonAction", &W::BackButtonAction);
    f.Method("SubmitButtonAction", &W::SubmitButtonAction);
}
