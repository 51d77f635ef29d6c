#pragma once
#include <optional>
#include <string>
#include <string_view>

/// The ASCII form of a host's name, as the network knows it: "bücher.example" is "xn--bcher-kva.example". No value when
/// a part of the name is empty, too long or broken.
std::optional<std::string> AsciiHostName(std::string_view name);
