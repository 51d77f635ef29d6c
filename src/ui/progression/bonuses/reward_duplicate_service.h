#pragma once
#include <functional>
#include <vector>

#include "engine/core/ref.h"
#include "gamedata/pairs.h"

/// What the box with today's gift of the calendar (the start bonus) offers, and what its two buttons do to the stock.
class IRewardDuplicateService : public Watched {
public:
    virtual const std::vector<ScriptableIntInt>& Reward() const = 0;
    virtual void TakeButtonAction() = 0;
    virtual void DoubleButtonAction() = 0;
};

/// Gives today's gift of the calendar once, or twice after a video. There must be a gift today.
class StartBonusRewardDuplicateService final : public IRewardDuplicateService {
public:
    using Callback = std::function<void()>;
    using CountUp = std::function<void(const std::vector<ScriptableIntInt>&, Callback)>;
    /// `offerAgain` is called when there was no video to double the bonus; nothing has been given then.
    StartBonusRewardDuplicateService(Callback finalize, CountUp countUp, Callback offerAgain);

    const std::vector<ScriptableIntInt>& Reward() const override { return _reward; }
    void TakeButtonAction() override;
    void DoubleButtonAction() override;

private:
    std::vector<ScriptableIntInt> DuplicateReward() const;
    void OnCompleteAdAction();

    std::vector<ScriptableIntInt> _reward;
    Callback _finalize, _offerAgain;
    CountUp _lerpNewRewardValues;
};
