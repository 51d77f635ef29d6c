/*
 * Computes values over time, either from a formula for a named ease or from keys joined by cubic
 * pieces, and reads and writes both forms in content files. A curve without keys is an ease, and
 * this one condition decides how it is evaluated and written. Keys must be sorted and have their
 * slopes chosen before they are evaluated, so both the constructor and the end of reading an array
 * call `ChooseSlopes`.
 */
#include "engine/motion/curve.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

/// The value of a family of eases in its `In` form, such as `InSine`, from which `OutSine` and `InOutSine` are
/// mirrored.
float Begin(int family, float t) {
    constexpr float pastTheAim = 1.70158f;  // a tenth of the way
    switch (family) {
        case 0:
            return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            // The `max` keeps a tiny excess of `t` over 1 from giving the root of a negative
            // number.
            return 1 - std::sqrt(std::max(1 - t * t, 0.0f));
        default:
            // Dips below zero before it rises: at 0.5 it is about -0.088, and at 1 exactly 1.
            return t * t * ((pastTheAim + 1) * t - pastTheAim);
    }
}

}  // namespace

float At(Ease ease, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    if (ease == Ease::Linear) return t;
    // Rises to 1 at the middle and falls again. The end is given as a plain 0, free of the
    // cosine's rounding.
    if (ease == Ease::InOutFlash) return t < 1 ? 0.5f - 0.5f * std::cos(t * 2 * std::numbers::pi_v<float>) : 0;
    // Relies on the order of the enum: after `Linear` come groups of In, Out and InOut, in the
    // order of the cases in `Begin`. `OutQuad` is 5, so its index is 4, its family 1 and its
    // remainder 1; at 0.5 it gives 1 - 0.25 = 0.75.
    const int index = int(ease) - 1, family = index / 3;
    if (index % 3 == 0) return Begin(family, t);
    if (index % 3 == 1) return 1 - Begin(family, 1 - t);
    return t < 0.5f ? Begin(family, t * 2) / 2 : 1 - Begin(family, 2 - t * 2) / 2;
}

const EnumNames<Ease>& EaseNames() {
    using enum Ease;
    static const EnumNames<Ease> names{
        {"Linear", Linear},         {"InSine", InSine},         {"OutSine", OutSine},      {"InOutSine", InOutSine},
        {"InQuad", InQuad},         {"OutQuad", OutQuad},       {"InOutQuad", InOutQuad},  {"InCubic", InCubic},
        {"OutCubic", OutCubic},     {"InOutCubic", InOutCubic}, {"InQuart", InQuart},      {"OutQuart", OutQuart},
        {"InOutQuart", InOutQuart}, {"InQuint", InQuint},       {"OutQuint", OutQuint},    {"InOutQuint", InOutQuint},
        {"InCirc", InCirc},         {"OutCirc", OutCirc},       {"InOutCirc", InOutCirc},  {"InBack", InBack},
        {"OutBack", OutBack},       {"InOutBack", InOutBack},   {"InOutFlash", InOutFlash}};
    return names;
}

// The ease is not used while there are keys, but the comparison of curves includes it, so it gets
// a fixed value.
Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys)), _ease(DefaultEase) {
    ChooseSlopes();
}

void Curve::ChooseSlopes() {
    // Keys with equal times keep their given order, which lets two of them form a jump.
    std::stable_sort(_keys.begin(), _keys.end(), [](const CurveKey& a, const CurveKey& b) { return a.Time < b.Time; });
    const auto between = [this](std::size_t i) {  // the slope of the straight way from key i to the next
        const float span = _keys[i + 1].Time - _keys[i].Time;
        return span > 0 ? (_keys[i + 1].Value - _keys[i].Value) / span : 0;
    };
    for (std::size_t i = 0; i < _keys.size(); ++i) {
        // The first and the last key have a neighbour on one side only and use that slope twice. A
        // single key gets 0.
        const float before = i > 0 ? between(i - 1) : i + 1 < _keys.size() ? between(i) : 0;
        const float after = i + 1 < _keys.size() ? between(i) : before;
        // Gives a key the harmonic mean of the slopes to the keys before and after it, which keeps the curve between
        // its keys. At a peak the curve lies flat.
        const float smooth = before * after > 0 ? 2 * before * after / (before + after) : 0;
        // Only slopes left out are filled in, each side by itself. Slopes of 1 before and 3 after
        // a key give 2 * 1 * 3 / 4 = 1.5.
        if (_keys[i].SlopeIn == CurveKey::Smooth) _keys[i].SlopeIn = smooth;
        if (_keys[i].SlopeOut == CurveKey::Smooth) _keys[i].SlopeOut = smooth;
    }
}

float Curve::AtKeys(float time) const {
    // Needs at least one key, which `At` has checked. A single key always ends in one of these two
    // returns.
    if (time <= _keys.front().Time) return _keys.front().Value;
    if (time >= _keys.back().Time) return _keys.back().Value;
    // Ends before the last key, since `time` lies before it. The key found is truly later than
    // `time`, so `span` is never 0, even next to keys with equal times.
    std::size_t next = 1;
    while (_keys[next].Time <= time) ++next;
    const CurveKey &a = _keys[next - 1], &b = _keys[next];
    const float span = b.Time - a.Time, t = (time - a.Time) / span, u = 1 - t;
    // The cubic Hermite form. Slopes are multiplied by `span` because `t` runs from 0 to 1
    // whatever the distance of the keys; with flat slopes, the middle is the mean of both values.
    return (1 + 2 * t) * u * u * a.Value + t * u * u * span * a.SlopeOut + t * t * (3 - 2 * t) * b.Value -
           t * t * u * span * b.SlopeIn;
}

// ---- curves in content files

void ValueTypeFor<CurveKey>::Write(JsonWriter& out, const void* value, FieldFlags) const {
    const CurveKey& key = As(value);
    out.BeginArray();
    for (const float part : {key.Time, key.Value, key.SlopeIn, key.SlopeOut}) out.Float(part);
    out.EndArray();
}
Slot ValueTypeFor<CurveKey>::Element(Slot slot, int index, const ReadContext&) const {
    CurveKey& key = As(slot);
    float* const parts[] = {&key.Time, &key.Value, &key.SlopeIn, &key.SlopeOut};
    // Refused before `parts` is indexed with it.
    if (index >= 4) Refuse("more");
    return {&TypeOf<float>(), parts[index], 0, nullptr};
}
void ValueTypeFor<CurveKey>::End(Slot, int count, const ReadContext&) const {
    if (count != 2 && count != 4) Refuse("another number of them");
}

void ValueTypeFor<Curve>::Write(JsonWriter& out, const void* value, FieldFlags) const {
    const Curve& curve = As(value);
    if (curve._keys.empty()) return out.Text(NameOf(curve._ease));
    // The time of a single key is dropped, as such a curve has the same value everywhere.
    if (curve._keys.size() == 1) return out.Float(curve._keys[0].Value);
    out.BeginArray();
    for (const CurveKey& key : curve._keys) TypeOf<CurveKey>().Write(out, &key, 0);
    out.EndArray();
}
void ValueTypeFor<Curve>::Text(Slot slot, std::string_view text, const ReadContext&) const {
    const auto ease = FromName<Ease>(text);
    if (!ease) Refuse(text);
    As(slot) = *ease;
}
Slot ValueTypeFor<Curve>::Element(Slot slot, int, const ReadContext&) const {
    // The address holds only until the next key is appended, which may move the vector.
    return {&TypeOf<CurveKey>(), &As(slot)._keys.emplace_back(), 0, nullptr};
}
void ValueTypeFor<Curve>::End(Slot slot, int count, const ReadContext&) const {
    // An empty array would otherwise leave a curve that counts as an ease.
    if (count == 0) Refuse("no keys");
    // Waits for the last key, because a slope depends on the keys on both sides.
    As(slot).ChooseSlopes();
}
