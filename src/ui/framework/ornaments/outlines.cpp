/*
 * Makes glows by drawing shapes into an off-screen target, running shader passes over it and
 * showing the result in a RawImage. OutlineUI draws a whole branch of objects as it stands on the
 * screen, and tries again on late updates while pictures are still missing. OutlineUIV2 copies one
 * sprite, blurs it once and puts it on a sibling object; after that only the values of its
 * material change.
 */
#include "ui/framework/ornaments/outlines.h"

#include <cmath>

#include "engine/render/pictures/page_reader.h"
#include "ui/framework/ui_system.h"

namespace {
/// Gives this file access to the protected function with which a canvas draws its parts.
struct DrawingCall : CanvasPart {
    using CanvasPart::Draw;
};

/// Replaces a picture by what a material's shader makes of it.
void ApplyPass(const Material& material, RenderTarget& picture, int pass = 0) {
    // The shader reads the old picture while it writes, so the result needs a second target, which
    // then takes the old one's place.
    RenderTarget result = RenderTargets::Get().Take(picture->Size());
    Renderer::Get().Apply(material, *picture, result.get(), pass);
    picture = std::move(result);
}
}  // namespace

// ---- a glow round a whole branch of objects

void OutlineUI::Describe(Fields<OutlineUI>& f) {
    f.Base<Component>();
    f("image", &OutlineUI::OutlineImageGO);
    f("size", &OutlineUI::OutlineSize);
    f("color", &OutlineUI::OutlineColor);
    f("blurSteps", &OutlineUI::BlurSteps);
    f("manual", &OutlineUI::IsRenderedManually);
}

void OutlineUI::OnStart() {
    // A manual glow waits for a call of FillTexture; if pictures are missing at that call,
    // OnLateUpdate still repeats it.
    if (!IsRenderedManually) FillTexture();
}

void OutlineUI::OnLateUpdate() {
    if (_awaitsPictures) FillTexture();
}

void OutlineUI::OnDisable() {
    _awaitsPictures = false;
    // The image shows `_mainRT`, so it is switched off before the target is given up.
    if (_rawImage) _rawImage->SetEnabled(false);
    _mainRT.reset();
}

void OutlineUI::FillTexture() {
    if (!OutlineImageGO || !OutlineImageGO->Parent()) return;
    DrawList branch;
    Painter painter(branch);
    // The glow's own image is left out, or a second call would draw the old glow into the new one.
    for (Graphic* graphic : GetObject().AllBelow<Graphic>())
        if (graphic->IsWorking() && graphic != _rawImage.Get()) (graphic->*&DrawingCall::Draw)(painter);
    // Checked before anything is changed, so a failed try leaves no half-made glow and is simply
    // repeated.
    _awaitsPictures = !PageReader::AreThere(branch.Vertices());
    if (_awaitsPictures) return;

    _rawImage = &OutlineImageGO->GetOrAdd<RawImage>();
    _rawImage->TakesPointers = false;
    _rawImage->Area().Rebuild();
    // The canvas is measured in world coordinates but the image is placed within its parent, hence
    // the parent's inverse placement for both corners.
    const Rect screen = UISystem::Canvas().RectTransform().WorldBounds();
    const Placement& parent = OutlineImageGO->Parent()->World();
    _rawImage->Area().Cover({parent.Inverse(screen.Min), parent.Inverse(screen.Max)});

    _mainRT = RenderTargets::Get().Take(Renderer::Get().ScreenSize());
    Renderer::Get().Clear(Color(0, 0, 0, 0), _mainRT.get());
    Renderer::Get().Draw(branch, UISystem::UiCamera().Projection(), _mainRT.get());
    Material outline("Hidden/OutlineUI");
    outline.Set("_OutlineSize", OutlineSize);
    outline.Set("_OutlineColor", OutlineColor);
    ApplyPass(outline, _mainRT);
    const Material blur("Hidden/BlurOutlineUI");
    for (int step = 0; step < BlurSteps; ++step) ApplyPass(blur, _mainRT);

    _rawImage->SetTexture(_mainRT.get());
    _rawImage->SetEnabled(true);
}

// ---- a glow round one sprite

void OutlineUIV2::Describe(Fields<OutlineUIV2>& f) {
    f.Base<Component>();
    f("blurSize", &OutlineUIV2::BlurSize);
    f("sizeOffset", &OutlineUIV2::SizeOffset);
    f("offset", &OutlineUIV2::Offset);
    f("bluriness", &OutlineUIV2::Bluriness);
    f("color", &OutlineUIV2::GlowColor);
}

void OutlineUIV2::GameObjSetup(Object& target) {
    const Image* image = target.Get<Image>();
    if (!image || !image->Sprite() || !target.Parent()) return;
    // Comes after the checks: an unsuitable target keeps the present glow, and a suitable one
    // never gets a second.
    Cleanup();
    // The border gives the blur room to spread: a BlurSize of 2 makes 3 pixels on each side, so a
    // 20 x 10 sprite becomes 26 x 16.
    _blurred = ReadSpriteFromAtlas(*image->Sprite(), int(std::nearbyint(BlurSize + 1)));
    Material blur("VFX/OutlineUIV2");
    blur.Set("_Parameter", BlurSize + 1);
    for (const int pass : {1, 2}) ApplyPass(blur, _blurred, pass);

    _outlineGo = &target.Parent()->AddChild(target.Name + "_Outline");
    // Taking the sprite's own index places the glow just before it among the siblings, and so
    // behind it.
    _outlineGo->SetSiblingIndex(target.SiblingIndex());
    RawImage& glow = _outlineGo->Add<RawImage>();
    glow.TakesPointers = false;
    glow.SetTexture(_blurred.get());
    glow.SetMaterial(&_outlineMat);
    const Rect area = image->Area().InParent();
    glow.Area().SetAnchors(image->Area().GetAnchors());
    // Half of SizeOffset goes to each side: with 10, an image 100 wide gets a glow 110 wide.
    glow.Area().Cover({area.Min - SizeOffset / 2, area.Max + SizeOffset / 2});
    UpdateOutline();
}

void OutlineUIV2::UpdateOutline() {
    _outlineMat.Set("_Offset", Offset);
    _outlineMat.Set("_Buriness", Bluriness);
    _outlineMat.Set("_Color", GlowColor);
}

void OutlineUIV2::Cleanup() {
    if (_outlineGo) _outlineGo->Destroy();
    _outlineGo = nullptr;
}
