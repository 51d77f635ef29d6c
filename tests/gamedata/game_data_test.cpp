/*
 * Checks how GameData finds, keeps and drops models, how texts take translations, and how the JSON
 * helpers read the loose values of the export. The GameDataTest cases write small JSON files, or
 * add the built content folder, and then ask a fresh GameData for typed models and items. Its
 * constructor registers the model classes first, since the files are loaded by class. The
 * remaining cases need no files: they parse literals and compare the results directly.
 */
#include "gamedata/game_data.h"

#include <nlohmann/json.hpp>

#include "engine/assets/fixture.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/import/json_parser_helper.h"
#include "gamedata/type_match_service.h"

namespace {

struct Curve {
    int Id = 0;
    std::string Title;
    static void Describe(Fields<Curve>& f) {
        f("Id", &Curve::Id);
        f("Title", &Curve::Title);
    }
};
struct Curves {
    std::vector<Curve> Data;
    static void Describe(Fields<Curves>& f) { f("Data", &Curves::Data); }
};
// Items are looked up by Id and the first match wins, so of the two entries with Id 7 below, "a"
// is found and "b" is not.
class CurveModel : public ScriptableObjectBase<Curves, Curve> {
public:
    const Curve* GetItem(ItemId id = {}) const override { return FirstWithId(_collection.Data, &Curve::Id, id); }
};
// Adds nothing to its base, so the test can show that a file of a derived class is not taken for
// the base class. If it were, looking up 7 in CurveModel would find nothing.
class FineCurveModel : public CurveModel {};

class GameDataTest : public AssetTest {
protected:
    GameDataTest() {
        RegisterGameDataModels(assets);
        RegisterModel<CurveModel>(assets);
        RegisterModel<FineCurveModel>(assets);
    }
};

TEST_F(GameDataTest, TheFirstModelOfAClassStays) {
    Write("GameData/FineCurveModel.json", R"({"Data": [{"Id": 1, "Title": "fine"}]})");
    Write("Constants/CurveModel.json",
          R"({"Data": [{"Id": 0, "Title": "zero"}, {"Id": 7, "Title": "a"}, {"Id": 7, "Title": "b"}]})");
    Write("GameData/FaqDataModel.json", R"({"faq": [5]})");
    // Competes with Constants/CurveModel.json. It is passed to ReadModels first, yet "a" is still
    // found, because the model from GameData's own folders stays.
    Write("later/CurveModel.json", R"({"Data": [{"Id": 7, "Title": "later"}]})");
    GameData data;
    data.ReadModels(Assets::LoadFolder("later"));

    ASSERT_TRUE(data.GetDataByModel<CurveModel>(7));
    EXPECT_EQ(data.GetDataByModel<CurveModel>(7)->Title, "a");
    EXPECT_EQ(data.GetDataByModel<CurveModel>(0)->Title, "zero");
    // An id that was not given does not match the item with Id 0, and the text "7" does not match
    // the number 7.
    for (const ItemId missing : {ItemId(), ItemId(8), ItemId("7")})
        EXPECT_FALSE(data.GetDataByModel<CurveModel>(missing));
    EXPECT_EQ(data.GetDataByModel<FineCurveModel>(1)->Title, "fine");
    EXPECT_FALSE(data.GetModel<FaqDataModel>());  // broken, and told so
    // The one entry is for the broken FaqDataModel, so leaving the second CurveModel aside is not
    // logged.
    EXPECT_EQ(logged.size(), 1u);

    // Unloading forgets the models and does not bring them back on the next request. With the
    // earlier one gone, the file from "later" can take its place.
    data.UnloadAssets();
    EXPECT_FALSE(data.GetModel<CurveModel>());
    data.ReadModels(Assets::LoadFolder("later"));
    EXPECT_EQ(data.GetDataByModel<CurveModel>(7)->Title, "later");
}

TEST_F(GameDataTest, TextsWithoutATranslationStayEnglish) {
    // The key "x" belongs to no text and does no harm. SupportWindowButtonText has no key here,
    // which is why it stays "Send" below.
    Write("texts/de.json",
          R"({"flash:1589899464": "Laden", "advices:1:jokes": "Ha", "advices:2:functional": "Tipp", "x": "y"})");
    GameData data;
    const AdviceData* advice = data.GetDataByModel<AdviceDataModel>();
    ASSERT_TRUE(advice);
    // A language without a text file has no entry, so callers must check the pointer before they
    // use it.
    EXPECT_FALSE(advice->In(SystemLanguage::French));
    const AdviceByLanguage* german = advice->In(SystemLanguage::German);
    ASSERT_TRUE(german);
    EXPECT_EQ(german->Download, "Laden");
    EXPECT_EQ(german->SupportWindowButtonText, "Send");
    EXPECT_EQ(german->Jokes, std::vector<std::string>{"Ha"});
    EXPECT_EQ(german->Functional, std::vector<std::string>{"Tipp"});
}

TEST_F(GameDataTest, TheGameSpeaksNineLanguagesFromTheStart) {
    // This test runs on the built content, so the build must have filled this folder beforehand.
    files.AddFolder("build/content/files");
    GameData data;
    const AdviceData& advice = *data.GetDataByModel<AdviceDataModel>();
    // A default object holds the English texts, which makes it the measure for what was left
    // untranslated.
    const AdviceByLanguage untranslated;
    for (const auto& [code, language] : Languages) {
        ASSERT_TRUE(advice.In(language)) << code;
        EXPECT_FALSE(advice.In(language)->Jokes.empty() || advice.In(language)->Functional.empty()) << code;
        if (language == SystemLanguage::English) continue;
        // Walking the field table covers string fields that are added later, with no change to
        // this test.
        for (const Field& field : TableOf<AdviceByLanguage>().fields) {
            if (field.type != &TypeOf<std::string>()) continue;
            // At() takes a non-const pointer, hence the const_cast. The object is just read.
            const auto text = [&](const AdviceByLanguage& a) {
                return *static_cast<const std::string*>(field.At(const_cast<AdviceByLanguage*>(&a)));
            };
            if (text(untranslated).size() <= 12) continue;  // short words may well be the same
            EXPECT_NE(text(*advice.In(language)), text(untranslated)) << code << " " << field.name;
        }
    }

    const auto tables = Assets::LoadFolder<LangModel>("texts");
    const LangDict& english = (*std::find_if(tables.begin(), tables.end(), [](const LangModel* table) {
                                  return table->LanguageName == SystemLanguage::English;
                              }))->GetLangDictionary();
    // The check runs one way: a key that English lacks fails, while a key that a translation lacks
    // passes. The number of '|' must match, so an English text with two bars needs two in its
    // translations.
    for (const LangModel* table : tables)
        for (const auto& [key, text] : table->GetLangDictionary()) {
            ASSERT_TRUE(english.Contains(key))
                << table->AssetName() << " translates " << key << ", which nobody asks for";
            // Counted words have their forms in every language or in none.
            EXPECT_EQ(std::count(text.begin(), text.end(), '|'), std::ranges::count(*english.Find(key), '|'))
                << table->AssetName() << " " << key;
        }
    EXPECT_GE(data.GetDataByModel<RandomNamesModel>()->Names.size(), 20u);
}

TEST(JsonParserHelper, ReadsWhatTheExportWrites) {
    using namespace JsonParserHelper;
    const Json node =
        ParseJson(R"({"type": "Hut", "enable": "1", "enabled": "0", "count": "12", "empty": "", "word": "x",
        "area": {"w": 2, "h": "3"}, "on": {"enabled": 1}, "off": {"enabled": true},
        "require": {"building": {"0": 101, "1": 102}, "count": ["2"], "level": {"0": "3"}}})");
    // The number 1 and the text "1" switch a node on, but a JSON true does not, so "off" counts as
    // disabled.
    EXPECT_TRUE(isEnabled(node) && isEnabled(node, "on") && !isEnabled(node, "off") && !isEnabled(node, "none"));
    EXPECT_TRUE(typeChecked(node, "Hut") && !typeChecked(node, "hut"));
    // A key must be present and hold something: "empty" fails just as the absent "none" does.
    EXPECT_TRUE(validated(node) && validated(node, "count") && !validated(node, "empty") && !validated(node, "none"));
    EXPECT_EQ(ParseInt(node, "count"), 12);
    EXPECT_EQ(ParseInt(node, "empty"), 0);
    EXPECT_THROW(ParseInt(node, "word"), JsonError);
    EXPECT_EQ(parseSize(node), Int2(2, 3));
    EXPECT_EQ(parseSize(ParseJson(R"({"area": ""})")), Int2(1, 1));
    // The first entry of "building" is taken, 101 and not 102. The lists may come as arrays or as
    // objects with numbered keys.
    const auto requirement = parseInfrastructureRequirements(node, "require");
    ASSERT_TRUE(requirement);
    EXPECT_EQ(ToJson(*requirement), R"({"Sid":101,"Level":3,"Count":2})");
    EXPECT_FALSE(parseInfrastructureRequirements(node, "area"));
}

TEST(JsonParserHelper, ReadsAmountsAsObjectsAndArrays) {
    // Declared before the log, whose callback refers to it, so that it outlives the log.
    int mistakes = 0;
    Log log([&](Log::Level, std::string_view) { ++mistakes; });
    using Pairs = std::vector<ScriptableIntInt>;
    // Text, expected pairs and expected success. Bad input still yields pairs, with 0 for what
    // can't be read: "x" becomes key 0 and "many" becomes value 0.
    const std::tuple<const char*, Pairs, bool> cases[] = {
        {R"({"5": 20, "12": ""})", {{5, 20}, {12, 0}}, true},
        {R"([{"Key": "5", "Value": 20}])", {{5, 20}}, true},
        {R"({"x": 3, "4": "many"})", {{0, 3}, {4, 0}}, false},
        {R"([{"Key": 5}, {"Key": 1, "Value": 2}])", {{5, 0}, {1, 2}}, false},
    };
    for (const auto& [text, pairs, isGood] : cases) {
        bool success = false;
        EXPECT_EQ(JsonParserHelper::parseScriptableIntInt(ParseJson(text), success), pairs) << text;
        EXPECT_EQ(success, isGood) << text;
    }
    // Three values are wrong or absent in the last two cases, yet two entries are logged, so the
    // log does not get one per value.
    EXPECT_EQ(mistakes, 2);
    const Pairs twice{{5, 10}, {2, 1}, {5, 3}};
    // Amounts of a repeated key add up, 10 + 3 = 13 for key 5, whereas AsDictionary refuses the
    // same list.
    EXPECT_EQ(ScriptableListHelper::ToDictionarySafe(twice), (OrderedMap<int, int>{{5, 13}, {2, 1}}));
    EXPECT_THROW(JsonParserHelper::AsDictionary(twice), std::invalid_argument);
}

TEST(TypeMatchService, KnowsRawTypes) {
    EXPECT_EQ(TypeMatchService::GetType("Chosen"), "GoldenUnit");
    EXPECT_EQ(TypeMatchService::GetType("Zoner"), "");
    EXPECT_EQ(TypeMatchService::GetEntityType("Zoner"), EntityType::Unit);
    EXPECT_EQ(TypeMatchService::GetEntityType("Road2"), EntityType::Road);
    EXPECT_EQ(TypeMatchService::GetEntityType("currency"), EntityType::Undefined);
}

}  // namespace
