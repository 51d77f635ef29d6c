#include "player/player.h"

#include <fmt/format.h>

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <nlohmann/json.hpp>
#include <numeric>
#include <optional>
#include <ranges>

#include "activities/workers/techno_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/core/clock.h"
#include "engine/scene/object.h"
#include "engine/ui/graphic.h"
#include "foundation/lookups/pointer_helper.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "interaction/pick_up_manager.h"
#include "player/hands.h"
#include "progression/quest_manager.h"
#include "server/time/unix_time.h"
#include "support/running_game.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/shop/lock_check_service.h"
#include "ui/build/shop/shop_manager.h"
#include "ui/facilities/building/rules/upgrade_cost.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

namespace {

std::string TitleOf(int sid) {
    return fmt::format("{} ({})", PointerHelper::LoadTitle(sid), sid);
}
int Stock(int sid) {
    return StockManager::Data().Count(sid);
}
int Coins() {
    return WorldManager::WorldData().Constant.Coins;
}
bool IsWithinReach(const UnitBase& unit) {
    if (unit.Class() == UnitClass::ZoneUnit || unit.Class() == UnitClass::BridgeUnit) return true;
    return unit.ReplaceComponent && !unit.ReplaceComponent->OnUndiscoveredTerritory();
}
Units UnitsOf(const std::vector<int>& kinds) {
    Units units;
    for (const int sid : kinds)
        for (UnitBase* unit : UnitsManager::Cache().BySid(sid))
            if (IsWithinReach(*unit)) units.push_back(unit);
    return units;
}

/// A kind of building that knows a recipe, and from which level on.
struct Source {
    int Sid = 0, Level = 0;
};
bool IsOfThisWorld(int sid) {
    return UnitsManager::IsExistInWorldBySid(sid) ||
           std::ranges::any_of(ShopManager::OrderedByTabsShopUnitData(), [&](const auto& tab) {
               return std::ranges::count(tab.second, sid, &ShopUnitDataItem::Sid) > 0;
           });
}
std::vector<Source> SourcesOf(int recipe) {
    std::vector<Source> sources;
    const auto* buildings = PointerHelper::LoadModel<BuildingDataModel>();
    for (const int sid : buildings->GetProductionSources(recipe))
        for (const auto& [level, recipes] : PointerHelper::LoadData<BuildingDataModel>(sid)->AllRecipes())
            if (std::ranges::count(recipes, recipe)) sources.push_back({sid, level});
    for (const int sid : PointerHelper::LoadModel<FieldDataModel>()->GetProductionSources(recipe))
        for (const auto& [level, grown] : PointerHelper::LoadData<FieldDataModel>(sid)->AllRecipes())
            if (grown == recipe) sources.push_back({sid, level});
    std::erase_if(sources, [](const Source& source) { return !IsOfThisWorld(source.Sid); });
    return sources;
}

/// Those that its level knows.
std::vector<int> RecipesOf(const UnitBase& unit) {
    std::vector<int> known;
    const auto addFrom = [&](const auto* kind, auto add) {
        if (!kind) return;
        for (const auto& [level, recipes] : kind->AllRecipes())
            if (level <= unit.UnitData.Level()) add(recipes);
    };
    addFrom(unit.UnitAdminData->AdminDataByCast<BuildingAdminItem>(),
            [&](const std::vector<int>& recipes) { known.insert(known.end(), recipes.begin(), recipes.end()); });
    addFrom(unit.UnitAdminData->AdminDataByCast<FieldAdminItem>(), [&](int recipe) { known.push_back(recipe); });
    return known;
}

/// The nearest place for a building, rather with a path around it, so that nothing hides behind it.
std::optional<Int2> PlaceNear(Int2 at, Int2 size) {
    for (const int path : {4, 2, 0}) {
        std::optional<Int2> best;
        const auto distance = [&](Int2 to) { return glm::length(Vec2(to - at)); };
        Int2 cell(0);
        for (cell.x = 0; cell.x < GridManager::Size().x; cell.x += GridManager::ScaleCoef)
            for (cell.y = 0; cell.y < GridManager::Size().y; cell.y += GridManager::ScaleCoef)
                if ((!best || distance(cell) < distance(*best)) &&
                    GridManager::IsThereAnyPlaceOnGrid(cell - Int2(path), size + Int2(2 * path)))
                    best = cell;
        if (best) return best;
    }
    return std::nullopt;
}

}  // namespace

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
Player::Outcome Player::Best(Outcome a, Outcome b) {
    // One thing at a time; whoever waits for one material still gets the others.
    for (const Outcome outcome : {Outcome::Acted, Outcome::Stuck, Outcome::Waits})
        if (a == outcome || b == outcome) return outcome;
    return Outcome::Done;
}

bool Player::PlayUntil(const std::function<bool()>& isEnough) {
    if (_start < 0) _start = Clock::Get().UnixTime();
    constexpr double longestWithoutProgress = 3 * 86400;
    constexpr int mostTurns = 1000;  // for one quest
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
        if (turns > mostTurns || Now() - lastProgress > longestWithoutProgress) return false;
    }
    return true;
}

bool Player::Turn() {
    if (FollowFinger() || AnswerWindow()) return true;
    if (TutorialManager::IsTutorialActive()) {
        Hands::Wait(0.5);
        return false;
    }
    if (PickUpManager::IsPlacing()) return PlaceInHand();
    if (CollectReady() || TakeGift() || WorkOnQuests()) return true;
    if (KeepBusy()) return true;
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

/// A tutorial's finger taps, or shows what is to be dragged to the building in the middle.
bool Player::FollowFinger() {
    const Object* hand = Sight::Find("fingerHand");
    Object* finger = Sight::Find("finger");
    if (!finger || !hand || hand->Get<Image>()->Alpha() < 0.9f) return false;
    const int state = TutorialManager::StateIndex();
    const Vec2 place = Sight::PlaceOf(*finger);
    Tell(fmt::format("follows the finger in step {} ({})", state, _fingerTries % 2 ? "drags" : "taps"));
    if (_fingerTries++ % 2)
        Hands::Drag(place, Hands::Middle());
    else
        Hands::TapAt(place);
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
        Hands::TapAt(Hands::Middle());
    } else if (window == "QuestDialogWindow") {
        tapOneOf({"choice[0]", "next"});
    } else if (_unanswered < 2 && tapOneOf({"start"})) {  // once: something may be missing
    } else if (!tapOneOf({"answer1", "answer2", "answer3", "collect", "take", "close", "later", "cancel"}) &&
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
        if (const auto at = _vain.find(unit->UnitData.Id()); at != _vain.end() && at->second > Now()) continue;
        const auto state = unit->UnitData.ActionState();
        const int id = unit->UnitData.Id();
        Hands::TapUnit(*unit);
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

/// The presents beside the map count down, and then say that they can be taken.
bool Player::TakeGift() {
    for (int i = 1; i <= 4; ++i) {
        const std::string present = fmt::format("dueColumn/due{}", i);
        const Object* tag = Sight::Find(present + "/tag");
        if (!tag || Sight::TextOf(*tag).find_first_of("0123456789") != std::string::npos) continue;
        if (const auto at = _vain.find(-i); at != _vain.end() && at->second > Now()) continue;
        _vain[-i] = Now() + 60;
        if (!Hands::Tap(present)) continue;
        Tell("takes a present");
        Hands::Wait(1.5);
        return true;
    }
    return false;
}

void Player::LetTimePass() {
    double soonest = 3600;
    for (const UnitBase* unit : UnitsManager::GetMany.All())
        if (unit->IsProcess()) {
            const UnitData& record = unit->UnitData;
            const auto end = unit->IsUpgrade() ? record.UpgradeTime() : record.CraftingTime();
            soonest = std::min(soonest, double(end - UnixTime::NowTime()));
        }
    // Workers who clear land stand still while he is away.
    std::erase_if(_cleared, [&](const auto& sent) {
        return sent.second + 120 < Now() || !UnitsManager::GetSingle.ById(sent.first);
    });
    if (!_cleared.empty()) soonest = 3;
    const auto current = QuestManager::Collection().GetCurrentQuests();
    const Pause pause{Now(), {std::max(3.0, soonest + 1), current.empty() ? 0 : current.front()->QuestId}};
    _pauses.push_back(pause);
    if (pause.Length.Seconds <= 5) return Hands::Wait(pause.Length.Seconds);
    Tell(fmt::format("goes away for {:.0f} seconds", pause.Length.Seconds));
    Hands::Leave(pause.Length.Seconds);
}

// ---- quests

bool Player::WorkOnQuests() {
    auto quests = QuestManager::Collection().GetCurrentQuests();
    std::ranges::stable_sort(quests, {}, [](const QuestStateData* quest) { return quest->Data->IsAdditionalBranch; });
    for (QuestStateData* quest : quests) {
        for (const MissionStateData& mission : quest->Missions) {
            if (mission.IsDone()) continue;
            if (_searched.emplace(quest->QuestId, mission.Id).second) {
                LookFor(*quest, mission);
                CloseWindows();
                return true;
            }
            _wishes.clear();
            if (Fulfil(*quest, mission) == Outcome::Acted) return true;
        }
    }
    return false;
}

/// "Find" must show him something: a window, or a place in the city.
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
    if (!isShown()) Wonder("does not see the quest in his list");
    const std::string find = fmt::format("QuestViewerBetterWindow/mission[{}]/find", at);
    if (!Hands::Sees(find)) {  // further down in the list
        Hands::Drag(Hands::Middle(), Hands::Middle() + Vec2(0, 200));
        Hands::Wait(0.5);
    }
    if (!Hands::Tap(find)) Wonder("sees no Find for it");
    Hands::Wait(1.5);
    const auto windows = Hands::OpenWindows();
    const bool isArrowShown = Sight::Find("worldArrow") != nullptr;
    if (windows.empty() && !isArrowShown && glm::distance(view, InteractionSystem::CameraControl().Position()) < 0.01f)
        Wonder("Find leads nowhere");
    else
        Tell("Find leads to " + (windows.empty() ? "the map" : windows.back()));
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
            return quest.Data->IsAdditionalBranch ? Outcome::Stuck : Stuck(fmt::format("event {}", int(data.Event)));
    }
}

// ---- materials

Player::Outcome Player::HaveAll(const std::vector<ScriptableIntInt>& materials) {
    Outcome outcome = Outcome::Done;
    for (const auto& [sid, count] : materials) {
        outcome = Best(outcome, Have(sid, count));
        if (outcome == Outcome::Acted) break;
    }
    return outcome;
}
Player::Outcome Player::Have(int sid, int count) {
    if (sid == TechnoManager::MainId)
        return StockManager::Data().WorkersAvailableCount() >= count ? Outcome::Done
               : TechnoManager::Total() >= count                     ? Outcome::Waits
                                                                     : Stuck("too few workers");
    if (Stock(sid) >= count) return Outcome::Done;
    return Make(sid);
}

/// One more of it, whatever there is.
Player::Outcome Player::Make(int sid) {
    if (sid == Coins()) return DeliverOrder() == Outcome::Acted ? Outcome::Acted : Outcome::Waits;
    if (!_wishes.insert(sid).second) return Outcome::Stuck;
    Outcome outcome = Outcome::Stuck;
    for (const CraftingDataItem& recipe :
         PointerHelper::LoadModel<CraftingDataModel>()->GetRecipesProducingMaterial(sid)) {
        const Outcome next = Craft(recipe);
        if (next == Outcome::Acted) return next;
        if (next == Outcome::Waits) outcome = next;
    }
    if (outcome == Outcome::Stuck)
        outcome = Clear([&](const UnitBase& unit) {
            const auto& outs = unit.UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Outs;
            return std::ranges::count(outs, sid, &ScriptableIntInt::Key) > 0;
        });
    _wishes.erase(sid);
    return outcome == Outcome::Stuck ? Stuck("no source of " + TitleOf(sid)) : outcome;
}

Player::Outcome Player::Craft(const CraftingDataItem& recipe) {
    Outcome outcome = Outcome::Stuck;
    std::vector<Source> sources = SourcesOf(recipe.formulaId);
    for (const Source& source : sources)
        for (UnitBase* unit : UnitsOf({source.Sid})) {
            if (unit->UnitData.Level() < source.Level) continue;
            if (unit->UnitData.ActionState() != ActionState::SimpleStage) {
                outcome = Outcome::Waits;
                continue;
            }
            if (const Outcome materials = HaveAll(recipe.Formula); materials != Outcome::Done) return materials;
            return CraftAt(*unit, recipe);
        }
    if (outcome == Outcome::Waits || !_mayBuild) return outcome;
    for (const Source& source : sources)
        if (const Outcome owning = Own({source.Sid}, source.Level, 1); owning != Outcome::Stuck) return owning;
    return Outcome::Stuck;
}

Player::Outcome Player::CraftAt(UnitBase& unit, const CraftingDataItem& recipe) {
    const int id = unit.UnitData.Id(), sid = unit.UnitData.SId();
    if (!OpenUnit(unit)) return Stuck("cannot open " + TitleOf(sid));
    const bool isSeen =
        Hands::DragTo(fmt::format("UnitInteractionV3Window/recipe{}", recipe.formulaId), Hands::Middle());
    Hands::Wait(0.5);
    const UnitBase* after = UnitsManager::GetSingle.ById(id);
    const bool isStarted = after && after->IsCrafting();
    Tell(fmt::format("{} {} at {}",
                     isStarted ? "makes"
                     : isSeen  ? "fails to make"
                               : "does not see how to make",
                     TitleOf(recipe.OutMaterialId), TitleOf(sid)));
    CloseWindows();
    return isStarted ? Outcome::Acted : Stuck("a recipe that does not start");
}

/// Whoever has nothing better to do lets idle buildings make what is scarce.
bool Player::KeepBusy() {
    constexpr int plenty = 30;
    UnitBase* best = nullptr;
    const CraftingDataItem* scarcest = nullptr;
    const auto isCheap = [](const ScriptableIntInt& cost) {
        return cost.Key == TechnoManager::MainId ? StockManager::Data().WorkersAvailableCount() > cost.Value
                                                 : Stock(cost.Key) >= cost.Value * (cost.Key == Coins() ? 10 : 1);
    };
    for (UnitBase* unit : UnitsManager::GetMany.All()) {
        if (!unit->UnitAdminData || unit->UnitData.ActionState() != ActionState::SimpleStage || !IsWithinReach(*unit))
            continue;
        for (const int id : RecipesOf(*unit)) {
            const CraftingDataItem& recipe = *PointerHelper::LoadData<CraftingDataModel>(id);
            const int out = recipe.OutMaterialId;
            if (out != Coins() && Stock(out) >= plenty) continue;
            if (scarcest && Stock(scarcest->OutMaterialId) <= Stock(out)) continue;
            if (!std::ranges::all_of(recipe.Formula, isCheap)) continue;
            best = unit;
            scarcest = &recipe;
        }
    }
    return best && CraftAt(*best, *scarcest) == Outcome::Acted;
}

/// Something that he builds anyway takes it.
Player::Outcome Player::Spend(int sid) {
    Outcome outcome = Outcome::Stuck;
    for (UnitBase* unit : Units(UnitsManager::GetMany.All())) {
        if (!unit->UnitAdminData || unit->Class() == UnitClass::ResourcedUnit || !IsWithinReach(*unit)) continue;
        if (unit->UnitAdminData->AdminData.LevelsCount() == 0 || !unit->UnitAdminData->IsCanUpgrade()) continue;
        const UnitLevelItem* next = unit->UnitAdminData->Level(1);
        if (!next || !std::ranges::count(next->Cost, sid, &ScriptableIntInt::Key)) continue;
        if (unit->IsUpgrade()) continue;
        const Outcome upgrade = Upgrade(*unit);
        if (upgrade == Outcome::Acted) return upgrade;
        if (upgrade == Outcome::Waits) outcome = upgrade;
    }
    return outcome;
}

Player::Outcome Player::Clear(const std::function<bool(const UnitBase&)>& isWanted) {
    Outcome outcome = Outcome::Stuck;
    for (UnitBase* unit : Units(UnitsManager::GetMany.ByType(UnitClass::ResourcedUnit))) {
        if (!IsWithinReach(*unit) || !isWanted(*unit)) continue;
        if (_cleared.contains(unit->UnitData.Id())) {
            outcome = Outcome::Waits;
            continue;
        }
        const auto& kick = unit->UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Kick;
        if (const Outcome materials = HaveAll(kick); materials != Outcome::Done) return materials;
        const int id = unit->UnitData.Id();
        const std::string title = TitleOf(unit->UnitData.SId());
        if (!Hands::TapUnit(*unit)) continue;
        Hands::Wait(0.5);
        if (!Hands::Tap("CollectBubble/collect", 1)) {
            Wonder("sees no button to clear " + title);
            CloseWindows();
            continue;
        }
        _cleared[id] = Now();
        Tell("clears " + title);
        Hands::Wait(1);
        return Outcome::Acted;
    }
    return outcome;
}

// ---- buildings

Player::Outcome Player::Own(const std::vector<int>& kinds, int level, int count) {
    Units units = UnitsOf(kinds);
    if (std::ranges::count_if(units, [&](auto* unit) { return unit->UnitData.Level() >= level; }) >= count)
        return Outcome::Done;
    std::ranges::stable_sort(units, std::greater(), [](const UnitBase* unit) { return unit->UnitData.Level(); });
    int going = 0;
    Outcome outcome = Outcome::Stuck;
    for (UnitBase* unit : units) {
        if (going >= count) break;
        ++going;
        if (unit->UnitData.Level() >= level) continue;
        // Houses earn all the time, and can be improved meanwhile.
        const bool isAtWork =
            unit->IsUpgrade() || unit->IsReadyUpgrade() || (unit->IsProcess() && !RecipesOf(*unit).empty());
        outcome = isAtWork ? Outcome::Waits : Upgrade(*unit);
        if (outcome == Outcome::Acted) return outcome;
    }
    if (going >= count) return outcome;
    // One that stands on closed land needs that land first.
    for (const int sid : kinds)
        for (const UnitBase* unit : UnitsManager::Cache().BySid(sid))
            if (const GridNode* node = GridManager::ReadonlyNode(unit->UnitData.Position());
                !IsWithinReach(*unit) && node)
                if (const UnitBase* zone = UnitsManager::GetZone.GetZoneUnitByOrder(node->ZoneId))
                    return Own({zone->UnitData.SId()}, 1, 1);
    for (const int sid : kinds) {
        const Outcome next = Buy(sid);
        if (next == Outcome::Acted) return next;
        if (next == Outcome::Waits) outcome = next;
    }
    return outcome;
}

Player::Outcome Player::Upgrade(UnitBase& unit) {
    const int sid = unit.UnitData.SId(), id = unit.UnitData.Id(), level = unit.UnitData.Level();
    const UnitLevelItem& next = *unit.UnitAdminData->Level(1);
    if (const auto& infra = next.InfrastructureRequirements; infra.IsCorrect())
        if (const Outcome owning = Own({infra.Sid}, infra.Level, infra.Count); owning != Outcome::Done) return owning;
    if (const auto* zone = unit.UnitAdminData->AdminDataByCast<ZoneAdminItem>();
        zone && !zone->SurroundingAreas.empty()) {
        const auto isOpen = [](int sid) {
            const UnitBase* other = UnitsManager::GetZone.GetZoneUnitBySid(sid);
            return other && other->UnitData.IsZoneOpen().value_or(false);
        };
        if (std::ranges::none_of(zone->SurroundingAreas, isOpen)) return Own({zone->SurroundingAreas.front()}, 1, 1);
    }
    if (const Outcome materials = HaveAll(UpgradeCostSubService::GetReqs(unit)); materials != Outcome::Done)
        return materials;
    if (StockManager::Data().WorkersAvailableCount() < 1) return Outcome::Waits;
    if (!OpenUnit(unit)) return Stuck("cannot open " + TitleOf(sid));
    if (Hands::Tap("UnitInteractionV3Window/improve")) Hands::Wait(1);
    const bool isSeen = Hands::Tap("UnitInteractionV3Window/start");
    Hands::Wait(1);
    const UnitBase* after = UnitsManager::GetSingle.ById(id);
    const bool isStarted = after && (after->IsUpgrade() || after->UnitData.Level() > level || after->IsReadyUpgrade());
    Tell(fmt::format("{} {} to level {}",
                     isStarted ? "brings"
                     : isSeen  ? "fails to bring"
                               : "sees no way to bring",
                     TitleOf(sid), level + 1));
    CloseWindows();
    return isStarted ? Outcome::Acted : Stuck("an upgrade that does not start");
}

Player::Outcome Player::Buy(int sid) {
    const ShopUnitDataItem* item = ShopManager::FindItem(sid);
    const UnitInstance* instance = item ? ShopManager::GetShopUnitDataInstance(*item, false) : nullptr;
    if (!instance) return Stuck("the shop does not sell " + TitleOf(sid));
    const LockCheckService locks = LockCheckService(sid).Calculate();
    if (locks.IsLockedByInstanceLimit) return Stuck("no more are sold of " + TitleOf(sid));
    if (locks.IsLockedByExpLevel) return ReachLevel(instance->UserLevel);
    if (locks.IsLockedByHapLevel) return ReachHappiness(instance->HappinessLevel);
    if (locks.IsLockedByInfra) {
        const auto& infra = instance->InfrastructureRequirements;
        if (const Outcome owning = Own({infra.Sid}, infra.Level, infra.Count); owning != Outcome::Done) return owning;
    }
    if (const Outcome materials = HaveAll(instance->Cost); materials != Outcome::Done) return materials;

    // He goes where there is room, since that is where it will appear.
    if (!Hands::Tap("shopButton", 3)) return Stuck("there is no shop button");
    Hands::Wait(1);
    const std::string tab(NameOf(ShopManager::MarketToTab(item->MarketId)));
    if (!Hands::Tap("ShopWindow/" + tab)) Wonder("sees no tab " + tab);
    Hands::Wait(0.7);
    const std::string price = fmt::format("ShopWindow/item{}/price", sid);
    for (int tries = 0; tries < 12 && !Hands::Sees(price); ++tries) {
        Hands::Drag(Hands::Middle() + Vec2(250, 0), Hands::Middle() - Vec2(250, 0), 0.3);
        Hands::Wait(0.8);
    }
    Hands::Tap(price);
    Hands::Wait(0.3);
    if (Hands::Sees(price)) Hands::Tap(price);
    Hands::Wait(1.5);
    if (!PickUpManager::IsPlacing()) {
        CloseWindows();
        return Stuck("the shop does not hand out " + TitleOf(sid));
    }
    Tell("buys " + TitleOf(sid));
    return PlaceInHand() ? Outcome::Acted : Stuck("no place for " + TitleOf(sid));
}

bool Player::PlaceInHand() {
    for (int tries = 0; tries < 15 && PickUpManager::IsPlacing(); ++tries) {
        UnitBase& unit = *PickUpManager::ActiveUnitBase();
        const Int2 size = unit.ReplaceComponent->UnitSize(), at = PickUpManager::RelevantGridPosVector2();
        if (unit.ReplaceComponent->IsCanBePlaced && Hands::Tap("PlacementPanel/confirm")) {
            Hands::Wait(1.5);
            if (Hands::Tap("MainDashboard/cross")) Hands::Wait(1);  // a second one is offered
            return true;
        }
        const std::optional<Int2> best = PlaceNear(at, size);
        if (!best) break;
        const CameraControlBase& camera = InteractionSystem::CameraControl();
        const auto onScreen = [&](Int2 place) {
            return camera.WorldToScreenPoint(VectorExtension::toWorldDimension(Vec2(place) + Vec2(size) / 2.0f));
        };
        const Vec2 from = onScreen(at), way = onScreen(*best) - from;
        const Vec2 reach = Hands::Middle() * 0.6f;
        const float part =
            std::min({1.0f, reach.x / std::max(1.0f, std::abs(way.x)), reach.y / std::max(1.0f, std::abs(way.y))});
        Tell(fmt::format("carries {} from {} {} to {} {}", TitleOf(unit.UnitData.SId()), at.x, at.y, best->x, best->y));
        if (!Hands::DragUnit(unit, way * part)) Hands::TapAt(from + way * part);
        Hands::Wait(0.6);
    }
    Wonder("finds no place for what is in his hand");
    if (!Hands::Tap("PlacementPanel/cancel")) Hands::Tap("MainDashboard/cross");
    Hands::Wait(1);
    return false;
}

bool Player::OpenUnit(UnitBase& unit) {
    const int id = unit.UnitData.Id();
    for (int tries = 0; tries < 3; ++tries) {
        UnitBase* now = UnitsManager::GetSingle.ById(id);
        if (!now || !Hands::TapUnit(*now)) return false;
        Hands::Wait(1);
        if (!Hands::OpenWindows().empty()) return true;
    }
    return false;
}

// ---- other people

Player::Outcome Player::DeliverOrder() {
    const Units& houses = UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit);
    if (houses.empty() || houses.front()->UnitData.Level() < 1) return Outcome::Stuck;
    if (!_wishes.insert(houses.front()->UnitData.SId()).second) return Outcome::Stuck;
    const int sid = houses.front()->UnitData.SId();
    Outcome outcome = Outcome::Stuck;
    const bool mayBuild = std::exchange(_mayBuild, false);
    const Json orders = Operations::Get().Run({"get", "orders"})["orders"];
    std::vector<std::size_t> order(orders.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [&](std::size_t i) { return orders[i]["coins"].get<int>(); });
    for (const std::size_t i : order) {
        if (orders[i]["wait"] != 0) continue;
        std::vector<ScriptableIntInt> needs;
        for (const auto& [material, count] : orders[i]["needs"].items()) needs.push_back({std::stoi(material), count});
        const Outcome next = HaveAll(needs);
        if (next == Outcome::Stuck) continue;
        outcome = next;
        if (outcome == Outcome::Done) {
            outcome = Outcome::Stuck;
            if (!OpenUnit(*houses.front())) break;
            for (int card = 0; card < int(orders.size()) && outcome != Outcome::Acted; ++card) {
                if (!Sight::Find(fmt::format("orders/order[{}]/check", card))) continue;
                Hands::Tap(fmt::format("orders/order[{}]", card), 1);
                Hands::Wait(0.6);
                if (!Hands::Tap("OrderTableWindow/deliver", 1)) continue;
                Tell("delivers an order");
                Hands::Wait(2);
                outcome = Outcome::Acted;
            }
            if (outcome != Outcome::Acted) Wonder("does not see how to deliver an order");
            CloseWindows();
        }
        break;
    }
    _mayBuild = mayBuild;
    _wishes.erase(sid);
    return outcome;
}

Player::Outcome Player::SendScout() {
    const Units& camps = UnitsManager::GetMany.ByType(UnitClass::MissionHouseUnit);
    if (camps.empty()) return Stuck("there is no scout camp");
    UnitBase& camp = *camps.front();
    const auto& scouts = camp.UnitAdminData->AdminDataByCast<MissionHouseAdminItem>()->Researchers;
    Outcome outcome = Outcome::Stuck;
    for (std::size_t i = 0; i < scouts.size(); ++i) {
        const Json scout =
            Operations::Get().Run({"get", "scout", std::to_string(camp.UnitData.Id()), std::to_string(i)});
        const bool isHome = scout["state"] == "home";
        if (!isHome && scout["left"].get<int>() > 0) {
            outcome = Outcome::Waits;
            continue;
        }
        if (isHome)
            if (const Outcome materials = HaveAll(scouts[i].Requirements); materials != Outcome::Done) {
                if (materials == Outcome::Acted) return materials;
                continue;
            }
        if (!OpenUnit(camp)) return Stuck("cannot open the scout camp");
        const std::string card = fmt::format("scouts/scout[{}]/", i);
        Hands::Tap(card + "picture", 1);
        Hands::Wait(0.8);
        const bool isSeen = Hands::Tap(card + (isHome ? "send" : "collect"), 1);
        Hands::Wait(1);
        Tell(fmt::format("{} {} a scout", isSeen ? "does" : "does not", isHome ? "send" : "welcome"));
        CloseWindows();
        return isSeen ? Outcome::Acted : Outcome::Stuck;
    }
    return outcome;
}

Player::Outcome Player::ReachLevel(int level) {
    if (StockManager::Levels().Experience().CurrentLevel() >= level) return Outcome::Done;
    if (_told != level) Tell(fmt::format("needs level {}", level));
    _told = level;
    return DeliverOrder() == Outcome::Acted ? Outcome::Acted : Outcome::Waits;
}

/// Over the map of all worlds.
Player::Outcome Player::Travel(WorldName world, bool goes) {
    if (goes && WorldManager::CurrentWorldName() == world) return Outcome::Done;
    if (!goes)
        if (const Outcome materials = HaveAll(WorldManager::GetCostForWorldOpen(world)); materials != Outcome::Done)
            return materials;
    if (!Hands::Tap("mapButton", 3)) return Stuck("there is no map button");
    Hands::Wait(1.5);
    if (TutorialManager::IsTutorialActive()) return Outcome::Acted;
    Hands::Tap(fmt::format("tile{}", NameOf(world)), 2);
    Hands::Wait(1);
    const bool isSeen = Hands::Tap(goes ? "TransitionMapWindow/go" : "TransitionMapWindow/buy", 2);
    Hands::Wait(3);
    Tell(fmt::format("{} {}", !isSeen ? "sees no way to" : goes ? "sets out for" : "opens", NameOf(world)));
    if (!goes || !isSeen) CloseWindows();
    return isSeen ? Outcome::Acted : Outcome::Stuck;
}

/// Decorations make people happy.
Player::Outcome Player::ReachHappiness(int level) {
    if (StockManager::Levels().Happiness().CurrentLevel() >= level) return Outcome::Done;
    int best = 0;
    double bestGain = 0;
    for (const ShopUnitDataItem& item : ShopManager::ItemsOf(ShopTab::Decor)) {
        const UnitInstance* instance = ShopManager::GetShopUnitDataInstance(item, false);
        const auto* kind = PointerHelper::LoadData<DecoresDataModel>(item.Sid);
        if (!instance || !kind || LockCheckService(item.Sid).Calculate().IsLocked()) continue;
        if (instance->Cost.size() != 1 || instance->Cost.front().Key != Coins()) continue;
        const double gain = double(kind->Levels.front().HappinessAmount) / std::max(1, instance->Cost.front().Value);
        if (gain > bestGain) {
            best = item.Sid;
            bestGain = gain;
        }
    }
    return best ? Buy(best) : Stuck("no decoration is for sale");
}

/// Takes a building out of the stock, where "Find" shows it.
Player::Outcome Player::PutUp(const QuestStateData& quest, const MissionStateData& mission) {
    const std::string title = PointerHelper::LoadTitle(mission.Data.Target.front());
    LookFor(quest, mission);
    for (int i = 0; i < 12; ++i) {
        const std::string cell = fmt::format("StockV3Window/cell[{}]", i);
        const Object* shown = Sight::Find(cell);
        if (!shown || Sight::TextOf(*shown).find(title) == std::string::npos) continue;
        if (!Hands::Tap(cell + "/putUp", 1)) break;
        Hands::Wait(1.5);
        Tell("takes " + title + " out of the stock");
        return PlaceInHand() ? Outcome::Acted : Outcome::Stuck;
    }
    CloseWindows();
    return Stuck("does not see " + title + " in the stock");
}
