#pragma once
#include <string>
#include <string_view>

/// Returns a request or an answer as a log may show it: without the ids and tokens by which the player is known. Finds
/// them also in JSON texts inside of JSON texts, and in damaged ones.
std::string Redacted(std::string_view json);
