#pragma once
#include "foundation/lifecycle/manager.h"
#include "progression/time_windows/interval_service.h"
#include "save/savable.h"
#include "save/save_system.h"

/// Base of managers that own time windows: the times in which offers, gifts and the like run. The manager's record is
/// stored whenever one of its time windows changes. `activities/annex_manager.h` is a small example.
template <class TManager, class TSaveData>
class IntervalDrivenManager : public SingleSavableRepresentative<TManager, TSaveData>, public IManager {
public:
    bool IsNeedSaveAuto() const override { return false; }
    void Unload(GameState) override {
        for (IIntervalDrivenService* service : _services) service->CleanUp();
    }

protected:
    /// Connects one family of time windows (such as the bank's sales) with its design items and its list in the
    /// manager's record.
    template <class TService, class TData, class TSave>
    void AddService(TService& service, const std::vector<TData>& data, std::vector<TSave>& records) {
        service.SetDependency(data, records, [this] { OnSaveChange(); });
        if (std::ranges::count(_services, &service) == 0) _services.push_back(&service);
    }
    /// Starts the services of the time windows. Called at each load but that of a friend's world, where time windows
    /// neither begin nor end.
    void InitializeServices() {
        for (IIntervalDrivenService* service : _services) service->Initialize();
    }
    void OnSaveChange() { SaveSystem::SetDirty(this->SaveContainer); }

private:
    std::vector<IIntervalDrivenService*> _services;
};
