/*
 * Moves a dialog's speaker on and off the screen and holds the picture for it. `LoadDependency`
 * comes before `Show`, and `ReleaseDependency` after `Hide` has finished. Showing and hiding share
 * one sequence, so starting either ends the other.
 */
#include "ui/framework/dialog/simple_dialog_panel.h"

#include "content/addressables/addressable_manager.h"
#include "engine/motion/tween.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/effects/tween_helper.h"

Routine SimpleDialogPanel::LoadDependency() {
    const std::string name = PersonageSeasonService::GetPersonageByTheme("Ziziz_Full");
    AddressableManager::Share(AssetKey, this);
    _personageImage->SetSprite(co_await AddressableManager::LoadSprite(name, AssetKey));
}
void SimpleDialogPanel::ReleaseDependency() {
    // Key and owner must be the same as in `Share`.
    AddressableManager::Release(AssetKey, this);
}

void SimpleDialogPanel::Show(std::function<void()> callback) {
    constexpr float SlideTime = 0.5f, FadeTime = 0.3f, CloudStart = 0.3f;
    _sequence.Kill();
    _group->SetAlpha(0);
    // The slide and the fade start together, and the bubble follows at 0.3 seconds, while the
    // character still slides until 0.5. The callback is added at the end, after all of them.
    _sequence = Sequence()
                    .Append(TweenHelper::ShowPersonage(*_personageTransform, false, false, SlideTime))
                    .Join(FadeTo(_group, 1, FadeTime).Ease(Ease::OutQuad))
                    .Insert(CloudStart, TweenHelper::CloudSequence(*_contentPanel, {0, 0}, 1));
    if (callback) _sequence.Call(std::move(callback));
}

void SimpleDialogPanel::Hide(std::function<void()> callback) {
    constexpr float HideTime = 0.2f;
    _sequence.Kill();
    // The fade starts from the present alpha, so a panel hidden while still appearing does not
    // flash up.
    _sequence = Sequence()
                    .Append(FadeTo(_group, 0, HideTime))
                    .Join(TweenHelper::ShowPersonage(*_personageTransform, true, false, HideTime));
    if (callback) _sequence.Call(std::move(callback));
}

void SimpleDialogPanel::Describe(Fields<SimpleDialogPanel>& f) {
    using P = SimpleDialogPanel;
    f("personageImage", &P::_personageImage);
    f("personageTransform", &P::_personageTransform);
    f("contentPanel", &P::_contentPanel);
    f("group", &P::_group);
}
