/*
 * Shows how many buildings have goods ready and hands those goods out once a rewarded video has
 * finished. Refresh fills in the count and the button's state, at the start and whenever buildings
 * or offers change. Agree starts the video, whose first callback collects and closes the window.
 */
#include "ui/facilities/dialogs/collect_all_window.h"

#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads_manager.h"
#include "ui/framework/windows/shows_world.h"
#include "units/units_manager.h"

void CollectAllWindow::Initialize(Params*) {
    using PointerHelper::LoadLocale;
    _title->SetText(LoadLocale("flash:1563800390"));
    Refresh();
    ShowsWorld(*this, {Shown::Buildings, Shown::Offers}, [this] { Refresh(); });
    _agreeTextButton->SetText(LoadLocale("flash:1563800303"));
    _deniedTextButton->SetText(LoadLocale("flash:1562071675"));
    _dialogPanel->Show();
}

void CollectAllWindow::Refresh() {
    const std::size_t ready = UnitsManager::GetMany.ByReadyCraft().size();
    _textDescription->SetText(fmt::format("{} {}", ready, PointerHelper::LoadLocale("flash:1563870223")));
    _agreeButton->SetInteractable(AdsManager::RewardedAd().IsReady());
}

void CollectAllWindow::Agree() {
    // Blocks a second tap while the video is being started; the last callback below sets the
    // button by whether another video is ready.
    _agreeButton->SetInteractable(false);
    AdsManager::RewardedAd().Show(
        AdsType::UnitInteraction, this, [this] { AdsFinishCallback(); },
        [this] { _agreeButton->SetInteractable(AdsManager::RewardedAd().IsReady()); });
}

void CollectAllWindow::AdsFinishCallback() {
    // Asks for the ready buildings anew, since the list may have changed since the count was
    // shown.
    for (UnitBase* unit : UnitsManager::GetMany.ByReadyCraft())
        if (unit->CraftingActivity) unit->CraftingActivity->GiveReady();
    if (ActiveSelf()) CleanUp();
}

void CollectAllWindow::Describe(Fields<CollectAllWindow>& f) {
    using W = CollectAllWindow;
    f.Base<DialogWindow>();
    f("title", &W::_title);
    f("description", &W::_textDescription);
    f("agreeButton", &W::_agreeButton);
    f("agreeText", &W::_agreeTextButton);
    f("deniedText", &W::_deniedTextButton);
    f.Method("Agree", &W::Agree);
}
