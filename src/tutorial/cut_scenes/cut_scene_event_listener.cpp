/*
 * Checks an event against all cut scene rows and may start several. The doorkeeper is asked last,
 * only for a row whose event and conditions fit.
 */
#include "tutorial/cut_scenes/cut_scene_event_listener.h"

#include "economy/events/event_data.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "foundation/lookups/design_data.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"

void CutSceneEventListener::HandleEvent(const EventData& event) {
    const CutsceneData* design = PointerHelper::LoadData<CutsceneDataModel>({});
    if (!design) return;
    for (const CutsceneDataItem& item : design->Data)
        if (item.Event == event.Event && event.IsCutSceneValid(item) && Doorkeeper::LetsIn(Unasked::CutScene))
            CutSceneManager::PlayCutScene(item.Id);
}
