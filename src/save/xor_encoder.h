#pragma once
#include <string>
#include <string_view>

/// Disguises stored records, so that nobody edits a city with a text editor. It is no protection: whoever reads this
/// code can undo it. The build profile says whether records are written so; both forms can be read.
namespace XOREncoder {

enum class XorChipper { Get, Set };

/// The ending by which a disguised text is recognised.
constexpr std::string_view Marker = "encruption";

std::string XORCipher(std::string_view text, XorChipper mode);
bool IsCrypted(std::string_view text);

}  // namespace XOREncoder
