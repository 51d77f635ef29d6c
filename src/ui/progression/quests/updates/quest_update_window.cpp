/*
 * Shows the list of content updates and, over it, a panel that tells what opens a locked one.
 * Pictures are loaded first, then the window builds one record per update through
 * `QuestUpdateService` and lets the list read them from `_cards`. A locked card's button comes
 * back through `OpenInfoPanel`, which fills and animates the panel. The panel's own button runs
 * the stored transition and then hides the panel.
 */
#include "ui/progression/quests/updates/quest_update_window.h"

#include "foundation/lookups/texts.h"
#include "ui/progression/quests/updates/quest_update_service.h"

// ---- what opens a locked update

void QuestUpdateLockInfoPanel::Initialize(const std::string& updateId) {
    QuestLockInfoService::Params params = QuestLockInfoService::GetParams(updateId);
    GetObject().SetActive(true);
    _titleText->SetText(params.TitleText);
    _buttonText->SetText(params.ButtonText);
    _transitionAction = std::move(params.TransitionAction);

    Get<Image>()->SetAlpha(0);
    _panelRoot->SetScale(0.7f);
    // Stops a closing animation that may still be running, whose end would hide the panel that has
    // just been opened again.
    _sequence.Kill();
    _sequence.Append(FadeTo(Get<Image>(), 0.6f, 0.3f)).Join(ScaleTo(_panelRoot, 1, 0.3f));
}

void QuestUpdateLockInfoPanel::CloseButtonAction() {
    _sequence.Kill();
    _sequence.Append(FadeTo(Get<Image>(), 0, 0.2f)).Join(ScaleTo(_panelRoot, 0.7f, 0.05f));
    // The panel is hidden only when the fade has ended, after 0.2 seconds. `Close` called directly
    // hides it at once.
    _sequence.OnComplete([this] { Close(); }).EndWith(*this);
}

void QuestUpdateLockInfoPanel::TransitionButtonAction() {
    // Calls a copy, because the action closes the window and the member may be changed while it
    // runs. An empty action just closes the panel.
    if (const auto action = _transitionAction) action();
    Close();
}

void QuestUpdateLockInfoPanel::Close() {
    GetObject().SetActive(false);
    _transitionAction = {};
}

void QuestUpdateLockInfoPanel::Describe(Fields<QuestUpdateLockInfoPanel>& f) {
    using P = QuestUpdateLockInfoPanel;
    f("title", &P::_titleText);
    f("buttonText", &P::_buttonText);
    f("root", &P::_panelRoot);
    f.Method("CloseButtonAction", &P::CloseButtonAction);
    f.Method("TransitionButtonAction", &P::TransitionButtonAction);
}

// ---- the window

Routine QuestUpdateWindow::LoadDependency(Ref<Params>) {
    co_await WindowPicture::LoadAll(&_art, AssetKey());
    std::vector<std::string> previews;
    // The names are copied before the first wait, so no pointer to an update is held while loading
    // is suspended.
    for (const UpdateData* update : QuestUpdateService::ListedUpdates()) previews.push_back(update->Preview);
    for (const std::string& name : previews)
        if (AddressableManager::IsContainsSprite(name)) co_await AddressableManager::LoadSprite(name, AssetKey());
}

void QuestUpdateWindow::InitialInitialize() {
    _parts.Fill(_list->ScrollParams, {500, 800}, ScrollType::Horizontal);
    // Returns a reference to the member, so the list sees what `Initialize` writes into `_cards`
    // later. All tabs share the same rows.
    _list->ScrollParams.DataCollectionByType = [this](auto, int) -> auto& {
        return _cards;
    };
    _list->InitializeByDefault();
}

void QuestUpdateWindow::Initialize(Params*) {
    _title->SetText(PointerHelper::LoadLocale("flash:1556010966"));
    // The panel may have been left open when the window was last closed.
    _infoPanel->Close();
    _list->CleanUp();
    // The rows have to be filled before the list is initialized below, as that is when it starts
    // to show them. An update's `Order` is its key, not its place in `ListedUpdates`.
    for (const UpdateData* update : QuestUpdateService::ListedUpdates())
        _cards[update->Order] = QuestUpdateService::GetQuestUpdateItemData(*update);
    _list->Initialize(UpdateScrollTab::Default, -1, true, true);
}

void QuestUpdateWindow::OnClosed() {
    _list->CleanUp();
}

void QuestUpdateWindow::Describe(Fields<QuestUpdateWindow>& f) {
    using W = QuestUpdateWindow;
    f.Base<IWindow>();
    f("art", &W::_art);
    f("title", &W::_title);
    f("parts", &W::_parts);
    f("list", &W::_list);
    f("infoPanel", &W::_infoPanel);
}
