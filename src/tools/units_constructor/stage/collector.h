#pragma once
#include "tools/grid.h"
#include "tools/units_constructor/assembly/view_modes_service.h"
#include "tools/units_constructor/core/buffer_service.h"
#include "tools/units_constructor/stage/composition.h"
#include "tools/units_constructor/stage/drag_handler.h"
#include "tools/units_constructor/stage/unit_parts.h"

namespace UnitsConstructor {

struct FullUnitData;
struct UnitServerData;
enum class CompositionType;

/// The units constructor's stage: shows one unit as the game does, on a grid that begins at the unit's corner, with a
/// camera of its own. The server reserves the unit on the stage for this device.
class Collector : public Component {
public:
    void SetDependency(IAssembly& assemblySection, InputHandler& inputHandler, const ViewModesService& viewModesService,
                       BufferService& bufferService, const Panels& panels);

    /// The unit on the stage; null while the stage is empty.
    FullUnitData* ActiveUnitData() const { return _activeUnitData; }
    UnitsConstructor::Composition& Composition() const { return *_composition; }

    /// Frees the unit on the stage for other devices, sends its offsets to the server, and puts another unit on the
    /// stage; 0 leaves the stage empty. When the server does not answer, nothing changes.
    Routine ReloadUnit(int sid);
    void ChangeLevel(int level);
    Routine SaveComposition(CompositionType compositionType);

    /// Pins the picture on the stage over those that are shown later, so that they can be compared. Removes the pinned
    /// picture when the mode `PinSprite` is off.
    void PinSprite();
    void SetGridVisibility();
    void ReloadDragGroup() { _dragHandler->ReloadGroup(); }

    static void Describe(Fields<Collector>& f);

protected:
    void OnCreate() override { SetCameraPosition(); }

private:
    enum class WorkResult { Done, Refused, NoAnswer };
    Task<WorkResult> RequestUnitWork(FullUnitData* oldUnitData, FullUnitData* newUnitData);
    /// Returns only the offsets of pictures that the developer has moved since the unit came onto the stage.
    UnitServerData MovedHere(UnitServerData offsets) const;
    bool TellMissingPictures(const FullUnitData& unit) const;
    void PutOnStage(FullUnitData& unit);
    void ShowCells(Int2 size);
    void EmptyStage();

    void UpLevel() { StepLevel(1); }
    void DownLevel() { StepLevel(-1); }
    /// Shows the unit at its next or previous level that has a picture.
    void StepLevel(int step);
    void ScrollUp() { Scroll(-1); }
    void ScrollDown() { Scroll(1); }
    void Scroll(int steps);
    void SetCameraPosition();
    void ShowCameraDistance();
    void CopyCompositionElements();
    void PasteCompositionElements();
    void Subscribe();
    void UnSubscribe();

    Ref<Grid> _grid;
    Ref<UConstructorUnit> _unit, _pinnedSprite;
    Ref<UnitsConstructor::Composition> _composition;
    Ref<UConstructorNotification> _notification;
    Ref<DragHandler> _dragHandler;
    Ref<Camera> _camera;
    int _cameraZ = 0;  // the camera's distance from the stage in tenths, below 0
    FullUnitData* _activeUnitData = nullptr;
    std::vector<IsometricOffsetsDataItem> _offsetsWhenTaken;
    IAssembly* _assemblySection = nullptr;
    Ref<InputHandler> _inputHandler;
    BufferService* _bufferService = nullptr;
    const ViewModesService* _viewModesService = nullptr;
    Panels _panels;
};

}  // namespace UnitsConstructor
