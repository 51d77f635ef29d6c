/*
 * Builds the small game that the economy tests share and turns its results into short text. Folder
 * writes the design data, Create puts managers over that folder, and Journal and Note render
 * pending transactions and events as strings for comparison. The folder outlives each game, so
 * what one game has saved is there for the next. Expected numbers in the tests rest on the amounts
 * written here, so a change to them reaches far.
 */
#include "economy/fixture.h"

EconomyTest::Folder::Folder() {
    Write("GameData/CommonGameDataModel.json", R"({"Data": [
        {"ID": 2, "type": "Material", "TypedId": 1}, {"ID": 5, "type": "Material", "TypedId": 1},
        {"ID": 32, "type": "Techno", "TypedId": 1}, {"ID": 708, "type": "Material", "TypedId": 1},
        {"ID": 101, "type": "Material", "TypedId": 1, "Title": "wood"}, {"ID": 102, "type": "Material", "TypedId": 1},
        {"ID": 201, "type": "Currency", "TypedId": 1}, {"ID": 202, "type": "Food", "TypedId": 1},
        {"ID": 203, "type": "Techno", "TypedId": 1}, {"ID": 204, "type": "Happiness", "TypedId": 1},
        {"ID": 304, "type": "Happiness", "TypedId": 1}, {"ID": 700, "type": "Avatar", "TypedId": 1},
        {"ID": 900, "type": "Hut", "TypedId": 2}, {"ID": 901, "type": "Storehouse", "TypedId": 2},
        {"ID": 902, "type": "Prestige", "TypedId": 2}]})");
    Write("GameData/MaterialDataModel.json", R"({"dataList": [
        {"ID": 2, "ForGlobalStock": true}, {"ID": 5, "ForGlobalStock": true}, {"ID": 32}, {"ID": 708},
        {"ID": 101, "IsLimitedByStock": true, "firstcost": {"Sid": 0, "Count": 0.7}},
        {"ID": 102, "IsLimitedByStock": true, "firstcost": {"Sid": 5, "Count": 2}},
        {"ID": 201, "ForGlobalStock": true}, {"ID": 202}, {"ID": 203}, {"ID": 204}, {"ID": 304},
        {"ID": 700, "ForGlobalStock": true}]})");
    // The two lands share coins, food and workers but have happiness of their own, 204 and 304.
    // The default of 3 workers in land 1 is the base to which buildings add.
    Write("GameData/WorldCharacteristicModel.json", R"({"lands": [
        {"_id": 1, "Constant": {"Coins": 201, "Food": 202, "Techno": 203, "Happiness": 204, "DefaultTechnoCount": 3}},
        {"_id": 2, "Constant": {"Coins": 201, "Food": 202, "Techno": 203, "Happiness": 304, "DefaultTechnoCount": 1}}]})");
    // The 10 of sid 5 belong to the user and go along to any world; the 80 wood belong to world 1,
    // and world 2 starts with no stock.
    Write("GameData/StartStockDataModel.json", R"({"UserData": [{"Key": 5, "Value": 10}],
        "Stock": [{"NameWorld": 1, "StockData": [{"Key": 101, "Value": 80}, {"Key": 708, "Value": 100}]}]})");
    // Levels begin at 0, 100, 250 and 1000 experience, so 150 means level 2. Bonuses are given as
    // sid and amount: level 3 brings 2 of sid 5 and 50 wood.
    Write("GameData/LevelDataModel.json", R"({
        "levels": [{"ID": 1, "experience": 0}, {"ID": 2, "experience": 100, "bonus": [{"Key": 5, "Value": 1}]},
                   {"ID": 3, "experience": 250, "bonus": [{"Key": 5, "Value": 2}, {"Key": 101, "Value": 50}]},
                   {"ID": 4, "experience": 1000}],
        "happiness": [{"ID": 1, "experience": 0}, {"ID": 2, "experience": 10}, {"ID": 3, "experience": 99}]})");
    Write("GameData/FormulaModel.json", R"({"formulas": [{"Key": "sell_price", "Value": "x", "RoundingType": 2}]})");
    Write("RuntimeModels/BundleGroupsMain.json", "{}");
}

void EconomyTest::Create() {
    // `emplace` destroys the previous game before it builds the new one, so two never run over the
    // same folder.
    game.emplace(folder, PartialGame::TypesOf<LocaleManager, AuthentificationManager, UnixTime, UserManager,
                                              WorldManager, TransactionVerificationManager, StockManager>());
    doorkeeper.emplace().Set({Unasked::Gift}, false);  // there are no windows here
}

std::string EconomyTest::Journal() {
    std::string text;
    const TransactionRequest request = TransactionVerificationManager::Service().GetTransactions();
    const auto add = [&](const OrderedMap<int, int>& amounts) {
        for (const auto& [sid, amount] : amounts) text += fmt::format("{}{}:{}", text.empty() ? "" : " ", sid, amount);
    };
    // World amounts come first and common ones after them, whatever order they were made in: wood
    // and then bucks read "101:3 5:1". An empty request gives an empty string.
    for (const auto& [world, amounts] : request.MainTransactionByWorld) add(amounts);
    add(request.MainTransaction);
    return text;
}

void EconomyTest::Note(const EventData& event) {
    std::string line(NameOf(event.Event));
    // `As` gives null for another type, so an event without details leaves just its name, as
    // "EditProfile" does. The checks are independent, and each that fits adds its part.
    if (const auto* stock = event.As<StockEventData>()) line += fmt::format(" {} {}", stock->Sid, stock->Amount);
    if (const auto* target = event.As<TargetEventData>())
        line += fmt::format(" {} {}", target->TargetId, target->Amount);
    if (const auto* simple = event.As<SimpleEventData>()) line += fmt::format(" {}", simple->Parameter);
    if (const auto* social = event.As<SocialEventData>()) line += " " + social->Parameter;
    heard.push_back(std::move(line));
}
