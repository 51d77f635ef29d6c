#pragma once
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "monetisation/player/vip_data_user.h"
#include "save/savable.h"

class EventData;
struct VipData;

/// Counts the bucks that the player spends. Their VIP status is given by the server, and comes with the save.
class VipManager final : public SingleSavableRepresentative<VipManager, VipDataUser>, public IManager {
public:
    static int CurrentVipStatus() { return Instance() ? Instance()->SaveContainer.CurrentVipStatus() : 0; }
    static int SpentDollarsAmount() { return Instance() ? Instance()->SaveContainer.SpentDollars() : 0; }
    static int LastOpenedVipStatusSpentDollars() { return Instance()->SaveContainer.LastOpenedVipStatusSpentDollars(); }
    /// The factor of the player's VIP status in advertising: 1 for the first two statuses, 2 for the next two, and so
    /// on. Not used so far.
    static int AdvertisingCoeff() { return CurrentVipStatus() / 2 + 1; }
    /// The design data of the VIP statuses, from status 0 on.
    static const std::vector<VipData>& VipDatas();
    static void ClearToVisualizeVipStatuses();

    Routine Load(GameState state) override;

private:
    void HandleEvent(const EventData& event);
};
