#pragma once
#include "services/statistics/simulated/analytics_journal.h"

/// The services behind `AnalyticsPlatform` reach no network: they write "analytics.jsonl" in the data folder.
namespace SimulatedAnalytics {
AnalyticsJournal& Journal();
}
