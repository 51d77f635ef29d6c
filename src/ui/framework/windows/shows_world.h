#pragma once
#include <functional>
#include <initializer_list>

#include "engine/core/ref.h"

class Component;
class IWindow;
class Object;

/// What windows show of the world that goes on behind them.
enum class Shown {
    Stock,      // materials, money and room
    Buildings,  // on the map and put away, their work, what is sold of them, and the land
    Quests,
    Orders,
    Port,
    Offers,  // with the bank's sales, VIP, videos and the road map
    Gifts,
    Player,   // level, name, picture, permissions
    Friends,  // also who wants to be one, and what they give
    Day,
    Language,
    Count
};

/// Keeps a window, or a part of one, true while it is open: it is filled anew at the end of each frame in which
/// something of this has changed, or a time has run out.
///
///     void HarbourWindow::Initialize(Params*) {
///         ShowsWorld(*this, {Shown::Port, Shown::Stock}, [this] { Fill(); });
///         Fill();
///     }
///
/// It ends when the window closes, so it is said at each opening, and once for each component: the last call counts.
/// `fill` runs as soon as the component can be seen, no finger is on the interface and no goods fly out of the window.
/// It keeps what the player has chosen, by what it is and not by its place, what he has typed, and how far he has
/// scrolled; it plays no opening again.
void ShowsWorld(Component& shower, std::initializer_list<Shown> what, std::function<void()> fill);

/// For what changes without a record, a timer or an event: friends that the server has told, a film that has arrived.
void WorldChanged(Shown what);

/// A finger is about to act on that part of a window. What has changed behind it while he held it down comes first.
void CatchUpWithWorld(const Object& part);

/// As long as one lives, the window of that part stays as it is while the part can be seen: goods fly out of it, or a
/// card turns over. What has changed meanwhile is shown then. Without a part, all windows wait. `RewardFX` has its own.
class WorldWaits : public Watched {
public:
    explicit WorldWaits(const Component* part = nullptr);
    WorldWaits(const WorldWaits&) = delete;
};

/// The window has closed.
void EndShowingWorld(const IWindow& window);
