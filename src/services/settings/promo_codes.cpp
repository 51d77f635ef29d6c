#include "services/settings/promo_codes.h"

#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "save/received_gifts.h"
#include "save/save_system.h"
#include "server/identity/authentification_manager.h"
#include "server/requests/web_request_service.h"
#include "start/entry_point.h"
#include "units/save/parcels.h"

namespace {

struct BlinkResponseData {
    int Id = 0;
    bool State = false;  // accepted
    std::vector<ScriptableIntInt> Reward;

    static void Describe(Fields<BlinkResponseData>& f) {
        f("Id", &BlinkResponseData::Id);
        f("State", &BlinkResponseData::State);
        f("Reward", &BlinkResponseData::Reward, RowsOrObject);
    }
};

/// Who has entered a promo code, and in which world: the code's goods go there.
struct Claimant {
    std::string Player = AuthentificationManager::ServerId();
    WorldName Town = SaveSystem::CurrentWorld();
};

Routine SettlePromoCode(BlinkResponseData answer, Claimant claimant, std::function<void(PromoCodes::Answer)> onStatus) {
    if (!PlayState::IsWorldLoaded()) co_await Until(PlayState::IsWorldLoaded);  // a load reads the stock anew
    const bool isStillThere = claimant.Player == AuthentificationManager::ServerId();
    answer.State = answer.State && isStillThere && ReceivedGifts::Add(fmt::format("promo-{}", answer.Id));
    if (answer.State) {
        Transaction reward;
        reward.Materials = Parcels::Forward(claimant.Town, answer.Reward);
        reward.IsUnlimited = true;
        reward.TransactionContext.emplace().EventType = EventType::GetBlinkReward;
        reward.TransactionContext->Target = answer.Id;
        StockManager::Transaction().Add(reward);
        // Sends the save to the server at once: a server that pays each code only once does not pay the player's other
        // device, which gets the reward only with the save.
        EntryPoint::ForceSyncToServer();
    }
    EventListener::OnDataUpdate(SimpleEventData(EventType::GetBlinkReward, answer.Id));
    onStatus(answer.State ? PromoCodes::Answer::Accepted : PromoCodes::Answer::Refused);
}

}  // namespace

void PromoCodes::Redeem(const std::string& code, std::function<void(Answer)> onStatus) {
    WWWPostData request("blink", "take", Json{{"Blink", code}}.dump());
    request.OnException = [onStatus](std::exception_ptr) { onStatus(Answer::None); };  // the request has logged why
    request.OnTimeout = [onStatus](const std::string& reason) {
        Log::Line(Log::Level::Error, reason);
        onStatus(Answer::None);
    };
    request.OnComplete = [onStatus, claimant = Claimant()](const JsonText& data) {
        BlinkResponseData answer;
        try {
            FromJson(data.Text, answer);
        } catch (const JsonError& e) {
            Log::Error("the answer to a promo code cannot be read: {}", e.what());
            return onStatus(Answer::None);
        }
        SceneNavigator::StartCoroutine(SettlePromoCode(std::move(answer), claimant, onStatus));
    };
    WebRequestService::SendWebRequestAsync(std::move(request));
}
