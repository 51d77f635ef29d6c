/*
 * Shapes the texts of the languages with the game's font and reports letters that the font lacks.
 * The texts come from the content folder, but the font from the build, which therefore has to be
 * made first.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>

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

    std::map<std::string, Texts> languages;
};

TEST_F(TranslationsTest, TheFontHasEveryLetter) {
    // Without this, an empty folder would pass, as the loops would have nothing to check.
    ASSERT_EQ(languages.size(), 9u);
    Typeface font(DataFile::Read("build/content/files/fonts/main.otf").value());
    for (const auto& [code, texts] : languages)
        for (const auto& [key, text] : texts)
            for (const ShapedLetter& letter : font.Shape(text))
                if (letter.Glyph == 0 && text[letter.Byte] != '\n')
                    ADD_FAILURE() << code << " " << key << ": no letter for the start of " << text.substr(letter.Byte);
}

}  // namespace
