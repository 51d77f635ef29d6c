/*
 * Turns the words of text commands into calls on the quest system, so that a test script can read
 * quest states, force them, make up quests and announce events. `StartQuestOperations` ties each
 * handler to its command. A handler takes its arguments by position from `Words`, and an unknown
 * quest, event or mission member ends it with `WrongWords`. The handlers keep nothing between
 * calls: what they change lies in the records behind `QuestManager`, and those that change states
 * directly refresh the main screen last.
 */
#include "progression/quests/quest_operations.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/app/operations.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "foundation/lookups/design_data.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_windows.h"
#include "progression/search_system.h"
#include "tutorial/tutorial_main_state.h"
#include "ui/progression/quests/quest_mission_helper.h"
#include "world/world_manager.h"

namespace {

// Throws on an unknown name instead of falling back to some event, so a typing mistake in a script
// shows at once.
EventType EventTypeNamed(const std::string& name) {
    if (const auto event = FromName<EventType>(name)) return *event;
    throw WrongWords(name + " is no event");
}

// Finds the member by its name in the field table of `MissionData`, so the script spells it as
// that table does.
void SetMissionMember(MissionData& mission, const std::string& name, const std::string& value) {
    const Field* field = TableOf<MissionData>().Find(name);
    if (!field) throw WrongWords("a mission has no " + name);
    // A list is written without brackets: `57,58` is parsed as `[57,58]`, and a single `57` as
    // `[57]`.
    const bool isList = field->type == &TypeOf<std::vector<int>>();
    const Json parsed = Json::parse(isList ? "[" + value + "]" : value, nullptr, false);
    // A value that is not valid JSON, such as a bare word, is discarded by the parser and then set
    // as plain text. Scripts therefore need no quotes around text, while `30` still arrives as a
    // number.
    field->Set(&mission, parsed.is_discarded() ? Json(value) : parsed, {});
}

/// Makes a quest from the words of a test script, like the starting quest, and below that in the tree of quests.
QuestDataItem MadeUpQuest(const Words& words, std::size_t firstMission) {
    // The copy fills in the members that a script cannot name. `ParentId` has to be taken from the
    // copied `Id` here, because `AddMadeUpQuest` overwrites that `Id` afterwards.
    QuestDataItem quest = PointerHelper::LoadModel<QuestDataModel>()->StartingQuestDataItem();
    quest.ParentId = quest.Id;
    for (std::size_t at = firstMission; words.Has(at); ++at) {
        const std::string& word = words.Text(at);
        // A word without `=` begins a mission, and `name=value` changes the mission begun last.
        // `ReadyCraft Crafting=30 need=2 BuyFromShop` thus gives two missions, and both settings
        // go to the first. If the quest has no mission yet, a word with `=` goes on to
        // `EventTypeNamed`, which refuses it.
        const std::size_t sign = word.find('=');
        if (sign != word.npos && !quest.Missions.empty()) {
            SetMissionMember(quest.Missions.back(), word.substr(0, sign), word.substr(sign + 1));
            continue;
        }
        MissionData& mission = quest.Missions.emplace_back();
        // The size is read after the append, so the first mission of an empty list gets 1 and the
        // next one 2.
        mission.Id = mission.Order = int(quest.Missions.size());
        mission.Event = EventTypeNamed(word);
        mission.Description = quest.Title;
        mission.Amount = 1;
    }
    return quest;
}

// Throws instead of returning null, so the handlers can use the reference without a check of their
// own.
QuestStateData& QuestNamed(const Words& words) {
    QuestStateData* quest = QuestManager::Collection().GetById(words.Int(0));
    if (!quest) throw WrongWords("there is no quest " + words.Text(0));
    return *quest;
}

void AddMadeUpQuest(const Words& words) {
    QuestDataItem item = MadeUpQuest(words, 1);
    item.Id = item.QuestId = words.Int(0);
    // Ties the quest to the world the player is in, as `IsOfCurrentWorld` must hold for events to
    // count for it.
    item.Worlds = {int(WorldManager::CurrentWorldName())};
    QuestStateData& quest = QuestManager::AddUnsaved(std::move(item));
    // A quest with no missions is not made current here; it stays in the state that `AddUnsaved`
    // gave it.
    if (!quest.IsEmpty()) PrimaryDataManagementSubService::SetQuestCurrent(quest);
    QuestWindows::RefreshMainScreen();
}

// Walks from the parent up to the root and finishes each quest on the way, then starts the named
// one afresh, whatever its state was.
void StartQuestAtOnce(const Words& words) {
    QuestStateData& quest = QuestNamed(words);
    for (QuestStateData* above = quest.Parent; above; above = above->Parent) {
        // Fills the missions before the state is set, so that a finished quest's amounts agree
        // with its state.
        for (MissionStateData& mission : above->Missions) mission.SetCurrentAmount(mission.RequiredAmount());
        above->RefreshPoints();
        above->SetStateType(QuestStateType::Finished);
    }
    // `SetStateType` accepts `Current` only from `Unavailable`, apart from unindexed quests.
    // Without this step a finished or already current quest would stay as it is, and its missions
    // would not begin anew.
    quest.SetStateType(QuestStateType::Unavailable);
    PrimaryDataManagementSubService::SetQuestCurrent(quest);
    // A quest whose missions are all done already would otherwise wait for an event before it
    // became ready.
    quest.UpdateState();
    QuestWindows::RefreshMainScreen();
}

void SkipQuest(const Words& words) {
    const QuestStateData& quest = QuestNamed(words);
    if (!quest.IsCurrent()) throw std::runtime_error("the quest is not current");
    // Without a second word all missions are completed. A mission id that the quest does not have
    // matches nothing, and raises no error.
    for (const MissionData& mission : quest.Data->Missions)
        if (!words.Has(1) || words.Int(1) == mission.Id)
            QuestMissionHelper::CompletedProcessCallback(quest.QuestId, mission.Id);
}

void CollectQuest(const Words& words) {
    if (!QuestNamed(words).IsReadyToFinish()) throw std::runtime_error("the quest is not ready to finish");
    QuestManager::Primary().FinishQuest(words.Int(0));
}

void EndAllQuests() {
    // `Get` returns a list of its own, so changing the states does not disturb the loop. Quests
    // that are ready to finish keep their state.
    for (QuestStateData* quest : QuestManager::Collection().Get(QuestStateType::Current))
        quest->SetStateType(QuestStateType::Unavailable);
    QuestWindows::RefreshMainScreen();
}

/// Announces an event for a test script, such as a finished quest or craft, so that missions count it. Nothing else
/// happens: no quest is finished, and nothing is crafted.
void PublishEvent(const Words& words) {
    using enum EventType;
    const EventType type = EventTypeNamed(words.Text(0));
    // `publish ReadyCraft 31` therefore announces an amount of 1, and an event without a target
    // gets 0.
    const int target = words.Has(1) ? words.Int(1) : 0, amount = words.Has(2) ? words.Int(2) : 1;
    switch (type) {
        case TotalFriendsRefresh:
        case MinutesInGame:
        case ChooseAvatar:
        case MarkCalendar:
        case RateUs:
        case CutSceneSkip:
        case MaterialsPackOfferView:
        case UnlockLand:
            // These events carry a single number. When the script gives none it is 1, not the 0
            // that `target` falls back to.
            return EventListener::OnDataUpdate(SimpleEventData(type, words.Has(1) ? target : 1));
        case VisitFriend:
        case VisitMayor:
        case SelectNickname:
            return EventListener::OnDataUpdate(SocialEventData(type, std::to_string(target)));
        case ReadyAnnex:
            return EventListener::OnDataUpdate(ReadyAnnexEventData(target));
        case WishComplete:
            return EventListener::OnDataUpdate(WishEventData(target));
        case FinishQuest:
            return EventListener::OnDataUpdate(QuestEventData(type, target, {}));
        case ReadyCraft:
            return EventListener::OnDataUpdate(ReadyCraftEventData(0, target, amount, 0));
        case TutorialStepStart:
            return EventListener::OnDataUpdate(TutorialEventData(TutorialMainStateV3(target)));
        case DeliverOrder:  // each order has an event of its own
            for (int i = 0; i < amount; ++i) EventListener::OnDataUpdate(TargetEventData(type, target, 1, 0));
            return;
        default:
            return EventListener::OnDataUpdate(TargetEventData(type, target, amount, 0));
    }
}

// Covers the quests of all worlds and leaves out the unavailable ones. The ids are sorted because
// the collection lists them in the order of the tree, which would make results harder to compare.
Json QuestsByState() {
    const auto ids = [](QuestStateType state) {
        std::vector<int> list;
        for (const QuestStateData* quest : QuestManager::Collection().Get(state)) list.push_back(quest->QuestId);
        std::ranges::sort(list);
        return Json(list);
    };
    return {{"current", ids(QuestStateType::Current)},
            {"ready", ids(QuestStateType::ReadyToFinish)},
            {"finished", ids(QuestStateType::Finished)}};
}

}  // namespace

void StartQuestOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("quests", QuestsByState);
    operations.AddQuestion("quest ID", [](const Words& words) { return Json::parse(QuestNamed(words).ToText()); });
    operations.AddAction("quests quiet|shown", [](const Words& words) {
        // One handler serves both forms: `shown` passes true, and other words pass false.
        Doorkeeper::Get().Set({Unasked::Quest}, words.Text(0) == "shown");
        QuestManager::Primary().AddWindowByFirstCompletionQueue();
    });
    operations.AddAction("start-quest ID", StartQuestAtOnce);
    operations.AddAction("force-quest ID",
                         [](const Words& words) { QuestManager::Primary().ForceQuestAsCurrent(words.Int(0)); });
    operations.AddAction("skip-quest ID [MISSION]", SkipQuest);
    operations.AddAction("collect-quest ID", CollectQuest);
    operations.AddAction("add-quest ID [MISSION...]", AddMadeUpQuest);
    operations.AddAction("no-quests", EndAllQuests);
    operations.AddAction("publish EVENT [TARGET] [AMOUNT]", PublishEvent);

    operations.AddAction("find MISSION...", [](const Words& words) {
        QuestDataItem quest = MadeUpQuest(words, 0);
        quest.Worlds.clear();  // the search stays in this world
        // The search gets the first mission; further ones merely come along in the quest, which is
        // not added to the tree.
        SearchSystem::SearchByQuest(quest, quest.Missions.front());
    });
    operations.AddAction("find-material SID",
                         [](const Words& words) { SearchSystem::SearchByPurchasing(words.Int(0)); });
}
