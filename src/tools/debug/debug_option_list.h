#pragma once
#include <optional>

#include "engine/scene/scene.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "gamedata/progression/cutscene_data_model.h"
#include "gamedata/texts/language.h"
#include "gamedata/world_name.h"
#include "tools/debug/fake_friends.h"
#include "tools/debug/test_offers.h"

class ConsoleOptions;

/// Fills the developers' console, a component of the same object, with the game's options and cheats, and keeps the
/// cheats' settings. The game itself reads `DebugOptions`.
class DebugOptionList : public Component {
public:
    /// Phones whose cut-out can be simulated, the last one with the cut-out at the left (`LSL`) or right (`LSR`).
    enum class Devices { None, iPhoneX, iPhoneXsMax, Pixel3XL_LSL, Pixel3XL_LSR };

protected:
    void OnCreate() override;

private:
    void AddAdmin(ConsoleOptions& options);
    void AddMoney(ConsoleOptions& options);
    void AddCamera(ConsoleOptions& options);
    void AddCity(ConsoleOptions& options);
    void AddDevice(ConsoleOptions& options);
    void AddNotifications(ConsoleOptions& options);
    void AddQuests(ConsoleOptions& options);
    void AddSave(ConsoleOptions& options);
    void AddStock(ConsoleOptions& options);
    void AddWindows(ConsoleOptions& options);
    void AddWorlds(ConsoleOptions& options);

    TestOffers _offers;
    FakeFriends _friends;

    CutSceneName _cutScene{};
    std::optional<SystemLanguage> _language;  // the game's current language until another is chosen
    bool _isTestMode = false;                 // the console shows it, but nothing reads it
    int _zoneSid = 0;
    Devices _simDevice = Devices::None;
    bool _isNeedSimNotch = false;
    int _questId = 0, _stateType = 0, _dialogId = 0;
    int _invaderId = 0, _storyIndex = 0;
    std::int64_t _lastSync = 0;
    int _addSid = 0, _addAmount = 0, _removeSid = 0, _removeAmount = 0;
    int _windowName = 0;
    MainInterfaceElement _elementToUnlock{};
    ::WorldName _worldName = ::WorldName::Brannock;
};
