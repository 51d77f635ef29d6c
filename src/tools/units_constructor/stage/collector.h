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

/// The stage: one unit as the game shows it, from its corner of the grid on, with a camera of its own. Whoever has a
/// unit here holds it on the server.
class Collector : public Component {
public:
    void SetDependency(IAssembly& assemblySection, InputHandler& inputHandler, const ViewModesService& viewModesService,
                       BufferService& bufferService, const Panels& panels);

    /// Null while the stage is empty.
    FullUnitData* ActiveUnitData() const { return _activeUnitData; }
    UnitsConstructor::Composition& Composition() const { return *_composition; }

    /// Leaves the unit that is here, with its offsets, and takes another one; 0 leaves the stage empty. While the
    /// server is silent everything stays as it is.
    Routine ReloadUnit(int sid);
    void ChangeLevel(int level);
    Routine SaveComposition(CompositionType compositionType);

    /// Lays the picture that is here now over those that come, to compare them. Takes it away when the mode is off.
    void PinSprite();
    void SetGridVisibility();
    void ReloadDragGroup() { _dragHandler->ReloadGroup(); }

    static void Describe(Fields<Collector>& f);

protected:
    void OnCreate() override { SetCameraPosition(); }

private:
    enum class WorkResult { Done, Refused, NoAnswer };
    Task<WorkResult> RequestUnitWork(FullUnitData* oldUnitData, FullUnitData* newUnitData);
    /// Of these, what the developer has moved since he took the unit.
    UnitServerData MovedHere(UnitServerData offsets) const;
    bool TellMissingPictures(const FullUnitData& unit) const;
    void PutOnStage(FullUnitData& unit);
    void ShowCells(Int2 size);
    void EmptyStage();

    void UpLevel() { StepLevel(1); }
    void DownLevel() { StepLevel(-1); }
    /// Steps over levels without a picture.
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
    int _cameraZ = 0;  // in tenths, below 0: how far it is from the stage
    FullUnitData* _activeUnitData = nullptr;
    std::vector<IsometricOffsetsDataItem> _offsetsWhenTaken;
    IAssembly* _assemblySection = nullptr;
    Ref<InputHandler> _inputHandler;
    BufferService* _bufferService = nullptr;
    const ViewModesService* _viewModesService = nullptr;
    Panels _panels;
};

}  // namespace UnitsConstructor
