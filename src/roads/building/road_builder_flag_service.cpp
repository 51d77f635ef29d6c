/*
 * Shows a flag at each end of the road being laid. A flag is created from its template when first
 * needed and afterwards only moved, until DisableAllFlags destroys both; the next call that sets
 * one creates it anew.
 */
#include "roads/building/road_builder_flag_service.h"

#include "engine/scene/template.h"
#include "units/unit_base.h"
#include "world/map_system.h"

void RoadBuilderFlagService::SetTemplates(std::string startFlag, std::string endFlag) {
    _startFlag.Template = std::move(startFlag);
    _endFlag.Template = std::move(endFlag);
}

void RoadBuilderFlagService::SetRoadFlag(Flag& flag, const UnitBase& tile) {
    if (!flag.Shown) flag.Shown = Templates::Get().Create(flag.Template, &MapSystem::Popups());
    if (flag.Shown) flag.Shown->SetWorldPosition(tile.GetObject().WorldPosition());
}

void RoadBuilderFlagService::DisableAllFlags() {
    for (Flag* flag : {&_startFlag, &_endFlag})
        if (const Ref<Object> shown = std::exchange(flag->Shown, nullptr)) shown->Destroy();
}
