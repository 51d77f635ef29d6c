#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "engine/assets/data_file.h"
#include "engine/core/json.h"
#include "engine/render/text/typeface.h"

namespace {

class TranslationsTest : public testing::Test {
protected:
    using Texts = std::map<std::string, std::string>;

    TranslationsTest() {
        for (const auto& file : std::filesystem::directory_iterator("content/texts"))
            if (file.path().extension() == ".json")
                languages[file.path().stem().string()] = ParseJson(DataFile::Read(file.path()).value()).get<Texts>();
    }
    /// What the game replaces or obeys in a text: placeholders, tags, line breaks, and the marks of counted forms.
    static std::multiset<std::string> MarksOf(const std::string& text) {
        static const std::regex mark(R"(%[a-zA-Z]+|\{\d+\}|#name|#sp|<[^>]*>|\\n|\[|\||\])");
        return {std::sregex_token_iterator(text.begin(), text.end(), mark), std::sregex_token_iterator()};
    }

    std::map<std::string, Texts> languages;
};

TEST_F(TranslationsTest, EveryLanguageHasEveryTextWithTheMarksOfTheEnglish) {
    ASSERT_EQ(languages.size(), 9u);
    for (const auto& [key, english] : languages.at("en")) {
        const auto marks = MarksOf(english);
        for (const auto& [code, texts] : languages) {
            const auto found = texts.find(key);
            if (found == texts.end() || found->second.empty() != english.empty())
                ADD_FAILURE() << code << " lacks " << key;
            else
                EXPECT_EQ(MarksOf(found->second), marks) << code << " " << key;
        }
    }
}

TEST_F(TranslationsTest, TheFontHasEveryLetter) {
    Typeface font(DataFile::Read("build/content/files/fonts/main.otf").value());
    for (const auto& [code, texts] : languages)
        for (const auto& [key, text] : texts)
            for (const ShapedLetter& letter : font.Shape(text))
                if (letter.Glyph == 0 && text[letter.Byte] != '\n')
                    ADD_FAILURE() << code << " " << key << ": no letter for the start of " << text.substr(letter.Byte);
}

}  // namespace
