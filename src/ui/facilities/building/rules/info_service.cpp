/*
 * Gathers what a building's window tells of its present level: a title, the upgrade text and up to
 * four optional panels. GetParams asks the getters one after another, and an empty optional stands
 * for a panel that is not needed. The type of the level, found by a cast, decides which getters
 * answer: a dwelling fills both the icon row and the timed income, while a golden level fills at
 * most one of the two. Period serves both the timed income and the time panel, so the two show the
 * same interval.
 */
#include "ui/facilities/building/rules/info_service.h"

#include <utility>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/units/levelled_kinds.h"
#include "server/time/unix_time.h"
#include "ui/facilities/building/rules/upgrade_gains.h"
#include "units/unit_kinds.h"
#include "world/world_manager.h"

namespace {
/// The building's present level. Null for a building site, and when the building's levels are not of type `T`.
template <class T>
const T* PresentLevel(const AdminUnitController& admin) {
    return dynamic_cast<const T*>(admin.Level(0));
}

/// True when the building always pays, and only one kind of thing. The building's window has a row of its own for such
/// an income.
bool IsSureOfOne(const GoldenLevelItem& level) {
    // The size is tested first because front() needs a list that is not empty. One entry with
    // probability 100 is sure; one entry with 60, or two with 100 each, is not.
    return level.Income.size() == 1 && level.Income.front().Probability >= 100;
}
}  // namespace

UnitInteractionV3InfoService::Params UnitInteractionV3InfoService::GetParams() const {
    std::string title = PointerHelper::LoadLocale("flash:1574952415");
    if (_unit->Class() == UnitClass::StoreHouseUnit) title = PointerHelper::LoadLocale("flash:1574952365");
    if (_unit->Class() == UnitClass::DecorUnit)  // each town has its own kind of happiness
        title = PointerHelper::LoadTitle(WorldManager::WorldData().Constant.Happiness);
    return {.Title = std::move(title),
            .UpgradeText = PointerHelper::LoadLocale("flash:1495555231739"),
            .IsCanUpgrade = AdminData().IsCanUpgrade(),
            .TimeIncomeParams = GetTimeIncomeParams(),
            .IncomeParams = GetIncomeParams(),
            .SimpleIncomeParams = GetSimpleIncomeParams(),
            .TimeParams = GetTimeParams()};
}

std::optional<IconFieldPanel::Params> UnitInteractionV3InfoService::GetIncomeParams() const {
    if (const auto* living = PresentLevel<LivingLevelItem>(AdminData()))
        return IconFieldPanel::Params{{{StockManager::Workers, living->TechnoAmount}}};
    const auto* golden = PresentLevel<GoldenLevelItem>(AdminData());
    // A sure single income is left to GetTimeIncomeParams, which tests the same condition the
    // other way round. Change both together, or a payment appears twice or not at all.
    if (!golden || golden->Income.empty() || IsSureOfOne(*golden)) return {};
    IconFieldPanel::Params params;
    for (const GoldenIncome& income : golden->Income)
        params.Items.push_back({income.Sid, income.Count, ChanceWording(income)});
    return params;
}

std::optional<SimpleIncomePanel::Params> UnitInteractionV3InfoService::GetSimpleIncomeParams() const {
    const UnitCapacity capacity = _unit->Kind().Capacity;
    if (capacity != UnitCapacity::Happiness && capacity != UnitCapacity::Volume) return {};
    // A warehouse keeps sid 0 in the result, and the icon lookup below then falls back to the
    // stock's volume. For a decoration the same sid gives both the icon and the value that is
    // passed on.
    const int sid = capacity == UnitCapacity::Happiness ? WorldManager::WorldData().Constant.Happiness : 0;
    const Sprite* icon = IconHelper::LoadIcon(sid ? sid : StockManager::Volume);
    if (!icon) return {};
    return SimpleIncomePanel::Params{icon, ObjectExtensions::Abbreviate(_unit->GetCapacityAmount(false)), sid};
}

std::optional<TimeIncomePanel::Params> UnitInteractionV3InfoService::GetTimeIncomeParams() const {
    // The icon has a sid of its own because a dwelling takes its coin picture from its kind, while
    // the amount is counted in the world's coins. A golden income passes the same sid twice.
    const auto row = [this](int iconSid, int sid, int amount) {
        return TimeIncomePanel::Params{{{.Icon = IconHelper::LoadIcon(iconSid),
                                         .Time = CountedWords::Period(Period()),
                                         .Sid = sid,
                                         .Amount = amount,
                                         .IsNeedTime = true}}};
    };
    if (const auto* living = PresentLevel<LivingLevelItem>(AdminData()))
        return row(AdminData().AdminDataByCast<LivingAdminItem>()->Coins, WorldManager::WorldData().Constant.Coins,
                   living->CoinAmount);
    const auto* golden = PresentLevel<GoldenLevelItem>(AdminData());
    if (!golden || !IsSureOfOne(*golden)) return {};
    const GoldenIncome& income = golden->Income.front();
    return row(income.Sid, income.Sid, income.Count);
}

std::optional<TimePanel::Params> UnitInteractionV3InfoService::GetTimeParams() const {
    const int period = Period();
    // A period of 0 means that there is no regular payment, so the panel is left out rather than
    // shown with a zero time.
    if (period == 0) return {};
    TimePanel::Params params{UnixTime::SecondsToShortDate(period)};
    // The tick text is added to the plain duration only while the unit is crafting.
    if (_unit->IsCrafting()) params.TickTimeTextParams = GetTickParams(period);
    return params;
}

int UnitInteractionV3InfoService::Period() const {
    if (const auto* living = PresentLevel<LivingLevelItem>(AdminData())) return living->Duration;
    const auto* golden = PresentLevel<GoldenLevelItem>(AdminData());
    return golden ? golden->Duration : 0;
}
