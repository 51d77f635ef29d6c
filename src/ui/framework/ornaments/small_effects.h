#pragma once
#include <tuple>

#include "engine/motion/sequence.h"
#include "ui/framework/ornaments/shader_inputs.h"

// Small effects that a template brings along and that no code has to call.

enum class FlowType { Loop, Once };
inline auto Names(FlowType) {
    return EnumNames<FlowType>{{"Loop", FlowType::Loop}, {"Once", FlowType::Once}};
}

/// Lets the pattern of the object's flow shader drift: without end, or once, as far as `PhaseLength`.
class FlowOwn : public Component {
public:
    float Speed = 0.1f, PhaseLength = 0.5f;
    FlowType FlowownType = FlowType::Loop;
    Curve AlphaCurve = Curve::Constant(1);  // how opaque the pattern is during its one phase
    bool BAnimateFlowRevealing = false, DestroyOnEnd = false;
    Curve RevealCurve = Curve({CurveKey{0, -1, 2, 2}, CurveKey{1, 1, 2, 2}});
    static void Describe(Fields<FlowOwn>& f);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    OwnMaterial _material;
    Color _color;
    float _phase = 0, _age = 0;
};

/// Moves a picture upwards through a material of the shader VFX/TextureScroll, without end.
class TextureScroller : public Component {
public:
    float Speed = 0, Position = 0;
    static void Describe(Fields<TextureScroller>& f);

protected:
    void OnStart() override { _material.TakeFrom(GetObject()); }
    void OnUpdate() override;

private:
    void SetTexture(const std::string& sprite) { _texture.SetName(sprite); }
    OwnMaterial _material;
    SpriteTexture _texture;
};

/// Shows as many lines of the label on its object as an animation says.
class TextReveal : public Component {
public:
    int Progress = 0;
    static void Describe(Fields<TextReveal>& f);

protected:
    void OnUpdate() override;
};

/// Bends the line on its object into a circle or an ellipse.
class DrawCircle : public Component {
public:
    /// The axis round which the line is bent. A circle round X or Y is seen from its edge, `Offset` away from the
    /// middle.
    enum class Axis { X, Y, Z };
    int Segments = 60;
    float HorizRadius = 10, VertRadius = 10, Offset = 0;
    Axis Around = Axis::Z;
    bool CheckValuesChanged = true;
    static void Describe(Fields<DrawCircle>& f);

protected:
    void OnStart() override { CreatePoints(); }
    void OnUpdate() override;

private:
    using Shape = std::tuple<int, float, float, float, Axis>;
    Shape Values() const { return {Segments, HorizRadius, VertRadius, Offset, Around}; }
    void CreatePoints();
    Shape _drawn;
};
inline auto Names(DrawCircle::Axis) {
    using enum DrawCircle::Axis;
    return EnumNames<DrawCircle::Axis>{{"X", X}, {"Y", Y}, {"Z", Z}};
}

/// Lets the first image below its object flare up with a few sparks and settle to a glow whenever the object is shown.
class FX_RadialShineAnimation : public Component {
public:
    static void Describe(Fields<FX_RadialShineAnimation>& f);

protected:
    void OnEnable() override;
    void OnDisable() override { Reset(); }

private:
    void Reset();

    Vec2 _punchScale{1.2f, 1.2f};
    Vec2 _timingScale{0.3f, 0.4f}, _timingIntensity{0.3f, 0.4f};  // seconds to flare up, and to settle
    Ref<Object> _shine;
    OwnMaterial _material;
    Sequence _sequence;
};
