/*
 * Cuts the query out of a web address, decodes single values from it and joins pairs into a new
 * one, with libcurl doing the percent coding.
 */
#include "social/links/url_query.h"

#include <curl/curl.h>

#include <memory>

#include "engine/core/text/strings.h"

namespace UrlQuery {
namespace {
// Takes ownership of a string that libcurl allocated. Null, libcurl's sign of failure, becomes an
// empty string.
std::string Taken(char* text) {
    const std::unique_ptr<char, void (*)(void*)> owned(text, curl_free);
    return text ? text : "";
}
}  // namespace

std::string_view Of(std::string_view address) {
    // The fragment goes first, so a "?" behind "#" does not count: "p#b?c" has no query.
    address = address.substr(0, address.find('#'));
    const std::size_t mark = address.find('?');
    return mark == address.npos ? std::string_view() : address.substr(mark + 1);
}

std::string ValueOf(std::string_view address, std::string_view key) {
    const std::string beginning = std::string(key) + "=";
    // The first match wins. The "=" in the prefix keeps the key "a" from matching "ab=1".
    for (const std::string_view pair : Split(Of(address), "&"))
        if (pair.starts_with(beginning))
            return Taken(curl_easy_unescape(nullptr, std::string(pair.substr(beginning.size())).c_str(), 0, nullptr));
    return {};
}

std::string Join(const std::vector<std::pair<std::string, std::string>>& values) {
    std::string query;
    for (const auto& [key, value] : values)
        query += (query.empty() ? "" : "&") + key + "=" + Taken(curl_easy_escape(nullptr, value.c_str(), 0));
    return query;
}
}  // namespace UrlQuery
