#include "progression/search/material_search.h"

#include <algorithm>

#include "engine/core/text/strings.h"
#include "engine/scene/picking.h"
#include "foundation/extensions/list_extensions.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/crafting_data_model.h"
#include "progression/search_action_helper.h"
#include "progression/updates_manager.h"
#include "shop/shop_manager.h"
#include "ui/framework/dialog/title_description_dialog_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace material_search {
namespace {

using namespace SearchActionHelper;

/// By chance; null when it holds for none.
UnitBase* AnyWhere(Units units, bool (*holds)(const UnitBase&)) {
    std::erase_if(units, [&](const UnitBase* unit) { return !holds(*unit); });
    return ListExtensions::RandomOrDefault(units);
}
bool CanGrow(const UnitBase& unit) {
    return unit.UnitAdminData && unit.UnitAdminData->IsCanUpgrade();
}

/// From the best producer to the last resort.
constexpr bool (*Preferences[])(const UnitBase&) = {
    [](const UnitBase& unit) { return unit.UnitData.Level() > 0 && !unit.IsProcess(); },
    [](const UnitBase& unit) { return unit.UnitData.Level() > 0 && !unit.IsUpgrade(); },
    [](const UnitBase& unit) { return unit.UnitData.Level() > 0; },
    [](const UnitBase& unit) { return unit.UnitAdminData && unit.UnitAdminData->IsPreLimitLevel(); },
    [](const UnitBase&) { return true; }};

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

/// One search. Each step answers whether it has helped.
class Search {
public:
    explicit Search(const SearchParams& goal) : _goal(goal) {
        const auto* recipes = PointerHelper::LoadModel<CraftingDataModel>();
        for (const int sid : goal.Storage) {
            for (const CraftingDataItem& recipe : recipes->GetRecipesProducingMaterial(sid))
                _recipesProducingMaterials.push_back(recipe.formulaId);
            if (const auto* material = PointerHelper::LoadData<MaterialDataModel>(sid)) _materials.push_back(material);
        }
    }

    bool Run() {
        if (OpenNamedBuilding() || OpenBuildingOfGoal() || ShowRareSource()) return true;
        Sids available;
        for (const MaterialDataItem* material : _materials)
            if (UpdatesManager::IsUpdateAvailable(material->Update)) available.push_back(material->Sid);

        const int happiness = WorldManager::WorldData().Constant.Happiness;
        if (std::ranges::count(available, happiness)) {
            FindSourcesOf({happiness});
            return TryOpenProductionSource(AnyWhere(UnitsOfKinds(_sources, true), CanGrow)) ||
                   OpenStockOnAnyOf(_sources) || ShowInShop() || PointAtClosedLand();
        }
        FindSourcesOf(available);
        return OpenProducer() || OpenSearchSource() || OpenStockOnAnyOf(_sources) || PointAtClosedLand() ||
               ShowInShop();
    }

private:
    void FindSourcesOf(const Sids& materials) {
        for (const int sid : materials)
            std::ranges::copy(AdminDataHelper::GetModel()->GetProductionSources(sid), std::back_inserter(_sources));
        _sources = WithRelatedKinds(_sources);
    }

    bool TryOpenProductionSource(UnitBase* unit) const {
        if (unit && !SafeOpenUnitInteractionOnCraftPanel(*unit, _recipesProducingMaterials)) PointOnUnit(*unit);
        return unit != nullptr;
    }

    bool OpenNamedBuilding() const {
        const Units named = UnitsByIds(_goal.Ids);
        return !named.empty() && TryOpenProductionSource(named.front());
    }

    bool OpenBuildingOfGoal() const { return OpenCraftPanelOfAny(UnitsOfKinds(_goal.Storage, true), _goal.Crafting); }

    bool ShowRareSource() const {
        if (std::ranges::any_of(_materials, &MaterialDataItem::IsRecievedOnlyInQuestReward)) {
            WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1583147353"), {});
            return true;
        }
        const auto bucks = std::ranges::find_if(_materials, AdminDataHelper::isBuck, &MaterialDataItem::Sid);
        if (bucks != _materials.end()) WindowManagerHelper::OpenBank((*bucks)->Sid);
        return bucks != _materials.end();
    }

    bool OpenProducer() const {
        const Units producers = UnitsOfKinds(_sources, true);
        for (const auto holds : Preferences)
            if (UnitBase* unit = AnyWhere(producers, holds)) {
                // While the woodcutter is being enlarged, a tree helps more.
                return (unit->IsUpgrade() && TapFirst(ResourcesWith(_goal.Storage))) || TryOpenProductionSource(unit);
            }
        return false;
    }

    /// A kind that designers name for the material. If none stands in the city, the later steps look for it too.
    bool OpenSearchSource() {
        for (const MaterialDataItem* material : _materials) {
            if (!material->SearchSource) continue;
            const Units makers = WhoMakes(UnitsOfKinds({material->SearchSource}, true), _recipesProducingMaterials);
            if (OpenCraftPanelOfAny(makers, _recipesProducingMaterials)) return true;
            UnitBase* unit = UnitsManager::GetSingle.BySid(material->SearchSource);
            if (TryOpenProductionSource(unit)) {
                ExplainSource(*material, *unit);
                return true;
            }
            if (!std::ranges::count(_sources, material->SearchSource)) _sources.push_back(material->SearchSource);
        }
        return false;
    }

    bool ShowInShop() const { return ShopManager::OpenShopWindowByPrioritiesFromRandom(_sources); }

    bool PointAtClosedLand() const {
        UnitBase* unit = AnyWhere(UnitsOfKinds(_sources, false), CanGrow);
        if (unit) PointOnUnit(*unit);
        return unit != nullptr;
    }

    const SearchParams& _goal;
    std::vector<const MaterialDataItem*> _materials;
    std::vector<int> _recipesProducingMaterials;
    Sids _sources;  // kinds of buildings
};

}  // namespace
}  // namespace material_search

bool SearchMaterialSource(const SearchParams& goal) {
    return material_search::Search(goal).Run();
}
