/*
 * Turns the player's answer for the unit in placement into changes of the stock, the saved city
 * and the shop's purchase. The unit and its origin are held by PickUpManager, so the final steps
 * read both before Inactive resets them. Where a dialog or the shop has to answer first, one
 * method checks and asks, and a second one, named FinalAction, acts later through WhileItLasts.
 * End closes the purchase and the placement, unless another copy is to be placed.
 */
#include "placement/pick_up_action_service.h"

#include <algorithm>

#include "economy/audio/audio_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/texts.h"
#include "interaction/interaction_system.h"
#include "interaction/rearranging.h"
#include "placement/obstacles.h"
#include "placement/pick_up_manager.h"
#include "placement/placement_windows.h"
#include "server/time/timer.h"
#include "shop/shop_count.h"
#include "shop/shop_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/actions/unit_action_base.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "units/workers/techno_manager.h"
#include "world/grid_manager.h"

namespace {

/// The key of the text that tells why a unit cannot be put into the stock now; null when it can.
const char* StashRefusal(const UnitBase& unit) {
    if (unit.IsReady()) return "flash:1614682216";
    // Crafting blocks buildings and fields only. Other units may go into the stock while they
    // craft, and DeactivateTimers ends the production of those that come from the city.
    const bool hasRecipes = unit.Class() == UnitClass::BuildingUnit || unit.Class() == UnitClass::FieldUnit;
    const bool isBusy = unit.IsUpgrade() || (unit.IsCrafting() && hasRecipes);
    return isBusy ? "flash:1586882932" : nullptr;
}

void TellWhyNotHere(Int2 cell, Int2 size) {
    const auto isResource = [](const UnitBase* unit) { return unit->Class() == UnitClass::ResourcedUnit; };
    const std::vector<UnitBase*> occupants = GridManager::GetUnitsOccupiedArea(cell, size);
    // Resource units are passed over because they can be cleared away. The first other occupant is
    // the one that gets named.
    const auto blocker = std::ranges::find_if_not(occupants, isResource);
    // The ground comes first: on closed land the player hears about the land, even when a building
    // stands there too. With neither reason, nothing is shown.
    if (std::string reason = Obstacles::ReasonOfGround(cell, size); !reason.empty())
        Obstacles::Tell(cell, size, reason);
    else if (blocker != occupants.end())
        Obstacles::Tell(cell, size, Obstacles::ReasonOf(**blocker));
}

/// Makes a unit from the shop or the stock a part of the city.
void TakeIntoWorld(UnitBase& unit, bool isBought) {
    StockManager::Capacity().AddCapacity(unit, NewCapacity::Placed);
    // A unit from the stock keeps its entry there during the whole placement and loses it only
    // here, just before it enters the world save. A bought unit has no entry.
    if (!isBought) UnitsManager::RemoveFromStock(unit.UnitData.Id());
    UnitsManager::PushToWorldSave(unit, isBought, true);
    EventListener::OnDataUpdate(
        UnitEventData(isBought ? EventType::BuyFromShop : EventType::ConfirmUnitReplaceFromStock, unit));
}

/// The next decoration of the given kind in the stock; null when there is none.
const UnitData* NextInStock(int sid) {
    const UnitStock::Cells cells = UnitsManager::GetStockUnits(true);
    // The stock is grouped by sid and then by level. Levels without ids are skipped, and the first
    // id found is taken.
    if (const auto* levels = cells.Find(sid))
        for (const auto& [level, ids] : *levels)
            if (!ids.empty()) return UnitsManager::GetUnitDataFromStockById(ids.front());
    return nullptr;
}

}  // namespace

std::function<void()> PickUpActionService::WhileItLasts(void (*action)()) {
    // Remembers the unit of this moment and compares it when the answer comes. IsPlacing alone
    // would not do: once the next copy is being placed it is true again, and an old answer would
    // act on the wrong unit.
    return [action, unit = Ref<UnitBase>(PickUpManager::ActiveUnitBase())] {
        if (PickUpManager::IsPlacing() && PickUpManager::ActiveUnitBase() == unit.Get()) action();
    };
}

// ---- confirming

bool PickUpActionService::Confirm() {
    if (!PickUpManager::IsPlacing()) return false;
    PickUpManager::CheckUnitSquare();  // workers may have felled a tree there since the last check
    if (!PickUpManager::IsCanBeConfirmed()) {
        PickUpManager::Shake();
        const Int2 cell = PickUpManager::RelevantGridPosVector2();
        const Int2 size = PickUpManager::ActiveUnitBase()->ReplaceComponent->UnitSize();
        // If the occupied rule fails, clearing would not help, so the player is told why.
        // Otherwise clearing is offered, for a shop unit only when CheckPrice agrees. CheckPrice
        // gets Confirm and not ConfirmFinalAction, because the ground is still not clear and has
        // to be checked again.
        if (!GridManager::CheckByOccupiedRuleOnly(cell, cell + size, true))
            TellWhyNotHere(cell, size);
        else if (PickUpManager::InteractionType() != UnitCreationType::FromShop ||
                 ShopManager::CheckPrice(WhileItLasts([] { Confirm(); }), WhileItLasts(Cancel)))
            PlacementWindows::OfferClearing();  // nobody should pay to clear ground for what they cannot buy
        AudioManager::SfxPlayer.Play(DebugOptions::Current().ErrorFx);
        return false;
    }
    // Only a unit from the shop has a price to meet; others are placed at once. Both callbacks are
    // wrapped, as the shop may answer when this placement is already over.
    if (PickUpManager::InteractionType() == UnitCreationType::FromShop)
        ShopManager::PurchasingCheckAvailabilityForMaterials(WhileItLasts(ConfirmFinalAction), WhileItLasts(Cancel));
    else
        ConfirmFinalAction();
    return true;
}

void PickUpActionService::ConfirmFinalAction() {
    using enum UnitCreationType;
    // Both are read now, because Inactive resets PickUpManager and the next copy then takes the
    // unit's place there. The reference goes on naming the unit just placed.
    const UnitCreationType type = PickUpManager::InteractionType();
    UnitBase& unit = *PickUpManager::ActiveUnitBase();
    PickUpManager::DropDown(false);
    if (type == FromShop || type == FromStock) TakeIntoWorld(unit, type == FromShop);
    // Sent for units moved within the city too; for new ones it follows the event from
    // TakeIntoWorld.
    EventListener::OnDataUpdate(TargetEventData(EventType::ConfirmUnitReplace, unit.UnitData.SId(), 1, 0));
    Inactive(true);
    // Comes after Inactive(true), which would otherwise stop a timer that Restore starts.
    if (unit.UnitAction && !unit.UnitAction->WorkerJob) unit.UnitAction->Restore();

    if (IsNextCopyWanted(type, unit)) CreateNewUnitByContinueState(type, unit);
    // A next copy is now being placed, so the purchase, the camera and the placement stay as they
    // are until that copy is confirmed or cancelled.
    if (PickUpManager::IsPlacing()) return;
    // Asked before End, whose call of Follow may change what is waiting.
    const bool opensUnit = type == FromShop && !PlacementWindows::IsRewardWaiting();
    if (type == FromShop) {
        CameraControlBase& camera = InteractionSystem::CameraControl();
        camera.IsBoundsClampBlock = false;
        camera.RestoreWorldBounds();
    }
    End();  // what opens next, such as a cut scene, may aim the camera at once
    if (opensUnit) unit.MouseUp();
}

bool PickUpActionService::IsNextCopyWanted(UnitCreationType type, const UnitBase& unit) {
    // Whether the stock has another one is not checked here; NextInStock finds that out.
    if (type == UnitCreationType::FromStock) return unit.Class() == UnitClass::DecorUnit;
    if (type != UnitCreationType::FromShop || !ShopManager::IsFollowedByNextCopy()) return false;
    const int limit = ShopManager::LimitOnMap();
    const int sid = ShopManager::SidOfPurchasedUnitOnMap();
    // A limit of 0 means no limit. With a limit of 5, a count of 4 allows another copy and a count
    // of 5 does not. A waiting reward also ends the series.
    return (limit == 0 || ShopCount::Of(sid, false) < limit) && ShopCount::SellsNextAlike(sid) &&
           !PlacementWindows::IsRewardWaiting();
}

/// Begins to place the next copy of a decoration, without opening the shop again. Only for a copy at the same price:
/// otherwise the shop has to name the new one.
void PickUpActionService::CreateNewUnitByContinueState(UnitCreationType type, const UnitBase& unit) {
    const Int2 position = FindNextUnitPosition(unit);
    UnitBase* copy = nullptr;
    // A shop copy is made new from its sid. A stock copy is made from its own record, so that
    // confirming it removes the right id from the stock.
    if (type == UnitCreationType::FromShop)
        copy = UnitsCreator::CreateNewUnit(ShopManager::SidOfPurchasedUnitOnMap(), position);
    else if (const UnitData* record = NextInStock(unit.UnitData.SId()))
        copy = UnitsCreator::CreateNewUnit(*record, position);
    // The copy is null when the stock has no more of this kind. The IsPlacing check in
    // ConfirmFinalAction then decides whether the placement ends.
    PickUpManager::Instance().SetUnitAsAlreadyPicked(copy, type);
}

Int2 PickUpActionService::FindNextUnitPosition(const UnitBase& unit) {
    const Int2 cell = unit.UnitData.Position(), size = unit.ReplaceComponent->UnitSize();
    // In order of preference: a unit of size 2 by 3 at (10, 10) gives (10, 13), (10, 7), (12, 10)
    // and (8, 10).
    const Int2 beside[] = {cell + Int2(0, size.y), cell - Int2(0, size.y), cell + Int2(size.x, 0),
                           cell - Int2(size.x, 0)};
    // Two full passes, so that free land on one side wins over land that must be cleared, even
    // when the latter comes earlier in the list.
    for (const Int2 place : beside)
        if (GridManager::IsThereAnyPlaceOnGrid(place, size)) return place;
    for (const Int2 place : beside)
        if (GridManager::CheckByOccupiedRuleOnly(place, place + size, false)) return place;
    return GridManager::FindFreePlace(beside[0], size);
}

// ---- cancelling

void PickUpActionService::Cancel() {
    // End finishes the placement, so a repeated Cancel stops here.
    if (!Rearranging::IsPlacement()) return;
    if (PickUpManager::IsPlacing()) {
        // Comes before TakeBack, which destroys the unit whose sid is needed here.
        if (PickUpManager::InteractionType() == UnitCreationType::FromStock)
            PlacementWindows::OpenStock(PickUpManager::ActiveUnitBase()->UnitData.SId());
        TakeBack();
    } else {
        Log::Error("PickUpManager.ActiveUnitBase == null");
        // No unit is held although a placement is on. Resetting the state and removing the buttons
        // lets End close it all the same.
        Inactive(false);
    }
    End();
}

void PickUpActionService::TakeBack() {
    using enum UnitCreationType;
    const UnitCreationType type = PickUpManager::InteractionType();
    UnitBase& unit = *PickUpManager::ActiveUnitBase();
    // A unit from the shop or the stock was made for this placement and is destroyed; a stock
    // entry is still untouched. A unit from the city drops back with DropDown(true), where
    // confirming passes false, and resumes its action.
    if (type == FromShop || type == FromStock) {
        unit.Destroy(false);
    } else {
        PickUpManager::DropDown(true);
        if (unit.UnitAction) unit.UnitAction->Restore();
    }
    // Leaves the timers running, because a unit that returns to the city goes on as before.
    Inactive(false);
    // End does this too, but TakeBack also runs without End when another unit takes this one's
    // place.
    if (type == FromShop) ShopManager::OnCanceledPurchasing();
    PlacementWindows::DropQuestions();
}

void PickUpActionService::OnApplicationPause() {
    if (!PlayState::IsMainTutorialComplete()) return;  // the tutorial's step waits for this very placement
    // Cancel as the cross in the placement's window does. That window may not be open yet, as it waits for the shop or
    // the stock to close.
    if (!PlacementWindows::PressCross() && PickUpManager::IsPlacing()) Abandon();
}

void PickUpActionService::Abandon() {
    // Not Cancel, which would open the stock for a unit from there. The steps below run even when
    // nothing is being placed, so edit mode ends in either case.
    if (PickUpManager::IsPlacing()) TakeBack();
    PlacementWindows::LeaveEditMode();
    Rearranging::End();
    PlacementWindows::Follow();
}

// ---- removing

void PickUpActionService::Remove() {
    if (PickUpManager::IsPlacing()) PlacementWindows::AskToRemove(WhileItLasts(RemoveFinalAction));
}

void PickUpActionService::RemoveFinalAction() {
    UnitBase& unit = *PickUpManager::ActiveUnitBase();
    // The stock still lists the unit while it is being placed, so destroying it alone would leave
    // its entry behind.
    if (PickUpManager::InteractionType() == UnitCreationType::FromStock) {
        UnitsManager::RemoveFromStock(unit.UnitData.Id());
        PlacementWindows::CloseStock();
    }
    unit.Destroy(true);
    EventListener::OnDataUpdate(UnitEventData(EventType::RemoveUnit, unit));
    Inactive(true);
    End();
}

// ---- into the stock

void PickUpActionService::StashToStock() {
    using PointerHelper::LoadLocale;
    if (!PickUpManager::IsPlacing()) return;
    const UnitBase& unit = *PickUpManager::ActiveUnitBase();
    if (const char* refusal = StashRefusal(unit))
        return WindowManagerHelper::OpenTitleDescriptionDialog(LoadLocale(refusal), LoadLocale("flash:1586882890"));
    if (!UnitsManager::IsCanBePutInStock(unit.UnitData)) return PlacementWindows::OpenFullStock();
    switch (PickUpManager::InteractionType()) {
        case UnitCreationType::FromStock:
            // Its entry never left the stock, so cancelling is enough.
            return Cancel();
        case UnitCreationType::FromShop:
            // The unit has to be bought before it can be stored. The second callback is empty, so
            // unlike in Confirm, giving up the purchase does not cancel the placement from here.
            return ShopManager::PurchasingCheckAvailabilityForMaterials(WhileItLasts(StashToStockFinalAction), {});
        default:
            // Comes first, so that the record goes into the stock with its production already
            // cleared.
            DeactivateTimers();
            return StashToStockFinalAction();
    }
}

/// Ends the unit's production and its workers' job, as nothing runs in the stock.
void PickUpActionService::DeactivateTimers() {
    UnitBase& unit = *PickUpManager::ActiveUnitBase();
    if (unit.IsCrafting()) {
        if (unit.CraftingActivity) unit.CraftingActivity->Reset();
        // Living and golden units keep their formula in the stock, while other crafting units lose
        // theirs.
        if (unit.Class() != UnitClass::LivingUnit && unit.Class() != UnitClass::GoldenUnit)
            unit.UnitData.SetFormulaId(0);
    }
    TechnoManager::FinishJob(unit);
    if (unit.UnitAction) unit.UnitAction->SetActionState(ActionState::SimpleStage);
}

void PickUpActionService::StashToStockFinalAction() {
    UnitBase& unit = *PickUpManager::ActiveUnitBase();
    unit.UnitData.SetIsNew(false);
    unit.UnitData.SetCurrentRotation(unit.UnitData.CurrentRotation());
    UnitsManager::PushToStock(unit.UnitData);
    EventListener::OnDataUpdate(UnitEventData(EventType::PutUnitInStock, unit));
    unit.Destroy(true);
    Inactive(true);
    End();
}

void PickUpActionService::Inactive(bool stopTimer) {
    // Read before ResetByDefault, which lets go of the unit. Timers are looked up by unit id, so a
    // unit with id 0 is skipped.
    const UnitBase* unit = PickUpManager::ActiveUnitBase();
    if (stopTimer && unit && unit->UnitData.Id()) Timer::StopTimersByUnitId(unit->UnitData.Id(), false);
    PickUpManager::ResetByDefault();
    PlacementWindows::RemoveButtons();
}

/// Ends the placement, and with it the purchase in the shop, which lasts while copies of a decoration are placed.
void PickUpActionService::End() {
    // Runs at each end of a placement, also after a paid purchase and for units that did not come
    // from the shop.
    ShopManager::OnCanceledPurchasing();
    Rearranging::EndPlacement();
    // Last, so that what opens next finds the placement already ended.
    PlacementWindows::Follow();
}
