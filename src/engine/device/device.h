#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/current.h"

enum class Network { None, Carrier, Local };

/// What the game knows of its device, and asks of it. While a script plays the game (`Driven`), all answers are fixed,
/// so that the script goes the same way on every machine, and nothing reaches the machine's own browser or clipboard.
class Device : public Current<Device> {
public:
    enum class Kind { Real, Driven };
    /// The dots per inch that a desktop's screen counts as. Its real density does not matter, because it stands farther
    /// from the player: with this value a window 1280 wide counts as a phone held in both hands.
    static constexpr float DesktopDotsPerInch = 1280 / 5.41f;

    /// `folder` is the installation's own folder, where the device's id is kept.
    Device(Kind kind, const std::filesystem::path& folder, std::string appVersion);

    /// The installation's id, which never changes and tells nothing about the device or its owner.
    const std::string& Id() const { return _id; }
    std::string Model() const;
    std::string System() const;  // name and version
    const std::string& AppVersion() const { return _appVersion; }
    /// The number under which the game knows the system's language: English is 10, and unknown languages are too.
    int Language() const;
    /// The dots per inch of a phone's screen once they are known, or else what a desktop's screen counts as.
    float DotsPerInch = DesktopDotsPerInch;

    Network GetNetwork() const;
    /// Sets the kind of network, for scripts and tests; the device is not asked any more.
    void SetNetwork(Network network) { _network = network; }
    void SetLanguage(int language) { _language = language; }

    /// Opens an address in the system's browser or mail program. Only web and mail addresses: texts from a server must
    /// not start anything else. False when it cannot be opened, as on a device without a browser.
    bool OpenAddress(const std::string& address);
    /// The address that was opened last, for scripts that check it.
    const std::string& OpenedAddress() const { return _openedAddress; }

    /// How far the player leans the device to the right: -1 to 1, and 0 where nothing measures it.
    float Tilt() const;
    void SetTilt(float tilt) { _tilt = tilt; }
    /// Makes this a device without a browser, for scripts and tests.
    void TakeBrowserAway() { _hasBrowser = false; }

    std::string Clipboard() const;
    void SetClipboard(const std::string& text);

    /// Sets the picture of the mouse pointer: a content file such as "cursors/hand.png" whose upper left corner points;
    /// "" is the system's own pointer.
    void SetCursor(const std::string& picture);
    const std::string& Cursor() const { return _cursor; }

    /// The game's number for the code of a language: "ru", "ru_RU.UTF-8" and "ru-RU" are 30; no value for languages
    /// without a number.
    static std::optional<int> LanguageOf(std::string_view code);

private:
    bool IsDriven() const { return _kind == Kind::Driven; }

    Kind _kind;
    bool _hasBrowser = true;
    std::string _id, _appVersion, _openedAddress, _clipboard, _cursor;
    std::optional<Network> _network;
    std::optional<int> _language;
    std::optional<float> _tilt;
};
