/*
 * Fills the data models from the sections of the export, by a table that pairs each model with a
 * function that reads it. Many models are plain copies of sections; the functions before the table
 * serve those that also need rows filtered, sorted, checked or put together from several sections.
 * Each function answers whether there was something to read. A mistake that is thrown ends the
 * reading of that model, while one added to `source.Errors` is reported and the reading goes on.
 * No function uses what another one has read, but `Levels` needs the shop units to be complete
 * beforehand.
 */
#include "gamedata/import/section_parsers.h"

#include <algorithm>

#include "gamedata/economy/bank_data_model.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/formula_model.h"
#include "gamedata/economy/level_data_model.h"
#include "gamedata/economy/purchasing_data_model.h"
#include "gamedata/economy/start_stock_data_model.h"
#include "gamedata/import/json_parser_helper.h"
#include "gamedata/import/model_reader.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/life/wish_data_model.h"
#include "gamedata/offers/ads_models.h"
#include "gamedata/offers/offers_data_model.h"
#include "gamedata/offers/reward_models.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "gamedata/world/world_characteristic_model.h"

namespace SectionParsers {

using namespace JsonParserHelper;
using namespace ModelReader;

namespace {

/// Runs `work`, which reads design data, and adds the file and line to a `JsonError` that it throws.
template <class Work>
void At(const Source& source, const std::string& path, Work work) {
    // Not meant for `ReadRoot`, `ReadRecord` or `ReadField`: their errors carry file and line
    // already and would get them twice. Exceptions other than `JsonError` pass through unchanged.
    try {
        work();
    } catch (const JsonError& error) {
        throw JsonError(source.Data.Complaint(path, error.what()));
    }
}
std::string RowPath(const char* section, std::size_t row) {
    // RowPath("lands", 2) gives "lands[2]". The number is the one in the joined section;
    // `Complaint` finds the row's number in its own file.
    return fmt::format("{}[{}]", section, row);
}

std::vector<ScriptableIntInt> Amounts(const Json& row, const char* key) {
    bool isGood = true;
    auto amounts = containsKey(row, key) ? parseScriptableIntInt(row.at(key), isGood) : std::vector<ScriptableIntInt>();
    // The key in front becomes part of the path: a bad "stock" in the third land is reported at
    // "lands[2].stock". A missing key is no mistake and gives an empty list.
    if (!isGood) throw JsonError(std::string(key) + ": expected amounts by sid");
    return amounts;
}

bool Annexes(const Source& source, DesignModel& model) {
    const bool isThere = ReadRoot(source.Data, model);
    // Removed after reading, so a mistake in a disabled annex still spoils the model.
    std::erase_if(RecordsOf<AnnexData>(model).AnnexDataItems,
                  [](const AnnexDataItem& annex) { return !annex.Enabled; });
    return isThere;
}

bool Quests(const Source& source, DesignModel& model) {
    const bool isThere = ReadRoot(source.Data, model);
    // Stable, so that quests with the same Id keep the order in which the export has them.
    std::ranges::stable_sort(RecordsOf<QuestData>(model).Data, {}, &QuestDataItem::Id);
    return isThere;
}

bool Formulas(const Source& source, DesignModel& model) {
    const bool isThere = ReadRoot(source.Data, model);
    const std::vector<Formula>& formulas = RecordsOf<FormulaData>(model).Items;
    for (std::size_t i = 0; i < formulas.size(); ++i) {
        try {
            // Built only to see whether its constructor throws. A formula that fails is reported
            // but stays in the model.
            FormulaEvaluateService service(formulas[i]);
        } catch (const std::invalid_argument& error) {
            // `i` serves as the row's number in the section, so the formulas must not be sorted or
            // filtered before this loop.
            source.Errors.push_back(source.Data.Complaint(RowPath("formulas", i), error.what()));
        }
    }
    return isThere;
}

bool Recipes(const Source& source, DesignModel& model) {
    const Json* section = source.Data.Section("crafting");
    if (!section) return false;
    for (const auto& [key, row] : section->items()) {
        // Skipped before it is read, so mistakes in a disabled recipe are not reported.
        if (!isEnabled(row)) continue;
        try {
            auto recipe = deserelize<CraftingDataItem>(row);
            // A recipe without a VisualRecipeId takes its OutMaterialId, so that the field is
            // filled for the reader of the model.
            if (!recipe.VisualRecipeId) recipe.VisualRecipeId = recipe.OutMaterialId;
            RecordsOf<CraftingData>(model).Items.push_back(std::move(recipe));
        } catch (const JsonError& error) {
            // Only this recipe is left out; the others stay, and the model is still made.
            source.Errors.push_back(source.Data.Complaint("crafting." + key, error.what()));
        }
    }
    return true;
}

/// Reads the price curves, where numbers that are written as texts have a decimal comma.
bool PriceCurves(const Source& source, DesignModel& model) {
    const Json* section = source.Data.Section("additional");
    if (!section) return false;
    for (std::size_t i = 0; i < section->size(); ++i)
        At(source, RowPath("additional", i), [&] {
            // A copy, because the export is constant and other readers see the same rows.
            Json row = section->at(i);
            for (auto& [name, value] : row.items())
                if (value.is_string() && name != "Title") {
                    // "0,75" becomes "0.75", which can be read as a number. Title is left alone,
                    // as a comma there belongs to the text. Texts deeper inside the row are not
                    // changed.
                    auto& text = value.get_ref<std::string&>();
                    std::ranges::replace(text, ',', '.');
                }
            RecordsOf<PurchasingData>(model).List.push_back(deserelize<PurchasingDataItem>(row));
        });
    return true;
}

bool StartStock(const Source& source, DesignModel& model) {
    auto& stock = RecordsOf<StartStockData>(model);
    // Both sections are asked for before either is read. Otherwise a mistake in "config" would end
    // the reading early and "lands" could be reported as unread.
    const Json *config = source.Data.Section("config"), *lands = source.Data.Section("lands");
    if (config) At(source, "config", [&] { stock.UserData = Amounts(*config, "Materials"); });
    for (std::size_t i = 0; lands && i < lands->size(); ++i)
        At(source, RowPath("lands", i), [&] {
            const Json& land = lands->at(i);
            stock.Stock.push_back({WorldName(ParseInt(land, "_id")), Amounts(land, "stock")});
        });
    // One of the two sections is enough for the model.
    return config || lands;
}

bool Bank(const Source& source, DesignModel& model) {
    auto& bank = RecordsOf<BankData>(model);
    const Json *storage = source.Data.Section("storage"), *vip = source.Data.Section("vip");
    if (storage)
        for (const auto& [sid, entry] : storage->items()) {
            // Rows of other types in "storage" are passed over here.
            if (!typeChecked(entry, "Energy")) continue;
            At(source, "storage." + sid, [&, &entry = entry] {
                auto pack = deserelize<AdminBankItemData>(entry);
                // These members are set after the general reading, so they replace whatever it may
                // have put into the fields.
                pack.Amount = ParseInt(entry, "count");
                pack.OutSid = ParseInt(entry, "out");
                // Has to be checked before `at` below, which throws the JSON library's own
                // exception for a missing member; `At` would not add a place to that.
                if (!containsKey(entry, "price")) throw JsonError("its price is missing");
                // {"price": {"5": "3"}} gives 3. `Below` puts "price." before an error, so that
                // the message shows the whole way, as in "storage.101.price.5".
                pack.PriceInDollars = Below("price", [&] { return ParseInt(entry.at("price"), "5"); });
                bank.FoodBankData.push_back(std::move(pack));
            });
        }
    for (std::size_t i = 0; vip && i < vip->size(); ++i)
        At(source, RowPath("vip", i), [&] {
            auto stage = deserelize<VipData>(vip->at(i));
            // The model has room for one reward, so the first amount counts: {"7": 50} gives sid 7
            // and amount 50. With no amounts, the fields stay as they were read.
            if (const auto reward = Amounts(vip->at(i), "bonus"); !reward.empty()) {
                stage.RewardItemSid = reward[0].Key;
                stage.RewardItemAmount = reward[0].Value;
            }
            bank.VipDatas.push_back(std::move(stage));
        });
    return storage || vip;
}

/// Reads the player's levels, and lists for each what the shop offers from that level on.
bool Levels(const Source& source, DesignModel& model) {
    const bool isThere = ReadRoot(source.Data, model);
    auto& levels = RecordsOf<LevelsData>(model);
    std::ranges::stable_sort(levels.ExperienceLevelDatas, {}, &LevelData::Index);
    std::ranges::stable_sort(levels.HappinessLevelDatas, {}, &LevelData::Index);
    for (ExperienceLevelData& level : levels.ExperienceLevelDatas) {
        // The list is worked out from the shop alone; anything that the section brought for it is
        // dropped. It gets the sids whose first instance has exactly this level: a unit with
        // UserLevel 3 is listed at level 3 and not again at 4. Units without instances and
        // abandoned ones are left out.
        level.AvailableBuildings.clear();
        for (const ShopUnitDataItem& item : source.Shop.dataList)
            if (!item.UnitInstance.empty() && item.UnitInstance[0].UserLevel == level.Index && !item.isAbandoned)
                level.AvailableBuildings.push_back(item.Sid);
    }
    return isThere;
}

/// Reads the offers, except those that passed a day or more ago and that no event can start again.
bool Offers(const Source& source, DesignModel& model) {
    const bool isThere = ReadRoot(source.Data, model);
    auto& offers = RecordsOf<OffersData>(model);
    const auto hasPassed = [&](const IntervalDrivenData& item) {
        constexpr std::int64_t day = 86400;
        // A Duration of 0 means that the offer has no end. One that starts at 1000000 and lasts
        // 3600 ends at 1003600, and is dropped once `Now` reaches 1090000, a day later.
        return item.Duration && item.StartParams.StartTime + item.Duration <= source.Now - day &&
               !item.StartParams.EventParams.IsAvailableEvents();
    };
    std::erase_if(offers.OfferData, hasPassed);
    std::erase_if(offers.BigBannerData, hasPassed);
    return isThere;
}

bool GuestRewards(const Source& source, DesignModel& model) {
    // Reads the rows into the list first; the loop then adds the amounts from "bonus". The section
    // is surely there after this line, so the pointer below is not null.
    if (!ReadField(source.Data, "guestbonus", "dataList", model)) return false;
    auto& rewards = RecordsOf<GuestRewardData>(model).dataList;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        try {
            // Row `i` of the list must still be row `i` of the section, so nothing may be sorted
            // or removed before. After a mistake the reward stays in the list and only its amounts
            // are not set.
            rewards[i].RewardDictionary = Amounts(source.Data.Section("guestbonus")->at(i), "bonus");
        } catch (const JsonError& error) {
            source.Errors.push_back(source.Data.Complaint(RowPath("guestbonus", i), error.what()));
        }
    }
    return true;
}

/// Reads the reward for watching advertisements. Of several rows the last one counts.
bool Advertising(const Source& source, DesignModel& model) {
    const Json* section = source.Data.Section("commercreward");
    if (!section) return false;
    for (const auto& [key, row] : section->items()) {
        try {
            // Replaces the whole reward each time. A row with a mistake throws before the
            // assignment, so the reward of the row before it stays; a row without "reward" empties
            // it.
            RecordsOf<AdvertisingData>(model).Reward = Amounts(row, "reward");
        } catch (const JsonError& error) {
            source.Errors.push_back(source.Data.Complaint("commercreward." + key, error.what()));
        }
    }
    return true;
}

bool WatchAds(const Source& source, DesignModel& model) {
    const Json* section = source.Data.Section("watch");
    if (!section) return false;
    constexpr std::pair<const char*, Rarity> pools[] = {
        {"Usual", Rarity::Usual}, {"Medium", Rarity::Medium}, {"Rare", Rarity::Rare}};
    for (const auto& [name, rarity] : pools)
        At(source, std::string("watch.") + name, [&, name = name, rarity = rarity] {
            // All three pools are required: one that is missing ends the reading, and the model is
            // not made.
            if (!containsKey(*section, name)) throw JsonError("this pool is missing");
            const Json& row = section->at(name);
            const auto numbers = [&](const char* key) {
                return containsKey(row, key) ? deserelize<std::vector<int>>(row.at(key)) : std::vector<int>();
            };
            // The 0 stands in the place of Count, which the next line sets from the number of
            // sids.
            PoolWatchAds pool{numbers("sid"), numbers("min"), numbers("max"), ParseInt(row, "probability"), 0, rarity};
            pool.Count = int(pool.Sid.size());
            // The three lists belong together by position: with sid [5, 9], min [1, 2] and max [3,
            // 4], sid 9 goes with 2 and 4. A missing list is empty, so a pool without any of them
            // passes with a Count of 0.
            if (pool.MinimumValues.size() != pool.Sid.size() || pool.MaximumValues.size() != pool.Sid.size())
                throw JsonError("\"sid\", \"min\" and \"max\" need the same length");
            RecordsOf<WatchAdsData>(model).Pooles.push_back(std::move(pool));
        });
    return true;
}

/// Reads a list of words as values of an enumeration, and leaves out unknown words.
template <class E>
std::vector<E> Words(const Json& row, const char* key) {
    std::vector<E> values;
    if (containsKey(row, key))
        for (const auto& word : deserelize<std::vector<std::string>>(row.at(key)))
            if (const auto value = FromName<E>(word)) values.push_back(*value);
    return values;
}

bool Wishes(const Source& source, DesignModel& model) {
    const Json* section = source.Data.Section("wish");
    if (!section) return false;
    auto& wishes = RecordsOf<WishData>(model).Data;
    for (const auto& [key, row] : section->items())
        At(source, "wish." + key, [&, &row = row] {
            // Works on a copy, from which "sex" is taken out before the general reading; `Words`
            // reads it from the original row further down.
            Json rest = row;
            rest.erase("sex");
            auto wish = deserelize<WishDataItem>(rest);
            // "apple" becomes "QX_apple". An icon that contains "QX_" anywhere is left as it is.
            if (wish.Icon.find("QX_") == wish.Icon.npos) wish.Icon = "QX_" + wish.Icon;
            wish.Sex = Words<Sex>(row, "sex");
            wish.Ages = Words<Age>(row, "age");
            // Only the sids, which are the keys, are kept; their values are not used.
            if (containsKey(row, "target"))
                for (const auto& [sid, unused] : deserelize<OrderedMap<int, Json>>(row.at("target")))
                    wish.Targets.push_back(sid);
            wishes.push_back(std::move(wish));
        });
    // Sorted after all rows are in, so wishes with the same Id stay in the order of the section.
    std::ranges::stable_sort(wishes, {}, &WishDataItem::Id);
    return true;
}

/// Reads the worlds, and lists for each all content updates that bring something to it.
bool Worlds(const Source& source, DesignModel& model) {
    const bool isThere = ReadRoot(source.Data, model);
    // Asked for before the answer is looked at, so that "updates" counts as read even when there
    // are no worlds.
    const Json* section = source.Data.Section("updates");
    if (!isThere || !section) return isThere;
    std::vector<WorldUpdateData> updates;
    for (const auto& [key, row] : section->items())
        At(source, section->is_array() ? "updates[" + key + "]" : "updates." + key,
           [&, &row = row] { updates.push_back(deserelize<WorldUpdateData>(row)); });
    // Sorting before the updates are handed out gives each world its list in this order; updates
    // of equal Order stay as the section has them.
    std::ranges::stable_sort(updates, {}, &WorldUpdateData::Order);
    for (WorldCharacteristicDataItem& world : RecordsOf<WorldCharacteristicDataCollection>(model).Items)
        for (const WorldUpdateData& update : updates)
            if (std::ranges::count(update.Lands, world.ID)) world.AllUpdates.push_back(update);
    return isThere;
}

}  // namespace

std::vector<Rule> Rules() {
    const auto root = [](const Source& source, DesignModel& model) { return ReadRoot(source.Data, model); };
    const auto record = [](const char* model, const char* section) {
        // Captures the pointers by value, as the rule outlives this call. They have to point to
        // text that lives as long, such as the literals below.
        const auto read = [=](const Source& source, DesignModel& m) { return ReadRecord(source.Data, section, m); };
        // The pair tells which section goes to which field. The field is empty here, since the
        // section fills the whole record.
        return Rule{model, read, {{section, ""}}};
    };
    const auto list = [](const char* model, const char* section, const char* field) {
        const auto read = [=](const Source& source, DesignModel& m) {
            return ReadField(source.Data, section, field, m);
        };
        return Rule{model, read, {{section, field}}};
    };
    // Models with `root` need no pairs, because their fields have the names of their sections. A
    // new model that needs no more than copying can use `root`, `record` or `list`; others need a
    // function of their own above.
    return {
        {"DailyRewardDataModel", root},
        {"MapAnimationModel", root},
        {"OrdersDataModel", root},
        {"PayWallDataModel", root},
        {"PersonageDataModel", root},
        {"PlatformUpdateDataModel", root},
        {"PlatformsModel", root},
        {"PopupWindowsModel", root},
        {"PushNotificationDataModel", root},
        {"ReturningPlayerModel", root},
        {"RewardOnTimerDataModel", root},
        {"RoadMapDataModel", root},
        {"ThemeDataModel", root},
        {"UpdateDataModel", root},

        record("AdsLimitModel", "adslimit"),
        record("RandomNamesModel", "randomnames"),
        record("TimeBonusModel", "timebonus"),

        list("AbTestModel", "abtests", "datas"),
        list("AchievementDataModel", "achievements", "Data"),
        list("CurrencyWatchAddDataModel", "ads", "WatchAddDataItems"),
        list("CutsceneDataModel", "cutscene", "Data"),
        list("DialogDataModel", "dialogs", "Data"),
        list("FaqDataModel", "faq", "faq"),
        list("MainInterfaceDataModel", "mainInterface", "Items"),

        {"AnnexDataModel", Annexes},
        {"QuestDataModel", Quests},
        {"FormulaModel", Formulas},
        {"CraftingDataModel", Recipes, {{"crafting", "Items"}}},
        {"PurchasingDataModel", PriceCurves, {{"additional", "List"}}},
        {"StartStockDataModel", StartStock, {{"config", ""}, {"lands", "Stock"}}},
        {"BankDataModel", Bank, {{"vip", "VipDatas"}}},
        {"LevelDataModel", Levels},
        {"OffersDataModel", Offers},
        {"GuestRewardDataModel", GuestRewards, {{"guestbonus", "dataList"}}},
        {"AdvertisingModel", Advertising, {{"commercreward", ""}}},
        {"WatchAdsModel", WatchAds, {{"watch", ""}}},
        {"WishDataModel", Wishes, {{"wish", "Data"}}},
        {"WorldCharacteristicModel", Worlds},
    };
}

}  // namespace SectionParsers
