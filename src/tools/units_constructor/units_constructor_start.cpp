/*
 * Sets up the units constructor and lets test scripts look into it. The component types have to be
 * registered before the scene is opened, because the scene is created from a template that is
 * built of them. From then on the question "stage" gathers its answer from the live scene each
 * time it is asked.
 */
#include "tools/units_constructor/units_constructor_start.h"

#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "engine/device/device.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/ui/pointers.h"
#include "tools/units_constructor/assembly/assembly_section.h"
#include "tools/units_constructor/assembly/view_mode_panel.h"
#include "tools/units_constructor/framework/sections_parent.h"
#include "tools/units_constructor/framework/settings_section.h"
#include "tools/units_constructor/sections/marking_section.h"
#include "tools/units_constructor/sections/security_section.h"
#include "tools/units_constructor/sections/serialize_section.h"

using namespace UnitsConstructor;

void StartUnitsConstructor() {
    Assets::Get().Register<ShortcutsScriptableObject>();
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<AwakePoint, SectionsParent, PanelsParent, CursorService, InputHandler>();
    types.Register<AwaitingPanel, ErrorPanel, TooltipPanel, ViewModePanel, ViewModeItem>();
    types.Register<IntroductoryView, MenuView, MenuButton, PointedButton>();
    types.Register<MarkingView, MarkingGroup, MarkingItem, AnimationStatePanel>();
    types.Register<SecurityView, SecuritySearchElement, SerializeView>();
    types.Register<SettingsView, ShortcutItem, KeyInputItem, MouseInputItem>();
    types.Register<DropDownInt, DropDownString, DropDownElement>();
    types.Register<AssemblyView, InfoPanel, UnitViewPanel, UnitViewItem>();
    types.Register<AnimationsPanel, AnimationItem, AnimationGroup, AnimationGroupItem>();
    types.Register<Collector, Grid, DragHandler, UConstructorUnit, UConstructorNotification>();
    types.Register<Composition, CompositionGroup, CompositionPointer, UConstructorCompositionElement>();
}

namespace {

/// Tells test scripts what is on the stage, as it will be saved.
Json StageForDrives() {
    // Needs the constructor's scene to be open: the objects "stage" and "pinned" must be there,
    // with their components.
    const Collector& stage = *Scene::Get().Find("stage")->Get<Collector>();
    Json answer{{"clipboard", Device::Get().Clipboard()}, {"cursor", Device::Get().Cursor()}};
    // Without a unit the keys `unit`, `level` and `offsets` are left out, so a script tests for
    // their presence; `pinned` and `composition` work the same way.
    if (const FullUnitData* unit = stage.ActiveUnitData()) {
        answer["unit"] = unit->Sid;
        answer["level"] = unit->Data.Level;
        // The record goes through `ToJson` and back, so that the script sees the offsets in the
        // form that is written out, not the fields in memory.
        answer["offsets"] = ParseJson(ToJson(*unit->Data.Data))["SpritesOffset"];
    }
    if (const Sprite* pinned = stage.GetObject().Find("pinned")->Get<SpriteRenderer>()->GetSprite())
        answer["pinned"] = pinned->Name;
    if (const CompositionData* shown = stage.Composition().ActiveComposition())
        answer["composition"] = ParseJson(ToJson(*shown));
    return answer;
}

}  // namespace

void OpenUnitsConstructor() {
    // Only the function is handed over here. It looks for the stage when it is called, which is
    // why it can be added before the scene exists.
    Operations::Get().AddQuestion("stage", StageForDrives);
    Atlases::Get().Load("tools");
    Pointers::Get().FollowsMouse = true;
    Templates::Get().Create("tools/units_constructor/scene");
}
