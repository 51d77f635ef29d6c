#include "services/settings/promo_codes.h"

#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "foundation/scene/scene_navigator.h"
#include "server/requests/web_request_service.h"
#include "social/visit_friend_service.h"
#include "start/entry_point.h"

namespace {

struct BlinkResponseData {
    int Id = 0;
    bool State = false;  // accepted
    std::vector<ScriptableIntInt> Reward;

    static void Describe(Fields<BlinkResponseData>& f) {
        f("Id", &BlinkResponseData::Id);
        f("State", &BlinkResponseData::State);
        f("Reward", &BlinkResponseData::Reward, IgnoreNull);
    }
};

/// During a load or a visit, the stock is not the one that will be saved.
bool IsPlayerAtHome() {
    return EntryPoint::IsWorldLoaded() && !VisitFriendService::IsVisitingFriend();
}

Routine SettlePromoCode(BlinkResponseData answer, std::function<void(bool)> onStatus) {
    if (!IsPlayerAtHome()) co_await Until(IsPlayerAtHome);
    if (answer.State) {
        Transaction reward;
        reward.Materials = answer.Reward;
        reward.IsUnlimited = true;
        reward.TransactionContext.emplace().EventType = EventType::GetBlinkReward;
        reward.TransactionContext->Target = answer.Id;
        StockManager::Transaction().Add(reward);
    }
    EventListener::OnDataUpdate(SimpleEventData(EventType::GetBlinkReward, answer.Id));
    onStatus(answer.State);
}

}  // namespace

void PromoCodes::Redeem(const std::string& code, std::function<void(bool)> onStatus) {
    WWWPostData request("blink", "take", Json{{"Blink", code}}.dump());
    request.OnException = EntryPoint::ExceptionHandler;
    request.OnTimeout = [onStatus](const std::string& reason) {
        Log::Line(Log::Level::Error, reason);
        onStatus(false);
    };
    request.OnComplete = [onStatus](const JsonText& data) {
        BlinkResponseData answer;
        try {
            FromJson(data.Text, answer);
        } catch (const JsonError& e) {
            Log::Error("the answer to a promo code cannot be read: {}", e.what());
            return onStatus(false);
        }
        SceneNavigator::StartCoroutine(SettlePromoCode(std::move(answer), onStatus));
    };
    WebRequestService::SendWebRequestAsync(std::move(request));
}
