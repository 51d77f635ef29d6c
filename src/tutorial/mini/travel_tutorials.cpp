/*
 * Builds two small tutorials, one for the map of worlds and one for the first delivery from the
 * port. Both explain something by showing a message and setting a matching state on
 * `TransitionMapController`, and both finish in `LeaveTravelMap`. The port tutorial also asks for
 * taps: `AskInPort` blocks input, waits, and then gives `PortMapWindow` the current state with the
 * action that advances the chain. The rows follow the order of their state enums, whose numbers
 * the manager reports back as the state index.
 */
#include <utility>

#include "activities/port_manager.h"
#include "activities/transition_map_controller.h"
#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "tutorial/mini/mini_tutorials.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/transition_map_window.h"
#include "world/world_manager.h"

namespace {

// Serves as the last step of both tutorials. Message and guidance are cleared before the map
// closes under them.
void LeaveTravelMap(TutorialSteps& steps) {
    steps.ClearMessage();
    steps.CleanUp();
    TransitionMapController::CloseMap();
}

/// Shows a message, and has the travel map show what the message is about.
template <class TWindow, class TState>
void TellOnMap(TutorialSteps& steps, TState state, const char* key, TutorialSteps::Position position,
               float seconds = 0) {
    // Message and map state are set together once the window is open, so neither runs ahead of the
    // other. All but the steps are captured by value, since the window may open after this
    // function has returned.
    steps.WhenOpen<TWindow>([=, &steps] {
        steps.Tell(key, position, seconds);
        TransitionMapController::SetTutorialState(state);
    });
}

void TopUpCoal() {
    constexpr int Coal = 364, Wanted = 140;
    // Adds just the shortfall: with 100 in stock the player gets 40, with 140 or more nothing. A
    // tutorial that is interrupted and begins again therefore does not pile up coal.
    if (const int missing = Wanted - StockManager::Data().Count(Coal); missing > 0)
        StockManager::Transaction().Add({.Materials = {{Coal, missing}}, .IsUnlimited = true});
}

/// Asks the player to tap an element of the port's window. The window itself points the tutorial's finger at it.
void AskInPort(TutorialSteps& steps, const char* key,
               TutorialSteps::Position position = TutorialSteps::Position::Bottom) {
    // The state is read when the step engine calls this, so one function serves each request in
    // the port's window. The window keeps the action and is the one to run it.
    const auto allow = [](TutorialSteps::Action advance) {
        const auto state = TutorialPortState(TutorialManager::StateIndex());
        WindowManager::Get<PortMapWindow>()->SetTutorialState(state, std::move(advance));
    };
    // Waits a moment before the next step, since the port window's panels have to fill their lists.
    steps.ClearMessage();
    steps.BlockAll();
    steps.StartTimer([&steps, key, position, allow] { steps.Ask(key, position, allow, {}); }, 0.4f);
}

}  // namespace

// ---- the map of worlds

bool TutorialTransitionMap::ImplementedStartCondition() const {
    constexpr int FirstLevel = 8;
    // Level 8 itself is enough. Once the second world is open there is nothing left to explain, so
    // the tutorial no longer qualifies.
    return UserManager::UserLevel() >= FirstLevel && WorldManager::CurrentWorldName() == WorldName::Brannock &&
           !WorldManager::IsWorldOpened(WorldName::ReraDed);
}

void TutorialTransitionMap::Initialize() {
    using enum TutorialMapState;
    using enum TutorialSteps::Position;
    using S = TutorialSteps;
    BeginChain({
        {OnMapButtonTap, [](S& s) { TellOnMap<TransitionMapWindow>(s, OnMapButtonTap, "flash:1609235509", Top); }},
        {OnMapTileSelect, [](S& s) { TellOnMap<TransitionMapWindow>(s, OnMapTileSelect, "flash:1609235596", Top); }},
        {OnMapTileDeselect,
         [](S& s) {
             s.TellLast("flash:1609235658", Top);
             TransitionMapController::SetTutorialState(OnMapTileDeselect);
         }},
        {TutorialEnd, LeaveTravelMap},
    });
}

// ---- the port

bool TutorialPort::ImplementedStartCondition() const {
    return PortManager::Service().IsFullyFunctional();
}

void TutorialPort::Initialize() {
    using enum TutorialPortState;
    using enum TutorialSteps::Position;
    using S = TutorialSteps;
    BeginChain({
        {Begin, [](S& s) { TellOnMap<PortMapWindow>(s, Begin, "flash:1615884595", Bottom, 10); }},
        {SelectDestinationPort,
         [](S& s) {
             s.Tell("flash:1615884745");
             // Gives the player half a second with the message before the map reacts to the step.
             s.StartTimer([] { TransitionMapController::SetTutorialState(SelectDestinationPort); }, 0.5f);
             // The coal is in stock one step before the engine is chosen, so a lack of it cannot
             // stop the delivery that the later steps ask for.
             TopUpCoal();
         }},
        {SelectEngine,
         [](S& s) {
             // The map's controller and the port's window are told of this state separately: the
             // controller at once, the window after the pause in `AskInPort`.
             TransitionMapController::SetTutorialState(SelectEngine);
             AskInPort(s, "flash:1615884841");
         }},
        {SelectBox, [](S& s) { AskInPort(s, "flash:1615884914"); }},
        {ChooseMaterial, [](S& s) { AskInPort(s, "flash:1615884990"); }},
        {IncrementCount, [](S& s) { AskInPort(s, "flash:1615885034"); }},
        {LoadAllClick, [](S& s) { AskInPort(s, "flash:1615885138", Top); }},
        {SendClick, [](S& s) { AskInPort(s, "flash:1615890626", Top); }},
        {AfterSend,
         [](S& s) {
             // The delivery is on its way, so the checkpoint moves to the end. If the game is
             // interrupted while the last message shows, a later start goes straight to the
             // closing step and does not ask for a second delivery.
             TutorialManager::Timeline()->SetScipTo(EndState);
             s.TellLast("flash:1615885993");
         }},
        {TutorialEnd, LeaveTravelMap},
    });
}
