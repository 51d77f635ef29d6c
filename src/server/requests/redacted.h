#pragma once
#include <string>
#include <string_view>

/// Returns a request or an answer as a log may show it: without the ids and tokens by which the player is known, even
/// those in damaged JSON texts or in JSON texts inside others.
std::string Redacted(std::string_view json);
