#pragma once
#include <optional>
#include <string>
#include <string_view>

/// The ASCII form of a host's name, as the network knows it: "bücher.example" is "xn--bcher-kva.example". No value when
/// it can be no host's name: an empty or overlong part, or broken text.
std::optional<std::string> AsciiHostName(std::string_view name);
