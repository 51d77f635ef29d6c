#pragma once
#include <string>

#include "engine/core/ref.h"

class Object;
class UnitBase;

/// The two flags on a road that is being laid: where it begins, and where it goes on.
class RoadBuilderFlagService {
public:
    /// Sets the templates from which the flags are made whenever they are shown.
    void SetTemplates(std::string startFlag, std::string endFlag);

    void SetStartFlag(const UnitBase& tile) { SetRoadFlag(_startFlag, tile); }
    void SetEndFlag(const UnitBase& tile) { SetRoadFlag(_endFlag, tile); }
    void DisableAllFlags();

private:
    struct Flag {
        std::string Template;
        Ref<Object> Shown;
    };
    static void SetRoadFlag(Flag& flag, const UnitBase& tile);

    Flag _startFlag, _endFlag;
};
