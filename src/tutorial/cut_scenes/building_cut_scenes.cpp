/*
 * Plays cut scenes that lay animated figures over a building. The simpler ones share one class and
 * differ only in their row of a table; the villa's has its own class, since it also moves the
 * camera and hides its surroundings. In both, `OpenAction` places the figures and plans all later
 * steps with `After`, the last of which fades the window and leads to `CloseAction`. `IsActive`
 * tells the other methods whether there is anything to undo.
 */
#include "tutorial/cut_scenes/building_cut_scenes.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "interaction/camera_control.h"
#include "interaction/interaction_system.h"
#include "tutorial/cut_scenes/cut_scene_window.h"
#include "units/unit_base.h"
#include "units/units_manager.h"
#include "world/view/world_view.h"
#include "world/world_manager.h"

// One row of the table. The defaults describe the plainest scene: one round of the clip in place
// of the building's animation, a camera that only zooms closer, and a fade when the city is
// rearranged.
struct BuildingScript {
    struct Figure {
        const char* Clip;
        Vec2 Position;
    };
    enum class Replaces { Nothing, Animation, AnimationAndBubble };
    /// What the cut scene does when the player begins to rearrange the city. When it vanishes, the window that frames
    /// it stays open.
    enum class OnHide { GoesOn, Fades, Vanishes, VanishesAndEndsInTime };
    // `GoesOn` leaves the first figure playing under the fade, `Freezes` holds it still, and
    // `Leaves` removes it before the fade.
    enum class Ending { GoesOn, Freezes, Leaves };

    CutSceneName Name;
    int Sid;
    std::vector<Figure> Figures;  // the first figure's clip sets the cut scene's length
    // How many times the first clip's length passes before the second act or, without one, the
    // fade.
    int Rounds = 1;
    int Order = 1;
    Replaces Hides = Replaces::Animation;
    bool ZoomsOnlyCloser = true;
    OnHide Hidden = OnHide::Fades;
    std::optional<Figure> SecondAct{};  // what the first figure plays next
    Ending Lead = Ending::GoesOn;       // what the first figure does as the fade begins
};

namespace {

// The table is static because each scene keeps a reference to its row for as long as it lives.
const BuildingScript& BuildingScriptOf(CutSceneName name) {
    using S = BuildingScript;
    using enum CutSceneName;
    constexpr int OverUnit = CutSceneStage::OverUnit;
    constexpr const char *Flags = "Railway_Station_Small_Flags", *Balloon = "Railway_Station_Balloon";
    static const S scripts[] = {
        {.Name = CityHallWorkers,
         .Sid = 302,
         .Figures = {{"Cityhall_Workers", {-0.63f, -0.671f}}},
         .Rounds = 4,
         .Order = OverUnit,
         .SecondAct = S::Figure{"Cityhall_Cutscene", {-0.219f, -0.436f}},
         .Lead = S::Ending::Leaves},
        {.Name = CityHallOpening,
         .Sid = 302,
         .Figures = {{"Cityhall2_Cutscene", {-0.844f, -0.899f}}},
         .Order = OverUnit,
         .Lead = S::Ending::Freezes},
        {.Name = Quarry,
         .Sid = 45,
         .Figures = {{"Quarry_Cutscene", {0.56f, -0.454f}}},
         .Order = OverUnit,
         .Hides = S::Replaces::AnimationAndBubble,
         .Hidden = S::OnHide::Vanishes},
        {.Name = School,
         .Sid = 309,
         .Figures = {{"School_Cut_Scene", {0.124f, -0.06f}}, {"School_Flag", {-3.13f, 0.845f}}},
         .Hidden = S::OnHide::GoesOn,
         .Lead = S::Ending::Leaves},
        {.Name = ScoutCamp, .Sid = 305, .Figures = {{"Scoutcampf_Scouts", {0.187f, 0.393f}}}, .Rounds = 2},
        {.Name = Railway,
         .Sid = 599,
         .Figures = {{"Railway_Station_Cutscene", {-1.894f, -1.132f}},
                     {Flags, {-0.982f, -0.859f}},
                     {Flags, {-0.157f, -0.444f}},
                     {Flags, {0.664f, -0.034f}},
                     {Flags, {1.506f, 0.381f}},
                     {"Railway_Station_Flags_Large", {-2.269f, -0.574f}},
                     {Balloon, {-1.51f, -0.283f}},
                     {Balloon, {-2.846f, 0.409f}},
                     {Balloon, {-3.622f, -0.818f}},
                     {Balloon, {-0.247f, -0.818f}},
                     {Balloon, {-0.247f, 0.181f}},
                     {Balloon, {0.842f, 0.783f}}},
         .Hides = S::Replaces::Nothing,
         .ZoomsOnlyCloser = false,
         .Hidden = S::OnHide::VanishesAndEndsInTime}};
    // `name` must have a row in the table. The villa's scene has none and must not be looked up
    // here.
    return *std::ranges::find(scripts, name, &S::Name);
}

constexpr int VillaSid = 3665, VillaZoneOrder = 3;

}  // namespace

BuildingCutScene::BuildingCutScene(CutSceneName name) : CutSceneBase(name), _script(BuildingScriptOf(name)) {}

// Aims the camera, puts the figures in place of what the row hides, and plans the end. All times
// count from this moment, so the second act and the fade are set up at once and not one after the
// other.
void BuildingCutScene::OpenAction() {
    using enum BuildingScript::Replaces;
    UnitBase& building = Stage.Building(_script.Sid);
    IsActive = true;
    Stage.Aim(building.GetObject().WorldPosition(), _script.ZoomsOnlyCloser);
    if (_script.Hides != Nothing) Stage.Replace(building, _script.Hides == AnimationAndBubble);

    // A `Ref`, because the figure may be gone when the planned steps run; both of them check it.
    Ref<Animator> lead;
    for (const BuildingScript::Figure& figure : _script.Figures) {
        Animator& animator = Stage.AddFigure(figure.Clip, building, figure.Position, _script.Order);
        if (!lead) lead = &animator;
    }
    // With a first clip of 2 seconds, 4 rounds and a second act of 5 seconds, the second act
    // starts at 8 seconds and the fade at 13.
    float seconds = float(_script.Rounds) * Stage.ClipLength(_script.Figures.front().Clip);
    if (_script.SecondAct) {
        After(seconds, [lead, act = *_script.SecondAct] {
            if (!lead) return;
            // The second act reuses the first figure, so it has to be moved as well: each clip has
            // a place of its own.
            lead->GetObject().SetPosition(act.Position);
            lead->Play(act.Clip);
        });
        seconds += Stage.ClipLength(_script.SecondAct->Clip);
    }
    After(seconds, [this, lead] {
        // The figure's ending comes before the fade starts, so it shows while the window goes
        // dark. The scene closes even if the figure is already gone.
        if (lead) EndAct(*lead);
        CloseWithEffect();
    });
}

// `Freezes` goes back to the first figure's first clip, not to that of a second act; no row of the
// table combines the two.
void BuildingCutScene::EndAct(Animator& lead) {
    if (_script.Lead == BuildingScript::Ending::Leaves) lead.GetObject().Destroy();
    if (_script.Lead == BuildingScript::Ending::Freezes) {
        lead.Play(_script.Figures.front().Clip, 0.9f);
        // A speed of zero holds the picture, so the clip does not run on during the fade.
        lead.Speed = 0;
    }
}

void BuildingCutScene::CloseAction() {
    Stage.Clear();
    IsActive = false;
}

// Does what the row asks for when the player begins to rearrange the city. A scene that is not
// showing, or was already stopped here, is left alone.
void BuildingCutScene::StopScene() {
    using enum BuildingScript::OnHide;
    if (!IsActive) return;
    switch (_script.Hidden) {
        case GoesOn:
            return;
        case Fades:
            return CloseWithEffect();
        case Vanishes:
            return CloseAction();
        // Takes away just the figures. The end planned in `OpenAction` is still to come and closes
        // the window at its usual time.
        case VanishesAndEndsInTime:
            IsActive = false;
            return Stage.RemoveFigures();
    }
}

// ---- the villa

void CutSceneLuxuryHouse::PlayCutScene() {
    constexpr float LockedSeconds = 3.5f;
    // The window opens with skipping locked, and this step unlocks it after 3.5 seconds. By then
    // the window may be closed or show another scene, in which case `OwnWindow` gives null.
    After(LockedSeconds, [this] {
        if (CutSceneWindow* window = OwnWindow()) window->SetIsLockSkip(false);
    });
    OpenWindow(true);
}

// Runs on fixed times from its start: confetti at 9.6 and 10 seconds, fireworks at 10.8. The fade
// follows when the clip "Luxury_House_Velmaro" has lasted its length, so a change to that clip
// moves the end but not the effects.
void CutSceneLuxuryHouse::OpenAction() {
    constexpr float AimSeconds = 3, AimSize = 4.45f, ConfettiTime1 = 9.6f, ConfettiTime2 = 10, FireworksTime = 10.8f;
    const Vec2 fountains[] = {{-2.258f, 0.376f}, {-3.043f, -0.019f}, {-3.742f, -0.377f},
                              {0.069f, -2.309f}, {0.774f, -1.957f},  {1.559f, -1.561f}};
    const Vec2 people[] = {{-4.737f, -3.267f}, {-4.266f, -1.496f}, {-2.639f, -2.423f}, {-0.961f, -2.824f},
                           {-0.739f, -1.093f}, {2.399f, -1.559f},  {0.825f, 0.02f},    {-1.778f, 0.52f}};

    const UnitBase& house = Stage.Building(VillaSid);
    // Set before the surroundings are hidden, because `Abort` shows them again only while the flag
    // is set. A later step that throws is thus undone too.
    IsActive = true;
    ShowSurroundings(false);
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // The camera's place and size are noted before it is aimed at the house; `CloseAction` returns
    // to them.
    _startCameraPosition = camera.Position();
    _startCameraSize = camera.OrthographicSize();
    camera.ResetAim();
    camera.AimAll({{house.GetObject().WorldPosition(), AimSeconds}, {AimSize, AimSeconds}, {}});

    for (const Vec2 place : fountains) AddGuest("Luxury_House_Fountain", place, 1);
    // The order of the places matters, since it picks the clip: the first gets
    // "Luxury_House_People_01", the eighth "Luxury_House_People_08".
    for (int number = 1; const Vec2 place : people)
        AddGuest(fmt::format("Luxury_House_People_{:02}", number++), place, 1);
    AddGuest("Luxury_House_Velmaro", {0.966f, 1.039f}, 1);
    AddGuest("Luxury_House_Weiters", {-0.039f, -0.327f}, 2);

    // The clips of confetti and fireworks do not loop: each rests on its last frame.
    const auto confetti = [this](float time, Vec2 first, Vec2 second) {
        After(time, [this, first, second] {
            for (const Vec2 place : {first, second}) AddGuest("Luxury_House_Confetti", place, 3);
        });
    };
    confetti(ConfettiTime1, {-0.382f, 0.821f}, {1.276f, 0.301f});
    confetti(ConfettiTime2, {-2.416f, 1.372f}, {2.541f, -1.074f});
    After(FireworksTime, [this] { AddGuest("Luxury_House_Fireworks", {-3.04f, 0.8f}, 3).Speed = 1.85f; });
    After(Stage.ClipLength("Luxury_House_Velmaro"), [this] { CloseWithEffect(); });
}

Animator& CutSceneLuxuryHouse::AddGuest(const std::string& clip, Vec2 position, int order) {
    return Stage.AddFigure(clip, Stage.Building(VillaSid), position, order);
}

void CutSceneLuxuryHouse::CloseAction() {
    constexpr float ReturnSeconds = 1;
    // A second call must not pull the camera back again after the scene has ended.
    if (!IsActive) return;
    InteractionSystem::CameraControl().AimAll(
        {{_startCameraPosition, ReturnSeconds}, {_startCameraSize, ReturnSeconds}, {}});
    // Ends through `Abort` and not just by clearing the stage, so that the surroundings return and
    // effects that are still waiting no longer run.
    Abort();
}

void CutSceneLuxuryHouse::Abort() {
    // Has to come before the base's `Abort`, which clears `IsActive`.
    if (IsActive) ShowSurroundings(true);
    CutSceneBase::Abort();
}

// Each part may be missing, such as the view or the district, and is then passed over.
void CutSceneLuxuryHouse::ShowSurroundings(bool isShown) {
    using enum UnitViewColorChangeState;
    if (const WorldView* view = WorldManager::View(); view && view->CloudsContainter)
        view->CloudsContainter->SetActive(isShown);
    UnitBase* zone = UnitsManager::GetZone.GetZoneUnitByOrder(VillaZoneOrder);
    if (zone) zone->GetObject().SetActive(isShown);
    // A district that cannot say whether it is open counts as closed; a missing one does not.
    const bool isClosed = zone && !zone->UnitData.IsZoneOpen().value_or(false);
    // The house is darkened only when the surroundings return and its district is closed. During
    // the party, and in an open district, it has its normal colour.
    if (UnitBase* house = UnitsManager::GetSingle.BySid(VillaSid))
        house->UnitView->ChangeColor(isShown && isClosed ? UnActive : Default);
}
