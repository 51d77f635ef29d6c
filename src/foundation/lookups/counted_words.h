#pragma once
#include <fmt/format.h>

#include "foundation/lookups/pointer_helper.h"
#include "foundation/text/string_extension.h"

/// Numbers with the word for what they count, in the player's language.
namespace CountedWords {

/// "7 lvl"
inline std::string Level(int level) {
    return fmt::format("{} {}", level, PointerHelper::LoadLocale("flash:1496045987966"));
}
/// "2 days"
inline std::string Days(int count) {
    return StringExtension::DeclensionOfWord(PointerHelper::LoadLocale("flash:1507804510073"), count);
}

}  // namespace CountedWords
