/*
 * Lays a sheen or a shimmer over a graphic by giving it a material of its own and writing the
 * component's values to it. For the sheen, a style first fills in the parameters when the
 * component is created; Initialize then gives the material, and Refresh copies parameters,
 * blending and pictures into it. Both components refresh when enabled and again at the start, once
 * the canvases are arranged, because the mapping depends on the element's final place. Later
 * changes need a call of Refresh or the flag that repeats it in each frame.
 */
#include "ui/framework/ornaments/ui_mask_gradient.h"

#include <glm/trigonometric.hpp>

#include "engine/ui/canvases.h"
#include "engine/ui/label.h"

// ---- the look of a sheen

void VFX_UiMaskGradientParameters::Describe(Fields<VFX_UiMaskGradientParameters>& f) {
    using P = VFX_UiMaskGradientParameters;
    f("style", &P::Preset);
    f("maskArea", &P::MaskArea);
    f("everyFrame", &P::IsNeedUpdareInFrame);
    f("texture", &P::Texture);
    f("noise", &P::Noise);
    f("blendingMode", &P::BlendingMode);
    f("controls", &P::Controls);
    f("colorW", &P::ColorW);
    f("colorK", &P::ColorK);
    f("rotation", &P::Rotation);
    f("colorCutoff", &P::ColorCutoff);
    f("intensity", &P::Intensity);
    f("gradientOffsetY", &P::GradientOffsetY);
    f("gradientScale", &P::GradientScale);
    f("textureOffsetX", &P::TextureOffsetX);
    f("textureOffsetY", &P::TextureOffsetY);
    f("textureScale", &P::TextureScale);
    f("textureStrength", &P::TextureStrength);
    f("gradOnly", &P::GradOnly);
    f("fullSizeTexture", &P::FullSizeTexture);
    f("gradOnlyAlpha", &P::GradOnlyAlpha);
    f("useVertAlpha", &P::UseVertAlpha);
}

void VFX_UiMaskGradientParameters::SetStyleParameters() {
    struct Values {
        float rotation, endShade;
        AlphaControls controls;
        float cutoff, offsetY, scale;
        bool gradOnly;
    };
    // The rows stand in the order of Style, as Preset is the index. Custom has no row and must
    // stay last, behind the styles that have one.
    static constexpr Values Presets[] = {
        {90, 1, AlphaControls::FromGradient, 0.6f, -4.83f, 1.81f, true},              // Mirror
        {45, 1, AlphaControls::FromSpriteAndGradient, 0.473f, -1.31f, 0.61f, false},  // Incline
        {0, 1, AlphaControls::FromGradient, 0.765f, 0.12f, 0.31f, true},              // TopBottom
        {-180, 0, AlphaControls::FromSprite, 0.558f, -29, 7.4f, false},               // PersGradient
    };
    // Leaves the template's own values untouched. The other styles overwrite many of them, but not
    // Noise, ColorW, MaskArea or the flags other than GradOnly.
    if (Preset == Style::Custom) return;
    const Values& values = Presets[int(Preset)];
    BlendingMode = Blending::Normal;
    Intensity = 1;
    Rotation = values.rotation;
    // The shade is used for red, green and blue alike: 1 gives white and 0 black, both with an
    // alpha of 0.
    ColorK = Color(values.endShade, values.endShade, values.endShade, 0);
    Controls = values.controls;
    ColorCutoff = values.cutoff;
    GradientOffsetY = values.offsetY;
    GradientScale = values.scale;
    GradOnly = values.gradOnly;
    if (Preset == Style::PersGradient) TextureStrength = 0;
    // Only Incline keeps the picture that the template names, and shows it unshifted at full
    // strength. For the others the empty name makes SetPictures take the picture out of the
    // material.
    if (Preset != Style::Incline) return Texture.clear();
    TextureOffsetX = TextureOffsetY = 0;
    TextureScale = TextureStrength = 1;
}

// ---- the sheen

void VFX_UiMaskGradientScript::Describe(Fields<VFX_UiMaskGradientScript>& f) {
    f.Base<Component>();
    f("parameters", &VFX_UiMaskGradientScript::Parameters);
    f("refreshByEnable", &VFX_UiMaskGradientScript::IsRefreshByEnable);
}

void VFX_UiMaskGradientScript::OnEnable() {
    Initialize();
    // Initialize has already refreshed a graphic that is not a label, so the flag makes a
    // difference for labels.
    if (IsRefreshByEnable) Refresh();
}

void VFX_UiMaskGradientScript::OnStart() {
    Canvases::Get().Arrange();  // the object's place may still be waiting for a layout group
    // Repeats the work of enabling, now that the element's rectangle can be measured in its
    // arranged place.
    OnEnable();
}

void VFX_UiMaskGradientScript::OnLateUpdate() {
    // Without the flag, an element that moves or changes its size keeps its old mapping until the
    // next Refresh.
    if (Parameters.IsNeedUpdareInFrame) Refresh();
}

void VFX_UiMaskGradientScript::Initialize() {
    Graphic* graphic = Get<Graphic>();
    if (!graphic) return;
    // On a repeated call the graphic already has this shader, so its values are kept.
    _material.GiveShader(*graphic, "VFX/Mobile/SoftMaskGradientShader");
    if (!Get<Label>()) return Refresh();
    // The text's parent ends up with a Mask that is switched off, whether or not it had one
    // before.
    if (Object* parent = GetObject().Parent()) parent->GetOrAdd<Mask>().SetEnabled(false);
}

void VFX_UiMaskGradientScript::Refresh() {
    // There is no material before Initialize has found a graphic.
    if (!_material.Get()) return;
    Material& material = *_material.Get();
    const VFX_UiMaskGradientParameters& p = Parameters;
    SetBlending(material);
    SetPictures(material);
    material.Set("_GradOnlyAlpha", float(p.GradOnlyAlpha));
    material.Set("_gradOffsetY", p.GradientOffsetY);
    material.Set("_gradScale", p.GradientScale);
    material.Set("_ColorW", p.ColorW);
    material.Set("_ColorK", p.ColorK);
    // The shader gets the enumerator's number, from 0 for FromSprite to 2 for FromGradient, so
    // their order must not change.
    material.Set("_Controls", int(p.Controls));
    material.Set("_Rotation", glm::radians(p.Rotation));
    material.Set("_Step1", p.ColorCutoff);
    material.Set("_Intensity", p.Intensity);
    material.Set("_TexSTRN", p.TextureStrength);
    material.Set("_gradOnly", float(p.GradOnly));
    material.Set("_UseVertexAlpha", float(p.UseVertAlpha));
}

/// A sheen alone is blended with what lies behind it; otherwise the shader blends the sheen with the graphic.
void VFX_UiMaskGradientScript::SetBlending(Material& material) const {
    using Blending = VFX_UiMaskGradientParameters::Blending;
    // The order is that of Blending, which is the index: Add is drawn with Screen. A sheen that is
    // not alone takes entry 0, and its blending goes to the shader as two flags instead.
    constexpr Material::Blend Modes[] = {Material::Blend::Normal, Material::Blend::Multiply, Material::Blend::Screen};
    material.BlendMode = Modes[Parameters.GradOnly ? int(Parameters.BlendingMode) : 0];
    if (Parameters.GradOnly) return;
    material.Set("_Multipy", float(Parameters.BlendingMode == Blending::Multiply));
    material.Set("_Add", float(Parameters.BlendingMode == Blending::Add));
}

void VFX_UiMaskGradientScript::SetPictures(Material& material) {
    const VFX_UiMaskGradientParameters& p = Parameters;
    // Names are passed on at each refresh, which is cheap: SetName drops a texture only when its
    // name has changed.
    _noise.SetName(p.Noise);
    _texture.SetName(p.Texture);
    // With a MaskArea the gradient spans that rectangle, so several elements that name the same
    // one can share a single sheen.
    const CanvasMapping mapping = CanvasMapping::Of(p.MaskArea ? *p.MaskArea : *Get<RectTransform>());
    material.Set("_Grad", _noise.Get(), mapping.Scale, mapping.Offset);

    const Texture* texture = _texture.Get();
    // An empty reference removes an earlier picture; the values below matter only with one.
    if (!texture) return material.Set("_Tex", Ref<const Texture>());
    // The scale comes from the picture's size and not from the area: a picture 64 wide runs from 0
    // to 1 over 64 canvas units, however wide the element is.
    material.Set("_Tex", texture, 1.0f / Vec2(texture->Size()), mapping.Offset);
    material.Set("_texOffsetX", p.TextureOffsetX);
    material.Set("_texOffsetY", p.TextureOffsetY);
    material.Set("_texScale", p.TextureScale);
    material.Set("_FullSizeTexture", float(p.FullSizeTexture));
}

// ---- the shimmer

void VFX_UiMaterial::Describe(Fields<VFX_UiMaterial>& f) {
    f.Base<Component>();
    f("material", &VFX_UiMaterial::_materialInstance);
    f("texture", &VFX_UiMaterial::SetTexture);
    f("everyFrame", &VFX_UiMaterial::IsNeedUpdareInFrame);
    f("intensity", &VFX_UiMaterial::Intencity);
    f("offsetX", &VFX_UiMaterial::OffsetX);
}

void VFX_UiMaterial::OnEnable() {
    // Tried again at each enabling until a material has been given; after that the same copy stays
    // in use.
    if (!_material.Get()) Initialize();
    Refresh();
}

void VFX_UiMaterial::OnStart() {
    // The refresh in OnEnable may have measured a place that a layout still changes, so it is
    // repeated after arranging.
    Canvases::Get().Arrange();
    Refresh();
}

void VFX_UiMaterial::OnLateUpdate() {
    if (IsNeedUpdareInFrame) Refresh();
}

void VFX_UiMaterial::Initialize() {
    const Material* original = _materialInstance.empty() ? nullptr : Materials::Get().Find(_materialInstance);
    // Needs both an image and a material of that name. Otherwise `_material` stays empty, Refresh
    // does nothing and the image keeps its look.
    if (Image* image = Get<Image>(); image && original) _material.Give(*image, *original);
}

void VFX_UiMaterial::Refresh() {
    Material* material = _material.Get();
    if (!material) return;
    const CanvasMapping mapping = CanvasMapping::Of(*Get<RectTransform>());
    material->Set("_Tex", _texture.Get(), mapping.Scale, mapping.Offset);
    material->Set("_Intensity", Intencity);
    material->Set("_OffsetX", OffsetX);
}
