/*
 * Passes the interface's component types to the registry that it is given, and keeps no state
 * itself. The types are template arguments, so a new component needs its header included here and
 * a place in one of the lists.
 */
#include "engine/ui/ui.h"

#include "engine/console/debug_console.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/tab_bar.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/controls/toggle_group.h"

void RegisterInterfaceComponents(ComponentTypes& types) {
    types.Register<RectTransform, Canvas, CanvasGroup, SafeArea, Image, RawImage, Label, Mask, RectMask>();
    types.Register<LayoutElement, SizeFitter, HorizontalGroup, VerticalGroup, GridGroup>();
    types.Register<PointerTriggers, Button, Toggle, ToggleGroup, ProgressBar, Slider, TabBar, InputField>();
    types.Register<ScrollBar, ScrollView, DebugConsole, ConsoleRow, Dropdown, ColliderPointers>();
}
