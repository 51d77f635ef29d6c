/*
 * Makes the gift and level windows available to the program. `StartGiftWindows` loads their atlas,
 * registers the component types and adds actions that open single windows from typed words. The
 * handlers above it turn those words into window params and pass them to `WindowManager`, so a
 * window can be opened without playing up to it.
 */
#include "ui/progression/gift_windows_start.h"

#include <stdexcept>

#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/bonuses/daily_reward_day_item.h"
#include "ui/progression/bonuses/day_item.h"
#include "ui/progression/bonuses/reward_duplicate_window.h"
#include "ui/progression/bonuses/reward_fx_box.h"
#include "ui/progression/bonuses/start_bonus_popup_window.h"
#include "ui/progression/bonuses/time_bonus_cell.h"
#include "ui/progression/bonuses/time_bonus_window.h"
#include "ui/progression/levels/level_up_bottom_panel.h"
#include "ui/progression/levels/level_up_cloud_panel.h"
#include "ui/progression/levels/level_up_panel.h"
#include "ui/progression/levels/level_up_window.h"
#include "ui/progression/limit_level_window.h"
#include "ui/progression/popups/invitation_panels.h"
#include "ui/progression/popups/reward_on_timer_panel.h"
#include "ui/progression/popups/thanks_panel.h"
#include "ui/progression/rewards/icon_quest_reward.h"
#include "ui/progression/rewards/reward_window.h"
#include "ui/progression/spoiler_popup_window.h"

namespace {

// Any word other than "sign-in" opens the invitation to notifications.
void OpenInvitation(const Words& words) {
    const WindowType type = words.Text(0) == "sign-in" ? WindowType::FaceBook : WindowType::Notification;
    WindowManager::AddQueue<PopupWindow>(WindowPriority::High, PopupWindowParams(type));
}

void OpenThanks(const Words& words) {
    // The words are read as pairs: "thanks 7 2 9 1" stands for 2 of sid 7 and 1 of sid 9.
    ThanksPanelParams thanks(ScriptableListHelper::ToDictionarySafe(words.Pairs()));
    thanks.IsNeedGetReward = true;
    WindowManager::AddQueue<PopupWindow>(WindowPriority::High, std::move(thanks));
}

void OpenRewardWindow(const Words& words) {
    RewardWindowParams params;
    params.TitleText = words.Text(0);
    // "none" stands for an empty description. The word cannot just be left out, as the pairs are
    // read from a fixed place after it.
    params.DescriptionText = words.Text(1) == "none" ? "" : words.Text(1);
    // Skips the title and the text: in "reward-window Hello none 7 2" the only pair is 7 and 2.
    const std::vector<ScriptableIntInt> reward = words.Pairs(2);
    params.Reward = reward;
    WindowManager::AddQueue<RewardWindow>(WindowPriority::High, std::move(params));
}

void OpenRewardBox(const Words& words) {
    auto params = std::make_unique<RewardDuplicateWindowParams>();
    // Stays null if nothing is found under that name or if what is found has no image.
    if (const Object* source = Sight::Find(words.Text(0))) params->Box = source->Get<Image>();
    // "none" asks for a box without a source, which then grows in the middle of the screen. Any
    // other word must lead to a picture, and a failure is thrown before a window is added.
    if (!params->Box && words.Text(0) != "none") throw std::runtime_error("no such picture is shown");
    // The window still needs a start bonus to give; without one it logs an error and cleans up.
    WindowManager::AddUnique<RewardDuplicateWindow>(WindowPriority::OverOtherWindows, std::move(params));
}

void OpenSpoiler(const Words& words) {
    using enum SpoilerPopupWindow::WindowType;
    // Any word other than "friends" opens the `Navigation` kind, which the action offers as "map".
    WindowManager::AddUniqueWithBlock<SpoilerPopupWindow>(
        WindowPriority::High, SpoilerPopupWindowParams(words.Text(0) == "friends" ? Friends : Navigation));
}

}  // namespace

void StartGiftWindows() {
    Atlases::Get().Load("gifts", Atlases::Pixels::WhenDrawn);

    ComponentTypes& types = ComponentTypes::Get();
    // Parts are registered as well as the windows that hold them, such as `DayItem` beside
    // `StartBonusPopupWindow` and `RewardFXBox` beside `RewardDuplicateWindow`.
    types.Register<LevelUpWindow>();
    types.Register<LevelUpPanel>();
    types.Register<LevelUpBottomPanel>();
    types.Register<LevelUpCloudPanel>();
    types.Register<LimitLevelWindow>();
    types.Register<SpoilerPopupWindow>();
    types.Register<StartBonusPopupWindow>();
    types.Register<DayItem>();
    types.Register<DailyRewardDayItem>();
    types.Register<TimeBonusWindow>();
    types.Register<TimeBonusCell>();
    types.Register<RewardWindow>();
    types.Register<RewardDuplicateWindow>();
    types.Register<RewardFXBox>();
    types.Register<RewardBoxAnimEventHandler>();
    types.Register<IconQuestReward>();
    types.Register<PopupWindow>();
    types.Register<PopUpFacebookPanel>();
    types.Register<PopUpNotificationPanel>();
    types.Register<RewardOnTimerPanel>();
    types.Register<ThanksPanel>();

    Operations& operations = Operations::Get();
    // The first word is the action's name and the rest describes its arguments. Handlers count
    // from the word after the name, so `Text(0)` is TITLE in "reward-window". A change to the
    // order of arguments must be made in both places.
    operations.AddAction("invitation sign-in|notifications", OpenInvitation);
    operations.AddAction("thanks SID COUNT...", OpenThanks);
    operations.AddAction("reward-window TITLE TEXT SID COUNT [SID COUNT]...", OpenRewardWindow);
    operations.AddAction("reward-box PICTURE", OpenRewardBox);
    operations.AddAction("spoiler friends|map", OpenSpoiler);
    // Takes the level as a number: "needs-level 12" opens the window for level 12.
    operations.AddAction("needs-level LEVEL", [](const Words& words) {
        WindowManager::AddUnique<LimitLevelWindow>(WindowPriority::High, LimitLevelWindowParams(words.Int(0)));
    });
}
