#pragma once
#include <limits>
#include <vector>

#include "gamedata/economy/level_data_model.h"

/// The points at which a level begins and ends.
struct LevelNode {
    int Min = 0, Max = 0;
};

/// Turns points in the stock into a level. It does not watch the stock: `RecalculateLevel` looks.
class LevelContainerBase {
public:
    virtual ~LevelContainerBase() = default;

    /// Tells everyone when the points are enough for a higher level than the account has.
    void RecalculateLevel();

    int CurrentLevel() const { return _currentLevel; }
    /// No points lead beyond it.
    bool IsTopLevel() const;
    /// Points of the present level and of the next one.
    int RequiredAmountCurrent() const { return _requiredAmountCurrent; }
    int RequiredAmountNext() const { return _requiredAmountNext; }
    /// Nothing but zeros, with a logged error, for a level that is not there or has none above it.
    LevelNode operator[](int level) const;

protected:
    /// The design data may have changed with a load, and the account too.
    void Read(std::vector<LevelData> levels);

    virtual int Sid() const = 0;
    /// The level that the account knows.
    virtual int KnownLevel() const = 0;
    virtual void LevelUp() = 0;

private:
    const LevelData* Find(int level) const;
    void SetLevelFor(int points);

    std::vector<LevelData> _levels;
    int _currentLevel = 1;
    int _requiredAmountCurrent = 0;
    int _requiredAmountNext = 0;
};

/// The player's own level. Each level reached is rewarded once, whenever and however the reward is collected.
class ExperienceLevelContainer final : public LevelContainerBase {
public:
    void ReadLevels();

    /// There is a level to be paid, and the player is in the town in which he has reached it.
    bool IsRewardDue() const;
    /// What the player gets for all levels that have not been paid yet.
    std::vector<ScriptableIntInt> UnpaidRewards() const;
    /// Pays the player the rewards of those levels.
    void GetRewardForExpLevelUp();

protected:
    int Sid() const override;
    int KnownLevel() const override;
    void LevelUp() override;
};

/// How happy the current world's city is.
class HappinessLevelContainer final : public LevelContainerBase {
public:
    void ReadLevels();

protected:
    int Sid() const override;
    int KnownLevel() const override;
    void LevelUp() override;
};

/// Both levels: `StockManager::Levels().Experience().CurrentLevel()`.
class LevelsService {
public:
    ExperienceLevelContainer& Experience() { return _experienceLevelContainer; }
    HappinessLevelContainer& Happiness() { return _happinessLevelContainer; }

    /// A world of the player has been loaded.
    void Recalculate();

private:
    ExperienceLevelContainer _experienceLevelContainer;
    HappinessLevelContainer _happinessLevelContainer;
};
