#pragma once
#include <map>
#include <string>

class Object;
class UnitBase;
struct ComponentType;
struct SocialWindowParams;
struct UnitInteractionParams;

/// Opens the windows that many places open, each always in the same way.
namespace WindowManagerHelper {

/// Opens a dialog with something to read in front of all other windows, unless another such dialog is open or waits.
/// Either text may be empty.
void OpenTitleDescriptionDialog(std::string description, std::string title);
/// Opens a web or mail address outside of the game. Where no program can, a window says so, the address lies on the
/// clipboard, and the answer is false.
bool OpenAddress(const std::string& address);
/// Opens a dialog that says "Come back after the next update."
void OpenNextUpdateWindow();
/// Opens the building's window, unless it shows this building already.
void OpenUnitInteraction(UnitBase& unit);
void OpenUnitInteraction(UnitInteractionParams params);

/// Opens the bank at the page of this currency.
void OpenBank(int identifier);
/// Whether the player has this many bucks; opens the bank when not.
bool CheckBucks(int price);

/// Opens the friends' window, or below the level that friends need, a window that says so.
void OpenFriendWindow(SocialWindowParams params);

/// The names of the templates of all windows, and of the parts stored beside them, by their classes.
std::map<const ComponentType*, std::string> AllWindows();

/// Makes a new window fill its parent, however its template was drawn.
void NormalizeInstantiateObject(Object& object);

}  // namespace WindowManagerHelper
