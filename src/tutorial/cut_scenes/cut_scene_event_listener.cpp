#include "tutorial/cut_scenes/cut_scene_event_listener.h"

#include "economy/events/event_data.h"
#include "engine/app/application.h"
#include "engine/store/store.h"
#include "foundation/lookups/pointer_helper.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"

namespace {
constexpr const char* CutScenesAskedKey = "CutScenesAsked_Device";

bool AreCutScenesWanted() {
    return !Application::Get().Settings().IsOffScreen || Store::Get().Has(CutScenesAskedKey);
}
}  // namespace

void CutSceneEventListener::HandleEvent(const EventData& event) {
    const CutsceneData* design = PointerHelper::LoadData<CutsceneDataModel>({});
    if (!design) return;
    for (const CutsceneDataItem& item : design->Data)
        if (item.Event == event.Event && event.IsCutSceneValid(item) && AreCutScenesWanted())
            CutSceneManager::PlayCutScene(item.Id);
}

void CutSceneEventListener::SetAskedByDrive(bool isAsked) {
    isAsked ? Store::Get().SetInt(CutScenesAskedKey, 1) : Store::Get().Delete(CutScenesAskedKey);
}
