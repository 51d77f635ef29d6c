#include "economy/events/achievement_event_listener.h"

#include "economy/events/event_listener.h"
#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/progression/achievement_data_model.h"

namespace {

const std::vector<AchievementItem>& AllAchievements() {
    static const std::vector<AchievementItem> none;
    const auto* model = PointerHelper::LoadModel<AchievementDataModel>();
    return model ? model->GetItem()->Data : none;
}

}  // namespace

AchievementEventListener::AchievementEventListener(IAchievementService& service) : _service(service) {
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}

void AchievementEventListener::HandleEvent(const EventData& event) {
    using enum EventData::AchievementStep;
    for (const AchievementItem& item : AllAchievements()) {
        if (item.Event != event.Event || !event.IsAchievementItemValid(item)) continue;
        switch (event.CompleteAchievement(item)) {
            case ReportProgress:
                _service.ReportProgress(item.AchievementName, item.Points, CallbackFor(item));
                break;
            case Unlock:
                _service.Unlock(item.AchievementName, CallbackFor(item));
                break;
            case None:
                break;
        }
    }
}

void AchievementEventListener::AchievementsAutoComplete() {
    for (const AchievementItem& item : AllAchievements()) {
        if (item.Function != CountingFunction::equal) continue;
        EventParams goal;
        goal.EventType = item.Event;
        goal.Required = item.Level;
        goal.Targets = item.Target;
        if (EventListener::GetAutoCompletePoints(goal, 0) >= item.Count)
            _service.Unlock(item.AchievementName, CallbackFor(item));
    }
}

IAchievementService::Done AchievementEventListener::CallbackFor(const AchievementItem& item) {
    return [name = item.AchievementName](bool isComplete) {
        if (isComplete) EventListener::OnDataUpdate(EventData(EventType::FinishAchievement));
        Log::Info("<color=orange>Achievement {} result: {}</color>", name, isComplete ? "Complete" : "In progress.");
    };
}
