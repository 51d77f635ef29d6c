/*
 * Turns a list of yields into the records that the income panels show. The constructor fills the
 * list from a house's top level or from the shop, and the two getters only read it, so they can be
 * called in any order and repeatedly. GetParams sorts the yields by whether they have a time and a
 * count, then picks the parts to fill; GetMaxLevelCraftIncomeParams keeps just the materials.
 */
#include "ui/framework/fields/income_service.h"

#include <fmt/format.h>

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/units/levelled_kinds.h"

IncomeService::IncomeService(int sid, bool isMaxLevel) {
    const auto* house = isMaxLevel ? PointerHelper::LoadData<LivingDataModel>(sid) : nullptr;
    // A sid that has no house data, or a house without levels, falls through to the shop's entry
    // below.
    if (house && !house->Levels.empty()) {
        const LivingLevelItem& top = house->Levels.back();
        _profit = {{StockManager::Workers, top.TechnoAmount}, {house->Coins, top.CoinAmount, top.Duration}};
        return;
    }
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    if (shop && shop->IsContains(sid)) _profit = shop->GetItem(sid)->Profit;
}

IncomePanel::Params IncomeService::GetParams(bool isNeedTimeForTimeIncome) const {
    using ObjectExtensions::Abbreviate;
    IncomePanel::Params params;
    params.Title = PointerHelper::LoadLocale("flash:1493974923932");
    // With no yields the record holds the title alone. The return also guards front() and back()
    // below, which need at least one entry.
    if (_profit.empty()) return params;

    IconFieldPanel::Params icons, untimed;
    TimeIncomePanel::Params timed;
    for (const BuildProfit& entry : _profit) {
        // An entry with neither count nor time lands only in the icons; one with a time but no
        // count lands in both the icons and the timed list.
        if (entry.Count == 0) icons.Items.push_back({entry.Sid});
        if (entry.Time != 0)
            timed.Items.push_back({IconHelper::LoadIcon(entry.Sid), CountedWords::Period(entry.Time), entry.Sid,
                                   entry.Count, isNeedTimeForTimeIncome});
        else if (entry.Count != 0)
            untimed.Items.push_back({entry.Sid, entry.Count});
    }
    // Bare icons are used only when every entry lacks a count. With three entries of which one has
    // a count, the sizes are 2 and 3 and no icons are set.
    if (icons.Items.size() == _profit.size()) params.IconsIncomeParams = icons;
    if (!timed.Items.empty()) params.TimeIncomeParams = timed;

    const auto line = [](int sid, std::string amount) {
        return SimpleIncomePanel::Params{IconHelper::LoadIcon(sid), std::move(amount), sid};
    };
    const BuildProfit &first = _profit.front(), &last = _profit.back();
    const bool isOneMaterial = std::ranges::count(_profit, first.Sid, &BuildProfit::Sid) == std::ssize(_profit);
    // Several entries of one material become a range from the first count to the last, in list
    // order: counts 5, 7 and 9 give "5-9". Otherwise a single untimed entry takes the simple line,
    // and two or more go to the list of amounts.
    if (_profit.size() > 1 && isOneMaterial)
        params.SimpleIncomeParams = line(first.Sid, Abbreviate(first.Count) + "-" + Abbreviate(last.Count));
    else if (untimed.Items.size() == 1)
        params.SimpleIncomeParams = line(untimed.Items[0].Sid, Abbreviate(untimed.Items[0].Count));
    else if (!untimed.Items.empty())
        params.DefaultIncomeParams = untimed;
    return params;
}

MaxLevelCraftIncome::Params IncomeService::GetMaxLevelCraftIncomeParams() const {
    constexpr int SpeedUpPercent = 25;
    MaxLevelCraftIncome::Params params;
    params.Title = PointerHelper::LoadLocale("flash:1588238339");
    params.BuildingsSpeedUp = fmt::format("{} {}%", PointerHelper::LoadLocale("flash:1588256304"), SpeedUpPercent);
    IconFieldPanel::Params icons;
    // Each material gets one icon, in the order of first appearance: sids 101, 3, 101 give 101, 3.
    for (const BuildProfit& entry : _profit)
        if (std::ranges::count(icons.Items, entry.Sid, &MaterialFieldBase::Params::Sid) == 0)
            icons.Items.push_back({entry.Sid});
    if (!icons.Items.empty()) params.IconsIncomeParams = icons;
    return params;
}
