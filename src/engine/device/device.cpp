/*
 * Answers the game's questions about the machine it runs on, through SDL and POSIX calls. Values
 * fixed by the constructor or a setter come first, then the fixed answers of a driven device, and
 * only then is the system asked. Most system answers are fetched anew at each call; the id is read
 * once at construction, and the sensor and the mouse pointers are kept after their first use.
 */
#include "engine/device/device.h"

#include <SDL.h>
#include <fmt/format.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <map>
#include <random>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/render/pictures/picture_file.h"

namespace {
constexpr int English = 10;

std::string NewId() {
    std::random_device chance;  // not the game's `Random`, which may give others the same numbers
    std::string id;
    // Four numbers of 32 bits, each padded to 8 hex digits (31 becomes "0000001f"), give the 32
    // characters that `KeptId` expects.
    for (int i = 0; i < 4; ++i) id += fmt::format("{:08x}", chance());
    return id;
}

/// Reads the device's id from a file. When there is none yet, `first` makes one, which is kept there.
std::string KeptId(const std::filesystem::path& file, std::string (*first)()) {
    std::string id;
    // Reads up to the first white space, so the line end written below is not part of the id. A
    // missing file leaves the text empty.
    std::ifstream(file) >> id;
    // Only the length is checked: a file cut short is replaced by a new id.
    if (id.size() == 32) return id;
    id = first();
    // A folder that cannot be made needs no message of its own, because writing the file then
    // fails too.
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    // `std::endl` flushes, so the condition also notices errors that appear only when the buffer
    // is written out. The id is still used for this run.
    if (!(std::ofstream(file) << id << std::endl))
        Log::Error("{} cannot be written: the device's id will change", file.string());
    return id;
}
}  // namespace

Device::Device(Kind kind, const std::filesystem::path& folder, std::string appVersion)
    : _kind(kind), _appVersion(std::move(appVersion)) {
    if (IsDriven()) {
        // An id already in the file wins over this one, which has 32 characters because `KeptId`
        // accepts no other length.
        _id = KeptId(folder / "device_id", [] { return std::string(32, '0'); });  // `--device` writes another id there
        _network = Network::Local;
        _language = English;
    } else {
        _id = KeptId(folder / "device_id", NewId);
    }
}

std::string Device::Model() const {
    if (IsDriven()) return "Driven device";
    // Zeroed first, so the text is empty if `uname` fails. `machine` names the processor's
    // architecture, such as "aarch64", not the product.
    utsname names{};
    uname(&names);
    return names.machine;
}

std::string Device::System() const {
    if (IsDriven()) return "Driven system 1";
    utsname names{};
    uname(&names);
    // `release` is the kernel's release, so on Android this is not the Android version.
    return fmt::format("{} {}", SDL_GetPlatform(), names.release);
}

std::optional<int> Device::LanguageOf(std::string_view code) {
    // The languages of the game, and further ones whose speakers are offered another of the game's languages than
    // English.
    static constexpr std::pair<std::string_view, int> numbers[] = {
        {"en", English}, {"ru", 30}, {"fr", 14}, {"de", 15}, {"it", 21}, {"es", 34}, {"nl", 9},
        {"pl", 27},      {"pt", 28}, {"be", 3},  {"et", 11}, {"lv", 24}, {"lt", 25}, {"uk", 38}};
    // Cuts the code at its first separator: "ru_RU.UTF-8" becomes "ru", and a code without one
    // stays whole. The comparison minds case, so "RU" finds nothing.
    const std::string_view language = code.substr(0, code.find_first_of("_-.@"));
    for (const auto& [name, number] : numbers)
        if (name == language) return number;
    return std::nullopt;
}

int Device::Language() const {
    if (_language) return *_language;
    SDL_Locale* preferred = SDL_GetPreferredLocales();
    // Looks only at the most preferred language: if that has no number the answer is English, even
    // when the next one has. The list may be null, or end at once with an entry without a
    // language.
    const int language = preferred && preferred->language ? LanguageOf(preferred->language).value_or(English) : English;
    SDL_free(preferred);
    return language;
}

Network Device::GetNetwork() const {
    if (_network) return *_network;
    ifaddrs* addresses = nullptr;
    if (getifaddrs(&addresses) != 0) return Network::Local;  // let requests find out
    Network found = Network::None;
    for (const ifaddrs* a = addresses; a; a = a->ifa_next) {
        // An interface without an address has a null `ifa_addr`, so this must be tested before its
        // family is read.
        const bool isUp = a->ifa_addr && (a->ifa_flags & IFF_RUNNING) && !(a->ifa_flags & IFF_LOOPBACK);
        // The system also lists interfaces by hardware address; only those with an IP address
        // count as a connection.
        if (!isUp || (a->ifa_addr->sa_family != AF_INET && a->ifa_addr->sa_family != AF_INET6)) continue;
        const std::string_view name = a->ifa_name;
        const bool isCarrier = name.starts_with("rmnet") || name.starts_with("ppp") || name.starts_with("wwan");
        // Any other connection outranks a carrier's, in whatever order they are listed: "rmnet0"
        // before or after "wlan0" gives `Local`.
        if (!isCarrier)
            found = Network::Local;
        else if (found == Network::None)
            found = Network::Carrier;
    }
    freeifaddrs(addresses);
    return found;
}

namespace {
/// Whether the device has a program that opens addresses. On a Linux desktop SDL reports success even without one.
bool HasOpener() {
#if defined(__linux__) && !defined(__ANDROID__)
    const char* path = std::getenv("PATH");
    return std::ranges::any_of(Split(path ? path : "", ":"), [](const auto& folder) {
        return access((std::filesystem::path(folder) / "xdg-open").c_str(), X_OK) == 0;
    });
#else
    return true;
#endif
}
}  // namespace

bool Device::OpenAddress(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://") && !address.starts_with("mailto:")) {
        Log::Error("{} is no web or mail address and was not opened", address);
        return false;
    }
    // Returns before the address is remembered, so `OpenedAddress` keeps the earlier one.
    if (!_hasBrowser) return false;
    _openedAddress = address;
    // The order keeps a driven device from reaching the system: it reports success after only
    // remembering the address.
    return IsDriven() || (HasOpener() && SDL_OpenURL(address.c_str()) == 0);
}

namespace {
SDL_Sensor* FindAccelerometer() {
    // The sensor system is started only when the tilt is first asked for, and stays on for the
    // sensor that `Tilt` keeps.
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return nullptr;
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) return SDL_SensorOpen(i);
    return nullptr;
}
}  // namespace

float Device::Tilt() const {
    if (_tilt || IsDriven()) return _tilt.value_or(0);
    // Searched for once; a device where none was found is not searched again.
    static SDL_Sensor* const sensor = FindAccelerometer();
    float gravity[3] = {};
    if (!sensor || SDL_SensorGetData(sensor, gravity, 3) != 0) return 0;
    // Reads the second axis of the acceleration sensor, which lies level because the phone is held sideways.
    const bool isFlipped = SDL_GetDisplayOrientation(0) == SDL_ORIENTATION_LANDSCAPE_FLIPPED;
    // SDL gives metres per second squared, so dividing by standard gravity makes 1 of a full
    // quarter turn: 4.9 gives about 0.5, a lean of 30 degrees. Shaking can exceed gravity, hence
    // the limits. Holding the phone the other way round reverses the axis, hence the sign.
    return std::clamp((isFlipped ? gravity[1] : -gravity[1]) / SDL_STANDARD_GRAVITY, -1.0f, 1.0f);
}

std::string Device::Clipboard() const {
    if (IsDriven()) return _clipboard;
    char* text = SDL_GetClipboardText();
    // SDL hands over a text that the caller must free, so it is copied first.
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Device::SetClipboard(const std::string& text) {
    if (IsDriven())
        _clipboard = text;
    else if (SDL_SetClipboardText(text.c_str()) != 0)
        Log::Warning("the clipboard cannot be used: {}", SDL_GetError());
}

namespace {
/// Makes a mouse pointer of a picture; null, with a logged line, when the picture is missing or cannot be used.
SDL_Cursor* MakeCursor(const std::string& picture) {
    try {
        const std::optional<std::string> file = Files::Get().Read(picture);
        if (!file) throw std::runtime_error("it is missing");
        PictureReader reader(*file);
        const Int2 size = reader.Size();
        std::vector<std::uint8_t> pixels(std::size_t(size.x) * std::size_t(size.y) * 4);
        reader.Read(pixels);
        // The surface uses the memory of `pixels` without copying it, so the vector must outlive
        // it. The cursor has its own copy, so both can go afterwards. The point that clicks is 0,
        // 0, the upper left corner.
        SDL_Surface* surface =
            SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), size.x, size.y, 32, size.x * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_Cursor* cursor = surface ? SDL_CreateColorCursor(surface, 0, 0) : nullptr;
        SDL_FreeSurface(surface);
        if (!cursor) Log::Warning("the cursor {} cannot be shown: {}", picture, SDL_GetError());
        return cursor;
    } catch (const std::exception& e) {
        Log::Error("the cursor {} cannot be read: {}", picture, e.what());
        return nullptr;
    }
}
}  // namespace

void Device::SetCursor(const std::string& picture) {
    // The name is stored in every case, so `Cursor` also answers on a driven device. An unchanged
    // name ends here, which makes repeated calls cheap.
    if (std::exchange(_cursor, picture) == picture || IsDriven()) return;
    static std::map<std::string, SDL_Cursor*> cursors;  // a few, which the system frees with the window
    // A failed picture is kept as null, so it is tried and logged only once; the system's pointer
    // is shown instead.
    if (!picture.empty() && !cursors.contains(picture)) cursors[picture] = MakeCursor(picture);
    SDL_Cursor* cursor = picture.empty() ? nullptr : cursors[picture];
    SDL_SetCursor(cursor ? cursor : SDL_GetDefaultCursor());
}
