#include "engine/core/text/host_name.h"

#include <idn2.h>

#include <algorithm>
#include <memory>

#include "engine/core/text/strings.h"

std::optional<std::string> AsciiHostName(std::string_view name) {
    if (name.find('\0') != name.npos) return std::nullopt;  // the library would not read past it
    std::string result;
    for (std::string_view part : Split(name, ".")) {
        std::string ascii = ToLower(part);
        // Converts only the parts of a host's name that are not plain ASCII: the library refuses some plain ones that
        // real hosts have, such as "r3--sn".
        if (std::ranges::any_of(part, [](char c) { return c & 0x80; })) {
            char* made = nullptr;
            if (idn2_to_ascii_8z(std::string(part).c_str(), &made, IDN2_NONTRANSITIONAL) != IDN2_OK)
                return std::nullopt;
            ascii = std::unique_ptr<char, decltype(&idn2_free)>(made, idn2_free).get();
        }
        if (ascii.empty() || ascii.size() > 63) return std::nullopt;
        if (!result.empty()) result += '.';
        result += ascii;
    }
    return result.size() <= 253 ? std::optional(result) : std::nullopt;
}
