/*
 * Gives cut scenes their common course: opening the window, planning steps, fading out and
 * aborting. Steps that run later are wrapped by `Guarded`, which compares the scene's count of
 * aborts with the count at wrapping time, so raising the count cancels all of them at once. An
 * exception in such a step ends this scene only.
 */
#include "tutorial/cut_scenes/cut_scene_base.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "tutorial/cut_scenes/cut_scene_window.h"
#include "ui/framework/windows/window_manager.h"

void CutSceneBase::Initialize(const CutsceneDataItem* item) {
    const CarsCitizenData* traffic = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!item || !traffic) return;
    // Goes through the traffic's cars, not the row's: if the row lists 7 and 3 and the traffic has
    // 3 first, `CarName(0)` belongs to car 3.
    for (const CarsDataItem& car : traffic->Cars)
        if (std::ranges::count(item->Cars, car.Sid) > 0) _carsName.push_back(car.View);
}

const std::string& CutSceneBase::CarName(std::size_t index) const {
    if (index >= _carsName.size()) throw std::runtime_error("its row names too few cars");
    return _carsName[index];
}

void CutSceneBase::Resume() {
    Guarded([this] { ContinueActiveScene(); })();
}

void CutSceneBase::Abort() {
    ++_aborts;
    Stage.Clear();
    IsActive = false;
}

CutSceneBase::Step CutSceneBase::Guarded(Step step) {
    // A step wrapped at count 0 is dropped once an abort has made it 1, while steps of a new start
    // are wrapped at 1 and run. The `Ref` is checked first, as the scene itself may be gone.
    return [scene = Ref<CutSceneBase>(this), aborts = _aborts, step = std::move(step)] {
        CutSceneBase* self = scene.Get();
        if (!self || self->_aborts != aborts) return;
        try {
            step();
        } catch (const std::exception& error) {
            Log::Error("cut scene {} has failed: {}", int(self->_name), error.what());
            self->Abort();
            if (CutSceneWindow* window = self->OwnWindow()) window->CleanUp();
        }
    };
}

Sequence CutSceneBase::After(float seconds, Step step) {
    return Stage.Keep(Sequence().Wait(seconds).Call(Guarded(std::move(step))));
}

// ---- the window

void CutSceneBase::OpenWindow(bool isLockSkip) {
    CutSceneWindow::Params params;
    params.OpenAction = Guarded([this] { OpenAction(); });
    params.CloseAction = Guarded([this] { CloseAction(); });
    params.CutSceneId = int(_name);
    params.IsLockSkip = isLockSkip;
    WindowManager::AddUnique<CutSceneWindow>(WindowPriority::High, std::move(params));
}

CutSceneWindow* CutSceneBase::OwnWindow() const {
    // All cut scenes share one window type, so an open window may belong to another scene.
    CutSceneWindow* window = WindowManager::Get<CutSceneWindow>();
    return window && window->Shows(int(_name)) ? window : nullptr;
}

void CutSceneBase::CloseWithEffect(Step action) {
    // A window that is already fading is not given a second action; the action then waits for the
    // same time on its own.
    if (CutSceneWindow* window = OwnWindow(); window && !window->IsFading())
        window->CloseWithEffect(Guarded(std::move(action)));
    else
        After(CutScenePanel::FadeSeconds, std::move(action));
}

void CutSceneBase::CloseWithEffect() {
    CloseWithEffect([this] { CloseAction(); });
}
