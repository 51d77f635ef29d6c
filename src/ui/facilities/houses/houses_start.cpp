/*
 * Adds four component classes to the one shared ComponentTypes registry: the swap window with its
 * panel and item, and the booker window.
 */
#include "ui/facilities/houses/houses_start.h"

#include "ui/facilities/houses/booker_interaction_window.h"
#include "ui/facilities/houses/swap_window.h"
#include "ui/facilities/houses/swap_window_item.h"
#include "ui/facilities/houses/swap_window_panel.h"

void StartHouseWindows() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<SwapWindow>();
    types.Register<SwapWindowPanel>();
    types.Register<SwapWindowItem>();
    types.Register<BookerInteractionWindow>();
}
