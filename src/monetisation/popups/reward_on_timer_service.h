#pragma once
#include <list>
#include <vector>

#include "monetisation/popups/reward_on_timer_state.h"
#include "server/time/unix_time.h"

/// Keeps the gifts that become ready after a time.
// TODO: timed gifts: start them by their design and save them. Until then only drives do (`do start-gift ID SECONDS`).
class RewardOnTimerService {
public:
    /// Those that have not been collected.
    std::vector<RewardOnTimerState*> CurrentStates() {
        std::vector<RewardOnTimerState*> states;
        for (Gift& gift : _gifts)
            if (!gift.Save.IsRewardCollected()) states.push_back(&gift.State);
        return states;
    }
    /// Null for one that is not current.
    RewardOnTimerState* GetById(int id) {
        for (RewardOnTimerState* state : CurrentStates())
            if (state->OriginData.Id == id) return state;
        return nullptr;
    }
    void Begin(const PopupWindowItem& item, int seconds) {
        Gift& gift = _gifts.emplace_back();
        gift.Item = item;
        gift.Item.Duration = seconds;
        gift.Save.SetStartTime(UnixTime::NowTime());
    }

private:
    struct Gift {
        PopupWindowItem Item;
        PopupWindowSaveData Save;
        RewardOnTimerState State{Item, Save};
    };
    std::list<Gift> _gifts;
};
