/*
 * Brings a banker into the city and keeps him there with a bubble that opens the bank. After an
 * introduction dialog he comes by car; if no car is spawned, ContinueActiveScene puts him beside a
 * quiet stretch of road instead. Both ways add the banker first, then the bubble, then start Idle,
 * since the last two use _banker.
 */
#include "tutorial/cut_scenes/cut_scene_premium.h"

#include <algorithm>
#include <array>

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/template.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/camera_control.h"
#include "interaction/interaction_system.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"
#include "roads/wishes/base_citiz_notification.h"
#include "tutorial/cut_scenes/cut_scene_help_service.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/progression/quests/quest_dialog_window.h"
#include "units/unit_base.h"
#include "world/world_manager.h"

namespace {
constexpr const char* BankerArrives = "Bankir_Cut_Scene";

/// True for a point of the road where the banker can wait: on open land, and neither a junction nor a corner.
bool IsCalmForBanker(const GraphNode* node) {
    return node->Zone && node->Zone->UnitData.IsZoneOpen().value_or(false) && node->Lines.size() <= 2 &&
           node->RoadTile && !RoadHelpService::IsReplaceRotation(*node->RoadTile);
}

// Starts from the middle of the line and steps off to one side, by 0.55 for Up, 1.4 for Left and
// 1.2 otherwise. Ends at (0, 0) and (2, 0) give the middle (1, 0).
Vec2 BankerPlaceBeside(const RoadCarsLine& line) {
    const Vec2 from = line.Point1->WorldPosition, to = line.Point2->WorldPosition;
    const Side side = CutSceneHelpService::GetSideForSpawnCitizen(RoadHelpService::GetSideByWorldPoint(from, to));
    const float distance = side == Side::Up ? 0.55f : side == Side::Left ? 1.4f : 1.2f;
    return RoadHelpService::PointFromDistanceBySide(side, (from + to) / 2.f, distance);
}
}  // namespace

void CutScenePremium::PlayCutScene() {
    constexpr int IntroductionId = 55;
    if (IsActive) return;
    QuestDialogWindow::Params params;
    params.Quest.DialogId = IntroductionId;
    params.OnCloseEvent = Guarded([this] { OpenWindow(); });
    WindowManager::AddQueue<QuestDialogWindow>(WindowPriority::EndOfQueue, std::move(params));
}

void CutScenePremium::OpenAction() {
    const Vec2 target(-18.5f, -35), start(-11.99f, -31.46f);
    const auto arrive = [scene = Ref<CutScenePremium>(this)] { return Arrive(scene); };
    _spawnedCar = CutSceneHelpService::SpawnCarAndMoveToPos(target, start, CarName(0), arrive, Side::Down);
    CameraControlBase& camera = InteractionSystem::CameraControl();
    if (_spawnedCar) {
        IsActive = true;
        return camera.AimAll({{target, 1}, {1, 1, true}, {}});
    }
    // Without a car the banker appears on the spot, or not at all if no line is calm; hence the
    // test before the camera moves.
    ContinueActiveScene();
    if (_banker) camera.AimMovement({_banker->GetObject().WorldPosition(), 1});
}

// The routine takes a Ref and tests it again after the wait, because Abort may have emptied
// _spawnedCar and _banker meanwhile. A car with order 12 gives a banker with order 10 and a bubble
// with order 11.
Routine CutScenePremium::Arrive(Ref<CutScenePremium> scene) {
    if (!scene || !scene->_spawnedCar) co_return;
    scene->_spawnTile = scene->_spawnedCar->Position() + Vec2(-0.105f, 0.126f);
    scene->AddBanker(scene->_spawnTile, scene->_spawnedCar->SpriteSortingOrder() - 2);
    co_await Seconds(CutSceneStage::ClipLength(BankerArrives));
    if (!scene || !scene->_spawnedCar || !scene->_banker) co_return;
    scene->_spawnedCar = {};
    scene->AddBubble(Vec2(0.053f, 0.71f));
    scene->Idle();
    scene->CloseWithEffect();
}

void CutScenePremium::ContinueActiveScene() {
    constexpr int OverThePavement = 45;
    if (IsActive) return;
    const RoadLines& lines = CarsCitizenMoveManager::Lines();
    const auto calm = std::ranges::find_if(
        lines, [](const RoadCarsLine* line) { return IsCalmForBanker(line->Point1) && IsCalmForBanker(line->Point2); });
    if (calm == lines.end()) return;

    const Vec2 place = BankerPlaceBeside(**calm);
    // ShowCutScene later asks about this road point, not about the banker's own place beside it.
    _spawnTile = (*calm)->Point1->WorldPosition;
    AddBanker(place, RoadHelpService::GetSortingOrder(place) + OverThePavement);
    _banker->GetObject().Get<SpriteRenderer>()->MirrorX = true;
    AddBubble({0.28f, 0.695f});
    Idle();
    IsActive = true;
}

void CutScenePremium::AddBanker(Vec2 position, int order) {
    _banker = &Stage.AddFigure(BankerArrives, position);
    _banker->GetObject().Get<SpriteRenderer>()->SetSortingOrder(order);
}

void CutScenePremium::AddBubble(Vec2 position) {
    const int coins = WorldManager::WorldData().Constant.Coins;
    const std::string& name = SceneNavigator::Instance().SpecNotification;
    auto& bubble = *Templates::Get().Create<CutSceneNotif>(name, &_banker->GetObject());
    bubble.GetObject().SetPosition(position);
    bubble.SetSortingOrder(_banker->GetObject().Get<SpriteRenderer>()->SortingOrder() + 1);
    bubble.SetIcon(IconHelper::LoadIcon(coins));
    bubble.ClickCallback = [coins] { WindowManagerHelper::OpenBank(coins); };
}

// Plays one habit and ends by calling itself, so each round puts a new sequence into _idle, and
// killing _idle stops the chain. The last habit needs two more clips: if the reading clip takes 2
// seconds, he reads for 5 * 2 = 10 seconds before he hides the newspaper.
void CutScenePremium::Idle() {
    constexpr std::array Habits{"Bankir_Infinity_Breathing", "Bankir_Infinity_Standing_Leg", "Bankir_Infinity_Wave",
                                "Bankir_Infinity_Taking_Newspaper"};
    Sequence habit;
    const auto play = [&](const char* clip, float rounds) {
        habit.Call([banker = _banker, clip] { banker->Play(clip); }).Wait(rounds * Stage.ClipLength(clip));
    };
    // The remainder covers a draw of exactly 4, which would lie past the last index: 4 % 4 gives
    // 0, while 3.7 is cut to 3.
    const auto chosen = std::size_t(CarsCitizenMoveManager::Chance().Float(0, float(Habits.size()))) % Habits.size();
    play(Habits[chosen], 1);
    if (chosen == Habits.size() - 1) {
        play("Bankir_Infinity_2_Reading_Newspaper", 5);
        play("Bankir_Infinity_3_Hiding_Newspaper", 1);
    }
    _idle = habit.Call(Guarded([this] { Idle(); })).EndWith(*_banker);
}

void CutScenePremium::HideCutScene() {
    // An arrival is not paused but dropped, as long as the car is set. Later the banker is only
    // hidden, and ShowCutScene finds him again.
    if (_spawnedCar) return Abort();
    _idle.Kill();
    if (_banker) _banker->GetObject().SetActive(false);
}

void CutScenePremium::ShowCutScene() {
    if (!_banker || _banker->GetObject().IsActiveSelf()) return;
    // The road may have changed while he was hidden; if nothing is found at his tile, the old
    // scene is cleared away before Resume.
    if (!RoadHelpService::GetReplaceByWorldPosition(_spawnTile)) {
        Abort();
        return Resume();
    }
    _banker->GetObject().SetActive(true);
    Idle();
}

void CutScenePremium::Abort() {
    _idle.Kill();
    _spawnedCar = {};
    _banker = {};
    CutSceneBase::Abort();
}
