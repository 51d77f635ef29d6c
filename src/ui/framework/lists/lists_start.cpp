#include "ui/framework/lists/lists_start.h"

#include "ui/framework/lists/horisontal_scroll_with_dots.h"
#include "ui/framework/windows/purpose.h"

void StartLists() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<HorisontalScrollWithDots>();
    types.Register<PointNavigator>();
    types.Register<Purpose>();
}
