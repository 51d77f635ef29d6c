/*
 * Adds up in the save the bucks that leave the stock, and hands out the design data of the VIP
 * statuses. Load subscribes HandleEvent to the data events, and from then on each removal of bucks
 * raises the total.
 */
#include "monetisation/vip_manager.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/saturated.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/bank_data_model.h"

Routine VipManager::Load(GameState) {
    // Once an instance is registered, a further Load must not subscribe again, or removals could
    // count twice.
    if (Instance()) co_return;
    Initialize(this);
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}

void VipManager::HandleEvent(const EventData& event) {
    const auto* removal = event.Event == EventType::RemoveFromStock ? event.As<StockRemoveEventData>() : nullptr;
    // Adds in 64 bits, because an int sum could overflow before Saturated narrows it.
    if (removal && AdminDataHelper::isBuck(removal->Sid))
        SaveContainer.SetSpentDollars(Saturated(std::int64_t(SaveContainer.SpentDollars()) + removal->Amount));
}

const std::vector<VipData>& VipManager::VipDatas() {
    static const std::vector<VipData> none;
    const auto* model = PointerHelper::LoadModel<BankDataModel>();
    return model ? model->GetItem()->VipDatas : none;
}

void VipManager::ClearToVisualizeVipStatuses() {
    VipDataUser& save = Instance()->SaveContainer;
    save.ToVisualizeVipStatusesClear();
    save.SetLastOpenedVipStatusSpentDollars(save.SpentDollars());
}
