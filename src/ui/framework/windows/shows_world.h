#pragma once
#include <functional>
#include <initializer_list>

#include "engine/core/ref.h"

class Component;
class IWindow;
class Object;

/// The parts of the game that open windows show. A change of one refreshes the windows that show it.
enum class Shown {
    Stock,      // materials, money and room
    Buildings,  // buildings on the map and put away, their work, what is sold of them, and the land
    Quests,
    Orders,
    Port,
    Offers,  // with the bank's sales, VIP, videos and the road map
    Gifts,
    Player,   // level, name, picture, permissions
    Friends,  // also players who want to be friends, and what friends give
    Day,
    Language,
    Count
};

/// Keeps an open window, or a part of one, up to date: the window is filled anew at the end of each frame in which
/// something of `what` has changed, or a time has run out.
///
///     void HarbourWindow::Initialize(Params*) {
///         ShowsWorld(*this, {Shown::Port, Shown::Stock}, [this] { Fill(); });
///         Fill();
///     }
///
/// The updates end when the window closes, so the function is called at each opening, and once for each component: the
/// last call counts. `fill` runs as soon as the component can be seen, no finger is on the interface and no goods fly
/// out of the window. `fill` has to keep what the player has chosen, by what it is and not by its place, what they have
/// typed, and how far they have scrolled; it must not play the opening again.
void ShowsWorld(Component& shower, std::initializer_list<Shown> what, std::function<void()> fill);

/// Tells open windows of a change that comes without a stored record, a timer or an event, as when the server has sent
/// the list of friends or a video is ready.
void WorldChanged(Shown what);

/// Brings a window up to date before a tap on `part` of it takes effect, since windows are not refreshed while a finger
/// is down.
void CatchUpWithWorld(const Object& part);

/// Keeps the window that contains `part` from being filled anew, for as long as this object lives and `part` can be
/// seen: while goods fly out of the window, or a card turns over. Changes are shown afterwards. Without `part`, all
/// windows wait. `RewardFX` has a `WorldWaits` of its own.
class WorldWaits : public Watched {
public:
    explicit WorldWaits(const Component* part = nullptr);
    WorldWaits(const WorldWaits&) = delete;
};

/// Ends the updates of a window that has closed.
void EndShowingWorld(const IWindow& window);
