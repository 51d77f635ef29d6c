#include "gamedata/import/content_check.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

#include "engine/assets/data_file.h"
#include "gamedata/import/design_import.h"
#include "support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

std::string Joined(const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
}

TEST(ContentCheckTest, TheGamesOwnContentIsSound) {
    const ContentFaults faults = CheckContent("content", "build/content/files");
    EXPECT_EQ(Joined(faults.Errors), "");
    EXPECT_EQ(Joined(faults.Warnings), "");
}

/// What designers do by mistake, and the place and word that lead them to it.
TEST(ContentCheckTest, TellsOfMistakesWithTheirPlace) {
    constexpr const char *Houses = "design/bay/buildings.json", *Quests = "design/bay/quests.json",
                         *Offers = "design/offers.json", *Recipes = "design/economy.json", *English = "texts/en.json",
                         *German = "texts/de.json";
    const struct {
        const char *File, *Old, *New, *Told;
        bool IsWarning = false;
    } mistakes[] = {
        {Quests, "\"ID\": 83, \"parent\": 82", "\"ID\": 83, \"parent\": 10", "quests.83.parent: its parents lead back"},
        {Quests, "\"parent\": 82", "\"parent\": 8200", "there is no quest 8200"},
        {Quests, "\"parent\": 82", "\"parent\": 230", "wait for a side quest: 230", true},
        {Quests, "\"Personage\": 6", "\"Personage\": 66", "there is no person 66"},
        {Quests, "\"ID\": 83,", "\"ID\": 83, \"dialog\": 2,", "shows no dialog", true},
        {Quests, "\"need\": 1", "\"need\": 0", "needs nothing"},
        {Quests, "\"Event\": 12", "\"Event\": 999", "there is no event 999"},
        {Quests, "\"Event\": 11, \"Target\": [703]", "\"Event\": 11", "no icon", true},
        {Quests, "\"Event\": 11, \"Target\": [703]", "\"Event\": 6", "nothing would count"},
        {Quests, "\"Poses\": 1", "\"Poses\": 9", "there is no pose 9 of person 1"},
        {Quests, "{ \"Key\": 3,", "{ \"Key\": 10,", "only buildings give 10"},
        {Quests, "\"bonus\"", "\"bonuss\"", "bonuss: nobody reads a member", true},
        {Houses, "\"ID\": 58", "\"ID\": 57", "storage.58: there is another one with the number 57"},
        {Houses, "\"58\": {", "\"57\": {", "\"57\" stands twice"},
        {Houses, "{ \"3\": 30 }", "{ \"3\": -30 }", "it is below 0"},
        {Houses, "{ \"3\": 60 }", "{ \"33333\": 60 }", "there is no thing 33333"},
        {Houses, "\"craft\": [", "\"craft\": [777, ", "there is no recipe 777"},
        {Houses, "\"Cottage\"", "\"Cotage\"", "there is no picture Cotage"},
        {Houses, "\"Craft\": \"Hearth", "\"Craft\": \"Heart", "there is no composition Heart"},
        {Houses, "\"View\": \"cottage_red_2\", ", "", "storage.57.devel.2: it has no View"},
        {Houses, "\"2\": {\n", "\"9\": {\n", "level 2 is missing"},
        {Houses, "\"type\": \"Hut\"", "\"type\": \"Hutt\"", "there is no type \"Hutt\""},
        {Houses, "\"enable\": 1", "\"enable\": true", "only 1 means yes"},
        {Houses, "storage:57:title", "storage:57:titel", "there is no text storage:57:titel"},
        {Houses, "\"upd_trades\"", "\"upd_trade\"", "there is no update upd_trade"},
        {Houses, "\"upd_trades\"", "\"upd_bay\"", "does not sell this", true},
        {Houses, "\"backviewcolor\": 2", "\"backviewcolor\": 1", "such cards have no limit", true},
        {Offers, "mobile.money1", "mobile.mony1", "there is no product"},
        {Offers, "mobile.money2", "mobile.money1", "two of its items have the price"},
        {Offers, "\"OfferType\": 3", "\"OfferType\": 1", "needs \"unit\""},
        {Recipes, "\"Key\": 102,", "\"Key\": 103,", "it needs what only it makes: 103"},
        {Recipes, "\"bonus\": { \"601\"", "\"bonus\": { \"6001\"", "vip[1].bonus.6001: there is no thing 6001"},
        {Recipes, "\"stage\": 1,", "\"stage\": 1, \"RewardItemSid\": 5,", "does not say what it names"},
        {German, "{0}", "{1}", "are not those of en.json"},
        {English, "\"flash:1573554807\"", "\"flash:1589899464\": \"\", \"flash:1573554807\"", "stands twice"},
    };
    TemporaryFolder folder;
    for (const char* part : {"design", "texts"})
        fs::copy(fs::path("content") / part, folder.Path() / part, fs::copy_options::recursive);
    for (const auto& mistake : mistakes) {
        const fs::path file = folder.Path() / mistake.File;
        const std::string text = DataFile::Read(file).value();
        const auto at = text.find(mistake.Old);
        ASSERT_NE(at, text.npos) << mistake.Old;
        std::ofstream(file) << std::string(text).replace(at, std::string_view(mistake.Old).size(), mistake.New);
        const ContentFaults faults = CheckContent(folder.Path(), "build/content/files");
        const auto& lines = mistake.IsWarning ? faults.Warnings : faults.Errors;
        const bool isTold = std::ranges::any_of(lines, [&](const std::string& line) {
            return line.starts_with(file.string() + ":") && line.find(mistake.Told) != line.npos;
        });
        EXPECT_TRUE(isTold) << mistake.New << " is told as\n" << Joined(lines);
        std::ofstream(file) << text;
    }
}

TEST(ContentCheckTest, AcceptsTheWordsForNoneAndEveryMissionThatCanBeFinished) {
    constexpr const char *Houses = "design/bay/buildings.json", *Quests = "design/bay/quests.json";
    const char* changes[][3] = {
        {Houses, "\"backviewcolor\": 2", "\"backviewcolor\": -1"},
        {"design/worlds.json", "\"Personage\": 1", "\"Personage\": -1"},
        {"design/offers.json", "\"com.corvelle.brannockmobile.money1\"", "-1"},
        {Quests, "\"Event\": 9, \"Target\": [57], \"Level\": 1", "\"Event\": 11, \"Target\": [57], \"Level\": 2"},
    };
    TemporaryFolder folder;
    for (const char* part : {"design", "texts"})
        fs::copy(fs::path("content") / part, folder.Path() / part, fs::copy_options::recursive);
    for (const auto& [file, old, fresh] : changes) {
        std::string text = DataFile::Read(folder.Path() / file).value();
        text.replace(text.find(old), std::string_view(old).size(), fresh);
        std::ofstream(folder.Path() / file) << text;
    }
    EXPECT_EQ(Joined(CheckContent(folder.Path(), "build/content/files").Errors), "");
}

TEST(ContentCheckTest, TellsOfFilesAndSectionsThatNobodyReads) {
    TemporaryFolder folder;
    for (const char* file : {"offers.json", "design/offers.json", "texts/sv.json", "pictures/hub/pig.png"}) {
        fs::create_directories((folder.Path() / file).parent_path());
        std::ofstream(folder.Path() / file) << R"({ "ofers": [] })";
    }
    EXPECT_EQ(CheckContent(folder.Path(), folder.Path()).Errors.size(), 3u);
    const std::string told = Joined(ImportDesignData(folder.Path(), 0).Errors);
    EXPECT_NE(told.find("design/offers.json:1:12: ofers: nobody reads"), told.npos) << told;
}

}  // namespace
