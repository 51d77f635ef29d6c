#pragma once
#include <functional>
#include <vector>

class UnitBase;
enum class WindowPriority;

/// How soon something helps the player, from the nearest to the farthest. There is no other order: what he has comes
/// before what is under way, that before what costs little, and other land and other towns come last.
enum class Way {
    Collect,    // it is done, and waits for a tap
    Begin,      // a building that can begin it at once
    TakeOut,    // it lies in the stock
    Wait,       // it is under way
    Gather,     // trees and the like, on open land
    Busy,       // a building that has to end something else first
    Upgrade,    // a building that is not far enough yet
    Shop,       // the shop sells it now
    NewLand,    // it is on closed land
    ShopLater,  // the shop sells it at a higher level, after another building, or for bucks
    Elsewhere   // better than nothing
};

/// What one search has found. It adds all that it knows, in any order, and the player is led the nearest way:
///
///     Ways ways(WindowPriority::High);
///     ways.Add(Way::Upgrade, [&] { return SafeOpenUnitInteractionOnUpgradePanel(*cottage); });
///     ways.AddShop({57});
///     return ways.GoNearest();
class Ways {
public:
    /// Of the shop's window. Whoever searches from a window that stays open needs it above that.
    explicit Ways(WindowPriority shopPriority) : _shopPriority(shopPriority) {}

    /// The material that the player looks for, if it is one. What costs more of it than he has would lead in a circle.
    int Wanted = 0;

    /// `go` answers whether it has led him anywhere. Among equal ways the first added is the nearest.
    void Add(Way way, std::function<bool()> go) { _ways.push_back({way, std::move(go)}); }
    void AddPoint(Way way, UnitBase& unit);
    /// Another one of these, the cheapest first, unless the player has all that he may have.
    void AddShop(const std::vector<int>& kinds);
    /// Buildings of these kinds that stand on closed land, or the land that has to be opened on the way to them.
    void AddNewLand(const std::vector<int>& kinds, const std::function<void(UnitBase&)>& onShown = {});

    bool GoNearest();

private:
    struct Found {
        ::Way Way;
        std::function<bool()> Go;
    };
    WindowPriority _shopPriority;
    std::vector<Found> _ways;
};
