#include "engine/ui/canvases.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/object.h"
#include "engine/ui/layout.h"

void Canvases::SetScreen(Int2 size, glm::vec4 covered) {
    if (_screenSize == size && _covered == covered) return;
    _screenSize = size;
    _covered = covered;
    ScreenChanged.Raise();
}

glm::vec4 Canvases::Covered() const {
    if (!_simulatedCover) return _covered;
    const Vec2 size = _screenSize;
    return *_simulatedCover * glm::vec4(size.x, size.y, size.x, size.y);
}

void Canvases::SimulateCover(std::optional<glm::vec4> parts) {
    _simulatedCover = parts;
    ScreenChanged.Raise();
}

float Canvases::PixelsPerUnit() const {
    const Vec2 scale = Vec2(_screenSize) / Vec2{ReferenceWidth, ReferenceHeight};
    return std::max(std::min(scale.x, scale.y), 0.01f);
}

void Canvases::MarkForLayout(RectTransform& rect) {
    for (RectTransform* at = &rect; at; at = at->ParentRect()) {
        if (at != &rect && (at->_arrangers == 0 || at == _arranging)) return;  // a layout group knows its own changes
        if (at->_arrangers > 0 && at != _arranging && !at->_awaitsLayout) {
            at->_awaitsLayout = true;
            _marked.emplace_back(at);
        }
    }
}

void Canvases::Arrange() {
    if (_arranging) return;
    const auto depth = [](const Ref<RectTransform>& rect) {
        int steps = 0;
        if (rect)
            for (const Object* at = &rect->GetObject(); at; at = at->Parent()) ++steps;
        return steps;
    };
    // Arranges outer layout groups first, since they size the inner ones. Rectangles that change on the way are marked
    // again.
    for (int round = 0; !_marked.empty(); ++round) {
        if (round == 30) {
            Log::Warning("the layout of '{}' does not come to rest",
                         _marked.front() ? _marked.front()->GetObject().Name : "");
            for (const auto& rect : _marked)
                if (rect) rect->_awaitsLayout = false;
            _marked.clear();
            break;
        }
        _turn.swap(_marked);
        std::stable_sort(_turn.begin(), _turn.end(), [&](const auto& a, const auto& b) { return depth(a) < depth(b); });
        for (const auto& rect : _turn) {
            if (!rect) continue;
            rect->_awaitsLayout = false;
            if (!rect->GetObject().IsActive()) continue;  // a hidden rectangle is marked again when it appears
            _arranging = rect.Get();
            const auto& components = rect->GetObject().Components();
            for (const auto& component : components)
                if (auto* arranger = dynamic_cast<Arranger*>(component.get()); arranger && arranger->IsWorking())
                    arranger->Fit();
            for (const auto& component : components)
                if (auto* arranger = dynamic_cast<Arranger*>(component.get()); arranger && arranger->IsWorking())
                    arranger->Arrange();
            _arranging = nullptr;
        }
        _turn.clear();
    }
}
