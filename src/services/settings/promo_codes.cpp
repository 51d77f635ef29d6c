#include "services/settings/promo_codes.h"

#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/clock.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/store/store.h"
#include "foundation/scene/scene_navigator.h"
#include "server/requests/web_request_service.h"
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

/// Where the installation keeps the attempt with which it has sent a code, until the answer is there. The server pays a
/// code once; by the attempt it knows one that is sent again, because the answer was lost.
std::string AttemptKey(std::string_view code) {
    return "PromoCode_" + ToUpper(Trim(code)) + "_Device";
}

Routine SettlePromoCode(std::string attemptKey, BlinkResponseData answer, std::function<void(bool)> onStatus) {
    if (!EntryPoint::IsWorldLoaded()) co_await Until(EntryPoint::IsWorldLoaded);  // a load reads the stock anew
    answer.State &= Store::Get().Has(attemptKey);  // else another answer to the same attempt has paid
    Store::Get().Delete(attemptKey);
    if (answer.State) {
        Transaction reward;
        reward.Materials = answer.Reward;
        reward.IsUnlimited = true;
        reward.TransactionContext.emplace().EventType = EventType::GetBlinkReward;
        reward.TransactionContext->Target = answer.Id;
        StockManager::Transaction().Add(reward);
        EntryPoint::ForceSyncToServer();  // the player's other device could not redeem the code again
    }
    EventListener::OnDataUpdate(SimpleEventData(EventType::GetBlinkReward, answer.Id));
    onStatus(answer.State);
}

}  // namespace

void PromoCodes::Redeem(const std::string& code, std::function<void(bool)> onStatus) {
    const std::string attemptKey = AttemptKey(code);
    if (!Store::Get().Has(attemptKey)) Store::Get().SetText(attemptKey, fmt::format("{:.3f}", Clock::Get().UnixTime()));
    const Json data{{"Blink", code}, {"Attempt", Store::Get().GetText(attemptKey)}};
    WWWPostData request("blink", "take", data.dump());
    request.OnException = EntryPoint::ExceptionHandler;
    request.OnTimeout = [onStatus](const std::string& reason) {
        Log::Line(Log::Level::Error, reason);
        onStatus(false);
    };
    request.OnComplete = [onStatus, attemptKey](const JsonText& data) {
        BlinkResponseData answer;
        try {
            FromJson(data.Text, answer);
        } catch (const JsonError& e) {
            Log::Error("the answer to a promo code cannot be read: {}", e.what());
            return onStatus(false);
        }
        SceneNavigator::StartCoroutine(SettlePromoCode(attemptKey, std::move(answer), onStatus));
    };
    WebRequestService::SendWebRequestAsync(std::move(request));
}
