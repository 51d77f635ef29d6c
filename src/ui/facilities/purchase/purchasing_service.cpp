/*
 * Works out which required materials the player lacks, prices them in bucks and carries out the
 * purchase. GetParams stores the request, lists the shortages and builds the panel's rows, whose
 * actions call back into this object, so it must outlive them. A purchase takes the payment, adds
 * the goods and then lists the shortages again to decide whether the request is complete. The
 * stored request and the list of shortages are shared by all these steps, so the list has to be
 * rebuilt whenever the request or the stock changes.
 */
#include "ui/facilities/purchase/purchasing_service.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "economy/audio/audio_manager.h"
#include "economy/formulas/purchasing_price_service.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "progression/search_system.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "world/world_manager.h"

namespace {
/// What the player buys to meet a requirement. Workers cannot be bought, only hired for one job.
int SidToBuy(int requiredSid) {
    return requiredSid == StockManager::Workers ? WorldManager::WorldData().Constant.Techno : requiredSid;
}
}  // namespace

// ---- the request

PurchasingService::ParamsByDefault PurchasingService::GetParamsByDefault() {
    return {PointerHelper::LoadLocale("flash:1553766379")};
}

PurchasingService::Params PurchasingService::GetParams(const ExternalParams& request) {
    _request = request;
    // Set on the stored request, because both the payment and the goods later copy their context
    // from it.
    _request.TransactionContext.EventType = EventType::BuyMaterial;
    // Must come before the params are built, as the rows and the total price both read the list it
    // fills.
    FindMissing();
    Params params{{}, _purchasingData.size() > 1, PurchaseEverythingParams()};
    // Bucks get no row, since they are what the player pays with.
    for (const auto& [sid, amount] : ScriptableListHelper::ToDictionarySafe(_request.Requirements))
        if (sid != StockManager::Bucks) params.ItemParams.push_back(GetItemParam(sid));
    return params;
}

void PurchasingService::FindMissing() {
    // In a free process or a tutorial each price is 0, and the panel then buys on the first tap.
    const bool isFree = _request.IsFreeProcess || TutorialManager::IsTutorialActive();
    _purchasingData.clear();
    for (const auto& [required, amount] : ScriptableListHelper::ToDictionarySafe(_request.Requirements)) {
        // The shortage is measured on the required material, but stored under the one that is
        // sold. For workers these differ: the stock is checked for workers, and Techno is bought.
        const int sid = SidToBuy(required), missing = StockManager::Check().Missing(required, amount);
        if (sid == StockManager::Bucks || missing == 0) continue;
        _purchasingData.push_back(
            {sid, {required, amount}, missing, isFree ? 0 : CalculatePriceInDollarsSingle(sid, missing)});
    }
}

const PurchasingService::PurchasingData* PurchasingService::Missing(int sid) const {
    const auto found = std::ranges::find(_purchasingData, sid, &PurchasingData::Sid);
    return found == _purchasingData.end() ? nullptr : &*found;
}

PurchasingService::PurchaseItemParam PurchasingService::GetItemParam(int requiredSid) {
    const int sid = SidToBuy(requiredSid);
    const PurchasingData* missing = Missing(sid);
    // So a workers requirement shows Techno while it is unmet and workers once it is met.
    PurchaseItemParam row{.Sid = missing ? sid : requiredSid};  // what is sold, or what the player has
    if (const MaterialDataItem* material = AdminDataHelper::GetMaterialData(row.Sid))
        row.PreviewSprite = PointerHelper::LoadSprite(material->Preview, AtlasPackingTag::IC);
    // A met requirement gets a picture but no price or actions.
    if (!missing) return row;
    row.IsNotEnough = true;
    row.Price = missing->Price;
    row.AmountText = "x" + ObjectExtensions::Abbreviate(missing->DesiredAmount);
    row.SearchAction = [this, requiredSid] { Search(requiredSid); };
    // The actions capture the sid and look the shortage up again, since a pointer into the list
    // would dangle once FindMissing rebuilds it.
    row.BuyCheckAvailability = [this, sid] { return PurchasingSingleCheckAvailability(sid); };
    row.BuyAction = [this, sid] { PurchaseSingle(sid); };
    return row;
}

PurchasingService::EverythingParams PurchasingService::PurchaseEverythingParams() {
    const int price = PriceInDollarsAllWithDiscount();
    // Fixed text that has to agree with the factor 0.8 in PriceInDollarsAllWithDiscount; changing
    // one means changing the other.
    return {.DiscountText = "-20%",
            .ButtonText = fmt::format("{} {}", PointerHelper::LoadLocale("flash:1499344606403"), price),
            .PurchasingEverythingCheckAvailability = [this] { return PurchasingEverythingCheckAvailability(); },
            .PurchasingEverythingAction = [this] { PurchaseAll(); },
            .Price = price};
}

void PurchasingService::Search(int sid) const {
    SearchSystem::SearchByPurchasing(sid);
    // The callback is copied before it runs, so it may replace `_onSearch` itself. The window is
    // cleaned up last.
    if (const Action onSearch = _onSearch) onSearch();
    if (_cleanUpWindow) _cleanUpWindow();
}

void PurchasingService::Clear() {
    _purchasingData.clear();
    // The request is emptied before the callback runs, so OnCanceled can start a new one without
    // it being wiped. After a completed purchase the request is already empty, and nothing is
    // cancelled.
    if (const Action onCanceled = std::exchange(_request, {}).OnCanceled) onCanceled();
}

// ---- prices

int PurchasingService::CalculatePriceInDollarsSingle(int sid, int missingQuantity) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    const auto& curves = *PointerHelper::LoadModel<PurchasingDataModel>();
    // A material without data is priced with purchasing type 0 and a first cost of 0.
    return PurchasingPriceService::GetPriceInDollars(curves.GetItem(material ? material->PurchasingTypeId : 0),
                                                     missingQuantity, material ? material->FirstCost.Count : 0);
}

int PurchasingService::PriceInDollarsAllWithDiscount() const {
    constexpr double Discounted = 0.8;
    std::int64_t sum = 0;
    // Skips materials that have arrived since the list was made, so the player does not pay for
    // them.
    for (const PurchasingData& missing : _purchasingData)
        if (!StockManager::Check().IsEnough(missing.Requirement)) sum += missing.Price;
    // The fraction is cut off: prices of 33 and 24 add up to 57, and 45.6 becomes 45. The sum is
    // 64-bit, so adding many int prices does not overflow.
    return Saturated(std::int64_t(double(sum) * Discounted));
}

bool PurchasingService::CheckDollarInRequirements(const std::vector<ScriptableIntInt>& requirements) {
    const bool hasBucks = std::ranges::count(requirements, StockManager::Bucks, &ScriptableIntInt::Key) > 0;
    if (!hasBucks || StockManager::Check().IsEnough(requirements)) return true;
    WindowManagerHelper::OpenBank(StockManager::Bucks);
    return false;
}

bool PurchasingService::PurchasingSingleCheckAvailability(int sid) const {
    const PurchasingData* missing = Missing(sid);
    return missing && WindowManagerHelper::CheckBucks(missing->Price);
}

bool PurchasingService::PurchasingEverythingCheckAvailability() const {
    return IsAnythingMissing() && WindowManagerHelper::CheckBucks(PriceInDollarsAllWithDiscount());
}

// ---- buying

void PurchasingService::PurchaseSingle(int sid) {
    // Amount and price are copied out of the list here, before the purchase rebuilds it. A sid
    // that is no longer missing buys nothing.
    if (const PurchasingData* missing = Missing(sid)) Purchase({{sid, missing->DesiredAmount}}, missing->Price);
}

void PurchasingService::PurchaseAll() {
    if (!IsAnythingMissing()) return;
    std::vector<ScriptableIntInt> materials;
    // Uses the same test as the total price, so the goods handed over are the ones paid for.
    for (const PurchasingData& missing : _purchasingData)
        if (!StockManager::Check().IsEnough(missing.Requirement))
            materials.push_back({missing.Sid, missing.DesiredAmount});
    Purchase(std::move(materials), PriceInDollarsAllWithDiscount());
}

void PurchasingService::Purchase(std::vector<ScriptableIntInt> materials, int price) {
    // Takes its own copy of the materials, because they are moved into the payment's context
    // below.
    const Transaction goods{
        .Materials = materials, .IsUnlimited = true, .TransactionContext = _request.TransactionContext};
    Transaction payment{.Materials = {{StockManager::Bucks, price}}, .TransactionContext = _request.TransactionContext};
    payment.TransactionContext->AddedMaterials = std::move(materials);
    // Payment comes first: if it fails, no goods are added and no callback runs.
    if (!StockManager::Transaction().Remove(payment)) return;

    AudioManager::SfxPlayer.Play("ZoneOpenBegin");
    // Raised only while the goods are added, so code that reacts to the stock change can tell that
    // a purchase caused it. It is down again before the caller's callback runs.
    _isPurchasing = true;
    StockManager::Transaction().Add(goods);
    _isPurchasing = false;
    AfterPurchase();
}

/// Tells the caller what was bought. The callback is first taken out of the request, since the caller may answer with a
/// new one.
void PurchasingService::AfterPurchase() {
    // Reads the request's requirements, so it must run before the request is emptied below. With
    // two materials missing, buying one calls OnPurchaseSingle and keeps the request; buying the
    // other empties it and calls OnCompleted.
    FindMissing();
    const Action next = IsAnythingMissing() ? _request.OnPurchaseSingle : std::exchange(_request, {}).OnCompleted;
    if (next) next();
}
