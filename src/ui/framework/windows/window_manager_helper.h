#pragma once
#include <map>
#include <string>

class Object;
class UnitBase;
struct ComponentType;
struct SocialWindowParams;
struct UnitInteractionParams;

/// Windows that are opened from many places, each always in the same way.
namespace WindowManagerHelper {

/// Something to read over everything else; dropped while another one is open or waits. Either text may be empty.
void OpenTitleDescriptionDialog(std::string description, std::string title);
/// Opens a web or mail address outside of the game. Where nothing can, a window says so, the address lies on the
/// clipboard, and the answer is false.
bool OpenAddress(const std::string& address);
/// "Come back after the next update."
void OpenNextUpdateWindow();
/// The building's window, unless it shows this building already.
void OpenUnitInteraction(UnitBase& unit);
void OpenUnitInteraction(UnitInteractionParams params);

/// The bank, at the page of that currency.
void OpenBank(int identifier);
/// False, and the bank opens, when the player lacks the bucks.
bool CheckBucks(int price);

/// Below the level that friends need, a window says so instead.
void OpenFriendWindow(SocialWindowParams params);

/// The templates of all windows by their classes, and of the parts that lie beside them.
std::map<const ComponentType*, std::string> AllWindows();

/// A window fills its parent, however its template was drawn.
void NormalizeInstantiateObject(Object& object);

}  // namespace WindowManagerHelper
