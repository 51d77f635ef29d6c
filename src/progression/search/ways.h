#pragma once
#include <functional>
#include <vector>

class UnitBase;
enum class WindowPriority;

/// The kinds of ways to what the player looks for, from the nearest to the farthest: first what the player has, then
/// what is under way, then what costs little, and last other land and other towns. Ways have no other order.
enum class Way {
    Collect,    // the thing is done, and waits for a tap
    Begin,      // a building can begin it at once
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

/// The ways to what the player looks for, such as a material. A search adds all ways that it knows, in any order, and
/// the player is led the nearest one:
///
///     Ways ways(WindowPriority::High);
///     ways.Add(Way::Upgrade, [&] { return SafeOpenUnitInteractionOnUpgradePanel(*cottage); });
///     ways.AddShop({57});
///     return ways.GoNearest();
class Ways {
public:
    /// Takes the priority of the shop's window: when the player searches from a window that stays open, the shop has to
    /// open above that.
    explicit Ways(WindowPriority shopPriority) : _shopPriority(shopPriority) {}

    /// The sid of the material that the player looks for; 0 for anything else. Purchases that cost more of this
    /// material than the player has are left out, as they would lead in a circle.
    int Wanted = 0;

    /// Adds a way to what the player looks for. `go` leads them there, and answers whether it could. Among equal ways
    /// the first added is the nearest.
    void Add(Way way, std::function<bool()> go) { _ways.push_back({way, std::move(go)}); }
    void AddPoint(Way way, UnitBase& unit);
    /// Adds ways to the shop, to buy another building of these kinds, the cheapest first, unless the player has all
    /// that are allowed.
    void AddShop(const std::vector<int>& kinds);
    /// Adds ways to buildings of these kinds on closed land, or to the land that has to be opened first.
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
