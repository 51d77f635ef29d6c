#pragma once
#include <optional>
#include <string>
#include <string_view>

/// The ASCII form of a host's name, as the network knows it: "bücher.example" is "xn--bcher-kva.example". No value when
/// the text cannot be a host's name: it has an empty or overlong part, or is broken.
std::optional<std::string> AsciiHostName(std::string_view name);
