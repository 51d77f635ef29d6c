#include "progression/search/material_search.h"

#include <algorithm>

#include "economy/account/main_interface_service.h"
#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "engine/scene/picking.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "progression/search/building_search.h"
#include "progression/search/search_services.h"
#include "progression/search_action_helper.h"
#include "progression/updates_manager.h"
#include "ui/framework/dialog/title_description_dialog_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace material_search {
namespace {

using namespace SearchActionHelper;

void ExplainSource(const MaterialDataItem& material, UnitBase& unit) {
    TitleDescriptionDialogWindow::Params params;
    params.Description =
        Replace(PointerHelper::LoadLocale("flash:1603122936"), "%name", PointerHelper::LoadLocale(material.Title));
    if (const UnitBase* land = LandToOpenFirst(unit))
        params.Description += " " + Replace(PointerHelper::LoadLocale("search:closed_land"), "%land",
                                            PointerHelper::LoadLocale(land->UnitAdminData->AdminData.Title));
    params.Spotlight = unit.Get<CircleCollider>();
    WindowManager::AddUniqueWithBlock<TitleDescriptionDialogWindow>(WindowPriority::OverOtherWindows,
                                                                    std::move(params));
}

/// How buildings, trees and the like yield a material without a recipe.
enum class Source { Grows, Pays, Gives };

/// The kinds of buildings, trees and the like that yield a material without a recipe. Workshops and fields are left
/// out: a search finds them by their recipes.
std::vector<std::pair<Source, int>> SourcesWithoutRecipe(int material) {
    std::vector<std::pair<Source, int>> sources;
    for (const int kind : AdminDataHelper::GetModel()->GetProductionSources(material)) {
        if (PointerHelper::LoadData<BuildingDataModel>(kind) || PointerHelper::LoadData<FieldDataModel>(kind)) continue;
        const auto& profit = AdminDataHelper::GetModel()->GetItem(kind)->Profit;
        const bool takesTime = std::ranges::find(profit, material, &ProfitData::Sid)->Time > 0;
        const bool grows = PointerHelper::LoadData<ResourceDataModel>(kind);
        sources.emplace_back(grows ? Source::Grows : takesTime ? Source::Pays : Source::Gives, kind);
    }
    return sources;
}

/// The kinds of camps whose scouts bring the material now and then.
Sids CampsWith(int material) {
    Sids camps;
    for (const MissionHouseAdminItem& camp : PointerHelper::LoadModel<MissionHouseDataModel>()->GetCollection())
        for (const MissionHouseAdminItem::Scout& scout : camp.Researchers)
            if (std::ranges::count(scout.Reward, material, &ProbabilityElement::Sid) > 0) camps.push_back(camp.sId);
    return camps;
}

/// Leads a player who needs coins, and cannot pay for a house that would bring some, to an order for the goods that
/// they have most of, or to selling goods in the warehouse.
bool FindSale() {
    if (!UserManager::MainUi().IsEnabled(MainInterfaceElement::StockButton)) return false;
    std::vector<std::pair<int, int>> goods;
    for (const auto& [sid, amount] : StockManager::Data().All())
        if (amount > 0 && AdminDataHelper::IsMaterial(sid) && AdminDataHelper::IsLimitedByStock(sid) &&
            !AdminDataHelper::IsFood(sid))
            goods.emplace_back(-amount, sid);
    if (goods.empty()) return false;
    std::ranges::sort(goods);
    SearchParams sale{.EventType = EventType::RemoveFromStock, .Missing = -goods.front().first};
    for (const auto& [amount, sid] : goods) sale.Storage.push_back(sid);
    return TrySearchWithService(sale);
}

void AddWaysTo(Ways& ways, const MaterialDataItem& material) {
    ways.Wanted = material.Sid;
    const auto explain = [&material](UnitBase& unit) { ExplainSource(material, unit); };
    const Sids recipes = RecipesFor(material.Sid);
    BuildingSearch::AddMakers(ways, KindsThatMake(recipes), recipes, false, explain);

    std::vector<int> kinds[3];
    for (const auto& [source, kind] : SourcesWithoutRecipe(material.Sid)) kinds[int(source)].push_back(kind);
    if (const Sids& giving = kinds[int(Source::Gives)]; !giving.empty()) {
        const bool isOneEnough = !AdminDataHelper::IsHappiness(material.Sid);
        BuildingSearch::AddGrowth(ways, WithRelatedKinds(giving), isOneEnough);
    }
    BuildingSearch::AddIncome(ways, kinds[int(Source::Pays)]);
    if (AdminDataHelper::IsCoin(material.Sid)) ways.Add(Way::Shop, FindSale);
    if (!kinds[int(Source::Grows)].empty()) BuildingSearch::AddGatherings(ways, {material.Sid});
    for (UnitBase* camp : UnitsOfKinds(CampsWith(material.Sid), true)) ways.AddPoint(Way::Elsewhere, *camp);
}

bool ShowNamedBuilding(const SearchParams& goal, const Sids& recipes) {
    const std::vector<UnitBase*> named = UnitsByIds(goal.Ids);
    if (named.empty()) return false;
    if (!SafeOpenUnitInteractionOnCraftPanel(*named.front(), recipes)) PointOnUnit(*named.front());
    return true;
}

/// Shows the building that the design data names as the source of a material that nothing in this city makes.
bool ShowNamedSource(const MaterialDataItem* material) {
    if (!material->SearchSource) return false;
    if (UnitBase* unit = UnitsManager::GetSingle.BySid(material->SearchSource)) {
        PointOnUnit(*unit);
        ExplainSource(*material, *unit);
        return true;
    }
    Ways ways(WindowPriority::OverOtherWindows);
    BuildingSearch::AddVisits(ways, {material->SearchSource});
    return ways.GoNearest();
}

bool ExplainRareSource(const std::vector<const MaterialDataItem*>& materials) {
    if (std::ranges::any_of(materials, &MaterialDataItem::IsRecievedOnlyInQuestReward)) {
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1583147353"), {});
        return true;
    }
    const auto bucks = std::ranges::find_if(materials, AdminDataHelper::isBuck, &MaterialDataItem::Sid);
    if (bucks != materials.end()) WindowManagerHelper::OpenBank((*bucks)->Sid);
    return bucks != materials.end();
}

}  // namespace
}  // namespace material_search

bool SearchMaterialSource(const SearchParams& goal) {
    using namespace material_search;
    std::vector<const MaterialDataItem*> materials;
    Sids recipes;
    for (const int sid : goal.Storage) {
        std::ranges::copy(RecipesFor(sid), std::back_inserter(recipes));
        if (const auto* material = PointerHelper::LoadData<MaterialDataModel>(sid)) materials.push_back(material);
    }
    if (ShowNamedBuilding(goal, recipes)) return true;

    Ways ways(WindowPriority::OverOtherWindows);
    if (!goal.Crafting.empty()) BuildingSearch::AddMakers(ways, goal.Storage, goal.Crafting, false);
    if (ways.GoNearest() || ExplainRareSource(materials)) return true;
    for (const MaterialDataItem* material : materials)
        if (UpdatesManager::IsUpdateAvailable(material->Update)) AddWaysTo(ways, *material);
    return ways.GoNearest() || std::ranges::any_of(materials, ShowNamedSource);
}
