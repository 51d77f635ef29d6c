/*
 * Runs a craft from start to payout. Start sets the time and the Crafting state, Complete turns it
 * into ReadyCraft, and GiveReady pays out through HandOut, after an offer to sell if the stock is
 * too full. The recipe id in the unit's data links these steps: it stays until ForgetRecipe clears
 * it and makes the unit idle. Restore picks the process up again, and parks a recipe that the
 * design data lacks in a saved record. Units with a CultureComponent show a growing crop, others a
 * building animation.
 */
#include "units/activities/crafting_activity.h"

#include <algorithm>

#include "economy/events/event_records.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/formulas/purchasing_price_service.h"
#include "economy/stock/stock_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/life/plant_data_model.h"
#include "gamedata/presentation/composition_data_model.h"
#include "save/save_system.h"
#include "ui/facilities/dialogs/crowded_warehouse_window.h"
#include "ui/framework/windows/window_manager.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/unit_base.h"
#include "units/workers/techno_manager.h"
#include "units/workers/worker_service.h"

namespace {

/// How many seconds a recipe takes. A building at its top level works a quarter faster.
int SecondsOf(const CraftingDataItem& recipe, bool isTopLevel) {
    const auto seconds = float(recipe.CraftingTime);
    // 100 seconds become 75; the fraction is cut off, so 10 seconds become 7.
    return isTopLevel ? int(seconds + seconds / -100 * 25) : recipe.CraftingTime;
}

int ExperienceOf(const CraftingDataItem& recipe) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(recipe.OutMaterialId);
    const auto& curves = *PointerHelper::LoadModel<PurchasingDataModel>();
    const PurchasingDataItem& curve = curves.GetItem(material ? material->PurchasingTypeId : 0);
    return FormulaKeeper::GetExperienceCraft(recipe.CraftingTime, curve.ExpRatio);
}

/// Remembers which units work on a recipe that the design data lacks. A new phone begins with the design data of its
/// installation, which may be older than the city, and designers may bring back a removed recipe.
class UnknownRecipes final : public SaveRecord<UnknownRecipes> {
public:
    static UnknownRecipes Stored() {
        UnknownRecipes record;
        if (SaveSystem::Has(record._key)) SaveSystem::LoadObject(record._key, record);
        return record;
    }
    /// The unit's recipe if the design data lacks it; 0 for none.
    int Of(const UnitData& unit) const { return _recipes.Get(Name(unit)); }
    // A recipe of 0 removes the unit's entry. The whole record is saved at once, so callers need
    // no further step.
    void Set(const UnitData& unit, int recipe) {
        if (recipe)
            _recipes[Name(unit)] = recipe;
        else
            _recipes.Remove(Name(unit));
        SaveSystem::SaveObject(*this);
    }

    std::string GetSaveKey() const override { return _key; }
    static void Describe(Fields<UnknownRecipes>& f) { f("Recipes", &UnknownRecipes::_recipes, RowsOrObject); }

private:
    /// The key of a unit: its id and its kind, since a later unit may get the same id.
    static std::string Name(const UnitData& unit) { return fmt::format("{}_{}", unit.Id(), unit.SId()); }

    OrderedMap<std::string, int> _recipes;
    std::string _key = SaveKeys::World("UnknownRecipes");
};

}  // namespace

const CraftingDataItem* CraftingActivityBase::Recipe() const {
    // Null has two causes, an id of 0 and an id that the design data lacks. Restore tells them
    // apart by the id.
    const int id = _unit.UnitData.FormulaId();
    return id ? PointerHelper::LoadData<CraftingDataModel>(id) : nullptr;
}

// ---- the price

std::vector<ScriptableIntInt> CraftingActivityBase::GetRequirements() const {
    const CraftingDataItem* recipe = Recipe();
    return recipe ? recipe->Formula : std::vector<ScriptableIntInt>();
}

bool CraftingActivityBase::IsValid() const {
    return State() == ActionState::SimpleStage && Recipe() && TimedActivity::IsValid();
}

std::optional<TransactionContext> CraftingActivityBase::ContextOfSpentMaterialsForStartActivity() const {
    const CraftingDataItem* recipe = Recipe();
    if (!recipe) return {};
    return TransactionContext{.EventType = EventType::StartCrafting,
                              .Target = _unit.UnitData.SId(),
                              .FormulaId = recipe->formulaId,
                              .AddedMaterials = {{recipe->OutMaterialId, recipe->CountMaterial}}};
}

// ---- the process

void CraftingActivityBase::Start() {
    const CraftingDataItem* recipe = Recipe();
    if (!recipe) return;
    RunFor(SecondsOf(*recipe, _unit.UnitAdminData->IsLimitLevel()));
    SetState(ActionState::Crafting);
    Publish(RecipeEventData(EventType::StartCrafting, _unit.UnitData.Id(), _unit.UnitData.SId(), recipe->formulaId));
    ShowWork();
}

void CraftingActivityBase::TakeUpUnknownRecipe() {
    UnknownRecipes unknown = UnknownRecipes::Stored();
    const int id = unknown.Of(_unit.UnitData);
    // Takes the stored recipe up just when the unit is idle and the design data has it again;
    // otherwise the entry waits for a later Restore. The craft then counts as ready, whatever time
    // was left.
    if (id == 0 || State() != ActionState::SimpleStage || !PointerHelper::LoadData<CraftingDataModel>(id)) return;
    unknown.Set(_unit.UnitData, 0);
    _unit.UnitData.SetFormulaId(id);
    SetState(ActionState::ReadyCraft);
}

void CraftingActivityBase::Restore() {
    // Comes before the state check, because it may turn an idle unit into a ready one.
    TakeUpUnknownRecipe();
    if (State() != ActionState::Crafting && State() != ActionState::ReadyCraft) return;
    if (!Recipe()) {
        // The id has to be saved before ForgetRecipe sets it to 0. The unit then becomes idle
        // instead of staying in a craft without a recipe.
        if (const int id = _unit.UnitData.FormulaId()) {
            Log::Error("unit {} works on recipe {}, which there is no longer", _unit.UnitData.Id(), id);
            UnknownRecipes::Stored().Set(_unit.UnitData, id);
        }
        Reset();
        return ForgetRecipe();
    }
    // A finished craft passes through completion again, which restores its last picture and its
    // state. A field needs its crop started first, since PlayLastStage works on it.
    if (State() == ActionState::ReadyCraft || IsDue()) {
        if (_unit.CultureComponent) ShowWork();
        return ImmediatelyCompleteProcess();
    }
    Wait();
    TechnoManager::RestoreJobForUnitWithActivity(_unit, *this);
    ShowWork();
}

void CraftingActivityBase::ImmediatelyCompleteProcess() {
    // A standard exception stops here, so that one unit's failure does not reach the caller, such
    // as Restore. If it comes before SetState, the unit keeps its former state.
    try {
        Complete();
    } catch (const std::exception& e) {
        Log::Error("the craft of unit {} was not completed: {}", _unit.UnitData.Id(), e.what());
        CloudServicesManager::CrashReport.LogException(e);
    }
}

void CraftingActivityBase::Complete() {
    // Completion leaves the recipe id in place, since the event below and the later payout read
    // it.
    Reset();
    _unit.UnitData.SetIsAdWatchedForProcess(false);
    TechnoManager::FinishJob(_unit);
    _unit.CultureComponent ? _unit.CultureComponent->PlayLastStage() : _unit.SetAnimation(Animation().Infinity);
    SetState(ActionState::ReadyCraft);
    Publish(CompleteCraftEventData(_unit.UnitData.Id(), _unit.UnitData.FormulaId()));
}

// ---- the result

namespace {
/// How much of the recipe's product finds no room in the stock now.
int OverflowOf(const CraftingDataItem& recipe) {
    // With a volume of 100, a stock of 95 and 10 produced, room is 5 and overflow 5. A stock above
    // its volume counts as no room, not as negative room that would raise the overflow above what
    // was produced.
    const int room = StockManager::Data().Volume() - StockManager::Data().Count(recipe.OutMaterialId);
    return std::max(0, recipe.CountMaterial - std::max(0, room));
}
}  // namespace

void CraftingActivityBase::GiveReady() {
    const CraftingDataItem* recipe = Recipe();
    if (!recipe) return;
    const int sid = recipe->OutMaterialId, count = recipe->CountMaterial;
    const bool takesRoom = AdminDataHelper::IsLimitedByStock(sid);  // the grocer's coins take no room
    // A true IsInLimit leads to the offer, so here it stands for goods that do not fit. Until the
    // player answers, the unit stays ready with its goods.
    if (!takesRoom || !StockManager::Check().IsInLimit(sid, count)) return HandOut(*recipe, count);
    OfferToSell(*recipe);
}

void CraftingActivityBase::OfferToSell(const CraftingDataItem& recipe) {
    const Ref<CraftingActivityBase> self = this;
    // By the time the player answers the offer to sell the goods that find no room in the stock, the unit may be gone
    // or its goods taken, and the stock may have changed.
    const auto ready = [self, id = recipe.formulaId] {
        // Looks the recipe up afresh and compares ids, so a unit that was emptied and has since
        // finished a different recipe does not count.
        const CraftingDataItem* one = self && self->State() == ActionState::ReadyCraft ? self->Recipe() : nullptr;
        return one && one->formulaId == id ? one : nullptr;
    };
    const auto priceOf = [](const CraftingDataItem& one) {
        return StockManager::MaterialPrice().GetPrice(one.OutMaterialId, OverflowOf(one));
    };
    CrowdedWarehouseWindow::Params params;
    // Tells the window whether there is still something to sell, and renews amount and price.
    // False means that the goods are gone or now fit.
    params.Recount = [ready, priceOf](CrowdedWarehouseWindow::Params& offer) {
        const CraftingDataItem* one = ready();
        if (!one || OverflowOf(*one) == 0) return false;
        offer.Crowded = {{one->OutMaterialId, OverflowOf(*one)}};
        offer.CostOfMaterials = priceOf(*one);
        return true;
    };
    params.Recount(params);
    params.FinishWork = [self, ready, priceOf] {
        const CraftingDataItem* one = ready();
        if (!one) return;
        // Counted again at the moment of the answer: with 10 produced and room for 4, 6 are sold
        // and 4 handed out. If room has been made meanwhile, the overflow is 0 and HandOut gets
        // the full count.
        const int overflow = OverflowOf(*one);
        const TransactionContext sale{.EventType = EventType::SaleFromStock, .Target = one->OutMaterialId};
        // Sells the goods for which the stock has no room. They never come into the stock, but count as gathered and as
        // sold.
        self->Publish(StockAddEventData(one->OutMaterialId, overflow, nullptr));
        self->Publish(StockRemoveEventData(one->OutMaterialId, overflow, &sale));
        self->Give({priceOf(*one)}, sale);
        self->HandOut(*one, one->CountMaterial - overflow);
    };
    // The goods stay in the unit, so its bubble is switched on again for a later tap.
    params.ContinueWork = [self] {
        if (self) self->_unit.NotificationComponent->SetActivity(true);
    };
    WindowManager::AddUnique<CrowdedWarehouseWindow>(WindowPriority::OverOtherWindows, std::move(params));
}

void CraftingActivityBase::HandOut(const CraftingDataItem& recipe, int count) {
    const UnitData& record = _unit.UnitData;
    // Experience is given for the full recipe, even when part of the product was sold and count is
    // smaller.
    Give({{StockManager::Experience, ExperienceOf(recipe)}, {recipe.OutMaterialId, count}},
         {.EventType = EventType::ReadyCraft,
          .Target = record.SId(),
          .UnitLevel = record.Level(),
          .FormulaId = recipe.formulaId,
          .FirstCost = CraftingFirstCostService::CalculateFirstCost(recipe)});
    Publish(ReadyCraftEventData(record.SId(), recipe.formulaId, count, recipe.OutMaterialId));
    if (_unit.CultureComponent) _unit.CultureComponent->Stop();
    _unit.SetAnimation(Animation().Infinity);
    // The idle state set here makes the ready check of an open offer fail, so the same goods are
    // not paid out twice.
    ForgetRecipe();
}

void CraftingActivityBase::ForgetRecipe() {
    _unit.UnitData.SetFormulaId(0);
    _unit.UnitData.SetTemporaryWorkers(0);
    SetState(ActionState::SimpleStage);
}

// ---- what is seen of the work

void CraftingActivityBase::ShowWork() {
    // Recipe() is used unchecked for a field; Start and Restore make sure beforehand that there is
    // one.
    _unit.CultureComponent ? StartCrop(_unit, *Recipe()) : _unit.SetAnimation(Animation().Craft);
}

void CraftingActivityBase::StartCrop(UnitBase& field, const CraftingDataItem& recipe) {
    // A crop that is already playing is not begun again. The method is static, so that
    // GuestUnitAction can draw a field without a running craft.
    if (field.CultureComponent->IsPlay()) return;
    const PlantItem* plant = PointerHelper::LoadData<PlantDataModel>(recipe.VisualRecipeId);
    if (!plant) return;
    field.AnimationComponent->Stop();
    field.CultureComponent->Play(plant->View, recipe.CraftingTime);
}

std::span<const ElementData> CraftingActivityBase::CompositionElements() const {
    if (!_unit.CultureComponent) return ElementsOf(Animation().Craft);
    const PlantItem* plant = Recipe() ? PointerHelper::LoadData<PlantDataModel>(Recipe()->VisualRecipeId) : nullptr;
    const auto* compositions = PointerHelper::LoadModel<CompositionDataModel>();
    if (!plant || !compositions) return {};
    const std::vector<const CompositionData*> stages = compositions->GetCulture(plant->View);
    if (stages.empty()) return {};
    // Picks the stage whose name sorts first, whatever order the list has; min needs the non-empty
    // list ensured above.
    return std::ranges::min(stages, {}, &CompositionData::Name)->Elements;
}

void CraftingActivityBase::PlayCompositionByElementName(const std::string& name) {
    if (_unit.CultureComponent)
        _unit.CultureComponent->PlayByElementName(name);
    else
        _unit.AnimationComponent->PlayByElementName(name);
}

/// Hides the figures of workers at the building or field until the walking workers arrive, so that nobody is seen
/// twice.
void CraftingActivityBase::Initialize() {
    if (_unit.CultureComponent)
        _unit.CultureComponent->SetIsNeedDelayed(true);
    else if (WorkerService::GetRequiredWorkersCount(GetRequirements()) > 0)
        _unit.AnimationComponent->SetIsNeedDelayed(true);
}
