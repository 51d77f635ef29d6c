/*
 * Adds the ornament component types to the registry that ComponentTypes::Get returns, with one
 * call for each type; a new ornament needs a line of its own here to be registered along with
 * them.
 */
#include "ui/framework/ornaments/ornaments_start.h"

#include "ui/framework/ornaments/gradient_image.h"
#include "ui/framework/ornaments/outlines.h"
#include "ui/framework/ornaments/small_effects.h"
#include "ui/framework/ornaments/ui_mask_gradient.h"

void StartOrnaments() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<GradientImage>();
    types.Register<VFX_UiMaskGradientScript>();
    types.Register<VFX_UiMaterial>();
    types.Register<FlowOwn>();
    types.Register<TextureScroller>();
    types.Register<TextReveal>();
    types.Register<DrawCircle>();
    types.Register<FX_RadialShineAnimation>();
    types.Register<OutlineUI>();
    types.Register<OutlineUIV2>();
}
