#pragma once
#include <string>
#include <string_view>

/// Colours for parts of rich texts, on the screen and in the log.
namespace StringColorExtension {

inline std::string ColorTag(std::string_view text, std::string_view hex) {
    return std::string("<color=").append(hex).append(">").append(text).append("</color>");
}
inline std::string ColorTag(int value, std::string_view hex) {
    return ColorTag(std::to_string(value), hex);
}

inline std::string ToRed(std::string_view text) {
    return ColorTag(text, "red");
}
inline std::string ToBlue(std::string_view text) {
    return ColorTag(text, "blue");
}
inline std::string ToYellow(std::string_view text) {
    return ColorTag(text, "#e49600");
}
inline std::string ToLightRed(std::string_view text) {
    return ColorTag(text, "#FF7766");
}
inline std::string ToLightRed(int value) {
    return ToLightRed(std::to_string(value));
}
inline std::string ToOrange(std::string_view text) {
    return ColorTag(text, "orange");
}
inline std::string ToGreen(std::string_view text) {
    return ColorTag(text, "#0AA22E");
}
inline std::string ToWhite(std::string_view text) {
    return ColorTag(text, "white");
}
/// Colours a price that the player can pay. `ToRedPrice` is for one that is too high.
inline std::string ToGreenPrice(std::string_view text) {
    return ColorTag(text, "#78D056");
}
inline std::string ToRedPrice(std::string_view text) {
    return ColorTag(text, "#FF7058");
}

}  // namespace StringColorExtension
