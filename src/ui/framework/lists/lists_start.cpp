#include "ui/framework/lists/lists_start.h"

#include "ui/framework/lists/horisontal_scroll_with_dots.h"

void StartLists() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<HorisontalScrollWithDots>();
    types.Register<PointNavigator>();
}
