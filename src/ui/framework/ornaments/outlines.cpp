#include "ui/framework/ornaments/outlines.h"

#include "ui/framework/ui_system.h"

namespace {
/// Reaches the call with which a canvas lets its parts draw themselves.
struct DrawingCall : CanvasPart {
    using CanvasPart::Draw;
};

/// Draws a picture through a material; the result takes its place.
void ApplyPass(const Material& material, RenderTarget& picture) {
    RenderTarget result = RenderTargets::Get().Take(picture->Size());
    Renderer::Get().Apply(material, *picture, result.get());
    picture = std::move(result);
}
}  // namespace

void OutlineUI::Describe(Fields<OutlineUI>& f) {
    f.Base<Component>();
    f("image", &OutlineUI::OutlineImageGO);
    f("size", &OutlineUI::OutlineSize);
    f("color", &OutlineUI::OutlineColor);
    f("blurSteps", &OutlineUI::BlurSteps);
    f("manual", &OutlineUI::IsRenderedManually);
}

void OutlineUI::OnStart() {
    if (!IsRenderedManually) FillTexture();
}

void OutlineUI::OnDisable() {
    if (_rawImage) _rawImage->SetEnabled(false);
    _mainRT.reset();
}

void OutlineUI::FillTexture() {
    if (!OutlineImageGO || !OutlineImageGO->Parent()) return;
    _rawImage = &OutlineImageGO->GetOrAdd<RawImage>();
    _rawImage->TakesPointers = false;
    _rawImage->Area().Rebuild();
    const Rect screen = UISystem::Canvas().RectTransform().WorldBounds();
    const Placement& parent = OutlineImageGO->Parent()->World();
    _rawImage->Area().Cover({parent.Inverse(screen.Min), parent.Inverse(screen.Max)});

    _mainRT = RenderTargets::Get().Take(Renderer::Get().ScreenSize());
    DrawBranch(*_mainRT);
    Material outline("Hidden/OutlineUI");
    outline.Set("_OutlineSize", OutlineSize);
    outline.Set("_OutlineColor", OutlineColor);
    ApplyPass(outline, _mainRT);
    const Material blur("Hidden/BlurOutlineUI");
    for (int step = 0; step < BlurSteps; ++step) ApplyPass(blur, _mainRT);

    _rawImage->SetTexture(_mainRT.get());
    _rawImage->SetEnabled(true);
}

void OutlineUI::DrawBranch(const Texture& target) const {
    DrawList list;
    Painter painter(list);
    for (Graphic* graphic : GetObject().AllBelow<Graphic>())
        if (graphic->IsWorking() && graphic != _rawImage.Get()) (graphic->*&DrawingCall::Draw)(painter);
    Renderer::Get().Clear(Color(0, 0, 0, 0), &target);
    Renderer::Get().Draw(list, UISystem::UiCamera().Projection(), &target);
}
