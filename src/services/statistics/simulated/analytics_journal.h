#pragma once
#include <filesystem>
#include <fstream>
#include <string_view>
#include <vector>

#include "engine/core/json.h"
#include "services/statistics/analytics_sdks.h"

/// The file in which the simulated analytics services write what they are told, one JSON line for each call, in order:
///
///     {"service":"primary","call":"event","name":"login","values":{"play_day":1,"session_number":2}}
class AnalyticsJournal {
public:
    /// Continues the journal's file of earlier runs, unless the file has grown large.
    explicit AnalyticsJournal(std::filesystem::path file);

    void Write(std::string_view service, std::string_view call, std::string_view name,
               const StatisticParameters& values = {});
    /// Returns the lines of this run that were written since the last `Mark`.
    std::vector<Json> Read() const;
    void Mark();

private:
    std::filesystem::path _file;
    std::ofstream _out;
    std::streamoff _mark = 0;
};
