/*
 * Passes the camera, renderers, masks, cover and image passes to a single `Register` call; a
 * drawing component left out of this list is not registered here.
 */
#include "engine/render/register.h"

#include "engine/render/components/mesh_renderer.h"
#include "engine/render/components/scene_cover.h"
#include "engine/render/components/sorting_group.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/effects.h"
#include "engine/render/text/text_renderer.h"

void RegisterRenderComponents(ComponentTypes& types) {
    types.Register<Camera, SpriteRenderer, MeshRenderer, LineRenderer, SceneCover, SortingGroup, SpriteMask,
                   VignettePass, OutlinePass, TextRenderer>();
}
