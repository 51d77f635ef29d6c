/*
 * Works out what blocks the player's next copy of a shop item, and turns it into texts and panel
 * data. ShopLocks::Of tests the four conditions afresh; LockCheckService::Calculate copies its
 * result into the flags that the service inherits, then calls a Describe method for each missing
 * building or level. The output fields keep their defaults until Calculate has run. A purchased
 * unlock lifts everything but the limit on the number of copies.
 */
#include "shop/lock_check_service.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/world/world_characteristic_model.h"
#include "progression/search_system.h"
#include "shop/shop_count.h"
#include "shop/shop_manager.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

namespace {
/// Counts the buildings that fulfil a requirement, without those in the stock.
int CountFulfilling(const InfrastructureRequirement& requirement) {
    // Units above the required level count too: for level 3, units of levels 2, 3 and 5 give 2.
    return int(std::ranges::count_if(UnitsManager::GetMany.BySid(requirement.Sid),
                                     [&](const auto& unit) { return unit->UnitData.Level() >= requirement.Level; }));
}

std::string TextWithLevel(const char* key, int level) {
    return Replace(PointerHelper::LoadLocale(key), "%d", std::to_string(level));
}
}  // namespace

bool ShopLocks::NeverLocks(const ShopUnitDataItem& item) {
    return item.BackView == BackViewType::Donate || item.MarketId == ShopUnitSection::Pack;
}

ShopLocks ShopLocks::Of(const ShopUnitDataItem& item, const UnitInstance& instance) {
    LevelsService& levels = StockManager::Levels();
    const InfrastructureRequirement& needed = instance.InfrastructureRequirements;
    // A MaxCountOnMap of 0 means no limit. With a limit of 8, owning 8 sets the lock, since the
    // question is about one more.
    return {.IsLockedByInstanceLimit = item.MaxCountOnMap != 0 && ShopCount::Of(item.Sid, false) >= item.MaxCountOnMap,
            .IsLockedByInfra = CountFulfilling(needed) < needed.Count,
            .IsLockedByExpLevel = levels.Experience().CurrentLevel() < instance.UserLevel,
            .IsLockedByHapLevel = levels.Happiness().CurrentLevel() < instance.HappinessLevel};
}

LockCheckService::LockCheckService(int sid)
    : _item(ShopManager::FindItem(sid)),
      _instance(_item ? ShopManager::GetShopUnitDataInstance(*_item, false) : nullptr) {}

LockCheckService& LockCheckService::Calculate() {
    // _instance is also null for an unknown sid, so this test must come before _item is
    // dereferenced.
    if (!_instance || NeverLocks(*_item)) return *this;
    const ShopLocks locks = Of(*_item, *_instance);

    IsLockedByInstanceLimit = locks.IsLockedByInstanceLimit;
    const int count = ShopCount::Of(_item->Sid, false);
    if (count != 0 && _item->MaxCountOnMap != 0) InstanceCountText = fmt::format("{}/{}", count, _item->MaxCountOnMap);
    if (std::ranges::count(ShopManager::PurchasedUnlocks(), _item->Sid) > 0) return *this;

    static_cast<ShopLocks&>(*this) = locks;
    // DescribeLevel appends to this panel, so a second Calculate on the same object would
    // otherwise repeat its entries.
    IconFieldParams.reset();
    // Every Describe call overwrites LockDescription, so the last one to run decides the text.
    // Reordering these lines changes which lock the player reads about.
    if (IsLockedByInfra) DescribeInfrastructure();
    if (IsLockedByHapLevel)
        DescribeLevel(AdminDataHelper::WorldData().Constant.Happiness, _instance->HappinessLevel, "flash:1574868061");
    if (IsLockedByExpLevel) DescribeLevel(StockManager::Experience, _instance->UserLevel, "flash:1574765649");
    LockOnlyRequiresHappiness = IsLockedByHapLevel && !IsLockedByExpLevel;
    return *this;
}

void LockCheckService::DescribeInfrastructure() {
    const InfrastructureRequirement needed = _instance->InfrastructureRequirements;
    auto& row = InfrastructureRequirementsParams.emplace();
    row.UnitsCount = CountFulfilling(needed);
    row.RequirementsCount = needed.Count;
    row.SId = needed.Sid;
    row.BsSprite = PointerHelper::LoadSprite(IconHelper::GetSpriteName(needed.Sid), AtlasPackingTag::BS);
    row.Reqs = PointerHelper::LoadLocale("flash:1554546963") + " " + CountedWords::Level(needed.Level);
    // The callback holds its own copy of the requirement, because the local one is gone once this
    // method returns.
    row.Search = [needed] { SearchSystem::SearchByInfrastructureRequirement(needed); };
    LockDescription =
        Replace(TextWithLevel("flash:1561041840", needed.Level), "%s", PointerHelper::LoadTitle(needed.Sid));
}

void LockCheckService::DescribeLevel(int materialSid, int level, const char* textKey) {
    if (!IconFieldParams) IconFieldParams.emplace();
    IconFieldParams->Items.push_back({materialSid, level, CountedWords::LevelWording()});
    LockDescription = Replace(TextWithLevel(textKey, level), "%s", PointerHelper::LoadTitle(materialSid));
}
