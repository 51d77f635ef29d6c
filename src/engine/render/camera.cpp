#include "engine/render/camera.h"

#include "engine/render/renderer.h"
#include "engine/scene/object.h"

void Camera::Describe(Fields<Camera>& f) {
    f.Base<Component>();
    f("size", &Camera::Size);
    f("depth", &Camera::Depth);
    f("mask", &Camera::Mask);
    f("clears", &Camera::Clears);
    f("clearColor", &Camera::ClearColor);
}

void Camera::OnEnable() {
    if (Renderer::Exists()) Renderer::Get()._cameras.push_back(this);
}
void Camera::OnDisable() {
    if (Renderer::Exists()) std::erase(Renderer::Get()._cameras, this);
}

float Camera::Aspect() const {
    const Vec2 screen = Renderer::Get().ScreenSize();
    return screen.x / screen.y;
}

Placement Camera::Projection() const {
    const Vec2 scale{1 / (Size * Aspect()), 1 / Size};
    return {{scale.x, 0}, {0, scale.y}, -GetObject().WorldPosition() * scale};
}

Rect Camera::View() const {
    const Vec2 center = GetObject().WorldPosition(), half{Size * Aspect(), Size};
    return {center - half, center + half};
}

Vec2 Camera::ViewportToWorld(Vec2 point) const {
    const Rect view = View();
    return view.Min + point * view.Size();
}
Vec2 Camera::WorldToViewport(Vec2 point) const {
    const Rect view = View();
    return (point - view.Min) / view.Size();
}
Vec2 Camera::ScreenToWorld(Vec2 point) const {
    return ViewportToWorld(point / Vec2(Renderer::Get().ScreenSize()));
}
Vec2 Camera::WorldToScreen(Vec2 point) const {
    return WorldToViewport(point) * Vec2(Renderer::Get().ScreenSize());
}

RenderTarget Camera::Snapshot(Int2 size) const {
    RenderTarget picture = RenderTargets::Get().Take(size.x > 0 ? size : Renderer::Get().ScreenSize());
    Renderer::Get().Clear(Clears ? ClearColor : Color(0, 0, 0, 0), picture.get());
    Renderer::Get().DrawScene(*this, Mask, nullptr, picture.get());
    return picture;
}

void Camera::DrawInto(const Texture& target, unsigned mask, const Material* material) const {
    Renderer::Get().Clear({0, 0, 0, 0}, &target);
    Renderer::Get().DrawScene(*this, mask, material, &target);
}
