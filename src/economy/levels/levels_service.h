#pragma once
#include <limits>
#include <vector>

#include "gamedata/economy/level_data_model.h"

/// The points of experience or happiness at which a level begins and ends.
struct LevelNode {
    int Min = 0, Max = 0;
};

/// Turns the points of experience or happiness in the stock into a level. It does not watch the stock: the level only
/// changes with `RecalculateLevel`.
class LevelContainerBase {
public:
    virtual ~LevelContainerBase() = default;

    /// Finds the level for the points in the stock, and announces it when it is higher than the level stored in the
    /// account.
    void RecalculateLevel();

    int CurrentLevel() const { return _currentLevel; }
    /// Whether this is the highest level, which no points lead beyond.
    bool IsTopLevel() const;
    /// The points of experience or happiness at which the present level begins.
    int RequiredAmountCurrent() const { return _requiredAmountCurrent; }
    int RequiredAmountNext() const { return _requiredAmountNext; }
    /// The points at which a level begins and ends. For a level that does not exist, or has none above it, the answer
    /// is zeros, and an error is logged.
    LevelNode operator[](int level) const;

protected:
    /// Takes over the table of levels from the design data. Done at every load, since the design data may have changed,
    /// and the account too.
    void Read(std::vector<LevelData> levels);

    virtual int Sid() const = 0;
    /// The level that is stored in the account.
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

    /// True when a level's reward has not been paid, and the player is in the town in which they reached the level.
    bool IsRewardDue() const;
    /// What the player gets for all levels whose reward has not been paid yet.
    std::vector<ScriptableIntInt> UnpaidRewards() const;
    /// Pays the player the rewards of all levels that have not been paid yet.
    void GetRewardForExpLevelUp();

protected:
    int Sid() const override;
    int KnownLevel() const override;
    void LevelUp() override;
};

/// The level of happiness of the current world's city.
class HappinessLevelContainer final : public LevelContainerBase {
public:
    void ReadLevels();

protected:
    int Sid() const override;
    int KnownLevel() const override;
    void LevelUp() override;
};

/// Holds the player's own level and the level of the city's happiness:
/// `StockManager::Levels().Experience().CurrentLevel()`.
class LevelsService {
public:
    ExperienceLevelContainer& Experience() { return _experienceLevelContainer; }
    HappinessLevelContainer& Happiness() { return _happinessLevelContainer; }

    /// Works out the player's own level and the level of happiness after a world of the player has been loaded.
    void Recalculate();

private:
    ExperienceLevelContainer _experienceLevelContainer;
    HappinessLevelContainer _happinessLevelContainer;
};
