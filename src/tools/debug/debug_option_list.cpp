/*
 * Fills the debug console with options that show and change values, and with actions that run on
 * request. `OnCreate` passes the console's one `ConsoleOptions` through the group methods, where
 * `In` names the section for the entries that follow it. Simple values are bound directly to the
 * shared debug values or to fields of this component, while others go through a getter and a
 * setter that look up their manager at the time of use. An action takes its input from options set
 * beforehand, such as `ZoneSid` for `OpenZone`. Many actions answer unusable input by throwing an
 * exception with a readable message.
 */
#include "tools/debug/debug_option_list.h"

#include <stdexcept>

#include "economy/account/user_manager.h"
#include "economy/locale/locale_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/application.h"
#include "engine/assets/bundle_cache.h"
#include "engine/console/debug_console.h"
#include "engine/scene/template.h"
#include "engine/ui/canvases.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/design_data.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "interaction/effects/outline_renderer.h"
#include "interaction/interaction_system.h"
#include "monetisation/ab_test_manager.h"
#include "monetisation/ads_manager.h"
#include "monetisation/popup_window_manager.h"
#include "progression/daily_reward_manager.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_windows.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "server/time/unix_time.h"
#include "services/notifications/notification_event.h"
#include "services/notifications/push_notification_manager.h"
#include "services/settings/wipe.h"
#include "shop/shop_manager.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"
#include "tools/debug_window_opener.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/stories/smart_invader_window.h"
#include "units/unit_activity.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

// The return type is deduced, so this definition has to stand above its uses. A new device needs a
// pair here and, if it covers part of the screen, a case in `CoveredBy`.
inline auto Names(DebugOptionList::Devices) {
    using enum DebugOptionList::Devices;
    return EnumNames<DebugOptionList::Devices>{{"None", None},
                                               {"iPhoneX", iPhoneX},
                                               {"iPhoneXsMax", iPhoneXsMax},
                                               {"Pixel3XL_LSL", Pixel3XL_LSL},
                                               {"Pixel3XL_LSR", Pixel3XL_LSR}};
}

namespace {

// Returns a reference, so options can be bound straight to its fields. Those bindings need the
// values to stay in place for as long as the console uses them.
DebugOptions::Values& Values() {
    return DebugOptions::Change();
}

/// Returns the value, or throws `std::invalid_argument` unless it is above 0, as pictures and cameras need.
template <class T>
T Positive(T value) {
    // Zero is refused as well as negative numbers. Callers check before they assign, so a refused
    // value leaves the old one in force.
    if (value <= 0) throw std::invalid_argument("it must be more than 0");
    return value;
}

/// Returns how much of the screen's left, top, right and bottom a phone's cut-out and round corners take.
glm::vec4 CoveredBy(DebugOptionList::Devices device) {
    using enum DebugOptionList::Devices;
    // The shares are for a phone held sideways: on iPhoneX 132 / 2436 = 0.054 of the width on the
    // left and right, and 63 / 1125 = 0.056 of the height at the bottom. The `f` matters, as
    // dividing whole numbers would give 0.
    switch (device) {
        case iPhoneX:
            return {132 / 2436.0f, 0, 132 / 2436.0f, 63 / 1125.0f};
        case iPhoneXsMax:
            return {132 / 2688.0f, 0, 132 / 2688.0f, 63 / 1242.0f};
        // The two Pixel entries are the same phone turned either way: 171 / 2960 = 0.058 of the
        // width is covered on the left here, and on the right in the next case.
        case Pixel3XL_LSL:
            return {171 / 2960.0f, 0, 0, 0};
        case Pixel3XL_LSR:
            return {0, 0, 171 / 2960.0f, 0};
        // Covers `None` and devices without a case of their own: a cover of zero on all sides.
        default:
            return glm::vec4(0);
    }
}

void OpenZone(int sid) {
    UnitBase* zone = UnitsManager::GetZone.GetZoneUnitBySid(sid);
    // A unit that exists but has no upgrade activity gets the same message as a missing one, since
    // the last line of this function needs that activity.
    if (!zone || !zone->UpgradeActivity) throw std::invalid_argument(fmt::format("there is no zone {}", sid));
    // Refuses a zone of land that is open already: it would be upgraded to a level that no zone has.
    if (zone->UnitData.IsZoneOpen() == true) throw std::invalid_argument(fmt::format("zone {} is open already", sid));
    zone->UpgradeActivity->GiveReady();
}

// Finds the invader by its `Sid`, not by its place in the list, then hands the chosen story to a
// window that is queued with high priority.
void ShowStory(int invaderSid, int index) {
    const CarsCitizenData* data = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!data) throw std::runtime_error("the design data is not there");
    const auto invader = std::ranges::find(data->SmartInvaders, invaderSid, &SmartInvaderDataItem::Sid);
    if (invader == data->SmartInvaders.end())
        throw std::invalid_argument(fmt::format("there is no smart invader {}", invaderSid));
    SmartInvaderWindow::Params params;
    params.TellerSid = invaderSid;
    // `at` checks the range and throws `std::out_of_range` for an index that isn't there. A
    // negative index is caught too, because the cast turns -1 into the largest `size_t`.
    params.Story = invader->History.at(std::size_t(index));
    WindowManager::AddQueue<SmartInvaderWindow>(WindowPriority::High, std::move(params));
}

// Sends the same exception down two paths: first to the crash report, then up to the caller. The
// order matters, as nothing after the `throw` would run.
void SendTestCrash() {
    const std::runtime_error crash("Test Crash");
    CloudServicesManager::CrashReport.LogException(crash);
    throw crash;
}

// Needs a running timeline, which it doesn't check itself; the action `SetTutLastState` does so
// before starting it. The wait of one frame lets the rest of the current frame react to the
// completion before the data is sent to the server.
Routine CompleteTutorial() {
    TutorialManager::Timeline()->Complete();
    co_await NextFrame();
    EntryPoint::ForceSyncToServer();
}

}  // namespace

// `StartGame` calls this only if the build takes actions, so players' builds don't get the console
// this way.
void DebugOptions::OnStartup() {
    Templates::Get().Create("tools/console");
}

// Many entries capture `this` or are bound to fields of this component, so it has to live for as
// long as the console uses them. Each `Add` method of this class called here opens its own section
// first, so none depends on the section left by the one before.
void DebugOptionList::OnCreate() {
    ConsoleOptions& options = Get<DebugConsole>()->Options;
    AddAdmin(options);
    AddMoney(options);
    AddCamera(options);
    AddCity(options);
    AddDevice(options);
    _offers.AddTo(options);
    AddNotifications(options);
    AddQuests(options);
    AddSave(options);
    _friends.AddTo(options);
    AddStock(options);
    AddWindows(options);
    AddWorlds(options);
}

void DebugOptionList::AddAdmin(ConsoleOptions& options) {
    options.In("AbTest");
    options.AddAction("RemoveAllAbTests", [] { AbTestManager::AbTestHandler().RemoveAllAbTests(); });
    options.AddAction("SelectGroupsForAllAbTests", [] { AbTestManager::AbTestHandler().SelectGroupForAllAbTests(); });

    options.In("Admin");
    options.Add(
        "EnableAdminShopTab", [] { return Values().EnableAdminShopTab; },
        [](bool value) {
            // The value has to change before the shop data is ordered again, or the new order
            // would still follow the old setting.
            Values().EnableAdminShopTab = value;
            ShopManager::OrderShopDataByStates();
        });
    options.Add("IsLogEnabled", Log::Get().IsEnabled);
    options.Add("ShowSidsInTitles", Values().ShowSidsInTitles);
    options.Add("Show_Sid_Id_Resources", Values().Show_Sid_Id_Resources);
    options.Add("IsStatisticLogEnabled", Values().IsStatisticLogEnabled);
    options.Add("EnableInfrastructureRequirements", Values().EnableInfrastructureRequirements);
    // Goes through functions instead of a bound variable, because the state belongs to the
    // renderer. The renderer is looked up on each use, not when the console is filled.
    options.Add(
        "OutlineActive", [] { return InteractionSystem::OutlineRenderer().IsEnabled(); },
        [](bool value) { InteractionSystem::OutlineRenderer().SetEnabled(value); });
    options.Add("IsNeedDebugEventSystem", Values().IsNeedDebugEventSystem);
    // The option reads as on only at exactly 120 frames per second, so a rate of 60 set elsewhere
    // shows as off. Switching it off sets 30 and doesn't restore an earlier rate.
    constexpr int Unlocked = 120, Locked = 30;
    options.Add(
        "IsUnlockFps", [] { return Application::Get().TargetFrameRate == Unlocked; },
        [](bool value) { Application::Get().TargetFrameRate = value ? Unlocked : Locked; });
}

void DebugOptionList::AddMoney(ConsoleOptions& options) {
    options.In("Ads");
    options.Add("TestMode", _isTestMode);
    options.AddAction("ShowAds", [] {
        // `Show` reports failure by returning false, which is turned into an exception so that the
        // action doesn't fail silently.
        if (!AdsManager::RewardedAd().Show(AdsType::Ads)) throw std::runtime_error("there is no video");
    });
    options.AddAction("ResetLimits", [] { AdsManager::Limit().RefreshAllAdsCounters(); });
    options.AddAction("ValidateIntegration", [] { AdsManager::RewardedAd().ValidateIntegration(); });

    options.In("Audio");
    options.Add("ErrorFx", Values().ErrorFx);
    options.Add("TabChangeFx", Values().TabChangeFx);
    options.Add("TakeCoinsSfx", Values().TakeCoinsSfx);
    options.Add("TakeBucksSfx", Values().TakeBucksSfx);

    options.In("Bonus");
    options.AddAction("SetNextDay", UnixTime::InvokeCrossingThroughMidnight);
    options.AddAction("SetLastDailyOneDayBack", [] {
        UserManager::RateUs().SetLastDayBack();
        DailyRewardManager::SetLastDailyOneDayBack();
    });
    options.AddAction("RewindRewardOnTime", [] {
        constexpr int Left = 90;  // seconds
        // Moves each gift's start so that 90 seconds remain. With the time at 10000 and a duration
        // of 3600, the start becomes 10000 - 3600 + 90 = 6490 and the end 10090. A gift shorter
        // than 90 seconds gets a start in the future: with a duration of 60 it starts 30 seconds
        // from now.
        for (RewardOnTimerState* gift : PopupWindowManager::RewardOnTimer().CurrentStates())
            gift->StartAt(UnixTime::NowTime() - gift->OriginData.Duration + Left);
    });
    options.AddAction("ActivateAllRewardOnTimerByNowTime",
                      [] { PopupWindowManager::RewardOnTimer().ActivateAllStates(); });
}

void DebugOptionList::AddCamera(ConsoleOptions& options) {
    // The pointer to a member lets one helper serve all three limits. The inner functions capture
    // it by value, as they are called long after this method has returned.
    const auto addLimit = [&](const char* name, float ClampCameraScale::*limit, bool changesRange) {
        options.Add(
            name, [limit] { return InteractionSystem::CameraControl().ClampCameraScale.*limit; },
            [limit, changesRange](float value) {
                ClampCameraScale& scale = InteractionSystem::CameraControl().ClampCameraScale;
                scale.*limit = Positive(value);
                // Works out the scale again after one of the two reference limits has changed.
                // `NormalScale` passes false and skips this step.
                if (changesRange) scale.SetupMobileScreenDiagonal();
            });
    };
    options.In("");
    options.Add("ZoomSpeed", Values().ZoomSpeed);
    options.In("Camera Scale");
    addLimit("MinRef", &ClampCameraScale::MinReferance, true);
    addLimit("MaxRef", &ClampCameraScale::MaxReferance, true);
    options.In("Camera Normal Scale");
    addLimit("NormalScale", &ClampCameraScale::NormalScale, false);
}

void DebugOptionList::AddCity(ConsoleOptions& options) {
    options.In("Carry Area");
    options.Add("CarryArea", Values().CarryArea);

    options.In("Citizen");
    // `T` is deduced from the member, so fields of different types share this helper. The spawn
    // system is looked up on each read and write, so an option follows the current one and keeps
    // no pointer to it.
    const auto add = [&]<class T>(const char* name, T CitizenSpawnSystem::*value) {
        options.Add(
            name, [value] { return CarsCitizenMoveManager::CitizenSpawnedSystem().*value; },
            [value](T changed) { CarsCitizenMoveManager::CitizenSpawnedSystem().*value = changed; });
    };
    add("MinSpeed", &CitizenSpawnSystem::MinSpeed);
    add("MaxSpeed", &CitizenSpawnSystem::MaxSpeed);
    add("MinRunSpeed", &CitizenSpawnSystem::MinRunSpeed);
    add("MaxRunSpeed", &CitizenSpawnSystem::MaxRunSpeed);
    add("IsNeedSpeedFromTest", &CitizenSpawnSystem::IsNeedSpeedFromTest);

    options.In("CutScene");
    options.Add("CutScene", _cutScene);
    // Reads `_cutScene` when the action runs, so the scene played is the one last set in the
    // option above.
    options.AddAction("PlayCutScene", [this] { CutSceneManager::PlayCutScene(_cutScene); });
}

void DebugOptionList::AddDevice(ConsoleOptions& options) {
    options.In("Graphic Tier Coefficient");
    const auto addTier = [&](const char* name, int UserGraphicTierService::*coefficient) {
        // The console may be in use before the user manager exists. The getter then shows 0 and
        // the setter does nothing.
        options.Add(
            name, [coefficient] { return UserManager::Exists() ? UserManager::GraphicTier().*coefficient : 0; },
            [coefficient](int value) {
                if (!UserManager::Exists()) return;
                // `Positive` throws before anything is stored, so a refused number changes nothing
                // and `Initialize` isn't reached. A valid one takes effect through `Initialize`,
                // which has to come after the assignment.
                UserManager::GraphicTier().*coefficient = Positive(value);
                UserManager::GraphicTier().Initialize();
            });
    };
    addTier("LowCoefficient", &UserGraphicTierService::LowTierResolutionCoefficient);
    addTier("MediumCoefficient", &UserGraphicTierService::MediumTierResolutionCoefficient);
    addTier("HighCoefficient", &UserGraphicTierService::HighTierResolutionCoefficient);

    options.In("Languge");
    // Shows the game's current language until one is picked here. Picking only stores the choice;
    // the game changes when `ChangeLanguage` runs.
    options.Add(
        "Language", [this] { return _language.value_or(LocaleManager::CurrentLanguage()); },
        [this](SystemLanguage value) { _language = value; });
    options.AddAction("ChangeLanguage", [this] {
        // With nothing picked, this sets the current language once more and still updates the
        // state, which has to happen after the language is set.
        LocaleManager::SetCurrentLanguage(_language.value_or(LocaleManager::CurrentLanguage()));
        LocaleManager::UpdateLangState();
    });

    options.In("Map");
    options.Add("ZoneSid", _zoneSid);
    options.AddAction("OpenZone", [this] { OpenZone(_zoneSid); });

    options.In("Notch Sim");
    options.Add("SimDevice", _simDevice);
    options.Add("IsNeedSimNotch", _isNeedSimNotch);
    options.AddAction("SimulateNotch", [this] {
        // The two options above have no effect until this action runs. Passing `nullopt` ends the
        // simulation, whereas simulating the device `None` passes a cover of zero on all sides.
        Canvases::Get().SimulateCover(_isNeedSimNotch ? std::optional(CoveredBy(_simDevice)) : std::nullopt);
    });
}

void DebugOptionList::AddNotifications(ConsoleOptions& options) {
    options.In("Push Notification");
    options.Add("TestNotificationDelay", Values().TestNotificationDelay);
    // The debug values hold the event as a plain `int`, so it's cast in both directions. Working
    // with the enum here lets the console treat it as an event and not as a number.
    options.Add(
        "TestNotificationEvent", [] { return NotificationEvent(Values().TestNotificationEvent); },
        [](NotificationEvent value) { Values().TestNotificationEvent = int(value); });
    options.AddAction("TestPushNotification",
                      [] { PushNotificationManager::Local().Notification().TestNotification(); });
    options.AddAction("SendTestCrash", SendTestCrash);
}

void DebugOptionList::AddQuests(ConsoleOptions& options) {
    options.In("Quest");
    options.Add("EnableSkipQuests", Values().EnableSkipQuests);
    options.Add("QuestID", _questId);
    // The button is refreshed after the quest has been made the current one, so that it can show
    // the new quest.
    options.AddAction("AddQuest", [this] {
        QuestManager::Primary().ForceQuestAsCurrent(_questId);
        QuestWindows::RefreshQuestButton();
    });
    // Switches on the numbers in titles and redraws the quest button. The switch stays on
    // afterwards, until `ShowSidsInTitles` in the section Admin is turned off.
    options.AddAction("AddQuestForTest", [] {
        Values().ShowSidsInTitles = true;
        QuestWindows::RefreshQuestButton();
    });
    options.AddAction("QuestBubblesRefresh", QuestWindows::RefreshQuestButton);
    // `SetQuestState` casts the stored choice straight to `QuestStateType`, so these names must
    // keep the order of that enum. A state inserted there has to be inserted here at the same
    // place.
    options.AddChoice("StateType", _stateType, {"Unavailable", "Current", "ReadyToFinish", "Finished"});
    options.AddAction("SetQuestState", [this] {
        QuestStateData* quest = QuestManager::Collection().GetById(_questId);
        if (!quest) throw std::invalid_argument(fmt::format("there is no quest {}", _questId));
        // The state must change between these two calls, so that the quest is marked as unindexed
        // during the change and the mark is lifted afterwards.
        quest->SetUnindexed(true);
        quest->SetStateType(QuestStateType(_stateType));
        quest->SetUnindexed(false);
    });
    options.AddAction("SetTutLastState", [] {
        // Checked here because `CompleteTutorial` uses the timeline without a check. That routine
        // waits for a frame, so it's started as a coroutine.
        if (!TutorialManager::Timeline()) throw std::runtime_error("no tutorial is running");
        SceneNavigator::StartCoroutine(CompleteTutorial());
    });
    options.Add("DialogID", _dialogId);
    options.AddAction("ShowDialog", [this] {
        // Builds a passing quest with nothing but the dialog filled in, so a dialog can be shown
        // without a quest that has it. The player's quests aren't touched.
        QuestDataItem quest;
        quest.DialogId = _dialogId;
        QuestWindows::ShowDialog(quest);
    });

    options.In("Smart Invader");
    options.Add("InvaderID", _invaderId);
    options.Add("StoryIndex", _storyIndex);
    options.AddAction("ShowSmartInvaderWindow", [this] { ShowStory(_invaderId, _storyIndex); });
}

void DebugOptionList::AddSave(ConsoleOptions& options) {
    options.In("Save operations");
    options.AddAction("WipeUser", WipeUser);
    options.AddAction("WipeCache", [] { BundleCache::Get().Clear(); });
    options.AddAction("SyncDataToServer", [this] {
        constexpr int Pause = 5;  // seconds
        // A second request within 5 seconds is dropped without a message: after a sync at 1000,
        // one at 1004 does nothing and one at 1005 runs. The time is noted before the sync starts,
        // so the pause counts from the request, whatever its result. The sync in
        // `CompleteTutorial` doesn't go through this check.
        if (UnixTime::NowTime() - _lastSync < Pause) return;
        _lastSync = UnixTime::NowTime();
        EntryPoint::ForceSyncToServer();
    });
}

void DebugOptionList::AddStock(ConsoleOptions& options) {
    options.In("Stock");
    options.Add("AddSid", _addSid);
    options.Add("AddAmount", _addAmount);
    options.AddAction("AddToStock", [this] {
        // Refuses zero and negative amounts, so this action can't be used to take things out of
        // the stock.
        if (_addAmount < 1) throw std::invalid_argument("the amount must be above 0");
        StockManager::Transaction().Add({.Materials = {{_addSid, _addAmount}}, .IsUnlimited = true});
    });
    options.Add("RemoveSid", _removeSid);
    options.Add("RemoveAmount", _removeAmount);
    options.AddAction("RemoveFromStock", [this] {
        // `Remove` returns false if it can't take the amount, and the exception passes that on to
        // whoever ran the action.
        if (!StockManager::Transaction().Remove({.Materials = {{_removeSid, _removeAmount}}}))
            throw std::invalid_argument("the stock has not so much of it");
    });
    options.AddAction("AddBucksForAdmin", [] {
        // `Bucks` is the `Sid` of the material and `Amount` how many are added, in the same
        // positions as `_addSid` and `_addAmount` above.
        constexpr int Bucks = 5, Amount = 100000;
        StockManager::Transaction().Add({.Materials = {{Bucks, Amount}}, .IsUnlimited = true});
    });
}

void DebugOptionList::AddWindows(ConsoleOptions& options) {
    options.In("Window");
    // The names come from the same class that opens the window, so each choice is one that it
    // offers itself. They are fetched once, when the console is filled.
    options.AddChoice("WindowName", _windowName, DebugWindowOpener::WindowNames());
    options.AddAction("OpenWindow", [this] { DebugWindowOpener::OpenWindow(_windowName); });
    options.Add("InterfaceElementToUnlock", _elementToUnlock);
    options.AddAction("UnlockInterfaceElement", [this] {
        // Enabling changes the stored state of the element. The refresh after it brings the main
        // screen in line.
        UserManager::MainUi().SetEnabled(_elementToUnlock, true);
        QuestWindows::RefreshMainScreen();
    });
    options.Add("MinPixelsOfPageScrollDeadZone", Values().MinPixelsOfPageScrollDeadZone);
    options.Add("TimeToReturnWhileDeadZoneOccurs", Values().TimeToReturnWhileDeadZoneOccurs);
    options.Add("MainUiNavigationIconAnimationPeriodicity", Values().MainUiNavigationIconAnimationPeriodicity);
    // Shows the raycast blocker's own value until one is set here. From then on the value set here
    // is shown, and this option has no way to clear it again.
    options.Add(
        "AutoFocusInTutorial",
        [] { return Values().AutoFocusInTutorial.value_or(UISystem::UiRaycastBlocker().AutoFocus); },
        [](float value) { Values().AutoFocusInTutorial = value; });
}

void DebugOptionList::AddWorlds(ConsoleOptions& options) {
    options.In("World");
    options.Add("WorldName", _worldName);
    // The world's name is read when the action runs, so `WorldName` has to be set first. Loading
    // is a routine, so the action starts it and returns without waiting for the new world.
    options.AddAction("GoToNewWorld", [this] { SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(_worldName)); });
    options.In("");
    options.AddAction("ResetAvailableGuestAction", [] {
        // Without a visit service there is nothing to reload, and the action quietly does nothing,
        // unlike those above that throw.
        if (VisitFriendService* visit = SocialDataManager::VisitFriend()) visit->ReloadGuestActions();
    });
}
