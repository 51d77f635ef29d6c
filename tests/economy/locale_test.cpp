/*
 * Writes small text files in three languages and checks which language is chosen, what a key or
 * title then reads, and who hears of a change. A change takes two calls, SetCurrentLanguage and
 * then UpdateLangState, which Choose makes together. The German and Russian files lack some keys
 * on purpose, so that lookups have to fall back.
 */
#include "economy/fixture.h"
#include "engine/device/device.h"
#include "engine/render/text/markup.h"
#include "engine/store/store.h"
#include "foundation/debug/debug_options.h"

class LocaleTest : public EconomyTest {
protected:
    // The files must be there before Start, which brings the game up again with these texts.
    LocaleTest() {
        folder.Write("texts/en.json", R"({"hello": "Hello #name!\\nBye", "only": "Only English", "wood": "Wood"})");
        folder.Write("texts/de.json", R"({"hello": "Hallo #name!", "wood": "Holz"})");
        folder.Write("texts/ru.json", R"({"hello": "Привет"})");
        Start();
    }
    static void Choose(SystemLanguage language) {
        LocaleManager::SetCurrentLanguage(language);
        LocaleManager::UpdateLangState();
    }
};

TEST_F(LocaleTest, TheDeviceChoosesTheFirstLanguage) {
    struct Case {
        int device;
        SystemLanguage language;
    };
    for (const Case& c : {Case{38, SystemLanguage::Russian}, Case{22, SystemLanguage::English},
                          Case{15, SystemLanguage::German}, Case{3, SystemLanguage::Russian}}) {
        // An empty store makes each case a first run; the second load below finds the choice
        // already stored, so the device's new number 10 changes nothing.
        Store::Get().DeleteAll();
        Device::Get().SetLanguage(c.device);
        Load(GameState::ReloadWithNewSave);
        EXPECT_EQ(LocaleManager::CurrentLanguage(), c.language) << c.device;
        Device::Get().SetLanguage(10);
        Load(GameState::ReloadWithNewSave);
        EXPECT_EQ(LocaleManager::CurrentLanguage(), c.language) << "what was chosen stays";
    }
}

TEST_F(LocaleTest, TextsFollowTheLanguageAndNamesAreNoMarkup) {
    Listen();
    std::string shown;
    LocaleManager::OnChangedLanguage().Subscribe([&] { shown = LocaleManager::GetLocale("only"); });
    UserManager::MyProfile().SetName("<b>Bob<br>");
    // The file holds a backslash and an n, which Read turns into a line break, while the tags
    // inside the player's name stay plain characters.
    MarkedText text;
    text.Read(LocaleManager::GetLocale("hello"), true);
    EXPECT_EQ(text.Plain, "Hello <b>Bob<br>!\nBye");

    heard.clear();
    Choose(SystemLanguage::German);
    EXPECT_EQ(heard, std::vector<std::string>{"ChangeLanguage"});
    // German has no text for this key, so the subscriber already gets the English one during the
    // event.
    EXPECT_EQ(shown, "Only English");
    EXPECT_EQ(LocaleManager::GetTitle(Wood), "Holz");
    std::optional<DebugOptions> options;
    // Change needs options to exist; the optional keeps them alive until the test ends if nobody
    // else made them.
    if (!DebugOptions::Exists()) options.emplace();
    DebugOptions::Change().ShowSidsInTitles = true;
    EXPECT_EQ(LocaleManager::GetTitle(Wood), "(101) Holz");
    EXPECT_EQ(LocaleManager::GetLocale("nothing"), "nothing - NOT FOUND");
    EXPECT_EQ(LocaleManager::GetLocale(""), "KEY IS NULL");
    EXPECT_EQ(LocaleManager::PackLocalizedStrings(SystemLanguage::English, "wood").Size(), 1u);
    EXPECT_EQ(LocaleManager::PackLocalizedStrings(SystemLanguage::German, "wood").Get("de"), "Holz");
}

TEST_F(LocaleTest, AWindowThatFailsDoesNotKeepTheOldLanguage) {
    // Choose does not catch anything, so an exception that left the event would fail the test
    // here.
    LocaleManager::OnChangedLanguage().Subscribe([] { throw std::runtime_error("broken window"); });
    Choose(SystemLanguage::German);
    EXPECT_EQ(LocaleManager::GetTitle(Wood), "Holz");
}
