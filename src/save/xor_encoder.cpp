#include "save/xor_encoder.h"

#include "engine/core/text/utf8.h"
#include "server/configuration/app_config_root.h"

namespace XOREncoder {
namespace {

/// Disguises a text, or undoes the disguise. Only the lower ten bits of each UTF-16 unit change: within those, letters
/// stay letters and surrogate pairs stay pairs, so that any key leaves a valid text.
std::string Scramble(std::string_view text) {
    const char16_t key = char16_t(AppConfigRoot::Get().BuildProfile.BuildPlayerPipelineParams.CipherKey & 0x3ff);
    std::u16string units = ToUtf16(text);
    for (char16_t& unit : units) unit ^= key;
    return FromUtf16(units);
}

}  // namespace

std::string XORCipher(std::string_view text, XorChipper mode) {
    if (mode == XorChipper::Set)
        return AppConfigRoot::Get().BuildProfile.IsCipher() ? Scramble(text).append(Marker) : std::string(text);
    return IsCrypted(text) ? Scramble(text.substr(0, text.size() - Marker.size())) : std::string(text);
}

/// True for a disguised text. The marker counts only at the end, as a player may well be called "encruption".
bool IsCrypted(std::string_view text) {
    return text.ends_with(Marker);
}

}  // namespace XOREncoder
