#pragma once
#include <string>
#include <string_view>

/// A request or an answer as a log may show it: without the ids and tokens by which the player is known. It also works
/// inside of texts within texts, and on broken ones.
std::string Redacted(std::string_view json);
