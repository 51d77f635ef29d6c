/*
 * Takes the program from its configuration to its first scene. It first decides whether this build
 * may use tools, then sets aside memory for pictures, registers the data models and lets each
 * folder register its components. After that it opens either the units constructor or the start
 * scene with its entry point. The decision on tools is kept in `Operations::TakesActions`, which
 * later also decides whether the debug options start.
 */
#include "start/start_game.h"

#include "activities/activities_start.h"
#include "activities/animals/wildlife_start.h"
#include "activities/travel/travel_start.h"
#include "content/content_start.h"
#include "economy/economy_start.h"
#include "engine/app/operations.h"
#include "engine/assets/assets.h"
#include "engine/render/gl/page_array.h"
#include "engine/scene/template.h"
#include "foundation/debug/debug_options.h"
#include "foundation/foundation_start.h"
#include "gamedata/game_data.h"
#include "interaction/interaction_start.h"
#include "legacy/legacy_start.h"
#include "monetisation/monetisation_start.h"
#include "placement/placement_start.h"
#include "progression/progression_start.h"
#include "roads/roads_start.h"
#include "roads/traffic/traffic_start.h"
#include "save/sync/save_start.h"
#include "server/configuration/app_config_root.h"
#include "server/configuration/tool_choice.h"
#include "services/notifications/notifications_start.h"
#include "services/settings/settings_start.h"
#include "services/statistics/statistics_start.h"
#include "social/social_start.h"
#include "start/drive_operations.h"
#include "start/entry_point.h"
#include "tools/tools_start.h"
#include "tools/units_constructor/units_constructor_start.h"
#include "tutorial/cut_scenes/cut_scenes_start.h"
#include "tutorial/tutorial_start.h"
#include "ui/build/placement/placement_windows_start.h"
#include "ui/build/shop/shop_start.h"
#include "ui/facilities/building/building_start.h"
#include "ui/facilities/dialogs/dialogs_start.h"
#include "ui/facilities/houses/houses_start.h"
#include "ui/facilities/orders/orders_start.h"
#include "ui/facilities/port/port_start.h"
#include "ui/facilities/purchase/purchase_start.h"
#include "ui/facilities/scouts/scouts_start.h"
#include "ui/facilities/stock/stock_start.h"
#include "ui/framework/framework_start.h"
#include "ui/main/main_start.h"
#include "ui/offers/offers_start.h"
#include "ui/progression/gift_windows_start.h"
#include "ui/progression/quests/quest_windows_start.h"
#include "ui/progression/road_map/road_map_start.h"
#include "ui/progression/stories/stories_start.h"
#include "ui/sign_in/sign_in_start.h"
#include "ui/social/social_window_start.h"
#include "ui/visits/visits_start.h"
#include "units/parts/parts_start.h"
#include "units/units_start.h"
#include "world/world_start.h"

namespace {
/// How many layers of 21 MB the pictures get in the device's memory: enough for the interface, the largest world, and a
/// large window.
constexpr int PictureLayers = 17;

/// Lets each source folder register its components and its operations for test scripts, from the lowest layer of the
/// code to the highest.
void StartFolders() {
    // The whole list runs before `StartGame` creates its first template, so what is registered
    // here is known by then. A new folder's call belongs after those of the layers it builds on.
    StartFoundation();
    StartSave();
    StartContent();
    StartEconomy();
    StartWorld();
    StartUnits();
    StartUnitParts();
    StartInteraction();
    StartWindowFramework();
    StartPlacement();
    StartRoads();
    StartTraffic();
    StartActivities();
    StartTravelMap();
    StartWildlife();
    StartProgression();
    StartTutorial();
    StartCutScenes();
    StartMonetisation();
    StartSocial();
    StartNotifications();
    StartStatistics();
    StartBuildingWindow();
    StartMainWindows();
    StartPurchaseWindows();
    StartOrders();
    StartScouts();
    StartStories();
    StartFacilityDialogs();
    StartHouseWindows();
    StartPortWindow();
    StartPlacementWindows();
    StartShop();
    StartStockWindows();
    StartGiftWindows();
    StartQuestWindows();
    StartRoadMap();
    StartOfferWindows();
    StartSocialWindow();
    StartVisitWindows();
    StartSignInWindows();
    StartSettings();
    StartTools();
    StartLegacy();
}

/// Allows tools only in builds for developers. Players' builds have neither the tools of the command line nor the
/// actions by which test scripts change the game.
void AllowTools() {
    AppConfigRoot config;
    config.Load();
    const bool isForDevelopers = config.BuildProfile.IsNeedDebug();
    // Throws instead of ignoring the tools. `StartGame` doesn't catch this, so a players' build
    // given tools stops here, while one without them goes on with actions switched off.
    if (!isForDevelopers && ToolChoice::HasTools())
        throw std::runtime_error("this build is for players and has no developers' tools");
    Operations::Get().TakesActions = isForDevelopers;
}
}  // namespace

void StartGame(Application&) {
    // Comes first because it can throw, and nothing else has been set up by then. It also sets
    // `TakesActions`, which is read further down.
    AllowTools();
    // Reserves up to 17 * 21 MB = 357 MB. The number is set before the folders start and before
    // the first template is created, so that it's in force when they bring in pictures.
    PageArray::Get().SetLayers(PictureLayers);
    RegisterGameDataModels(Assets::Get());
    StartFolders();
    // The constructor takes the place of the game: with this return there is no entry point, start
    // scene, debug console or drive operations.
    if (ToolChoice::Has(&ToolChoice::IsConstructor)) return OpenUnitsConstructor();
    // Must precede the next line, since the start scene holds the entry point as a component and
    // can create only types that are registered.
    ComponentTypes::Get().Register<EntryPoint>();
    Templates::Get().Create("scene/start");
    if (Operations::Get().TakesActions) DebugOptions::OnStartup();
    // `Exists` is asked before `Get`, and the `&&` stops there when no tools were chosen. The
    // added template comes after the start scene, so it joins a scene that is already there.
    if (ToolChoice::Exists() && !ToolChoice::Get().Added.empty()) Templates::Get().Create(ToolChoice::Get().Added);
    AddDriveOperations();
}
