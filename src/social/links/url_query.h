#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Reads and writes the query of a web address, the part behind its "?".
namespace UrlQuery {
/// The query of an address as it stands, without a fragment; empty when there is none.
std::string_view Of(std::string_view address);
/// The decoded value of a key in the address's query; empty when there is none.
std::string ValueOf(std::string_view address, std::string_view key);
/// Encodes keys and values as a query: "a=1&b=x%20y".
std::string Join(const std::vector<std::pair<std::string, std::string>>& values);
}  // namespace UrlQuery
