#pragma once
#include <string>
#include <string_view>

/// Functions for texts in UTF-8, as all texts of the game are. They never cut a character in two. Each byte that
/// belongs to no character counts and reads as one U+FFFD.

/// Takes the first character off `rest`, which must not be empty.
char32_t TakeCharacter(std::string_view& rest);
void AppendCharacter(std::string& text, char32_t character);

bool IsUtf8(std::string_view text);
/// The text with U+FFFD in place of every byte that belongs to no character.
std::string CleanUtf8(std::string_view text);

int CharacterCount(std::string_view text);
std::string_view FirstCharacters(std::string_view text, int count);

/// The length of a text in units of UTF-16, by which saved data and limits for players' texts count: characters beyond
/// U+FFFF are two units.
int Utf16Length(std::string_view text);
/// The characters that begin within `count` UTF-16 units from unit `begin`; a character that reaches over the end is
/// left out.
std::string_view Utf16Part(std::string_view text, int begin, int count);
/// Converts between UTF-8 and UTF-16 without loss, even of unpaired surrogates, which scrambled values contain.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view units);
