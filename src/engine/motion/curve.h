#pragma once
#include <vector>

#include "engine/core/fields.h"

/// Ready-made curves from 0 to 1. `In` begins gently, `Out` ends gently; `OutBack` goes a little past its aim before it
/// ends there, and `InBack` a little backwards before it sets out.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InOutFlash,  // there and back again: a blink, which ends where it began
};
constexpr Ease DefaultEase = Ease::OutQuad;

float At(Ease ease, float t);
const EnumNames<Ease>& EaseNames();
inline auto Names(Ease) {
    return EaseNames();
}

/// A key of a curve. Slopes are in value by time; those left out are chosen so that the curve runs smoothly through its
/// keys and never beyond them.
struct CurveKey {
    static constexpr float Smooth = 1e30f;
    float Time = 0, Value = 0, SlopeIn = Smooth, SlopeOut = Smooth;
    friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

/// A value over time: an ease or a designer's curve through keys. Content files write a curve as "OutBack", as a number
/// that stays the same, or as rows of [time, value] or [time, value, slope in, slope out].
class Curve {
public:
    Curve(::Ease ease = DefaultEase) : _ease(ease) {}
    explicit Curve(std::vector<CurveKey> keys);
    static Curve Constant(float value) { return Curve({CurveKey{0, value}}); }

    /// The curve's value at a time. Before the first key and after the last one it stays the same.
    float At(float time) const { return _keys.empty() ? ::At(_ease, time) : AtKeys(time); }
    /// The time of the curve's last key; 1 for an ease.
    float Length() const { return _keys.empty() ? 1 : _keys.back().Time; }
    friend bool operator==(const Curve&, const Curve&) = default;

private:
    friend struct ValueTypeFor<Curve>;
    float AtKeys(float time) const;
    void ChooseSlopes();

    std::vector<CurveKey> _keys;
    ::Ease _ease;
};

template <>
struct ValueTypeFor<CurveKey> final : TypedValue<CurveKey> {
    const char* Expected() const override { return "[time, value] or [time, value, slope in, slope out]"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override;
    void BeginArray(Slot slot, const ReadContext&) const override { As(slot) = {}; }
    Slot Element(Slot slot, int index, const ReadContext&) const override;
    void End(Slot slot, int count, const ReadContext&) const override;
};
template <>
struct ValueTypeFor<Curve> final : TypedValue<Curve> {
    const char* Expected() const override { return "a number, the name of an ease, or keys [[time, value], ...]"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override;
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override {
        As(slot) = Curve::Constant(float(value));
    }
    void Float(Slot slot, double value, const ReadContext&) const override { As(slot) = Curve::Constant(float(value)); }
    void Text(Slot slot, std::string_view text, const ReadContext&) const override;
    void BeginArray(Slot slot, const ReadContext&) const override { As(slot)._keys.clear(); }
    Slot Element(Slot slot, int index, const ReadContext&) const override;
    void End(Slot slot, int count, const ReadContext&) const override;
};
