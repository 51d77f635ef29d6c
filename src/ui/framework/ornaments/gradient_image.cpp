/*
 * Bakes a colour gradient into a texture one pixel high and hands it, with the element's place on
 * the canvas, to the material of the image on the same object. Setup chooses the material, Draw
 * makes the texture when there is none, and Refresh writes the shader's values. Late updates call
 * Refresh again, so a change to a public field shows without a further call.
 */
#include "ui/framework/ornaments/gradient_image.h"

#include <glm/trigonometric.hpp>

void GradientImage::Describe(Fields<GradientImage>& f) {
    f.Base<Component>();
    f("radial", &GradientImage::RadialGradient);
    f("offset", &GradientImage::Offset);
    f("radius", &GradientImage::Radius);
    f("gradient", &GradientImage::_gradient);
    f("resolution", &GradientImage::_resolution);
    f("rotation", &GradientImage::_rotation);
    f("sharedMaterial", &GradientImage::_sharedMaterial);
}

void GradientImage::SetGradient(const ColorGradient& gradient) {
    if (gradient == _gradient) return;
    _gradient = gradient;
    // Makes the next Draw bake the new colours; until then, Refresh passes a null texture.
    _texture.reset();
    Changed();
    Setup();
}

void GradientImage::Setup() {
    constexpr const char* Shader = "VFX/GradientShader";
    Image& image = GetObject().GetOrAdd<Image>();
    _material = _sharedMaterial.empty() ? nullptr : Materials::Get().Find(_sharedMaterial);
    // A shared material has to exist and have this shader; otherwise the image gets a copy of its
    // own.
    if (!_material || _material->Shader() != Shader) _material = &_own.GiveShader(image, Shader);
    image.SetMaterial(_material.Get());
    Refresh();
}

void GradientImage::Draw(Painter&) {
    if (_texture) return;
    CreateTexture2D();
    Refresh();
}

/// Makes the gradient's texture only once the image is drawn: it needs the graphics device, which may never be there
/// when the game runs off-screen.
void GradientImage::CreateTexture2D() {
    const int width = std::max(_resolution, 32);
    std::vector<std::uint8_t> pixels;
    for (int x = 0; x < width; ++x) {
        // Dividing by `width - 1` puts the last pixel exactly at the gradient's end: of 32 pixels,
        // x = 31 gives 31/31 = 1.
        const std::uint32_t color = _gradient.At(float(x) / float(width - 1)).Packed();
        for (int part = 0; part < 4; ++part) pixels.push_back(std::uint8_t(color >> 8 * part));
    }
    _texture = std::make_unique<Texture>(Texture::Use::Picture, Int2(width, 1), pixels);
}

void GradientImage::OnLateUpdate() {
    Get<RectTransform>()->Rebuild();  // or the gradient would be a frame behind a layout group
    Refresh();
}

void GradientImage::Refresh() {
    if (!_material) return;
    const CanvasMapping mapping = CanvasMapping::Of(*Get<RectTransform>());
    _material->Set("_Grad", _texture.get(), mapping.Scale, mapping.Offset);
    _material->Set("_XOffset", Offset.x);
    _material->Set("_YOffset", Offset.y);
    _material->Set("_Radius", Radius);
    _material->Set("_Rotation", glm::radians(_rotation));
    _material->SetKeyword("RADIAL", RadialGradient);
}
