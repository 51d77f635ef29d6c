#pragma once
#include <source_location>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

/// The colours of log lines. `None` leaves the choice to the logger.
// clang-format off
enum class LogColor {
    Aqua, Black, Blue, Brown, Magenta, Olive, Orange, Red, Silver, White, Yellow, Snow, GhostWhite, WhiteSmoke,
    Gainsboro, FloralWhite, OldLace, Linen, AntiqueWhite, PapayaWhip, BlanchedAlmond, Bisque, PeachPuff, NavajoWhite,
    Moccasin, Cornsilk, Ivory, LemonChiffon, Seashell, Honeydew, MintCream, Azure, AliceBlue, Lavender, LavenderBlush,
    MistyRose, DarkSlateGray, DimGrey, SlateGrey, LightSlateGray, Grey, LightGray, MidnightBlue, NavyBlue,
    CornflowerBlue, DarkSlateBlue, SlateBlue, MediumSlateBlue, LightSlateBlue, MediumBlue, RoyalBlue, DodgerBlue,
    DeepSkyBlue, SkyBlue, LightSkyBlue, SteelBlue, LightSteelBlue, LightBlue, PowderBlue, PaleTurquoise,
    DarkTurquoise, MediumTurquoise, Turquoise, Cyan, LightCyan, CadetBlue, MediumAquamarine, Aquamarine, DarkGreen,
    DarkOliveGreen, DarkSeaGreen, SeaGreen, MediumSeaGreen, LightSeaGreen, PaleGreen, SpringGreen, LawnGreen, Green,
    Chartreuse, MedSpringGreen, GreenYellow, LimeGreen, YellowGreen, ForestGreen, OliveDrab, DarkKhaki, PaleGoldenrod,
    LtGoldenrodYello, LightYellow, Gold, LightGoldenrod, Goldenrod, DarkGoldenrod, RosyBrown, IndianRed, SaddleBrown,
    Sienna, Peru, Burlywood, Beige, Wheat, SandyBrown, Tan, Chocolate, Firebrick, DarkSalmon, Salmon, LightSalmon,
    DarkOrange, Coral, LightCoral, Tomato, OrangeRed, HotPink, DeepPink, Pink, LightPink, PaleVioletRed, Maroon,
    MediumVioletRed, VioletRed, Violet, Plum, Orchid, MediumOrchid, DarkOrchid, DarkViolet, BlueViolet, Purple,
    MediumPurple, Thistle, None
};
// clang-format on

/// Which builds write a log line: `EditorOnly` lines are dropped in release builds.
enum class LogPriority { EditorOnly, All };

/// Writes coloured log lines that say where they come from: the type of the object and the method that called.
///
///     DebugLogger::Warning(this, "no unit there", LogColor::Orange);   // [PickUpManager OnTap]:no unit there
///
/// As the owner, static functions pass a null pointer of their class, and functions without a class pass `nullptr`.
class DebugLogger {
public:
    using Location = std::source_location;

    template <class T>
    static void Warning(const T& owner, std::string_view text, LogColor color = LogColor::None,
                        LogPriority prior = LogPriority::EditorOnly, Location caller = Location::current()) {
        Write(false, OwnerOf(owner), text, color, prior, caller);
    }
    template <class T>
    static void Error(const T& owner, std::string_view text, LogColor color = LogColor::None,
                      LogPriority prior = LogPriority::EditorOnly, Location caller = Location::current()) {
        Write(true, OwnerOf(owner), text, color, prior, caller);
    }

    static bool CanShowLog(LogPriority prior) { return prior == LogPriority::All || IsDebugBuildNow(); }
    /// The name of a class as it stands in the source code.
    static std::string NameOfType(const std::type_info& type);
    /// A colour as rich texts write it, such as "#ff0000ff".
    static const char* GetColor(LogColor color);
    static constexpr bool IsDebugBuildNow() {
#ifdef NDEBUG
        return false;
#else
        return true;
#endif
    }

private:
    template <class T>
    static const std::type_info* OwnerOf(const T& owner) {
        if constexpr (std::is_null_pointer_v<T>)
            return nullptr;
        else
            return owner ? &typeid(*owner) : &typeid(std::remove_pointer_t<T>);
    }
    static void Write(bool isError, const std::type_info* owner, std::string_view text, LogColor color,
                      LogPriority prior, const Location& caller);
};
