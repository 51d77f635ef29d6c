#pragma once
#include "ui/framework/ornaments/shader_inputs.h"

/// The look of a sheen over an image; see the shader VFX/Mobile/SoftMaskGradientShader for the numbers.
struct VFX_UiMaskGradientParameters {
    enum class Style { Mirror, Incline, TopBottom, PersGradient, Custom };
    enum class Blending { Normal, Multiply, Add };
    enum class AlphaControls { FromSprite, FromSpriteAndGradient, FromGradient };

    Style Preset = Style::Custom;
    Ref<RectTransform> MaskArea;  // empty: the element itself
    bool IsNeedUpdareInFrame = false;
    std::string Texture, Noise;  // names of sprites: a picture in the sheen, and colours along it
    Blending BlendingMode = Blending::Normal;
    AlphaControls Controls = AlphaControls::FromSprite;
    Color ColorW, ColorK{1, 1, 1, 0};
    float Rotation = 0, ColorCutoff = 0.5f, Intensity = 1, GradientOffsetY = 0, GradientScale = 1;
    float TextureOffsetX = 0, TextureOffsetY = 0, TextureScale = 1, TextureStrength = 0;
    bool GradOnly = false, FullSizeTexture = false, GradOnlyAlpha = false, UseVertAlpha = false;

    /// Sets all values of the sheen to those of the chosen style, `Preset`.
    void SetStyleParameters();
    static void Describe(Fields<VFX_UiMaskGradientParameters>& f);
};
inline auto Names(VFX_UiMaskGradientParameters::Style) {
    using enum VFX_UiMaskGradientParameters::Style;
    return EnumNames<VFX_UiMaskGradientParameters::Style>{{"Mirror", Mirror},
                                                          {"Incline", Incline},
                                                          {"TopBottom", TopBottom},
                                                          {"PersGradient", PersGradient},
                                                          {"Custom", Custom}};
}
inline auto Names(VFX_UiMaskGradientParameters::Blending) {
    using enum VFX_UiMaskGradientParameters::Blending;
    return EnumNames<VFX_UiMaskGradientParameters::Blending>{{"Normal", Normal}, {"Multiply", Multiply}, {"Add", Add}};
}
inline auto Names(VFX_UiMaskGradientParameters::AlphaControls) {
    using enum VFX_UiMaskGradientParameters::AlphaControls;
    return EnumNames<VFX_UiMaskGradientParameters::AlphaControls>{
        {"FromSprite", FromSprite}, {"FromSpriteAndGradient", FromSpriteAndGradient}, {"FromGradient", FromGradient}};
}

/// Lays a sheen over the image or text on its object, with the values of a style if the template names one.
class VFX_UiMaskGradientScript : public Component {
public:
    VFX_UiMaskGradientParameters Parameters;
    bool IsRefreshByEnable = true;

    void Initialize();
    void Refresh();
    void SetStyle() { Parameters.SetStyleParameters(); }
    static void Describe(Fields<VFX_UiMaskGradientScript>& f);

protected:
    void OnCreate() override { SetStyle(); }
    void OnEnable() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void SetBlending(Material& material) const;
    void SetPictures(Material& material);

    OwnMaterial _material;
    SpriteTexture _texture, _noise;
};

/// Lets a picture shimmer across the image on its object, wherever the image lies on the canvas.
class VFX_UiMaterial : public Component {
public:
    bool IsNeedUpdareInFrame = false;
    float Intencity = 1, OffsetX = 0;

    void Initialize();
    void Refresh();
    static void Describe(Fields<VFX_UiMaterial>& f);

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void SetTexture(const std::string& sprite) { _texture.SetName(sprite); }

    std::string _materialInstance;  // the material that is copied
    OwnMaterial _material;
    SpriteTexture _texture;
};
