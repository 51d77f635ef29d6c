#pragma once
#include <utility>

#include "engine/core/fields.h"

/// Languages, with the numbers by which devices and saves know them.
enum class SystemLanguage {
    Dutch = 9,
    English = 10,
    French = 14,
    German = 15,
    Italian = 21,
    Polish = 27,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34
};
inline auto Names(SystemLanguage) {
    using enum SystemLanguage;
    return EnumNames<SystemLanguage>{{"English", English}, {"Russian", Russian}, {"French", French},
                                     {"German", German},   {"Italian", Italian}, {"Spanish", Spanish},
                                     {"Dutch", Dutch},     {"Polish", Polish},   {"Portuguese", Portuguese}};
}

/// The game's nine languages with their codes, which name the files of their texts.
constexpr std::pair<const char*, SystemLanguage> Languages[] = {
    {"en", SystemLanguage::English}, {"ru", SystemLanguage::Russian}, {"fr", SystemLanguage::French},
    {"de", SystemLanguage::German},  {"it", SystemLanguage::Italian}, {"es", SystemLanguage::Spanish},
    {"nl", SystemLanguage::Dutch},   {"pl", SystemLanguage::Polish},  {"pt", SystemLanguage::Portuguese}};
