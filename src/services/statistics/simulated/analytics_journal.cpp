/*
 * Appends each call as one line of JSON and reads lines back from a remembered byte offset. The
 * constructor marks the end of the old content, so earlier runs stay in the file but out of
 * `Read`.
 */
#include "services/statistics/simulated/analytics_journal.h"

#include <nlohmann/json.hpp>

AnalyticsJournal::AnalyticsJournal(std::filesystem::path file) : _file(std::move(file)) {
    constexpr std::uintmax_t Largest = 4 << 20;
    std::error_code error;
    // For a missing file `file_size` gives the largest `uintmax_t`, so `remove` runs as well,
    // finds nothing and doesn't throw.
    if (std::filesystem::file_size(_file, error) > Largest) std::filesystem::remove(_file, error);
    _out.open(_file, std::ios::app | std::ios::ate);
    Mark();
}

void AnalyticsJournal::Write(std::string_view service, std::string_view call, std::string_view name,
                             const StatisticParameters& values) {
    Json line{{"service", service}, {"call", call}};
    if (!name.empty()) line["name"] = name;
    for (const StatisticParameter& parameter : values)
        std::visit([&](const auto& value) { line["values"][parameter.Key] = value; }, parameter.Value);
    // `std::endl` flushes the line, without which `Read`, which opens the file separately, could
    // miss it.
    _out << line.dump(-1, ' ', false, Json::error_handler_t::replace) << std::endl;
}

std::vector<Json> AnalyticsJournal::Read() const {
    std::ifstream in(_file);
    in.seekg(_mark);
    std::vector<Json> lines;
    for (std::string line; std::getline(in, line);) lines.push_back(ParseJson(line));
    return lines;
}

void AnalyticsJournal::Mark() {
    _mark = _out.tellp();
}
