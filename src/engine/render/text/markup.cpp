/*
 * Turns text with tags into plain text, spans that say how its stretches look, and the places of
 * its pictures. Reading goes through the text once: characters outside tags are copied, and each
 * tag either adds a character or changes the list of open tags. After such a change a new span is
 * built from that whole list. Spans and pictures refer to the plain text by byte offsets, so what
 * is appended and when decides where they lie.
 */
#include "engine/render/text/markup.h"

#include <algorithm>

#include "engine/core/text/numbers.h"
#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"

namespace {
/// The colours that texts can name: friendly, and readable on cream panels as well as with an outline.
constexpr std::pair<std::string_view, Color> ColorNames[] = {
    {"white", {1, 1, 1}},
    {"black", {0.16f, 0.12f, 0.2f}},
    {"gray", {0.55f, 0.52f, 0.58f}},
    {"grey", {0.55f, 0.52f, 0.58f}},
    {"red", {0.88f, 0.27f, 0.25f}},
    {"green", {0.25f, 0.62f, 0.27f}},
    {"blue", {0.2f, 0.5f, 0.87f}},
    {"yellow", {1, 0.83f, 0.25f}},
    {"orange", {0.96f, 0.55f, 0.16f}},
    {"purple", {0.55f, 0.36f, 0.78f}},
    {"pink", {0.95f, 0.45f, 0.62f}},
    {"brown", {0.5f, 0.32f, 0.22f}},
};

std::optional<Color> ReadColor(std::string_view text) {
    for (const auto& [name, color] : ColorNames)
        if (EqualIgnoringCase(name, text)) return color;
    Color color;
    return Color::Parse(text, color) ? std::optional(color) : std::nullopt;
}

// Both `Change` and `IsSpanTag` search this table, so a flag added here can be opened and closed
// at once.
constexpr std::pair<std::string_view, bool TextSpan::*> Flags[] = {{"b", &TextSpan::IsBold},
                                                                   {"i", &TextSpan::IsItalic},
                                                                   {"u", &TextSpan::IsUnderlined},
                                                                   {"s", &TextSpan::IsStruck},
                                                                   {"sup", &TextSpan::IsRaised}};

/// Changes a text's look as a tag says; false when there is no such tag, or its value makes no sense.
bool Change(TextSpan& span, std::string_view name, std::string_view value) {
    if (name == "color") {
        span.Fill = ReadColor(value);
        return span.Fill.has_value();
    }
    if (name == "size") {
        const bool isShare = value.ends_with('%');
        const auto number = ParseNumber(isShare ? value.substr(0, value.size() - 1) : value);
        if (!number || *number <= 0 || *number > 1000) return false;
        // "80%" gives size 0 and scale 0.8, "30" gives size 30 and scale 1. Both fields are set,
        // so an inner size replaces an outer one: 80% within 30 is not 24.
        span.Size = isShare ? 0 : float(*number);
        span.Scale = isShare ? float(*number) / 100 : 1;
        return true;
    }
    for (const auto& [flag, member] : Flags) {
        // A flag with a value, as in <b=1>, is no tag.
        if (flag != name || !value.empty()) continue;
        span.*member = true;
        return true;
    }
    return false;
}

bool IsSpanTag(std::string_view name) {
    return name == "color" || name == "size" ||
           std::any_of(std::begin(Flags), std::end(Flags), [&](const auto& flag) { return flag.first == name; });
}

/// The sprite that a tag names: `bucks` is a sprite's name, and `"Numbers" index=1` one of a numbered set, "Numbers_1".
std::string SpriteNameOf(std::string_view value) {
    // For `"Numbers" index=1` the first quote is cut off, then `" index=` becomes "_": Numbers_1.
    constexpr std::string_view Index = "\" index=";
    return value.starts_with('"') ? Replace(value.substr(1), Index, "_") : std::string(value);
}

// In bytes, from "<" to ">" inclusive; it also limits the search after a "<" that is never closed.
constexpr std::size_t LongestTag = 100;
}  // namespace

std::string AsWritten(std::string_view text) {
    return Replace(text, "<", "<lt>");
}

/// Begins a stretch of text with the look of all open tags, so that they may close in any order.
void MarkedText::BeginSpan() {
    // A span that has no characters yet is used again: in "a<b><i>x" both tags share the span at
    // 1.
    if (Spans.back().Begin != Plain.size()) Spans.emplace_back();
    Spans.back() = {};
    Spans.back().Begin = Plain.size();
    // Later tags overwrite earlier ones, so closing an inner colour brings the outer one back.
    for (const Tag& tag : _open) Change(Spans.back(), tag.name, tag.value);
}

bool MarkedText::Apply(Tag tag) {
    if (tag.name == "br" && tag.value.empty()) {
        Plain += '\n';
        return true;
    }
    if (tag.name == "lt" && tag.value.empty()) {
        Plain += '<';
        return true;
    }
    if (tag.name == "sprite" && !tag.value.empty()) {
        Pictures.push_back({Plain.size(), SpriteNameOf(tag.value)});
        AppendCharacter(Plain, PictureMark);
        return true;
    }
    // Tried on a spare span first, so a refused tag leaves the real spans and the open tags as
    // they were.
    if (TextSpan probe; !Change(probe, tag.name, tag.value)) return false;
    _open.push_back(tag);
    BeginSpan();
    return true;
}

void MarkedText::Close(std::string_view name) {
    const auto last = std::find_if(_open.rbegin(), _open.rend(), [&](const Tag& tag) { return tag.name == name; });
    if (last == _open.rend()) return;
    // `last.base()` would point one past the tag found; the step by `next` makes it point at the
    // tag itself.
    _open.erase(std::next(last).base());
    BeginSpan();
}

void MarkedText::Read(std::string_view text, bool isRich) {
    Plain.clear();
    Pictures.clear();
    Spans.assign(1, {});
    _open.clear();
    std::string clean;
    // `text` now views `clean`, which therefore has to live until the loop ends.
    if (!IsUtf8(text)) text = clean = CleanUtf8(text);
    if (!isRich) {
        Plain = text;
        return;
    }
    while (!text.empty()) {
        const std::size_t begin = std::min(text.find('<'), text.size());
        Plain += text.substr(0, begin);
        text.remove_prefix(begin);
        if (text.empty()) break;

        const std::size_t end = text.substr(0, LongestTag).find('>');
        bool isTag = false;
        if (end != std::string_view::npos) {
            const std::string_view inside = text.substr(1, end - 1);
            const std::size_t sign = std::min(inside.find('='), inside.size());
            Tag tag{inside.substr(0, sign), inside.substr(std::min(sign + 1, inside.size()))};
            if (tag.value.size() >= 2 && tag.value.front() == '"' && tag.value.back() == '"')
                tag.value = tag.value.substr(1, tag.value.size() - 2);
            if (tag.name.starts_with('/') && IsSpanTag(tag.name.substr(1))) {
                Close(tag.name.substr(1));
                isTag = true;
            } else {
                isTag = Apply(tag);
            }
        }
        // Only the "<" is passed over and the rest is read again, so in "<3 <b>x" the <b> still
        // works.
        if (!isTag) Plain += '<';
        text.remove_prefix(isTag ? end + 1 : 1);
    }
}
