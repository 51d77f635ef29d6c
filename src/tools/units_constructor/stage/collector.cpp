/*
 * Runs the stage for one unit, from reserving it on the server to showing, moving and comparing
 * its pictures. ReloadUnit swaps units: one request gives back the old unit with its moved offsets
 * and reserves the new one, and the outcome decides whether the stage is filled, emptied or left
 * alone. Pictures on the stage work on the offsets held in the active unit's own data, which are
 * compared with a copy from the time of reserving when the unit is given back. Shortcuts are
 * subscribed only while a unit is on the stage.
 */
#include "tools/units_constructor/stage/collector.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/render/camera.h"
#include "engine/render/components/mesh_renderer.h"
#include "gamedata/world/vector_extension.h"
#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/core/tool_server.h"
#include "tools/units_constructor/stage/unit_data_helper.h"
#include "world/grid/grid_status_plane_drawer.h"

namespace UnitsConstructor {

using Keys = ShortcutService::Shortcuts;

void Collector::Describe(Fields<Collector>& f) {
    f.Base<Component>();
    f("grid", &Collector::_grid);
    f("unit", &Collector::_unit);
    f("pinned", &Collector::_pinnedSprite);
    f("composition", &Collector::_composition);
    f("notification", &Collector::_notification);
    f("drag", &Collector::_dragHandler);
    f("camera", &Collector::_camera);
}

void Collector::SetDependency(IAssembly& assemblySection, InputHandler& inputHandler,
                              const ViewModesService& viewModesService, BufferService& bufferService,
                              const UnitsConstructor::Panels& panels) {
    _assemblySection = &assemblySection;
    _inputHandler = &inputHandler;
    _viewModesService = &viewModesService;
    _bufferService = &bufferService;
    _panels = panels;
    _composition->SetDependency(assemblySection, inputHandler, panels);
    _dragHandler->SetDependency(viewModesService, inputHandler, *_unit, *_notification, _composition->Group());
}

// ---- units

Routine Collector::ReloadUnit(int sid) {
    const Waiting waiting(_panels.Awaiting);
    co_await NextFrame();
    if (_activeUnitData && _activeUnitData->Sid == sid) co_return;
    FullUnitData* unit = DataKeeper::Get().FindUnit(sid);
    if (unit) {
        UnitDataHelper::LoadIsometrics(*unit);
        // Checked before the server is asked, so a unit without pictures leaves the present one on
        // the stage and still reserved.
        if (TellMissingPictures(*unit)) co_return;
    }
    if (!unit && !_activeUnitData) co_return;
    // With unit 5 on the stage and 7 wanted, the request names 5 as old and 7 as new. Done shows
    // 7, a refusal empties the stage, and no answer keeps 5. Without a new unit, both Done and a
    // refusal empty the stage.
    const WorkResult result = co_await RequestUnitWork(_activeUnitData, unit);
    if (result == WorkResult::NoAnswer) co_return;
    if (unit && result == WorkResult::Done)
        PutOnStage(*unit);
    else
        EmptyStage();
}

bool Collector::TellMissingPictures(const FullUnitData& unit) const {
    // PutOnStage takes the first of these levels, so a unit with none must not get that far.
    if (!unit.Data.Levels.empty()) return false;
    std::string views;
    for (const LevelData& level : unit.Levels) views += (views.empty() ? "" : "\n") + level.View;
    _panels.Error->Initialize("", views);
    return true;
}

/// Leaves out the offsets of pictures that were not moved on this device. Many buildings share a picture, and sending
/// its old place would undo what others have done meanwhile.
UnitServerData Collector::MovedHere(UnitServerData offsets) const {
    const auto hasStayed = [this](const IsometricOffsetsDataItem& now) {
        const auto taken = std::ranges::find(_offsetsWhenTaken, now.SpriteName, &IsometricOffsetsDataItem::SpriteName);
        // A picture that had no entry when the unit was taken is compared with a default one. An
        // entry added on the stage but never moved is thus left out as well.
        const auto before = taken == _offsetsWhenTaken.end() ? IsometricOffsetsDataItem{} : *taken;
        return now.Sprite == before.Sprite && now.Notification == before.Notification;
    };
    // Works on the parameter's own copy, so the offsets in the unit's data stay complete.
    std::erase_if(offsets.SpritesOffset, hasStayed);
    return offsets;
}

/// Frees one unit on the server and reserves another for this device, in a single request, which also sends the new
/// places of the old unit's pictures.
Task<Collector::WorkResult> Collector::RequestUnitWork(FullUnitData* oldUnitData, FullUnitData* newUnitData) {
    Json work = Json::object();
    if (newUnitData) {
        std::vector<std::string> sprites;
        for (const auto& [name, sprite] : *newUnitData->Data.Sprites) sprites.push_back(name);
        work["new"] = std::to_string(newUnitData->Sid);
        work["sprites"] = ToJson(sprites);
    }
    if (oldUnitData) {
        work["old"] = std::to_string(oldUnitData->Sid);
        // The active unit has its offsets, because it came onto the stage only after an answer had
        // filled them below.
        work["unitData"] = ToJson(MovedHere(*oldUnitData->Data.Data));
    }
    const auto answer = co_await ToolServer::Ask(_panels.Error, "unit", "work", work.dump());
    if (!answer) co_return WorkResult::NoAnswer;
    if (!newUnitData && !answer->starts_with('{')) co_return WorkResult::Done;  // only a refusal is a JSON object
    try {
        UnitWorkResponseErrorModel refusal;
        FromJson(*answer, refusal);
        // When a unit is reserved, its data and a refusal are both JSON objects, so the answer is
        // read as a refusal first. An error of 0 means that it is none.
        if (refusal.error != 0) {
            std::vector<std::string> lines;
            // The refusal's data is itself JSON text, a list of lines, and so needs a second
            // parse.
            FromJson(refusal.data, lines);
            std::string message;
            for (const std::string& line : lines) message += (message.empty() ? "" : "\n") + line;
            _panels.Error->Initialize(std::to_string(refusal.error), message);
            co_return WorkResult::Refused;
        }
        if (!newUnitData) co_return WorkResult::Done;
        UnitServerData& held = newUnitData->Data.Data.emplace();
        FromJson(*answer, held);
        // Copied before the stage can move anything or add entries, as the measure for MovedHere.
        // The old unit no longer needs the previous copy, since its offsets went into the request
        // above.
        _offsetsWhenTaken = held.SpritesOffset;
        // The stage keeps pointers to the offsets of the unit's pictures, and adds missing ones. Room for all of them
        // is reserved here, so that they never move.
        held.SpritesOffset.reserve(held.SpritesOffset.size() + newUnitData->Levels.size());
    } catch (const JsonError& e) {
        // An unreadable answer counts as none, so ReloadUnit leaves the stage as it is.
        ToolServer::ShowUnreadable(_panels.Error.Get(), e.what());
        co_return WorkResult::NoAnswer;
    }
    co_return WorkResult::Done;
}

void Collector::PutOnStage(FullUnitData& unit) {
    // Must be tested before _activeUnitData is set below. When one unit replaces another, the
    // shortcuts are still subscribed and must not be added twice. The picture itself is not shown
    // here but by ChangeLevel.
    if (!_activeUnitData) Subscribe();
    unit.Data.Level = unit.Data.Levels.front();
    ShowCells(unit.Size.ToVector2());
    SetGridVisibility();
    _activeUnitData = &unit;
    // Comes after ShowCells, since the camera is centred on the new grid.
    SetCameraPosition();
}

/// Shows the cells on which the unit stands: over its picture, which would hide most of them, and with lines between
/// them, so that they can be counted.
void Collector::ShowCells(Int2 size) {
    _grid->CreateGrid(size, CellColorType::LightGreen);
    // The code below takes the last child of the grid as the new cells, which needs a grid that
    // has some.
    if (size == Int2(0)) return;
    Object& cells = *_grid->GetObject().Children().back();  // earlier cells stay until the end of the frame
    cells.Get<GridStatusPlaneDrawer>()->SetSorting(SortingLayers::Unit, 0, 1);
    const auto addLine = [&](Int2 from, Int2 to) {
        LineRenderer& line = cells.AddChild("line").Add<LineRenderer>();
        line.SetPoints({VectorExtension::toWorldDimension(from), VectorExtension::toWorldDimension(to)});
        line.SetWidth(0.012f);
        line.SetColor(Color(0.25f, 0.55f, 0.2f, 0.8f));
        line.SetSorting(SortingLayers::Unit, 0, 2);
    };
    // Both borders are included: a size of 3 by 2 gets four lines along one axis and three along
    // the other.
    for (int x = 0; x <= size.x; ++x) addLine({x, 0}, {x, size.y});
    for (int y = 0; y <= size.y; ++y) addLine({0, y}, {size.x, y});
}

void Collector::EmptyStage() {
    _grid->CreateGrid({0, 0}, CellColorType::None);
    _composition->ClearComposition();
    _unit->ChangeSprite(nullptr, nullptr);
    _notification->SetPosition(nullptr);
    _dragHandler->ReloadGroup();
    _activeUnitData = nullptr;
    // Pairs with the Subscribe in PutOnStage, so that no shortcut reaches the code that relies on
    // an active unit.
    UnSubscribe();
}

// Needs a unit on the stage. The notification and the picture get a pointer to the same entry in
// the unit's offsets, not to separate ones.
void Collector::ChangeLevel(int level) {
    _activeUnitData->Data.Level = level;
    IsometricOffsetsDataItem& offsets = UnitDataHelper::LoadSpriteDataByLevel(*_activeUnitData, level);
    _notification->SetPosition(&offsets);
    _unit->ChangeSprite(_activeUnitData->Data.Sprites->Get(offsets.SpriteName), &offsets);
    _dragHandler->ReloadGroup();
}

void Collector::StepLevel(int step) {
    const std::vector<int>& levels = _activeUnitData->Data.Levels;
    // Steps through the list, not through level numbers: with levels 1, 3 and 4, a step up from 3
    // leads to 4, and another does nothing. The index is signed, so a step down from the first
    // gives -1 and is refused too.
    const auto now = std::ranges::find(levels, _activeUnitData->Data.Level) - levels.begin() + step;
    if (now >= 0 && now < std::ssize(levels)) _assemblySection->ChangeLevel(levels[std::size_t(now)]);
}

Routine Collector::SaveComposition(CompositionType compositionType) {
    // Remembered before the wait, so the name is written to the unit for which saving began.
    FullUnitData* unit = _activeUnitData;
    if (!unit) co_return;
    const bool isSaved = co_await _composition->SaveComposition();
    if (!isSaved) co_return;
    if (std::string* name = UnitDataHelper::CompositionNameOf(*unit, compositionType))
        *name = _composition->ActiveComposition()->Name;
}

// ---- view

void Collector::PinSprite() {
    const bool isPinned = _viewModesService->IsOn(ViewModesService::Mode::PinSprite) && _activeUnitData;
    if (!isPinned) return _pinnedSprite->ChangeSprite(nullptr, nullptr);
    const int level = _activeUnitData->Data.Level;
    const IsometricOffsetsDataItem& offsets = UnitDataHelper::LoadSpriteDataByLevel(*_activeUnitData, level);
    // Gets no offsets entry, unlike the picture on the stage. It is placed once below, at the
    // offset of this moment.
    _pinnedSprite->ChangeSprite(_activeUnitData->Data.Sprites->Get(offsets.SpriteName), nullptr);
    _pinnedSprite->GetObject().SetPosition(offsets.Sprite);
}
void Collector::SetGridVisibility() {
    _grid->SetVisibility(_viewModesService->IsOn(ViewModesService::Mode::GridVisibility));
}

void Collector::Scroll(int steps) {
    // Up passes -1 and down 1, so up moves the camera away: -80 becomes -81. The limits also keep
    // the distance below 0, as ShowCameraDistance needs.
    _cameraZ = std::clamp(_cameraZ + steps, -100, -20);
    ShowCameraDistance();
}
void Collector::SetCameraPosition() {
    // Every unit that comes onto the stage starts at this zoom, whatever was chosen for the one
    // before.
    _cameraZ = -80;
    _camera->GetObject().SetWorldPosition(_grid->GetObject().WorldPosition() + _grid->GetCenter());
    ShowCameraDistance();
}
/// Zooms to the camera's distance. The camera looks straight at the stage, so coming nearer means seeing less of it.
void Collector::ShowCameraDistance() {
    constexpr float SizeAtOne = 0.4f;
    // The starting distance of -80 gives 8 * 0.4 = 3.2. The limits of Scroll, -20 and -100, give
    // 0.8 and 4.
    _camera->Size = float(-_cameraZ) / 10 * SizeAtOne;
}

// ---- shortcuts

void Collector::Subscribe() {
    _inputHandler->SubscribeUpAndDown(
        Keys::ChangeUnitLevel, [this] { UpLevel(); }, [this] { DownLevel(); }, true);
    _inputHandler->SubscribeUpAndDown(
        Keys::ScaleUnit, [this] { ScrollUp(); }, [this] { ScrollDown(); }, true);
    _inputHandler->Subscribe(Keys::CopyComposition, [this] { CopyCompositionElements(); });
    _inputHandler->Subscribe(Keys::PasteComposition, [this] { PasteCompositionElements(); });
}
void Collector::UnSubscribe() {
    // Each shortcut added in Subscribe needs its counterpart here, or it would still fire on an
    // empty stage.
    _inputHandler->UnSubscribeUpAndDown(Keys::ChangeUnitLevel, true);
    _inputHandler->UnSubscribeUpAndDown(Keys::ScaleUnit, true);
    _inputHandler->UnSubscribe(Keys::CopyComposition);
    _inputHandler->UnSubscribe(Keys::PasteComposition);
}

void Collector::CopyCompositionElements() {
    // With no composition shown, the buffer keeps what was copied before.
    if (const CompositionData* shown = _composition->ActiveComposition()) _bufferService->SaveComposition(*shown);
}
void Collector::PasteCompositionElements() {
    // Pasting goes through the assembly section, as StepLevel does, instead of changing the
    // composition on the stage directly.
    _assemblySection->AddAnimationsToComposition(_bufferService->GetComposition());
}

}  // namespace UnitsConstructor
