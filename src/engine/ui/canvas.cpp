#include "engine/ui/canvas.h"

#include <algorithm>

#include "engine/render/camera.h"
#include "engine/render/pictures/page_reader.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvases.h"

// ---- drawing

namespace {
/// Memory for the rectangles to which painters clip, always empty between uses. Painters hand it on, so that redrawing
/// a scrolled list asks for no new memory.
thread_local std::vector<Rect> spareClips;
/// Memory into which a canvas is drawn before it is clear whether all its pictures are there. Always empty between
/// uses.
thread_local DrawList spareList;
}  // namespace

void Painter::PushClip(const Rect& area) {
    if (_clips.empty()) _clips.swap(spareClips);
    const Rect inner =
        _clips.empty() ? area : Rect{glm::max(area.Min, _clips.back().Min), glm::min(area.Max, _clips.back().Max)};
    _clips.push_back(inner);
    List.PushClip(area);
}
void Painter::PopClip() {
    _clips.pop_back();
    if (_clips.empty()) _clips.swap(spareClips);
    List.PopClip();
}

void Canvas::Describe(Fields<Canvas>& f) {
    f.Base<Renderable>();
    f("screen", &Canvas::FillsScreen);
    f("pointers", &Canvas::TakesPointers);
}

void Canvas::OnCreate() {
    _area = &GetObject().GetOrAdd<RectTransform>();
    if (!FillsScreen) return;
    FillScreen();
    Canvases::Get().ScreenChanged.Subscribe(this, [this] { FillScreen(); });
}

void Canvas::FillScreen() {
    if (_area->ParentRect()) return;  // a canvas inside another one is as large as its rectangle
    const Vec2 size = Canvases::Get().UnitSize();
    _area->SetSize(size);
    if (Camera* camera = Get<Camera>()) camera->Size = size.y / 2;
}

void Canvas::OnEnable() {
    Renderable::OnEnable();
    Canvases::Get()._canvases.push_back(this);
    ++Canvases::Get().PartsVersion;
}
void Canvas::OnDisable() {
    Renderable::OnDisable();
    if (!Canvases::Exists()) return;
    std::erase(Canvases::Get()._canvases, this);
    ++Canvases::Get().PartsVersion;
}

void Canvas::Draw(DrawList& list) {
    Refresh();
    bool hasChanged = !_isDrawn;
    for (Step& step : _steps) {
        const unsigned state = step.part->State();
        hasChanged |= state != step.seen;
        step.seen = state;
    }
    if (hasChanged) {
        ++_redraws;
        Painter painter(spareList);
        for (const Step& step : _steps) step.isEnd ? step.part->DrawEnd(painter) : step.part->Draw(painter);
        // Keeps showing the old canvas until all new pictures have been read: a window comes a frame or two later, but
        // whole.
        _isDrawn = PageReader::AreThere(spareList.Vertices());
        if (_isDrawn) {
            _list.Clear();
            _list.Append(spareList);
        }
        spareList.Clear();
    }
    list.Append(_list);
}

void Canvas::Refresh() {
    Canvases& canvases = Canvases::Get();
    const unsigned tree = GetObject().GetScene().TreeVersion();
    if (tree != _treeVersion) {
        // Draws the canvas anew only if its own objects have changed: most of what comes, goes or moves in the scene is
        // not on this canvas.
        _newOrder.clear();
        const auto add = [&](const auto& self, const Object& object) -> void {
            if (RectTransform* rect = RectTransform::Of(object)) rect->Sync();
            _newOrder.push_back(&object);
            for (const auto& child : object.Children()) self(self, *child);
        };
        add(add, GetObject());
        _isDrawn &= _order == _newOrder;
        _order.swap(_newOrder);
        _treeVersion = tree;
    }
    canvases.Arrange();
    if (_isDrawn && canvases.PartsVersion == _partsVersion) return;
    _partsVersion = canvases.PartsVersion;
    _isDrawn = false;
    _steps.clear();
    Collect(GetObject());
}

void Canvas::Collect(const Object& object) {
    if (!object.IsActive()) return;
    const std::size_t first = _steps.size();
    for (const auto& component : object.Components()) {
        if (!component->IsWorking()) continue;
        if (auto* part = dynamic_cast<CanvasPart*>(component.get())) {
            // Puts a `CanvasGroup` first: it applies to the picture of its own object too, in whichever order a
            // template names them.
            const bool isGroup = &part->Type() == &TypeOfComponent<CanvasGroup>();
            _steps.insert(isGroup ? _steps.begin() + std::ptrdiff_t(first) : _steps.end(), {part, false, 0});
        }
        if (component.get() != this && &component->Type() == &Type()) {
            _steps.resize(first);
            return;  // a canvas inside this one draws itself
        }
    }
    const std::size_t last = _steps.size();
    for (const auto& child : object.Children()) Collect(*child);
    for (std::size_t i = last; i-- > first;)
        if (_steps[i].part->Encloses()) _steps.push_back({_steps[i].part, true, 0});
}

// ---- points

Camera* Canvas::FindCamera() const {
    if (_camera && _camera->IsWorking()) return _camera.Get();
    _camera = nullptr;
    const auto find = [&](const auto& self, const Object& object) -> void {
        if (!object.IsActive() || _camera) return;
        for (const auto& component : object.Components())
            if (auto* camera = dynamic_cast<Camera*>(component.get()))
                if (camera->IsWorking() && camera->Mask & Layers::Mask(GetObject().Layer)) _camera = camera;
        for (const auto& child : object.Children()) self(self, *child);
    };
    for (const auto& root : GetObject().GetScene().Roots()) find(find, *root);
    return _camera.Get();
}

Vec2 Canvas::FromScreen(Vec2 pixels) const {
    if (FillsScreen) return Canvases::Get().ToUnits(pixels);
    const Camera* camera = FindCamera();
    return camera ? camera->ScreenToWorld(pixels) : pixels;
}
Vec2 Canvas::ToScreen(Vec2 point) const {
    if (FillsScreen) return Canvases::Get().ToPixels(point);
    const Camera* camera = FindCamera();
    return camera ? camera->WorldToScreen(point) : point;
}

void Canvas::HitsAt(Vec2 pixels, std::vector<Object*>& hits) {
    Refresh();
    const Vec2 point = FromScreen(pixels);
    const auto isAdmitted = [&](const Object& object) {
        // Asks only parts of this canvas whether they let a tap through: masks and groups outside the canvas neither
        // clip nor fade it, so they keep no taps from it either.
        for (const Object* at = &object; at != GetObject().Parent(); at = at->Parent())
            for (const auto& component : at->Components())
                if (const auto* part = dynamic_cast<const CanvasPart*>(component.get()))
                    if (part->IsWorking() && !part->Admits(point)) return false;
        return true;
    };
    const std::size_t first = hits.size();
    bool areAllNearMisses = true;
    for (auto step = _steps.rbegin(); step != _steps.rend(); ++step) {
        const CanvasPart& part = *step->part;
        if (step->isEnd || !part.IsTarget()) continue;
        if (!part.Area().Contains(point, part.IsFingerSized() ? Canvases::FingerSize : 0)) continue;
        if (!isAdmitted(part.GetObject())) continue;
        if (areAllNearMisses && part.Area().Contains(point)) {
            areAllNearMisses = false;
            // Drops the small controls that the finger has only nearly hit: a finger right on a control does not mean
            // the one beside it.
            if (part.IsFingerSized()) hits.resize(first);
        }
        hits.push_back(&step->part->GetObject());
    }
}

void Canvas::CollectTargets(std::vector<Target>& targets) {
    Refresh();
    static thread_local std::vector<Rect> seen;  // kept to reuse its memory
    constexpr float Far = 1e9f;
    seen.assign(1, {Vec2(-Far), Vec2(Far)});
    const auto cut = [](const Rect& a, const Rect& b) { return Rect{glm::max(a.Min, b.Min), glm::min(a.Max, b.Max)}; };
    for (const Step& step : _steps) {
        const CanvasPart& part = *step.part;
        if (step.isEnd) {
            seen.pop_back();
        } else if (part.Encloses()) {
            const auto* group = dynamic_cast<const CanvasGroup*>(&part);
            if (group)
                seen.push_back(group->BlocksPointers ? seen.back() : Rect{Vec2(Far), Vec2(-Far)});
            else
                seen.push_back(cut(seen.back(), part.Area().WorldBounds()));
        } else if (part.IsTarget()) {
            const Rect area = cut(seen.back(), part.Area().WorldBounds());
            if (area.Min.x < area.Max.x && area.Min.y < area.Max.y) targets.push_back({&part.GetObject(), area});
        }
    }
}

// ---- parts

void CanvasPart::OnCreate() {
    _area = &GetObject().GetOrAdd<RectTransform>();
}
void CanvasPart::OnEnable() {
    ++Canvases::Get().PartsVersion;
}
void CanvasPart::OnDisable() {
    if (Canvases::Exists()) ++Canvases::Get().PartsVersion;
}

void CanvasGroup::Describe(Fields<CanvasGroup>& f) {
    f.Base<Component>();
    f("alpha", &CanvasGroup::_alpha);
    f("interactable", &CanvasGroup::IsInteractable);
    f("blocksPointers", &CanvasGroup::BlocksPointers);
}
void CanvasGroup::SetAlpha(float alpha) {
    if (_alpha == alpha) return;
    _alpha = alpha;
    Changed();
}
void CanvasGroup::Draw(Painter& painter) {
    _outer = painter.Alpha;
    painter.Alpha *= std::clamp(_alpha, 0.0f, 1.0f);
}
void CanvasGroup::DrawEnd(Painter& painter) {
    painter.Alpha = _outer;
}

bool CanvasGroup::AllowsUse(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent())
        if (const auto* group = at->Get<CanvasGroup>(); group && group->IsWorking() && !group->IsInteractable)
            return false;
    return true;
}

void SafeArea::OnCreate() {
    Fit();
    Canvases::Get().ScreenChanged.Subscribe(this, [this] { Fit(); });
}
void SafeArea::Fit() {
    const glm::vec4 covered = Canvases::Get().Covered() / Canvases::Get().PixelsPerUnit();
    RectTransform& area = GetObject().GetOrAdd<RectTransform>();
    area.SetAnchors({{0, 0}, {1, 1}});
    area.SetOffsets({covered[0], covered[3]}, {-covered[2], -covered[1]});
}
