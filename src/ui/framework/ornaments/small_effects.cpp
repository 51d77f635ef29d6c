/*
 * Drives small effects from their components' own events, mostly by writing a changing value to a
 * material or a line each frame. The flow and the scrolling picture add up frame time and pass the
 * sum to their shader. The circle is rebuilt only when its values differ from those last drawn.
 * The shine instead builds a sequence when it is enabled, and goes back to its starting state when
 * it is disabled.
 */
#include "ui/framework/ornaments/small_effects.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/render/components/mesh_renderer.h"
#include "engine/render/components/particles.h"
#include "engine/ui/canvases.h"
#include "engine/ui/visible_lines.h"

// ---- flow

void FlowOwn::Describe(Fields<FlowOwn>& f) {
    f.Base<Component>();
    f("speed", &FlowOwn::Speed);
    f("phaseLength", &FlowOwn::PhaseLength);
    f("type", &FlowOwn::FlowownType);
    f("alphaCurve", &FlowOwn::AlphaCurve);
    f("reveals", &FlowOwn::BAnimateFlowRevealing);
    f("revealCurve", &FlowOwn::RevealCurve);
    f("destroyOnEnd", &FlowOwn::DestroyOnEnd);
}

void FlowOwn::OnStart() {
    const Material* material = _material.TakeFrom(GetObject());
    // Without a material that carries the flow tag the component switches itself off, as the
    // values set in OnUpdate would mean nothing to another shader.
    if (!material || material->Tag("FlowTag").empty()) {
        Log::Warning("Flow controller warning: Material index - 0 is not flow shader.");
        return SetEnabled(false);
    }
    const Material::Value* value = material->Get("_FlowColor");
    // Kept so that a flow that runs once can replace the alpha in each frame and leave the other
    // parts of the colour as they were.
    if (const auto* color = std::get_if<Color>(value)) _color = *color;
}

void FlowOwn::OnUpdate() {
    Material* material = _material.Get();
    if (!material) return;
    const float seconds = Clock::Get().FrameTime();
    const bool isOnce = FlowownType == FlowType::Once;
    _phase += seconds * std::abs(Speed);
    if (_phase > PhaseLength) {
        // The phase starts again at 0 and drops the excess, so it stays within 0 and PhaseLength.
        _phase = 0;
        if (isOnce && DestroyOnEnd) GetObject().Destroy();
        if (isOnce) return SetEnabled(false);
    }

    // The shader draws the drifting pattern twice, half a phase apart. When the pattern drifts backwards, the two
    // copies change places.
    float ahead = isOnce ? _phase : _phase + PhaseLength / 2;
    // With a PhaseLength of 0.5 and a phase of 0.3, `ahead` is 0.55 and wraps to 0.05. The offsets
    // are then (0.3, 0.05) forwards and (-0.05, -0.3) backwards. A flow that runs once has both
    // copies at the same phase.
    if (ahead > PhaseLength) ahead -= PhaseLength;
    const Vec2 offsets = Speed > 0 ? Vec2(_phase, ahead) : -Vec2(ahead, _phase);
    material->Set("_FlowMapOffset", glm::vec4(offsets.x, offsets.y, std::abs(offsets.x), 0));
    material->Set("_PhaseLength", PhaseLength / 2);
    // Running once fades by the phase. The reveal belongs to the endless flow and follows `_age`,
    // which is not reset with the phase, so the curve is not started again at every turn.
    if (isOnce)
        material->Set("_FlowColor", _color.WithAlpha(AlphaCurve.At(_phase)));
    else if (BAnimateFlowRevealing)
        material->Set("_RevealSize", RevealCurve.At(_age += seconds));
}

// ---- a moving picture

void TextureScroller::Describe(Fields<TextureScroller>& f) {
    f.Base<Component>();
    f("speed", &TextureScroller::Speed);
    f("texture", &TextureScroller::SetTexture);
}

void TextureScroller::OnUpdate() {
    Position += Speed * Clock::Get().FrameTime();
    // Keeps only the fraction, so that the sum does not grow and lose precision: 1.25 becomes
    // 0.25, and with a negative speed -0.25 becomes 0.75.
    Position -= std::floor(Position);
    if (Material* material = _material.Get()) material->Set("_MainTex", _texture.Get(), {1, 1}, {0, Position});
}

// ---- lines of a text

void TextReveal::Describe(Fields<TextReveal>& f) {
    f.Base<Component>();
    f("progress", &TextReveal::Progress);
}

void TextReveal::OnUpdate() {
    if (Label* label = Get<Label>()) SetVisibleLines(*label, Progress);
}

// ---- circle

void DrawCircle::Describe(Fields<DrawCircle>& f) {
    f.Base<Component>();
    f("segments", &DrawCircle::Segments);
    f("horizRadius", &DrawCircle::HorizRadius);
    f("vertRadius", &DrawCircle::VertRadius);
    f("offset", &DrawCircle::Offset);
    f("axis", &DrawCircle::Around);
    f("checkValuesChanged", &DrawCircle::CheckValuesChanged);
}

void DrawCircle::OnUpdate() {
    // With the check off, the line keeps the shape that OnStart gave it.
    if (CheckValuesChanged && Values() != _drawn) CreatePoints();
}

void DrawCircle::CreatePoints() {
    _drawn = Values();
    std::vector<Vec2> points;
    // Runs up to and including Segments so that the last point meets the first and closes the
    // line: 60 segments need 61 points. With no segments, the line gets an empty list.
    for (int i = 0; Segments > 0 && i <= Segments; ++i) {
        const float angle = glm::radians(360.0f * float(i) / float(Segments));
        const float h = std::sin(angle) * HorizRadius, v = std::cos(angle) * VertRadius;
        // The points begin at the top and go clockwise: 0 degrees gives (0, VertRadius), 90
        // degrees (HorizRadius, 0). Round X or Y they move to and fro on a straight line, whose
        // length comes from VertRadius.
        points.push_back(Around == Axis::Z ? Vec2(h, v) : Around == Axis::Y ? Vec2(v, Offset) : Vec2(Offset, v));
    }
    GetObject().GetOrAdd<LineRenderer>().SetPoints(points);
}

// ---- shine

void FX_RadialShineAnimation::Describe(Fields<FX_RadialShineAnimation>& f) {
    f.Base<Component>();
    f("punchScale", &FX_RadialShineAnimation::_punchScale);
    f("timingScale", &FX_RadialShineAnimation::_timingScale);
    f("timingIntensity", &FX_RadialShineAnimation::_timingIntensity);
}

void FX_RadialShineAnimation::Reset() {
    // Killed first, or a sequence still running would overwrite the values set below.
    _sequence.Kill();
    if (_shine) _shine->SetScale(0.5f);
    if (Material* material = _material.Get()) material->Set("_Intensity", 0.0f);
}

void FX_RadialShineAnimation::OnEnable() {
    Image* image = GetObject().GetBelow<Image>(true);
    if (!image) return;
    _shine = &image->GetObject();
    Material* material = &_material.GiveShader(*image, "VFX/Glow");
    // Has to follow GiveShader, so that the intensity of 0 is set on the material that the
    // sequence then changes.
    Reset();
    const auto emit = [sparks = Ref<ParticleSystem>(GetObject().GetBelow<ParticleSystem>(true))] {
        Canvases::Get().Arrange();  // sparks stay where they were made, so the shine must be in its place
        if (sparks) sparks->Emit(10);
    };
    // Append runs one step after another, while Insert starts at a given time, so scale and
    // intensity change side by side. With the default timings both rise for 0.3 seconds, to 1.2
    // and 1, then settle for 0.4 seconds at 1 and 0.7.
    _sequence = Sequence()
                    .Call(emit)
                    .Append(ChangeParameter(material, "_Intensity", 1.0f, _timingIntensity.x).Ease(Ease::InSine))
                    .Append(ChangeParameter(material, "_Intensity", 0.7f, _timingIntensity.y).Ease(Ease::InOutQuad))
                    .Insert(0, ScaleTo(_shine, _punchScale, _timingScale.x).Ease(Ease::InOutSine))
                    .Insert(_timingScale.x, ScaleTo(_shine, 1.0f, _timingScale.y).Ease(Ease::InOutQuad));
}
