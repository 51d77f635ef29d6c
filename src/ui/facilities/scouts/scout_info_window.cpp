/*
 * Shows one scout who is under way, with a countdown to the return and a button that ends the
 * wait. Initialize closes the window if the scout isn't in progress, and otherwise fills it and
 * starts the timer. The window closes when the timer runs out or the button's action runs, and
 * OnCleanUp stops both elements.
 */
#include "ui/facilities/scouts/scout_info_window.h"

#include "activities/mission_house_manager.h"
#include "foundation/lookups/texts.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/facilities/scouts/scout_looks.h"
#include "ui/framework/elements/countdown.h"

void ScoutInfoWindow::Describe(Fields<ScoutInfoWindow>& f) {
    using W = ScoutInfoWindow;
    f.Base<IWindow>();
    f("picture", &W::_scoutImage);
    f("title", &W::_header);
    f("description", &W::_scoutDescription);
    f("timer", &W::_timerText);
    f("speedUp", &W::_speedUp);
    f("icons", &W::_resIcons);
}

Routine ScoutInfoWindow::LoadDependency(Ref<Params>) {
    return Get<ScoutLooks>()->LoadDependency(AssetKey());
}

void ScoutInfoWindow::Initialize(Params* params) {
    // This is the function and not its result, so each scouts() below asks the manager anew, also
    // in the callbacks that run later.
    const auto scouts = MissionHouseManager::MissionHouseScoutsService;
    ScoutLooks& looks = *Get<ScoutLooks>();
    if (!params || !looks.IsLoaded() || scouts().StateOf(params->Scout) != ScoutState::InProgress) return CleanUp();

    // Copied so that the callbacks don't need the params.
    const ScoutKey key = params->Scout;
    _header->SetText(PointerHelper::LoadTitle(params->AdminData.Sid));
    _scoutImage->SetSprite(looks.Picture(fmt::format("char{}", key.Id + 1)));
    _scoutDescription->SetText(PointerHelper::LoadLocale(params->AdminData.SpeedUpText));
    MissionHouseRewardField::ShowKinds(_resIcons, params->AdminData.Reward);
    looks.Apply();

    _timerText->Run(scouts().Find(key)->EndTime, [this] { CleanUp(); });
    const auto callBack = [this, scouts, key] {
        CleanUp();
        scouts().SpeedUp(key);
    };
    _speedUp->Initialize([scouts, key] { return scouts().SecondsLeft(key); }, callBack);
}

void ScoutInfoWindow::OnCleanUp() {
    _timerText->Stop();
    _speedUp->CleanUp();
}
