#pragma once
#include <functional>
#include <vector>

#include "gamedata/pairs.h"

/// What the reward box offers, and what its two buttons do to the stock.
class IRewardDuplicateService {
public:
    virtual ~IRewardDuplicateService() = default;
    virtual const std::vector<ScriptableIntInt>& Reward() const = 0;
    virtual void TakeButtonAction() = 0;
    virtual void DoubleButtonAction() = 0;
};

/// Gives the reward that it is handed, once or twice.
// TODO: start bonus: the day's own reward, the record that it was taken, and the video before it is doubled.
class StartBonusRewardDuplicateService final : public IRewardDuplicateService {
public:
    using Callback = std::function<void()>;
    using CountUp = std::function<void(const std::vector<ScriptableIntInt>&, Callback)>;
    StartBonusRewardDuplicateService(std::vector<ScriptableIntInt> reward, Callback finalize, CountUp countUp)
        : _reward(std::move(reward)), _finalize(std::move(finalize)), _lerpNewRewardValues(std::move(countUp)) {}

    const std::vector<ScriptableIntInt>& Reward() const override { return _reward; }
    void TakeButtonAction() override;
    void DoubleButtonAction() override;

private:
    std::vector<ScriptableIntInt> _reward;
    Callback _finalize;
    CountUp _lerpNewRewardValues;
};
