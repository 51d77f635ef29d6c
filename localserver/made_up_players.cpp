/*
 * Makes players up from a fixed table of people, so that each looks the same at every visit
 * although nothing about them is stored. Ids lists the valid ids, and Has tests against that list.
 * Profile and Town expect an id that Has accepts, since they turn it into a number and then into a
 * place in the table. What looks random is drawn with the id as part of the seed, and Town applies
 * such draws to the mayor's save.
 */
#include "localserver/made_up_players.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/core/json.h"
#include "engine/core/random.h"

namespace {

struct Person {
    const char* Name;
    int Level;
    int Avatar, Frame, Banner;
    const char* SocialNetworkId = "";  // the id by which the simulated social network knows the person
};
constexpr Person People[] = {
    {"Marigold", 7, 3642, 5396, 5408, "500004"},
    {"Tobias", 9, 3641, 5413, 5417, "500005"},
    {"Captain Oda", 14, 3639, 5412, 5395},
    {"Granny Plum", 12, 3643, 5414, 5410},
    {"Pip", 8, 3644, 5412, 5417},
    {"Rye and Sons", 11, 3638, 5411, 5408},
    {"Ingrid", 16, 3640, 5409, 5416},
    {"Barnaby", 10, 3645, 5396, 5410},
    {"Juniper", 13, 5407, 5413, 5416},
    {"Old Salt", 18, 3639, 5396, 5415},
    {"Wilhelmina", 20, 3643, 5409, 5410},
    {"Fennel", 7, 3641, 5396, 5408},
};
// Must stay at 100 or less, or the last people would share their ids with the crowd.
constexpr int PeopleCount = int(std::size(People));

// Ids past the end go round the table again: 2000100, the first of the crowd, gives 100 % 12 = 4,
// which is Pip. The id must not be below FirstId, or the index would be negative.
const Person& PersonOf(int id) {
    return People[(id - MadeUpPlayers::FirstId) % PeopleCount];
}

/// A random-looking number from 0 to 99, always the same for one made-up player and one `thing`, such as a building.
int Percent(int player, int thing) {
    // A negative `thing` wraps round in the unsigned sum, which is well defined and just gives
    // another seed.
    return int(RandomSource(std::uint64_t(player) * 100'003 + std::uint64_t(thing)).Next() % 100);
}

}  // namespace

std::vector<std::string> MadeUpPlayers::Ids() const {
    std::vector<std::string> ids;
    for (int i = 0; i < PeopleCount; ++i) ids.push_back(std::to_string(FirstId + i));
    for (int i = 0; i < Crowd; ++i) ids.push_back(std::to_string(FirstOfCrowd + i));
    return ids;
}

bool MadeUpPlayers::Has(const std::string& player) const {
    return std::ranges::count(Ids(), player) > 0;
}

std::string MadeUpPlayers::Profile(const std::string& player) {
    constexpr int English = 10;
    const int id = std::stoi(player);
    const Person& person = PersonOf(id);
    const bool isOfCrowd = id >= FirstOfCrowd;
    // At level 7 this is 49 times 100 to 199, so 4900 to 9751. The profits and the time are
    // derived from it, and so grow together.
    const int deeds = person.Level * person.Level * (100 + Percent(id, 0));
    const Json profile{{"Common",
                        {{"Name", person.Name + (isOfCrowd ? " " + std::to_string(id - FirstOfCrowd + 1) : "")},
                         {"Level", person.Level},
                         {"FacebookId", isOfCrowd ? "" : person.SocialNetworkId},
                         {"Language", English}}},
                       {"Statistics",
                        {{"TimeInGame", deeds * 9},
                         {"FoodProfit", deeds / 3},
                         {"CoinsProfit", deeds * 4},
                         {"QuestCompleted", person.Level * 4},
                         {"AchievementComplete", person.Level / 7},
                         {"WorkersAmountAcrossAllMaps", 2 + person.Level / 4}}},
                       {"View", {{"AvatarId", person.Avatar}, {"BannerId", person.Banner}, {"FrameId", person.Frame}}}};
    return profile.dump();
}

std::vector<Players::Record> MadeUpPlayers::Town(const std::string& player) const {
    // Made-up players' towns are copies of the mayor's. So that no two look alike, buildings of which the mayor has
    // this many may be missing; land, bridges and public buildings all stay.
    constexpr int Many = 5;
    const std::string list = "UnitsManager_Brannock_WorldUnit";
    const nlohmann::json save = nlohmann::json::parse(MayorSave, nullptr, false);
    // Parsing without exceptions turns unreadable text into a discarded value, which is not an
    // object.
    if (!save.is_object() || save.empty()) return {};
    const nlohmann::json units = save.front().value("UnitsManager", nlohmann::json::object());

    std::map<int, int> built;  // buildings by kind; roads and wild trees have no level, and do not count
    for (const auto& unit : units)
        if (unit.contains("lvl")) ++built[unit.value("SId", 0)];

    const int id = std::stoi(player);
    std::vector<Players::Record> records;
    nlohmann::json keys = nlohmann::json::array();
    for (const auto& key : units.value(list, nlohmann::json::array())) {
        const std::string fullKey = list + "_" + key.get<std::string>();
        nlohmann::json unit = units.value(fullKey, nlohmann::json::object());
        if (const int kind = unit.value("SId", 0); built[kind] >= Many) {
            const int lot = Percent(id, unit.value("Id", 0));
            // From 0 to 66 for the kind, plus three for each level: 21 to 86 at level 7, 60 to 126
            // at level 20. From 100 on, no building of the kind is left out, as a lot is at most
            // 99.
            const int liking = Percent(id, -kind) * 2 / 3 + PersonOf(id).Level * 3;
            if (lot >= liking) continue;
            // Gives a level from 1 to the mayor's: lot 40 at level 3 becomes 1 + 40 % 3 = 2. The
            // maximum keeps the divisor above zero.
            unit["lvl"] = 1 + lot % std::max(1, unit.value("lvl", 1));
        }
        keys.push_back(key);
        records.push_back({fullKey, unit.dump()});
    }
    // Written last, when it is known which units stayed, so that the list names no building that
    // was left out.
    records.push_back({list, keys.dump()});
    return records;
}
