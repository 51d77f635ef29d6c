#include "progression/returning_player_reward_manager.h"

#include "economy/events/event_records.h"
#include "engine/core/log.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "foundation/text/string_color_extension.h"
#include "gamedata/offers/reward_models.h"
#include "progression/bonuses/gift_payment.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/unasked_windows.h"
#include "ui/progression/popups/popup_window.h"

namespace {

/// The gift for the longest absence that the player has reached; null when there is none.
const ReturningPlayerDataItem* GiftForAbsence(std::int64_t hours) {
    const auto* model = PointerHelper::LoadModel<ReturningPlayerModel>();
    const ReturningPlayerDataItem* best = nullptr;
    if (model)
        for (const ReturningPlayerDataItem& item : model->GetItem()->Items)
            if (item.Time <= hours && (!best || item.Time > best->Time)) best = &item;
    return best;
}

void LogAbsence(std::int64_t seconds) {
    using namespace StringColorExtension;
    Log::Info("Receive reward from {}, \nSkipped Time: {}, Now Time: {}, ", ToBlue("ReturningPlayerReward"),
              ToOrange(std::to_string(seconds)), ToGreen(std::to_string(UnixTime::NowTime())));
}

}  // namespace

void ReturningPlayerRewardSaveData::Describe(Fields<ReturningPlayerRewardSaveData>& f) {
    f("ReceivedRewards", &ReturningPlayerRewardSaveData::ReceivedRewards);
    f("LastLoadTime", &ReturningPlayerRewardSaveData::LastLoadTime);
}

Routine ReturningPlayerRewardManager::Load(GameState state) {
    Initialize(this);
    if (state != GameState::LoadingFromStart) co_return;
    PlayState::OnWorldLoaded().Subscribe(this, [this] {
        CheckReturningPlayerReward();
        SaveContainer.LastLoadTime = UnixTime::NowTime();
        SaveContainer.SetDirty();
    });
}

void ReturningPlayerRewardManager::CheckReturningPlayerReward() {
    if (TutorialManager::IsTutorialActive()) return;
    if (SaveContainer.ReceivedRewards >= MaxReturningPlayerRewards) return;
    const std::int64_t last = SaveContainer.LastLoadTime != 0 ? SaveContainer.LastLoadTime : UnixTime::LastVisit();
    const std::int64_t absence = UnixTime::NowTime() - last, hours = absence / UnixTime::OneHourInSeconds;
    const ReturningPlayerDataItem* gift = last != 0 && absence >= 0 ? GiftForAbsence(hours) : nullptr;
    if (!gift) return;

    ThanksPanelParams thanks(ScriptableListHelper::ToDictionarySafe(gift->Reward));
    thanks.Message = "flash:1599726766";
    if (!UnaskedWindows::Open<PopupWindow>(Unasked::Gift, WindowPriority::High, std::move(thanks),
                                           WindowManager::AddQueue))
        return;
    if (DebugOptions::Current().IsLogEnabled()) LogAbsence(absence);
    ++SaveContainer.ReceivedRewards;
    PayGift(SaveContainer, gift->Reward,
            AdministrationRewardEventData(EventType::GetReturningReward, gift->Reward, int(hours)));
}
