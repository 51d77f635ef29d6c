#pragma once
#include "engine/render/color_gradient.h"
#include "ui/framework/ornaments/shader_inputs.h"

/// Colours the image on its object with a gradient, along a line or outwards from a centre.
class GradientImage : public CanvasPart {
public:
    bool RadialGradient = false;
    Vec2 Offset{0, 0};  // of the gradient's centre
    float Radius = 1;

    const ColorGradient& Gradient() const { return _gradient; }
    void SetGradient(const ColorGradient& gradient);

    void Setup();
    void Refresh();
    static void Describe(Fields<GradientImage>& f);

protected:
    void OnCreate() override {
        CanvasPart::OnCreate();
        Setup();
    }
    void OnLateUpdate() override;
    void Draw(Painter&) override;

private:
    void CreateTexture2D();

    ColorGradient _gradient;
    int _resolution = 32;
    float _rotation = 0;
    std::string _sharedMaterial;  // images that name the same material look the same, and are drawn together
    std::unique_ptr<Texture> _texture;
    OwnMaterial _own;
    Ref<Material> _material;
};
