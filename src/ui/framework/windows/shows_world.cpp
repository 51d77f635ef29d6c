#include "ui/framework/windows/shows_world.h"

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "economy/events/event_listener.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/ui/pointers.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/world_news.h"
#include "foundation/scene/singletons.h"
#include "save/save_object.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window.h"

namespace {

using Bits = unsigned;
constexpr Bits Bit(Shown what) {
    return 1u << int(what);
}
template <class... What>
constexpr Bits Join(What... what) {
    return (Bit(what) | ...);
}
constexpr Bits Everything = Bit(Shown::Count) - 1;
/// All parts of the game with deadlines. They are refreshed together when any timer ends, since a timer does not say
/// whose it is.
constexpr Bits Timed =
    Join(Shown::Buildings, Shown::Quests, Shown::Orders, Shown::Port, Shown::Offers, Shown::Gifts, Shown::Friends);

/// What each stored record changes in the windows, by the beginning of the record's key. All that changes in the game
/// is stored. A record that is missing here may change everything: the table only saves work.
constexpr std::pair<std::string_view, Shown> Records[] = {
    {"StockManager", Shown::Stock},
    {"TransactionVerificationManager", Shown::Stock},
    {"UnitsManager", Shown::Buildings},
    {"ShopManager", Shown::Buildings},
    {"WorldManager", Shown::Buildings},
    {"MissionHouseManager", Shown::Buildings},
    {"QuestManager", Shown::Quests},
    {"OrderTableManager", Shown::Orders},
    {"PortManager", Shown::Port},
    {"OfferManager", Shown::Offers},
    {"AnnexManager", Shown::Offers},
    {"AdsManager", Shown::Offers},
    {"VipManager", Shown::Offers},
    {"RoadMapManager", Shown::Offers},
    {"PopupWindowUserSave", Shown::Offers},
    {"DailyRewardManager", Shown::Gifts},
    {"ReturningPlayerRewardManager", Shown::Gifts},
    {"UserManager", Shown::Player},
    {"SocialDataManager", Shown::Friends},
    {"FacebookManager", Shown::Friends},
};

Bits ShownOf(const SaveObject& record) {
    // Treats a record that is not stored as that of a building or a quest: until these join a list of the save, their
    // key is only a number, unknown to the table `Records`.
    if (!record.IsSavable) return Join(Shown::Buildings, Shown::Quests);
    const std::string key = record.FullKey();
    for (const auto& [beginning, what] : Records)
        if (key.starts_with(beginning)) return Bit(what);
    return Everything;
}

/// The parts of the game that windows show anew after an event. Most events need no line here: they also change a
/// stored record, which refreshes the windows.
Bits ShownOf(EventType event) {
    switch (event) {
        case EventType::ChangeLanguage:
            return Bit(Shown::Language);
        case EventType::LevelUp:
            return Everything;
        case EventType::TotalFriendsRefresh:
            return Bit(Shown::Friends);
        default:
            return 0;
    }
}

bool IsFingerOnInterface() {
    return std::ranges::any_of(Input::Get().Touches(), [](const Touch& touch) {
        const bool isOver = touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled;
        return !isOver && Pointers::Get().Owns(touch.Finger);
    });
}

/// Remembers what has changed in a frame, and at its end fills all components that show it.
class ShownWorld : public HiddenSingleton<ShownWorld> {
public:
    static void Add(Component& shower, Bits what, std::function<void()> fill) {
        ShownWorld& self = Instance();
        self.Remove(shower);
        self._showers.push_back({&shower, shower.GetObject().GetAbove<IWindow>(), what, std::move(fill)});
    }
    static void End(const IWindow& window) {
        if (ShownWorld* self = Existing())
            for (Shower& shower : self->_showers)
                if (shower.window == &window) shower.component = nullptr;
    }
    static void CatchUp(const IWindow& window) {
        ShownWorld* self = Existing();
        if (!self || PlayState::IsLoading()) return;
        self->Spread(nullptr);
        self->FillAll([&](const Shower& shower) { return shower.window == &window; });
    }
    static void Tell(Bits changed) {
        if (ShownWorld* self = Existing()) self->_changed |= changed;
    }
    static void Wait(const WorldWaits& wait, const Component* part) { Instance()._waits.push_back({&wait, part}); }

protected:
    void OnCreate() override {
        HiddenSingleton::OnCreate();
        WorldNews::Get().RecordChanged.Subscribe(this, [this](const SaveObject& record) {
            if (!_showers.empty()) _changed |= ShownOf(record);
        });
        WorldNews::Get().TimeOver.Subscribe(this, [this] { _changed |= Timed; });
        EventListener::DataUpdate().Subscribe(this,
                                              [this](const EventData& event) { _changed |= ShownOf(event.Event); });
    }
    void OnLateUpdate() override {
        if (std::exchange(_day, UnixTime::PastMidnight()) != UnixTime::PastMidnight()) _changed |= Everything;
        if (std::exchange(_isLoading, PlayState::IsLoading()) && !_isLoading) _changed |= Everything;
        std::erase_if(_showers, [](const Shower& shower) { return !shower.component; });
        Spread(nullptr);
        if (!_isLoading && !IsFingerOnInterface()) FillAll([](const Shower&) { return true; });
        // Forgets a `WorldWaits`, which keeps a window from being filled anew, only after the windows were filled. So
        // the window waits for one more frame, in which the code that held it back may close it.
        std::erase_if(_waits, [](const auto& wait) { return !wait.first; });
    }

private:
    struct Shower {
        Ref<Component> component;
        Ref<IWindow> window;
        Bits what;
        std::function<void()> fill;
        Bits changed = 0;
        bool IsSeen() const { return component && component->IsWorking() && !(window && window->IsClosing()); }
    };
    void Remove(const Component& component) {
        for (Shower& shower : _showers)
            if (shower.component == &component) shower.component = nullptr;
    }
    /// Passes the changes on to all components that show them, except for `source`: what a component changes while it
    /// is filled is no news to it, or the filling would never end.
    void Spread(const Component* source) {
        const Bits changed = std::exchange(_changed, 0);
        if (changed == 0) return;
        for (Shower& shower : _showers)
            if (shower.component != source) shower.changed |= changed & shower.what;
    }
    template <class Filter>
    void FillAll(Filter isMeant) {
        for (std::size_t i = 0; i < _showers.size(); ++i)  // a filled window may open parts that add themselves here
            if (_showers[i].changed && _showers[i].IsSeen() && !Waits(_showers[i]) && isMeant(_showers[i]))
                Fill(_showers[i]);
    }
    bool Waits(const Shower& shower) const {
        return std::ranges::any_of(_waits, [&](const auto& wait) {
            const Ref<const Component>& part = wait.second;
            if (!part) return !part.IsLost();
            return part->IsWorking() && shower.window == part->GetObject().GetAbove<IWindow>();
        });
    }
    void Fill(Shower& shower) {
        shower.changed = 0;
        const Ref<Component> component = shower.component;
        const auto fill = shower.fill;  // a copy, since it may call `ShowsWorld` again
        try {
            fill();
        } catch (const std::exception& e) {
            Log::Error("what has changed could not be shown: {}", e.what());
        }
        Spread(component.Get());
    }

    std::vector<Shower> _showers;
    std::vector<std::pair<Ref<const WorldWaits>, Ref<const Component>>> _waits;
    Bits _changed = 0;  // what has changed in this frame
    std::int64_t _day = 0;
    bool _isLoading = false;
};

}  // namespace

void ShowsWorld(Component& shower, std::initializer_list<Shown> what, std::function<void()> fill) {
    Bits bits = 0;
    for (const Shown one : what) bits |= Bit(one);
    ShownWorld::Add(shower, bits, std::move(fill));
}
void WorldChanged(Shown what) {
    ShownWorld::Tell(Bit(what));
}
void CatchUpWithWorld(const Object& part) {
    if (const IWindow* window = part.GetAbove<IWindow>()) ShownWorld::CatchUp(*window);
}
WorldWaits::WorldWaits(const Component* part) {
    ShownWorld::Wait(*this, part);
}
void EndShowingWorld(const IWindow& window) {
    ShownWorld::End(window);
}
