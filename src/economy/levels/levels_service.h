#pragma once
#include <limits>
#include <vector>

#include "gamedata/economy/level_data_model.h"

/// The points of experience or happiness at which a level begins and ends.
struct LevelNode {
    int Min = 0, Max = 0;
};

/// Turns the stock's points of experience or happiness into a level, which changes only with `RecalculateLevel`.
class LevelContainerBase {
public:
    virtual ~LevelContainerBase() = default;

    /// Works out the level from the points in the stock, and announces it if it is higher than the account's.
    void RecalculateLevel();

    int CurrentLevel() const { return _currentLevel; }
    bool IsTopLevel() const;
    /// The points at which the present level begins.
    int RequiredAmountCurrent() const { return _requiredAmountCurrent; }
    int RequiredAmountNext() const { return _requiredAmountNext; }
    /// The points at which a level begins and ends; zeros, with a logged error, for a level that does not exist or has
    /// none above it.
    LevelNode operator[](int level) const;

protected:
    /// Takes over the table of levels at every load, since the design data or the account may have changed.
    void Read(std::vector<LevelData> levels);

    virtual int Sid() const = 0;
    /// The level stored in the account.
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

/// The player's own level. Each level reached is rewarded once, however late the reward is collected.
class ExperienceLevelContainer final : public LevelContainerBase {
public:
    void ReadLevels();

    /// True when a level's reward is unpaid, and the player is in the town in which they reached the level.
    bool IsRewardDue() const;
    std::vector<ScriptableIntInt> UnpaidRewards() const;
    /// Pays the player all level rewards that are still due.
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

    /// Works out the levels of experience and happiness after a world of the player has been loaded.
    void Recalculate();

private:
    ExperienceLevelContainer _experienceLevelContainer;
    HappinessLevelContainer _happinessLevelContainer;
};
