#include "economy/levels/levels_service.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "progression/quest_manager.h"
#include "ui/framework/windows/unasked_windows.h"
#include "ui/progression/levels/level_up_window.h"

namespace {

const LevelsData& DesignData() {
    static const LevelsData none;
    const auto* model = PointerHelper::LoadModel<LevelDataModel>();
    return model ? *model->GetItem() : none;
}

void TellLevel(int sid, int level) {
    EventListener::OnDataUpdate(TargetEventData(EventType::LevelUp, sid, level, 0));
}

/// Opens the window in which the player collects a level's reward, or pays it at once if a tutorial keeps windows away.
/// A guest in a friend's city gets the reward at home.
void OfferReward(ExperienceLevelContainer& levels) {
    if (!levels.IsRewardDue() || PlayState::IsVisitingFriend()) return;
    if (auto* window = WindowManager::Get<LevelUpWindow>()) window->Refresh();
    const bool isOffered = !PlayState::IsTutorialActive() &&
                           UnaskedWindows::Open<LevelUpWindow>(Unasked::Gift, WindowPriority::EndOfQueue);
    if (!isOffered) levels.GetRewardForExpLevelUp();
}

}  // namespace

// ---- from points to a level

void LevelContainerBase::Read(std::vector<LevelData> levels) {
    _levels = std::move(levels);
    _requiredAmountCurrent = _requiredAmountNext = 0;
}

const LevelData* LevelContainerBase::Find(int level) const {
    for (const LevelData& data : _levels)
        if (data.Index == level) return &data;
    return nullptr;
}

LevelNode LevelContainerBase::operator[](int level) const {
    const LevelData *data = Find(level), *next = Find(level + 1);
    if (data && next) return {data->CapacityCurrent, next->CapacityCurrent};
    Log::Error("Error: there is no level {} with one above it", level);
    return {};
}

bool LevelContainerBase::IsTopLevel() const {
    // The last row of the table of levels only tells where the level before it ends, and is never reached itself.
    return !_levels.empty() && _currentLevel + 1 == _levels.back().Index;
}

void LevelContainerBase::RecalculateLevel() {
    const int points = StockManager::Data().Count(Sid());
    if (_requiredAmountCurrent < points && points < _requiredAmountNext) return;
    const int before = _currentLevel;
    SetLevelFor(points);
    if (KnownLevel() < _currentLevel)
        LevelUp();
    else if (before < _currentLevel)
        QuestManager::CreditWhatStands();  // the town has a level again that it had lost
}

void LevelContainerBase::SetLevelFor(int points) {
    for (const LevelData& data : _levels) {
        _currentLevel = data.Index - 1;
        if (data.CapacityCurrent > points) break;
    }
    const LevelData *current = Find(_currentLevel), *next = Find(_currentLevel + 1);
    _requiredAmountCurrent = current ? current->CapacityCurrent : 0;
    _requiredAmountNext = next ? next->CapacityCurrent : std::numeric_limits<int>::max();
}

// ---- the player's own level

void ExperienceLevelContainer::ReadLevels() {
    Read({DesignData().ExperienceLevelDatas.begin(), DesignData().ExperienceLevelDatas.end()});
}
int ExperienceLevelContainer::Sid() const {
    return StockManager::Experience;
}
int ExperienceLevelContainer::KnownLevel() const {
    return UserManager::UserLevel();
}

bool ExperienceLevelContainer::IsRewardDue() const {
    return UserManager::RewardedUserLevel() < CurrentLevel() && UserManager::IsInLevelTown();
}

std::vector<ScriptableIntInt> ExperienceLevelContainer::UnpaidRewards() const {
    std::vector<ScriptableIntInt> rewards;
    for (const ExperienceLevelData& level : DesignData().ExperienceLevelDatas)
        if (level.Index > UserManager::RewardedUserLevel() && level.Index <= CurrentLevel())
            rewards.insert(rewards.end(), level.Rewards.begin(), level.Rewards.end());
    return rewards;
}

void ExperienceLevelContainer::GetRewardForExpLevelUp() {
    const Transaction reward{.Materials = UnpaidRewards(),
                             .IsUnlimited = true,
                             .TransactionContext = {{.EventType = EventType::LevelUp, .Target = CurrentLevel()}}};
    // Marks the reward as paid before the stock announces it, since a handler may ask for the reward again.
    UserManager::SetRewardedUserLevel(std::max(UserManager::RewardedUserLevel(), CurrentLevel()));
    StockManager::Transaction().Add(reward);
}

void ExperienceLevelContainer::LevelUp() {
    // Stores the last rewarded level before the event raises the player's level: an account that has not stored it
    // counts as rewarded up to its present level.
    UserManager::SetRewardedUserLevel(UserManager::RewardedUserLevel());
    UserManager::SetLevelTown();
    OfferReward(*this);
    TellLevel(Sid(), CurrentLevel());
}

// ---- the city's happiness

void HappinessLevelContainer::ReadLevels() {
    Read(DesignData().HappinessLevelDatas);
}
int HappinessLevelContainer::Sid() const {
    return AdminDataHelper::WorldData().Constant.Happiness;
}
int HappinessLevelContainer::KnownLevel() const {
    return UserManager::HappinessLevel();
}
void HappinessLevelContainer::LevelUp() {
    TellLevel(Sid(), CurrentLevel());
}

// ---- both

void LevelsService::Recalculate() {
    _experienceLevelContainer.ReadLevels();
    _happinessLevelContainer.ReadLevels();
    _experienceLevelContainer.RecalculateLevel();
    OfferReward(_experienceLevelContainer);  // the reward's window was open or waiting when the game ended
    _happinessLevelContainer.RecalculateLevel();
    QuestManager::AutoCompleteCurrentQuests();
}
