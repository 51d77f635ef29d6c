/*
 * Turns the state of quests and missions into the parameters that cards and their rows display.
 * GetParams picks the content updates, GetParamByUpdate filters and sorts their quests, and
 * GetParamByQuestStateData builds each card, with its rows from GetReinitializedParams. The same
 * row function serves later refreshes, which keeps the rows in one order. The selection in
 * QuestManager is shared state: it is read while the cards are built, and the chosen update is
 * cleared only afterwards. Missions paid with goods are checked against the stock here and
 * completed through CompletedProcessCallback.
 */
#include "ui/progression/quests/cards/quest_item_service.h"

#include <algorithm>
#include <utility>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/life/personage_data_model.h"
#include "progression/quest_manager.h"
#include "progression/updates_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/progression/quests/quest_look.h"

namespace {

bool CanHandOver(const MissionStateData& mission) {
    return QuestMissionHelper::IsSubstractionMission(mission) &&
           StockManager::Check().IsEnough(QuestMissionHelper::FirstTargetOf(mission.Data), mission.RequiredAmount());
}

MissionCard::CheckParams CheckStockOrOpenBank(bool asksStock, int sid, int amount) {
    // Without asksStock the stock isn't consulted: the check fails and the bank opens, however
    // much the player owns.
    const bool isSatisfied = asksStock && StockManager::Check().IsEnough(sid, amount);
    if (!isSatisfied) WindowManagerHelper::OpenBank(StockManager::Bucks);
    return {isSatisfied, isSatisfied};
}

}  // namespace

// ---- the list

QuestItemService::QuestCardServiceData QuestItemService::GetParams() {
    const std::string& chosenUpdate = QuestManager::SelectedUpdateId();
    QuestCardServiceData data;
    // Kept as a flag, because chosenUpdate refers to the selection itself and is emptied at the
    // end of this call.
    data.IsZeroAnchored = !chosenUpdate.empty();
    data.ItemDatas =
        GetParamByUpdate(data.IsZeroAnchored ? std::vector{chosenUpdate} : UpdatesManager::DownloadedUpdateIds());
    const auto chosen = std::find_if(data.ItemDatas.begin(), data.ItemDatas.end(),
                                     [](const auto& card) { return card.first == QuestManager::SelectedIdentifier(); });
    // With a chosen update, or when the selected quest has no card, the index stays -1 and the
    // list opens at no particular card.
    if (!data.IsZeroAnchored && chosen != data.ItemDatas.end())
        data.ActiveQuestItemIndex = int(chosen - data.ItemDatas.begin());
    data.QuestsQueueText = PointerHelper::LoadLocale("flash:1556093743");
    // Must come after the cards are built, as GetParamByQuestStateData checks this id to decide on
    // the blackout at the start. Clearing it makes the choice count for one opening only.
    QuestManager::SelectedUpdateId().clear();
    return data;
}

QuestItemService::Cards QuestItemService::GetParamByUpdate(const std::vector<std::string>& updateIds) {
    QuestCollectionService::Quests quests;
    for (const std::string& id : updateIds)
        std::ranges::copy(QuestManager::Collection().Get(id), std::back_inserter(quests));
    // Being stable, the sort keeps quests of equal StateType in the order of their updates.
    std::ranges::stable_sort(quests, {}, &QuestStateData::StateType);

    Cards cards;
    for (const QuestStateData* quest : quests) {
        // An unindexed quest is reached unless a tutorial runs. Any other needs a parent that is
        // in the chosen updates and no longer unavailable; the search comes first, so a quest
        // without a parent fails there and Parent isn't dereferenced.
        const bool isReached = quest->Unindexed()
                                   ? !TutorialManager::IsTutorialActive()
                                   : std::ranges::count(quests, quest->Parent) && !quest->Parent->IsUnavailable();
        // Shows just one locked step of a chain: if A is current, B after it is unavailable and C
        // follows B, then B gets a locked card and C none, because its parent is still
        // unavailable.
        if (isReached && !quest->IsEmpty() && (quest->IsCurrent() || quest->IsUnavailable()))
            cards[quest->QuestId] = GetParamByQuestStateData(*quest, false);
    }
    return cards;
}

// ---- a card

QuestItem::Params QuestItemService::GetParamByQuestStateData(const QuestStateData& quest, bool isSingle) {
    using PointerHelper::LoadLocale;
    QuestItem::Params card;
    card.Id = quest.QuestId;
    card.TitleText = QuestLook::TitleOf(*quest.Data);
    card.DescriptionText = LoadLocale(quest.Data->Description);
    // Counts finished missions against all in the quest's data, so two done out of three end the
    // text with 2/3.
    card.ProgressText =
        fmt::format("{} {}/{}", LoadLocale("flash:1540221949"),
                    std::ranges::count_if(quest.Missions, &MissionStateData::IsDone), quest.Data->Missions.size());
    if (quest.Parent)
        card.ParentQuestName =
            fmt::format("{} {}", LoadLocale("flash:1540290639"), QuestLook::QuotedTitleOf(*quest.Parent->Data));
    card.RewardText = LoadLocale("flash:1495207474338");
    card.ButtonText = LoadLocale("flash:1502461676437");
    // Looks the quest up again by its id, so a quest that isn't in the collection would get a card
    // without rows.
    card.Missions = GetReinitializedParams(quest.QuestId);
    card.RewardVisualizationData = quest.Data->Reward;
    if (const PersonageDataItem* giver = QuestLook::GiverOf(*quest.Data))
        card.PersonageSprite = PointerHelper::LoadSprite(giver->Fitted);
    card.IsLock = quest.IsUnavailable();
    // The single window has no list to fold back into, so its card can't be toggled by a tap and
    // has no cross.
    card.IsToggleInteractable = !isSingle && !TutorialManager::IsTutorialActive();
    card.IsNeedCross = !isSingle;
    // Dims all cards but the selected one. When an update was chosen, no card starts dimmed.
    card.IsNeedBlackoutOnStart =
        quest.QuestId != QuestManager::SelectedIdentifier() && QuestManager::SelectedUpdateId().empty();
    return card;
}

std::vector<MissionCard::Params> QuestItemService::GetReinitializedParams(int questId) {
    const QuestStateData* quest = QuestManager::Collection().GetById(questId);
    if (!quest) return {};
    std::vector<const MissionStateData*> missions;
    for (const MissionStateData& mission : quest->Missions) missions.push_back(&mission);
    // Sorts pointers, which leaves the quest's own missions in place; missions of equal Order keep
    // their sequence. QuestItem::Reinitialize relies on this order, since it matches rows by
    // position.
    std::ranges::stable_sort(missions, {}, [](const MissionStateData* mission) { return mission->Data.Order; });

    std::vector<MissionCard::Params> rows;
    for (const MissionStateData* mission : missions) rows.push_back(GetMissionParams(*quest, *mission));
    // Takes the search button from one of the two missions of the tutorial's quest, since the tutorial goes through
    // them one by one.
    constexpr int GuidedQuest = 2;
    // While no mission is done the second row loses its button, which leads the player to the
    // first; once one is done, the first row loses it instead.
    if (questId == GuidedQuest && TutorialManager::IsTutorialActive() && rows.size() >= 2)
        rows[std::ranges::any_of(rows, &MissionCard::Params::IsDone) ? 0 : 1].HasSearchButton = false;
    return rows;
}

// ---- a mission's row

MissionCard::Params QuestItemService::GetMissionParams(const QuestStateData& quest, const MissionStateData& mission) {
    const QuestLook::Mission look = QuestLook::Of(mission);
    const int target = FirstTargetOf(mission.Data);
    const int required = mission.RequiredAmount();
    const bool handsOver = IsSubstractionMission(mission);

    MissionCard::Params row;
    row.Id = mission.Id;
    row.Amount = required;
    row.Sid = GetSidForTip(mission);
    row.DescriptionText = look.Text;
    row.IconSprite = look.Icon;
    // For goods to hand over this is what the stock holds now, not recorded progress, so it can
    // pass the goal: 7 in stock for 5 required reads 7/5.
    row.ProgressText =
        fmt::format("{}/{}", handsOver ? StockManager::Data().Count(target) : mission.CurrentAmount(), required);
    if (!mission.IsDone())
        row.SkipButtonText =
            PointerHelper::LoadLocale(CanHandOver(mission) ? "flash:1504797733271" : "flash:1538644130");
    row.IsDone = mission.IsDone();
    row.IsCanBeSkipped = !quest.Data->IsTutorial;
    row.IsSubstractionMission = handsOver;
    row.IsNeedPointOnSearchButton = TutorialManager::IsTutorialActive() && !mission.IsDone();
    // Captures plain values, because the row may outlive the references to quest and mission. The
    // stock itself is looked at when the function is called, so goods gained since then count.
    row.CheckFunc = [asksStock = handsOver || quest.Data->IsTutorial, target, required] {
        return CheckStockOrOpenBank(asksStock, target, required);
    };
    row.SkipAction = [questId = quest.QuestId, missionId = mission.Id] {
        CompletedProcessCallback(questId, missionId);
    };
    return row;
}

int QuestItemService::GetSidForTip(const MissionStateData& mission) {
    const std::vector<int>& recipes = mission.Data.Crafting;
    // The tip shows what the first recipe makes; with no recipe, or one whose data isn't found, it
    // falls back to the mission's general tip.
    const auto* recipe = recipes.empty() ? nullptr : PointerHelper::LoadData<CraftingDataModel>(recipes.front());
    return recipe ? recipe->OutViewId() : GetMissionsTipsSid(mission);
}

// ---- a daily quest's missions

void QuestItemService::HandOver(int questId, int missionId) {
    QuestStateData* quest = QuestManager::Collection().GetById(questId);
    const MissionStateData* mission = quest ? quest->GetMission(missionId) : nullptr;
    // An unknown quest or mission, or one already done, ends here, so a second call can't take the
    // goods twice.
    if (!mission || mission->IsDone() || !CanHandOver(*mission)) return;
    // The mission is completed only if the goods were really removed.
    if (StockManager::Transaction().Remove({.Materials = {{FirstTargetOf(mission->Data), mission->RequiredAmount()}}}))
        CompletedProcessCallback(questId, missionId);
}

std::string QuestItemService::HandOverText(const MissionStateData& mission) {
    return PointerHelper::LoadLocale(CanHandOver(mission) ? "flash:1504797733271" : "flash:1556119430");
}

MissionCard::CheckParams QuestItemService::CheckHandingOver(const MissionStateData& mission) {
    // A mission that isn't paid with goods always fails this check and opens the bank.
    return CheckStockOrOpenBank(IsSubstractionMission(mission), FirstTargetOf(mission.Data), mission.RequiredAmount());
}
