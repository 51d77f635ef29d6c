/*
 * Lists the cover with the renderer while it is enabled and takes it off afterwards.
 */
#include "engine/render/components/scene_cover.h"

#include "engine/render/renderer.h"

void SceneCover::OnEnable() {
    Renderer::Get()._covers.push_back(this);
}
void SceneCover::OnDisable() {
    if (Renderer::Exists()) std::erase(Renderer::Get()._covers, this);
}
