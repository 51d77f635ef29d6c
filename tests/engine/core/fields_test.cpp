/*
 * Checks how records that describe their fields are read from JSON and written back, including
 * flags, inheritance, setters and error texts. Reading works on an object that already exists, so
 * many cases start from filled fields to show whether new rows replace the old ones or join them.
 * The ordered map behind such records and the limit on nesting are tested as well.
 */
#include "engine/core/fields.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

namespace {

enum class Side { None, Up, Down };
inline auto Names(Side) {
    return EnumNames<Side>{{"None", Side::None}, {"Up", Side::Up}, {"Down", Side::Down}};
}

struct Saved {
    int Id = 0;
    static void Describe(Fields<Saved>& f) { f("Id", &Saved::Id); }
    friend bool operator==(const Saved&, const Saved&) = default;
};
struct Pair : Saved {
    int Value = 0;
    // The base is described first, so Id stands before Value in the written text.
    static void Describe(Fields<Pair>& f) {
        f.Base<Saved>();
        f("Value", &Pair::Value);
    }
    friend bool operator==(const Pair&, const Pair&) = default;
};

class Craft : public Saved {
public:
    std::string Title;
    OrderedMap<int, int> Inputs;
    std::vector<Pair> Levels;
    std::optional<double> Rate;
    Side Way = Side::None;
    Json Extra;
    int Doubled = 0;
    // Described as a setter, so it takes part in reading but has no value to write. An empty list
    // makes at() throw.
    void SetHalf(std::vector<int> halves) { Doubled = halves.at(0) * 2; }
    std::int64_t EndTime() const { return _endTime; }

    static void Describe(Fields<Craft>& f) {
        f.Base<Saved>();
        f("Title", &Craft::Title);
        // Both spellings fill the same member. The second is read but not written, so the value
        // appears once in the output.
        f("EndTime", &Craft::_endTime, OmitDefault);
        f("endTime", &Craft::_endTime, ReadOnly);
        f("Inputs", &Craft::Inputs, RowsOrObject);
        f("Levels", &Craft::Levels, RowsOrObject | RowsWithId);
        f("Rate", &Craft::Rate, OmitDefault);
        f("Way", &Craft::Way, ByName);
        f("Extra", &Craft::Extra, OmitDefault);
        f("Half", &Craft::SetHalf);
    }

private:
    std::int64_t _endTime = 0;
};

// Returns an empty text if reading succeeds; exceptions other than JsonError pass through.
std::string ErrorOf(std::string_view text) {
    Craft craft;
    try {
        FromJson(text, craft);
    } catch (const JsonError& e) {
        return e.what();
    }
    return "";
}

TEST(Fields, WriteTheSameTextThatTheyRead) {
    // The keys 30 before 4 and b before a are out of sorted order, so the comparison fails if
    // either map sorts them. Rate must also keep its ".0".
    const std::string text =
        R"({"Id":7,"Title":"Bread \"fine\"\n","EndTime":1893456000000,"Inputs":{"30":2,"4":1},)"
        R"("Levels":[{"Id":1,"Value":5}],"Rate":1.0,"Way":"Up","Extra":{"b":[1,{"c":null}],"a":2.5}})";
    Craft craft;
    FromJson(text, craft);
    EXPECT_EQ(ToJson(craft), text);
    EXPECT_EQ(craft.EndTime(), 1893456000000);
    // EndTime, Rate and Extra are left out while they hold their defaults; Id, Title and the lists
    // are written even so.
    EXPECT_EQ(ToJson(Craft{}), R"({"Id":0,"Title":"","Inputs":{},"Levels":[],"Way":"None"})");

    Craft copy;
    FromJson(ParseJson(text), copy);  // a tree gives the same as the text
    EXPECT_EQ(ToJson(copy), text);
}

TEST(Fields, AcceptTheShapesThatServersAndTablesSend) {
    struct Case {
        const char* text;
        const char* result;
    };
    // Read over a craft that has one input and one level. An empty array leaves the old rows, null
    // clears them, a filled array replaces them, and an object adds to them. The key of an object
    // row becomes its Id and beats the one inside: key 2 wins over Id 7. Of two spellings of the
    // end time, the later one in the text counts.
    const Case cases[] = {
        {R"({"Inputs":[]})", R"("Inputs":{"1":1},"Levels":[{"Id":9,"Value":9}])"},
        {R"({"Inputs":null,"Levels":null})", R"("Inputs":{},"Levels":[])"},
        {R"({"Levels":{"2":{"Value":"20","Id":7},"1":{"Value":10}}})",
         R"("Levels":[{"Id":9,"Value":9},{"Id":2,"Value":20},{"Id":1,"Value":10}])"},
        {R"({"Levels":[{"Id":3}], "Unknown": {"deep": [1, 2, {}]}})", R"("Levels":[{"Id":3,"Value":0}])"},
        {R"({"Levels":[]})", R"("Levels":[{"Id":9,"Value":9}])"},
        {R"({"EndTime":5,"endTime":6})", R"("EndTime":6)"},
        {R"({"Way":2})", R"("Way":"Down")"},
    };
    for (const Case& c : cases) {
        Craft craft;
        FromJson(R"({"Inputs":{"1":1},"Levels":[{"Id":9,"Value":9}]})", craft);
        FromJson(c.text, craft);
        EXPECT_NE(ToJson(craft).find(c.result), std::string::npos) << c.text << " gave " << ToJson(craft);
    }
    Craft craft;
    // The setter receives the list and stores 21 * 2 = 42.
    FromJson(R"({"Half":[21]})", craft);
    EXPECT_EQ(craft.Doubled, 42);
    ReadContext loose;
    loose.IgnoreCase = true;
    FromJson(R"({"TITLE":"x"})", craft, loose);
    EXPECT_EQ(craft.Title, "x");
}

struct Pose {
    int Key = 0;
    std::string Value;
    static void Describe(Fields<Pose>& f) {
        f("Key", &Pose::Key);
        f("Value", &Pose::Value);
    }
};
// The lists start with a row, which shows in the results whether it was kept.
struct Persona {
    std::vector<int> Worlds{1};
    std::vector<Pose> Poses{{9, "idle"}};
    std::vector<Pair> Levels;
    static void Describe(Fields<Persona>& f) {
        f("Worlds", &Persona::Worlds, RowsOrObject);
        f("Poses", &Persona::Poses, RowsAsPairs);
        f("Levels", &Persona::Levels, RowsOrObject | RowsWithId);
    }
};

TEST(Fields, ListsComeAsObjectsArraysTextsAndNothing) {
    // An object adds its values without their keys, so 1 is followed by 3 and 4, and the text "4"
    // counts as a number. An array of poses takes its positions as keys. An empty array keeps
    // Worlds but clears Poses.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Worlds":{"7":3,"1":"4"}, "Poses":{"4":"run"}})",
         R"({"Worlds":[1,3,4],"Poses":{"9":"idle","4":"run"},"Levels":[]})"},
        {R"({"Worlds":[5], "Poses":["sit","run"]})", R"({"Worlds":[5],"Poses":{"0":"sit","1":"run"},"Levels":[]})"},
        {R"({"Worlds":"", "Poses":[]})", R"({"Worlds":[],"Poses":{},"Levels":[]})"},
        {R"({"Worlds":[], "Poses":null})", R"({"Worlds":[1],"Poses":{},"Levels":[]})"},
    };
    for (const auto& [text, result] : cases) {
        Persona persona;
        FromJson(text, persona);
        EXPECT_EQ(ToJson(persona), result) << text;
        Persona copy;
        // Poses are written as an object, and objects add to what is there, so the default pose
        // has to go first for the counts to agree.
        copy.Poses.clear();
        FromJson(ToJson(persona), copy);  // what is written is read again
        EXPECT_EQ(copy.Poses.size(), persona.Poses.size());
    }
    Persona persona;
    // An empty text is accepted for Worlds but not for Levels, whose rows have an Id. The key "x"
    // cannot become such a number.
    for (const char* refused : {R"({"Worlds":5})", R"({"Levels":""})", R"({"Poses":"sit"})", R"({"Levels":{"x":{}}})"})
        EXPECT_THROW(FromJson(refused, persona), JsonError) << refused;
}

TEST(Fields, BrokenLettersDoNotSpoilTheRecord) {
    Craft craft;
    // Two bytes that are not valid UTF-8; each turns into one replacement character, and the rest
    // of the title survives.
    craft.Title = "Bread \xff\xd0";
    Craft copy;
    FromJson(ToJson(craft), copy);
    EXPECT_EQ(copy.Title, "Bread \uFFFD\uFFFD");
}

TEST(Fields, ErrorsNameThePlace) {
    // Rows are counted from zero, so this is the second level. "Another text" is meant because a
    // text holding a number would be accepted.
    EXPECT_EQ(ErrorOf(R"({"Levels":[{"Id":1},{"Value":"many"}]})"),
              "Levels[1].Value: expected a whole number, got another text");
    EXPECT_EQ(ErrorOf(R"({"Title":{}})"), "Title: expected a text, got an object");
    EXPECT_EQ(ErrorOf(R"({"Id":99999999999})"), "Id: expected a whole number, got one that is too large");
    // Broken syntax is reported by line; the missing colon is on the third.
    EXPECT_EQ(ErrorOf("{\n  \"Id\": 1,\n  \"Title\" \"x\"\n}").substr(0, 2), "3:");
}

TEST(OrderedMap, KeepsItsOrderWhileItGrowsAndShrinks) {
    OrderedMap<int, int> map;
    for (int i = 40; i > 0; --i) map[i] = i * i;
    EXPECT_EQ(map.begin()->first, 40);
    EXPECT_TRUE(map.Remove(39));
    EXPECT_FALSE(map.Remove(39));
    for (int i = 1; i <= 40; ++i) EXPECT_EQ(map.Get(i, -1), i == 39 ? -1 : i * i);
    // A key that was removed and comes back goes to the end, not to its old place.
    map[39] = 1;
    EXPECT_EQ((map.end() - 1)->first, 39);
    EXPECT_EQ(map.Get(39), 1);
}

TEST(Json, RefusesNestingWithoutEnd) {
    // Brackets this deep could exhaust the stack of a recursive reader, so they must end in an
    // ordinary error, both for a tree and for a value inside a map.
    const auto nested = [](std::size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_EQ(ParseJson(nested(100)).dump(), nested(100));
    EXPECT_THROW(ParseJson(nested(200'000)), JsonError);
    OrderedMap<std::string, Json> records;
    EXPECT_THROW(FromJson(R"({"deep":)" + nested(200'000) + R"(,"next":1})", records), JsonError);
}

}  // namespace
