#include "player/player.h"

#include <fmt/format.h>

#include <algorithm>
#include <glm/geometric.hpp>

#include "economy/stock/stock_manager.h"
#include "engine/app/sight.h"
#include "engine/core/clock.h"
#include "engine/scene/object.h"
#include "engine/ui/graphic.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "interaction/interaction_system.h"
#include "placement/pick_up_manager.h"
#include "player/hands.h"
#include "player/town.h"
#include "progression/quest_manager.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"
#include "server/time/unix_time.h"
#include "support/running_game.h"
#include "tutorial/tutorial_manager.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

using namespace Town;

// ---- playing

double Player::Now() const {
    return Clock::Get().UnixTime() - _start;
}
void Player::Tell(const std::string& what) {
    const int seconds = int(Now());
    Told.Raise(fmt::format("{}d {:02}:{:02}:{:02}  {}", seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60,
                           seconds % 60, what));
}
void Player::Wonder(const std::string& what) {
    Tell(what);
    AtALoss.Raise();
}
Player::Outcome Player::Stuck(const std::string& why) {
    if (_complaint != why) Wonder("does not know how: " + why);
    _complaint = why;
    return Outcome::Stuck;
}
Player::Outcome Player::GiveUp(int at, const std::string& why) {
    if (_complaint != why) Wonder(why);
    _complaint = why;
    _vain[at] = Now() + 60;
    return Outcome::Acted;
}
bool Player::IsVain(int at) const {
    const auto until = _vain.find(at);
    return until != _vain.end() && until->second > Now();
}
Player::Outcome Player::Best(Outcome a, Outcome b) {
    // One thing is done at a time; while the player waits for one material they still get the others.
    for (const Outcome outcome : {Outcome::Acted, Outcome::Stuck, Outcome::Waits})
        if (a == outcome || b == outcome) return outcome;
    return Outcome::Done;
}

bool Player::PlayUntil(const std::function<bool()>& isEnough) {
    if (_start < 0) _start = Clock::Get().UnixTime();
    constexpr double longestWithoutProgress = 3 * 86400;
    constexpr int mostTurns = 4000;  // for one quest
    double lastProgress = Now();
    std::size_t finished = _finished.size();
    for (int turns = 0; !isEnough(); ++turns) {
        if (!RunningGame::IsPlaying()) {  // on the way to another world
            Hands::Wait(0.5);
            continue;
        }
        NoteQuests();
        if (_finished.size() != finished) {
            finished = _finished.size();
            lastProgress = Now();
            turns = 0;
        }
        Turn();
        if (turns == mostTurns / 2)
            Wonder(fmt::format("has tried much, in the tutorial's step {}", TutorialManager::StateIndex()));
        if (turns > mostTurns || Now() - lastProgress > longestWithoutProgress) return false;
    }
    return true;
}

bool Player::Turn() {
    if (Sight::Find("GuestFriendWindow")) return BeGuest();
    if (FollowFinger() || AnswerWindow()) return true;
    if (TutorialManager::IsTutorialActive()) {
        Hands::Wait(0.5);
        return false;
    }
    if (PickUpManager::IsPlacing()) return PlaceInHand();
    if (CollectReady() || TakeGift() || GrantWish() || Explore() || WorkOnQuests()) return true;
    if (!IsTired() && KeepBusy()) return true;
    LetTimePass();
    return false;
}

void Player::NoteQuests() {
    if (!QuestManager::IsOwnWorldLoaded()) return;
    const bool isFirstLook = _finished.empty();
    for (const QuestStateData* quest : QuestManager::Collection().Get(QuestStateType::Finished)) {
        if (!_finished.insert(quest->QuestId).second || isFirstLook) continue;
        Tell(fmt::format("==== finished quest {}: {}", quest->QuestId, PointerHelper::LoadLocale(quest->Data->Title)));
        QuestFinished.Raise(quest->QuestId);
        if (quest->Data->IsAdditionalBranch) continue;
        if (Now() - _stepBegan > _longestStep.Seconds) _longestStep = {Now() - _stepBegan, quest->QuestId};
        _stepBegan = Now();
    }
}
Player::Span Player::LongestWait(double until) const {
    Span longest;
    for (const Pause& pause : _pauses)
        if (pause.Start < until && pause.Length.Seconds > longest.Seconds) longest = pause.Length;
    return longest;
}

double Player::Waited(double since) const {
    double seconds = 0;
    for (const Pause& pause : _pauses)
        if (pause.Start >= since) seconds += pause.Length.Seconds;
    return seconds;
}

/// A tutorial's finger taps, or shows what is to be dragged where.
bool Player::FollowFinger() {
    const auto shown = []() -> Object* {
        const Object* hand = Sight::Find("fingerHand");
        return hand && hand->Get<Image>()->Alpha() > 0.9f ? Sight::Find("finger") : nullptr;
    };
    if (!shown()) return false;
    const int state = TutorialManager::StateIndex();
    const Vec2 place = Sight::PlaceOf(*shown());
    const bool drags = _fingerTries++ % 2;
    Tell(fmt::format("follows the finger in step {} ({})", state, drags ? "drags" : "taps"));
    if (drags) {
        Vec2 way(0);
        for (int looks = 0; looks < 20 && shown(); ++looks) {
            const Vec2 moved = Sight::PlaceOf(*Sight::Find("fingerPivot")) - place;
            if (glm::length(moved) > glm::length(way)) way = moved;
            Hands::Wait(0.1);
        }
        // It rests on the end of a road: that goes on along the arrow beside it.
        if (glm::length(way) < 150 && glm::distance(place, Hands::Middle()) < 60) way = Vec2(260, 130);
        Hands::Drag(place, glm::length(way) < 150 ? Hands::Middle() : place + way, 0.5, 0.15);
    } else {
        Hands::TapAt(place);
    }
    Hands::Wait(1);
    if (TutorialManager::StateIndex() != state) _fingerTries = 0;
    return true;
}

bool Player::AnswerWindow() {
    const std::vector<std::string> windows = Hands::OpenWindows();
    if (windows.empty() && !Sight::Find("MainDashboard/cross")) {
        _unanswered = 0;
        return false;
    }
    const std::string window = windows.empty() ? "" : windows.back();
    const auto tapOneOf = [&](std::initializer_list<const char*> answers) {
        return std::ranges::any_of(answers, [&](const char* answer) {
            if (!Hands::Tap(fmt::format("{}/{}", window, answer))) return false;
            Tell(fmt::format("answers {} with {}", window, answer));
            return true;
        });
    };
    if (window == "TutorialMessageWindow") {
        Tell("reads the words of a tutorial");
        const UnitBase* inHand = PickUpManager::IsPlacing() ? PickUpManager::ActiveUnitBase() : nullptr;
        if (inHand && !inHand->ReplaceComponent->IsCanBePlaced)
            PlaceInHand();
        else if (!Hands::Tap("PlacementPanel/confirm"))
            Hands::TapAt(Hands::Middle());
    } else if (window == "QuestDialogWindow") {
        tapOneOf({"choice[0]", "next"});
    } else if (_unanswered < 2 && tapOneOf({"start"})) {  // once: something may be missing
    } else if (!(window == "CrowdedWarehouseWindow" && tapOneOf({"sell"})) &&
               !tapOneOf({"answer1", "answer2", "answer3", "collect", "take", "close", "later", "cancel"}) &&
               !Hands::Tap("MainDashboard/cross") && !tapOneOf({"confirm", "ok", "accept"}) && _unanswered == 40) {
        Stuck("no way out of " + window);
    }
    Hands::Wait(0.8);
    return ++_unanswered < 60;
}

void Player::CloseWindows() {
    for (int tries = 0; tries < 12 && !TutorialManager::IsTutorialActive() &&
                        (!Hands::OpenWindows().empty() || Sight::Find("MainDashboard/cross"));
         ++tries) {
        const std::vector<std::string> windows = Hands::OpenWindows();
        if (windows.empty() || !(Hands::Tap(windows.back() + "/close") || Hands::Tap(windows.back() + "/cancel")))
            if (!Hands::Tap("MainDashboard/cross")) Hands::Wait(0.3);
        Hands::Wait(0.5);
    }
}

bool Player::CollectReady() {
    for (UnitBase* unit : Units(UnitsManager::GetMany.All())) {
        if (!unit->IsReady() || !IsWithinReach(*unit) || unit->Class() == UnitClass::MissionHouseUnit) continue;
        if (IsVain(unit->UnitData.Id())) continue;
        const auto state = unit->UnitData.ActionState();
        const int id = unit->UnitData.Id();
        Hands::TapUnit(*unit);
        if (unit->Class() == UnitClass::PortUnit) return Unload(id);
        unit = UnitsManager::GetSingle.ById(id);
        if (unit && unit->UnitData.ActionState() == state) Hands::Wait(1);
        unit = UnitsManager::GetSingle.ById(id);
        if (unit && unit->UnitData.ActionState() == state) {
            Wonder(fmt::format("taps {} {} in vain", TitleOf(unit->UnitData.SId()), id));
            _vain[id] = Now() + 60;
        } else {
            Tell("collects from " + TitleOf(unit ? unit->UnitData.SId() : 0));
        }
        return true;
    }
    return false;
}

/// What has arrived stands on the map that the port opens.
bool Player::Unload(int port) {
    _vain[port] = Now() + 60;
    Hands::Wait(1.5);
    Hands::Tap(fmt::format("tile{}", NameOf(WorldManager::CurrentWorldName())), 2);
    Hands::Wait(1.5);
    if (Hands::Tap("PortMapWindow/collect", 2))
        Tell("unloads what has arrived");
    else
        Wonder("does not see what has arrived");
    Hands::Wait(1);
    CloseWindows();
    return true;
}

/// The presents beside the map count down, and then say that they can be taken.
bool Player::TakeGift() {
    for (int i = 1; i <= 4; ++i) {
        const std::string present = fmt::format("dueColumn/due{}", i);
        const Object* tag = Sight::Find(present + "/tag");
        if (!tag || Sight::TextOf(*tag).find_first_of("0123456789") != std::string::npos) continue;
        if (IsVain(-i)) continue;
        _vain[-i] = Now() + 60;
        if (!Hands::Tap(present)) continue;
        Tell("takes a present");
        Hands::Wait(1.5);
        return true;
    }
    return false;
}

/// True when no quest has moved on for a while, since what is being built takes its time.
bool Player::IsTired() const {
    const bool builds = std::ranges::any_of(UnitsManager::GetMany.All(), &UnitBase::IsUpgrade);
    return builds && Now() - _lastStep > 900;
}

/// Taps a citizen's bubble, which sends them to what they wish for.
bool Player::GrantWish() {
    const auto& wishes = CarsCitizenMoveManager::CitizenWishSystem().Components();
    const auto wish = std::ranges::find(wishes, false, &CitizenWishesComponent::Activated);
    if (wish == wishes.end() || !wish->EntityBase) return false;
    const Ref<CitizenEntity> walker = wish->EntityBase;
    Hands::BringIntoView(walker->Position());
    if (!walker || !walker->WishNotification) return true;  // it took too long
    Tell("grants a wish");
    Hands::TapAt(Sight::PlaceOf(walker->WishNotification->GetObject()));
    Hands::Wait(1);
    return true;
}

/// Tries what the game shows for the first time.
bool Player::Explore() {
    constexpr double never = 1e12;
    const auto isNew = [this](const std::string& what) {
        if (const auto at = _explored.find(what); at != _explored.end() && at->second > Now()) return false;
        _explored[what] = never;
        return true;
    };
    const auto isDone = [this](const std::string& what) {
        return _explored.contains(what) && _explored[what] == never;
    };
    for (const char* button : {"editButton", "friendsButton"})
        if (Hands::Sees(button) && isNew(button)) {
            Tell(fmt::format("tries {}", button));
            Hands::Tap(button);
            Hands::Wait(2);
            const std::vector<std::string> windows = Hands::OpenWindows();
            if (!windows.empty() && windows.back() == "SpoilerPopupWindow") _explored[button] = Now() + 600;  // later
            return true;
        }
    for (UnitBase* port : UnitsManager::GetMany.ByType(UnitClass::PortUnit))
        if (port->UnitData.Level() > 0 && port->IsSimpleStage() &&
            isNew(fmt::format("port {}", port->UnitData.SId()))) {
            Tell("looks what the port does");
            OpenUnit(*port);
            return true;
        }
    if (isDone("friendsButton") && isNew("a friend")) return MakeFriend();
    if (isDone("a friend") && isNew("a visit")) {
        if (!Visit(1)) _explored["a visit"] = Now() + 600;  // the mayor is the first one; others have to answer
        return true;
    }
    return false;
}

/// In a friend's city.
bool Player::BeGuest() {
    Hands::Wait(2);
    if (!Hands::Tap("GuestFriendWindow/home", 2)) AnswerWindow();
    Hands::Wait(2);
    return true;
}

void Player::LetTimePass() {
    const bool isTired = IsTired();
    double soonest = 3600;
    for (const UnitBase* unit : UnitsManager::GetMany.All())
        if (unit->IsProcess() && (unit->IsUpgrade() || !isTired)) {
            const UnitData& record = unit->UnitData;
            const auto end = unit->IsUpgrade() ? record.UpgradeTime() : record.CraftingTime();
            soonest = std::min(soonest, double(end - UnixTime::NowTime()));
        }
    // Workers who clear land stand still while the player is away.
    std::erase_if(_cleared, [&](const auto& sent) {
        return sent.second + 120 < Now() || !UnitsManager::GetSingle.ById(sent.first);
    });
    if (!_cleared.empty()) soonest = 3;
    const auto current = QuestManager::Collection().GetCurrentQuests();
    const Pause pause{Now(), {std::max(3.0, soonest + 1), current.empty() ? 0 : current.front()->QuestId}};
    _pauses.push_back(pause);
    if (pause.Length.Seconds <= 5) return Hands::Wait(pause.Length.Seconds);
    Tell(fmt::format("goes away for {:.0f} seconds", pause.Length.Seconds));
    if (pause.Length.Seconds >= 1200 && CloseGame)
        CloseGame(pause.Length.Seconds);
    else
        Hands::Leave(pause.Length.Seconds);
}

// ---- quests

bool Player::WorkOnQuests() {
    auto quests = QuestManager::Collection().GetCurrentQuests();
    std::ranges::stable_sort(quests, {}, [](const QuestStateData* quest) { return quest->Data->IsAdditionalBranch; });
    for (QuestStateData* quest : quests) {
        for (const MissionStateData& mission : quest->Missions) {
            if (mission.IsDone()) continue;
            // A journey ends the records.
            const int questId = quest->QuestId, missionId = mission.Id;
            const bool isMain = !quest->Data->IsAdditionalBranch;
            if (_searched.emplace(questId, missionId).second) {
                if (LookFor(*quest, mission))
                    CloseWindows();
                else
                    _searched.erase({questId, missionId});
                return true;
            }
            _wishes.clear();
            if (Fulfil(*quest, mission) != Outcome::Acted) continue;
            if (isMain) _lastStep = Now();
            return true;
        }
    }
    // Everything is done in this world; something may be left in the other one.
    if (quests.empty())
        for (const QuestStateData* quest : QuestManager::Collection().Get(QuestStateType::Current))
            if (!quest->IsOfCurrentWorld())
                return Travel(WorldName(quest->Data->Worlds.front()), true) == Outcome::Acted;
    return false;
}

/// "Find" must show the player something: a window, or a place in the city.
bool Player::LookFor(const QuestStateData& quest, const MissionStateData& mission) {
    Tell(fmt::format("looks for \"{}\" of quest {}", PointerHelper::LoadLocale(mission.Data.Description),
                     quest.QuestId));
    const Vec2 view = InteractionSystem::CameraControl().Position();
    const auto at = std::ranges::find(quest.Missions, mission.Id, &MissionStateData::Id) - quest.Missions.begin();
    if (!Hands::Tap("questBubble", 3)) return false;
    Hands::Wait(0.8);
    const std::string title = PointerHelper::LoadLocale(quest.Data->Title);
    const auto isShown = [&] {
        const Object* shown = Sight::Find("QuestViewerBetterWindow/header/title");
        return shown && Sight::TextOf(*shown) == title;
    };
    for (int i = 0; i < 12 && !isShown(); ++i)
        if (Hands::Tap(fmt::format("bubbleRows/bubble[{}]", i))) Hands::Wait(0.6);
    if (!isShown()) {
        const std::vector<std::string> windows = Hands::OpenWindows();
        if (windows.empty() || windows.back() != "QuestViewerBetterWindow") return false;  // another one came first
        Wonder("does not see the quest in their list");
    }
    const std::string find = fmt::format("QuestViewerBetterWindow/mission[{}]/find", at);
    if (!Hands::Sees(find)) {  // further down in the list
        Hands::Drag(Hands::Middle(), Hands::Middle() + Vec2(0, 200));
        Hands::Wait(0.5);
    }
    const bool isFound = Hands::Tap(find);
    if (!isFound && mission.IsDone()) return true;  // somebody's wish has come true meanwhile
    Hands::Wait(1.5);
    const auto windows = Hands::OpenWindows();
    const bool isPlaceShown = Sight::Find("worldArrow") || Sight::Find("CollectBubble/name");
    const bool hasMoved = glm::distance(view, InteractionSystem::CameraControl().Position()) > 0.01f;
    if (isFound && (!windows.empty() || isPlaceShown || hasMoved)) {
        Tell("Find leads to " + (windows.empty() ? "the map" : windows.back()));
    } else {
        Wonder(isFound ? "Find leads nowhere" : "sees no Find for it");
        _fruitless.push_back(fmt::format("mission {} of quest {}", mission.Id, quest.QuestId));
    }
    return true;
}

Player::Outcome Player::Fulfil(QuestStateData& quest, const MissionStateData& mission) {
    const MissionData& data = mission.Data;
    switch (data.Event) {
        case EventType::AddToStock:
            return Make(data.Target.front());
        case EventType::RemoveFromStock:
            return Spend(data.Target.front());
        case EventType::ReadyCraft:
        case EventType::StartCrafting: {
            Outcome outcome = Outcome::Stuck;
            for (const int id : data.Crafting) {
                outcome = Craft(*PointerHelper::LoadData<CraftingDataModel>(id));
                if (outcome != Outcome::Stuck) break;
            }
            return outcome;
        }
        case EventType::StartUpgrade:
        case EventType::ReadyUpgrade:
            return Own(data.Target, std::max(1, data.Level),
                       data.Event == EventType::ReadyUpgrade ? 1 : mission.RequiredAmount());
        case EventType::BuyFromShop:
            return Buy(data.Target.front());
        case EventType::ReadyHut:
        case EventType::ReadyGolden:
            return Best(Own(data.MapSids, 1, 1), Outcome::Waits);
        case EventType::CollectResource:
            return Clear([&](const UnitBase& unit) {
                if (std::ranges::count(data.MapSids, unit.UnitData.SId())) return true;
                if (!data.MapSids.empty()) return false;
                const auto& outs = unit.UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Outs;
                return std::ranges::any_of(outs,
                                           [&](auto& out) { return std::ranges::count(data.Target, out.Key) > 0; });
            });
        case EventType::ConfirmUnitReplaceFromStock:
            return PutUp(quest, mission);
        case EventType::UnlockLand:
        case EventType::VisitLand:
            return Travel(data.Land, data.Event == EventType::VisitLand);
        case EventType::DeliverOrder:
            return DeliverOrder();
        case EventType::StartMissionHouse:
        case EventType::FinishMissionHouse:
            return SendScout();
        case EventType::LevelUp:
            return data.Target.front() == StockManager::Experience ? ReachLevel(mission.RequiredAmount())
                                                                   : ReachHappiness(mission.RequiredAmount());
        default:
            return RunErrand(data);
    }
}
