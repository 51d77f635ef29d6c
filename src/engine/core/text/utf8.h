#pragma once
#include <string>
#include <string_view>

/// All texts are UTF-8. These functions walk and cut them by characters and never leave half a character behind. Bytes
/// that form none count and read as one U+FFFD each.

/// Takes the first character off `rest`, which must not be empty.
char32_t TakeCharacter(std::string_view& rest);
void AppendCharacter(std::string& text, char32_t character);

bool IsUtf8(std::string_view text);
/// The same text with U+FFFD for every byte that belongs to no character.
std::string CleanUtf8(std::string_view text);

int CharacterCount(std::string_view text);
std::string_view FirstCharacters(std::string_view text, int count);

/// Saved data and limits for what players type count in UTF-16: characters beyond U+FFFF are two units.
int Utf16Length(std::string_view text);
/// The characters that begin within `count` units from unit `begin`; those that reach over the end are left out.
std::string_view Utf16Part(std::string_view text, int begin, int count);
/// Converts between UTF-8 and UTF-16 without loss, unpaired surrogates too: scrambled values hold those.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view units);
