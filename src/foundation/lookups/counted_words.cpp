#include "foundation/lookups/counted_words.h"

#include "economy/locale/locale_manager.h"

// Outside Russian, 21 ends in 1 but needs the plural, so `Many` picks the word's form in its
// place, while the text still shows 21. Russian passes 21 on unchanged, as its form does follow
// the last digits.
std::string CountedWords::Counted(std::string_view key, int number) {
    constexpr int Many = 0;
    const bool isLikeOne = number == 1 || LocaleManager::CurrentLanguage() == SystemLanguage::Russian;
    const std::string text = Replace(PointerHelper::LoadLocale(key), "%d", std::to_string(number));
    return StringExtension::DeclensionOfWord(text, number % 10 == 1 && !isLikeOne ? Many : number);
}

// Goes from days down to seconds and leaves out units that come to nothing: 5400 gives 1 hour,
// then 1800 left gives 30 minutes, so "1h 30m". Zero or less gives an empty text.
std::string CountedWords::Period(std::int64_t seconds) {
    constexpr std::pair<int, const char*> units[] = {{86400, "flash:1495784236245"},
                                                     {3600, "flash:1603450858"},
                                                     {60, "flash:1495784773727"},
                                                     {1, "flash:1603450375"}};
    std::string text;
    for (const auto& [length, letter] : units) {
        if (seconds < length) continue;
        text += fmt::format("{}{}{}", text.empty() ? "" : " ", seconds / length, PointerHelper::LoadLocale(letter));
        seconds %= length;
    }
    return text;
}

char CountedWords::DecimalMark() {
    return LocaleManager::CurrentLanguage() == SystemLanguage::English ? '.' : ',';
}
