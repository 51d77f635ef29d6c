#pragma once
#include <string>
#include <string_view>
#include <vector>

/// Turns Latin and Cyrillic letters into upper or lower case, whatever the device's language; other characters stay.
char32_t ToUpper(char32_t character);
char32_t ToLower(char32_t character);
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);
/// Cuts the text at each separator; empty parts stay. The parts point into `text`.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
