/*
 * Registers a component type, which must happen before a template that contains it is created.
 */
#include "content/content_start.h"

#include "content/visual_elements_list.h"

void StartContent() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<VisualElementsList>();
}
