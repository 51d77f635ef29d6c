/*
 * Passes each game event along a fixed table of handlers and calls those whose event class and
 * event type fit. `Initialize` subscribes to the event stream, `HandleEvent` walks the table, and
 * `On` adapts a handler with its own event class to the table's common signature. Reports without
 * an event go straight to the analytics: the one for the loaded world is triggered by a
 * subscription, the other two by direct calls that are ignored until `Initialize` has run.
 */
#include "services/statistics/handlers/handler_service.h"

#include <type_traits>
#include <typeinfo>

#include "economy/events/event_listener.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "save/sync/save_request.h"
#include "services/statistics/handlers/handlers.h"

namespace StatisticHandlers {
namespace {

// The function pointer is not used at run time: it only lets the compiler deduce `E` from the
// handler's signature, so the table need not name event classes. An exact type match is enough for
// a final class, as nothing can derive from it; other classes go through `As`.
template <class E>
const E* EventFor(void (*)(Analytics&, const E&), const EventData& event) {
    // Compares types, which is far cheaper than a failing cast: every event of the game is tried on every handler.
    if constexpr (std::is_final_v<E>)
        return typeid(event) == typeid(E) ? static_cast<const E*>(&event) : nullptr;
    else
        return event.As<E>();
}

/// Calls `Handler` if the event is of the class that it takes, and of one of the `Types`, if there are any.
template <auto Handler, EventType... Types>
void On(Analytics& analytics, const EventData& event) {
    // The size test is needed because a fold with `&&` over no types is true, so without it
    // handlers with no listed types would never run. With three types, as for `UpgradeHandler`,
    // the event is dropped only if it differs from all three.
    if (sizeof...(Types) > 0 && ((event.Event != Types) && ...)) return;
    if (const auto* wanted = EventFor(Handler, event)) Handler(analytics, *wanted);
}

/// All analytics handlers. When several report the same event, their reports leave in this order.
constexpr void (*Table[])(Analytics&, const EventData&) = {
    On<SpentCurrencyHandler>,
    On<EarnedCurrencyHandler>,
    On<AdsHandler>,
    On<FreeRewardHandler>,
    On<MarkCalendarHandler, EventType::MarkCalendar>,
    On<WishCompleteHandler>,
    On<RewardOnTimerHandler>,
    On<AdministrationRewardHandler>,
    On<RoadBuyPanelHandler>,
    On<SocialHandler>,
    On<ConnectHandler>,
    On<ChooseAvatarHandler, EventType::ChooseAvatar>,
    On<QuestHandler>,
    On<FinishMissionHandler>,
    On<DeliverOrderHandler>,
    On<SmartInvaderStoryHandler>,
    On<RecipeHandler>,
    On<RoadBuyHandler, EventType::BuyFromShop>,
    On<UpgradeHandler, EventType::SpeedUpUpgrade, EventType::StartUpgrade, EventType::ReadyUpgrade>,
    On<ReadyCraftHandler>,
    On<ConfirmUnitReplaceFromStockHandler, EventType::ConfirmUnitReplaceFromStock>,
    On<TransitionMapHandler, EventType::OpenWindow>,
    On<AddToStockHandler>,
    On<OfferHandler>,
    On<RateUsHandler, EventType::RateUs>,
    On<LevelUpHandler, EventType::LevelUp>,
    On<PaymentHandler, EventType::OfferBuy>,
    On<PlayTimeHandler, EventType::MinutesInGame>,
    On<TutorialHandler>,
    On<CutSceneSkipHandler, EventType::CutSceneSkip>,
    On<ChangeLanguageHandler, EventType::ChangeLanguage>,
    On<PushNotificationHandler>,
    On<MaterialsPackOfferViewHandler, EventType::MaterialsPackOfferView>,
};

}  // namespace
}  // namespace StatisticHandlers

void HandlerService::Initialize() {
    // From here on `ConnectToServer` and `TransitionMapLandSelect` send their reports. The
    // callbacks below capture `this`, so they must not run after the service is gone.
    _isInitialized = true;
    PlayState::OnWorldLoaded().Subscribe(this, [this] { AppOpen(); });
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}

void HandlerService::HandleEvent(const EventData& event) {
    for (const auto handle : StatisticHandlers::Table) {
        // The `try` is inside the loop so that an exception ends only the handler that threw it.
        // Handlers should throw types derived from `std::exception`, as `Found` does; anything
        // else would pass this catch and end the whole walk.
        try {
            handle(_analytics, event);
        } catch (const std::exception& e) {
            Log::Warning("{} is not reported to the analytics: {}", NameOf(event.Event), e.what());
        }
    }
}

// ---- what is no event

void HandlerService::AppOpen() const {
    // Built once, before either send, so both services get the same map name and balances.
    const StatisticParameters parameters = StatisticHandlers::MapName() + StatisticHandlers::Balances();
    _analytics.SendPrimary(StatisticsEvent::Primary::OnGameLoaded, parameters);
    _analytics.Secondary.Send(StatisticsEvent::AppOpen, parameters);
}

void HandlerService::ConnectToServer(SaveRequestState state) const {
    // Calls before `Initialize` are dropped, not kept for later.
    if (!_isInitialized) return;
    // Exactly one of the two events is sent: a save newly created from the default counts as a
    // registration, any other state as a plain connection.
    const bool isNew = state == SaveRequestState::CreatedNewUserFromDefaultSave;
    _analytics.Primary.Send(isNew ? StatisticsEvent::Primary::CompleteRegistration
                                  : StatisticsEvent::Primary::ConnectToServer);
}

void HandlerService::TransitionMapLandSelect(WorldName worldName, bool select) const {
    if (!_isInitialized) return;
    namespace Tile = StatisticsEvent::Transition::Tile;
    // The map name is that of the world passed in, which need not be the current one that
    // `MapName` would give.
    _analytics.SendPrimary(select ? Tile::Select : Tile::Deselect, {{StatisticParam::Map::Name, NameOf(worldName)}});
}
