#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ref.h"
#include "gamedata/pairs.h"

enum class StatisticsSendingType;

/// Base of the adapters, each of which passes the analytics handlers' reports on to one outside service. A locked
/// adapter sends nothing, but its events still show in the log.
class SendStatisticBaseService : public Watched {
public:
    /// Logs an event, if both the debug options and the build profile ask for that.
    static void LogStatistic(std::string_view statisticName, std::string_view eventName, std::string_view hexColor);
    /// Returns materials and their amounts as a text such as "wood=10/stone=5".
    static std::string ToListOfItems(const std::vector<ScriptableIntInt>& items);

    virtual bool IsLocked() const = 0;

protected:
    SendStatisticBaseService(const char* label, const char* color) : _label(label), _color(color) {}
    static StatisticsSendingType SendingType();
    /// Logs the event, and returns whether it may be sent.
    bool Passes(std::string_view eventName) const;

private:
    const char *_label, *_color;
};
