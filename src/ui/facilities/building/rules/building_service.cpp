/*
 * Holds the building that a window's panels show and acts on its running process: the countdown's
 * end, paid and video speed-ups, and offers of missing materials. The window itself is reached
 * only through the host's functions. The countdown's callbacks keep a pointer to this service, so
 * it must outlive them; they look up the building when they run, and do nothing once it is
 * forgotten.
 */
#include "ui/facilities/building/rules/building_service.h"

#include "economy/formulas/formula_keeper.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads/unit_process_speed_up_service.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/ui_system.h"
#include "units/unit_base.h"

void BuildingService::SetUnitBase(UnitBase* unit) {
    _unit = unit;
    // An offer made for the previous building must not block offers for this one.
    _isPurchasingLocked = false;
}

const AdminUnitController& BuildingService::AdminData() const {
    return *_unit->UnitAdminData;
}

QuestMarkerService::Params BuildingService::GetQuestMarkerParams() const {
    using enum EventType;
    return {.Sid = _unit->UnitData.SId(),
            .EventTypes = {ReadyUpgrade, StartUpgrade, ImmediatelyCompleteUpgrade, SpeedUpUpgrade},
            .Count = _unit->UnitData.Level()};
}

// ---- the running process

TimePanel::TickTimeTextParams BuildingService::GetTickParams(int processTime) const {
    return {.BoostButtonText = PointerHelper::LoadLocale("flash:1499358606646"),
            .ProcessTime = processTime,
            .UnitData = &_unit->UnitData,
            .Callback = [this] { OnComplete(); },
            .OnBoost = [this] { OnSpeedUp(); },
            .OnWatchButtonClick = [this] { StartWatchAdForSpeedUp(); },
            .IsCanShowAd = [this] { return _unit && UnitProcessSpeedUpService::IsCanShowAd(*_unit); }};
}

int BuildingService::ProcessRemainingTime() const {
    return _unit ? UnitProcessSpeedUpService::GetProcessRemainTime(_unit->UnitData) : 0;
}

int BuildingService::SpeedUpPrice() const {
    return FormulaKeeper::GetPriceForSpeedUp(ProcessRemainingTime());
}

void BuildingService::OnSpeedUp() const {
    // The price is worked out from the time left at this moment, not from when the button was
    // drawn. If the speed-up is refused, the window stays open.
    if (!_unit || !UnitProcessSpeedUpService::SpeedUpProcessByBucks(*_unit, SpeedUpPrice(), _host.TellsHastenedGoods))
        return;
    OnComplete();
    if (PointerElement* hand = UISystem::PointerElement(); hand && hand->ActiveSelf()) hand->Hide();
}

void BuildingService::StartWatchAdForSpeedUp() const {
    Log::Info("Initiate StartWatchAdForSpeedUp");
    if (_unit) UnitProcessSpeedUpService::WatchAdForSpeedUp(*_unit);
}

void BuildingService::OnComplete() const {
    // The host must have supplied this function, since calling an empty one throws.
    if (_unit) _host.CleanUpWithRestoreCamera(*_unit);
}

// ---- what is missing

void BuildingService::OfferMissing(PurchasingService::ExternalParams request, std::function<void()> retry) {
    // A host without a purchase panel leaves its function empty, and then nothing is offered.
    if (_isPurchasingLocked || !_host.ReinitializePurchasing) return;
    // Lets the buy panel open again only after `retry`: a retry that fails must not open the panel while it is still
    // leaving.
    request.OnCompleted = [this, retry = std::move(retry)] {
        // If the retry fails and asks for another offer, the lock is still on and that request is
        // dropped.
        retry();
        _isPurchasingLocked = false;
    };
    request.OnCanceled = [this] { _isPurchasingLocked = false; };
    // Stays unlocked when the host reports false, so the next attempt can ask again.
    _isPurchasingLocked = _host.ReinitializePurchasing(std::move(request));
}
