#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

class Sprite;

/// One card in the stock's lists of buildings: a stored building, the cell for sale, or a free cell.
struct UnitStockItemParams {
    /// A stored building, or a stack of them.
    struct Default {
        int Sid = 0, StoredId = 0;
        const Sprite* Bs = nullptr;
        std::string Title{}, Description{}, Button{};
        std::function<void()> ButtonAction{};
        int Counter = 1;
    };
    /// The cell of the stock that is for sale.
    struct Locked {
        int Price = 0;
        std::function<bool()> CheckAvailability;
        std::function<void()> ButtonAction{};  // set by the panel, which shows the new cell
    };
    struct Empty {
        std::string Title;
    };
    std::optional<Default> DefaultParams{};
    std::optional<Locked> LockedParams{};
    std::optional<Empty> EmptyParams{};

    int What() const { return DefaultParams ? DefaultParams->StoredId : LockedParams ? -1 : 0; }
};

/// Works out the cards of the buildings that the player has put away. Limited buildings, which have levels, get a card
/// each and take cells that the player buys; all others share a card with the kinds that the design data groups with
/// them.
namespace UnitStockSectionService {

using Cards = std::vector<UnitStockItemParams>;

bool IsLimited(int sid);
/// The cards of one of the stock's two sections of buildings, filled up with empty ones to `cellsOnTheScreen`.
Cards GetParams(bool isNeedLimited, int cellsOnTheScreen);
/// The stock's cards of the limited buildings: one for each cell that the player has, and one for the cell that they
/// can buy.
Cards GetParamsByLimited();
/// The stock's cards of the unlimited buildings, which take no cells, with empty cards to fill at least two rows.
Cards GetParamsByUnlimited(int itemCountInARow);
UnitStockItemParams GetEmptyParams();
UnitStockItemParams GetLockedParams();

/// True when the player has not looked at the first stored building of this kind yet.
bool IsNew(int sid);
/// How many cards of stored buildings are new: in one section, or in both for the main screen's badge.
int GetStockNotificationsCount(bool isLimited);
int GetStockNotificationsCount();

/// True when the player has the bucks for another cell in the stock. Otherwise opens the bank.
bool LockedCellCheckAvailability();
/// Buys another cell for the stock. False when the player cannot pay.
[[nodiscard]] bool UnlockCell();
/// Closes the stock and lets the player place the building, which appears at `cell`, or in view when that is (0, 0).
void PutOnMap(int storedId, Int2 cell);
void PutOnMapButtonAction(int storedId);

}  // namespace UnitStockSectionService
