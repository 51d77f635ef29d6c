#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ref.h"
#include "gamedata/pairs.h"

enum class StatisticsSendingType;

/// What stands between the handlers and one outside service. A locked one drops all events; either way developers can
/// follow them in the log.
class SendStatisticBaseService : public Watched {
public:
    /// Only when both the debug options and the build profile ask for it.
    static void LogStatistic(std::string_view statisticName, std::string_view eventName, std::string_view hexColor);
    /// "wood=10/stone=5"
    static std::string ToListOfItems(const std::vector<ScriptableIntInt>& items);

    virtual bool IsLocked() const = 0;

protected:
    SendStatisticBaseService(const char* label, const char* color) : _label(label), _color(color) {}
    static StatisticsSendingType SendingType();
    /// Logs the attempt, and answers whether the event may go.
    bool Passes(std::string_view eventName) const;

private:
    const char *_label, *_color;
};
