#pragma once
#include <functional>

#include "engine/scene/object.h"
#include "gamedata/world_name.h"
#include "ui/framework/lists/item_pool.h"

class Atlas;
class Image;
class Label;
struct RoadMapStage;

/// One stage of a world on the road map: its picture, its title, and the player's levels for it, or a tick once done.
class RoadMapStageElement : public Component {
public:
    /// Shows the missions of one of the road map's stages, whose picture stands at `place`.
    using OpenMissions = std::function<void(int stageId, Vec2 place, bool stageOnTop)>;

    void Initialize(const RoadMapStage& stage, const Atlas& atlas, bool stageOnTop, OpenMissions openMissionWindow);
    void OnToggleMissions();
    static void Describe(Fields<RoadMapStageElement>& f);

private:
    void LoadStage(const RoadMapStage& stage, const Atlas& atlas);
    void CheckMissionsState();

    Ref<Image> _mainImage, _arrowOver, _arrowUnder;
    Ref<Object> _levelsIndicator, _stageDoneChBox;
    Ref<Label> _levelsIndicatorText, _descritionText;

    int _stageId = 0;
    bool _stageOnTop = false;
    OpenMissions _openMissionWindow;
};

/// One world's page of the road map (the plan of missions), with its stages by turns in an upper and a lower row.
class RoadMapWorldPanel : public Component {
public:
    void SetDependency(const Atlas& atlas);
    void Initialize(WorldName worldName, const RoadMapStageElement::OpenMissions& openMissionWindow);
    void CleanUp();
    static void Describe(Fields<RoadMapWorldPanel>& f);

private:
    ItemPool<RoadMapStageElement> _topStages, _bottomStages;
    Ref<Label> _mainTitle;
    Ref<Image> _backgroundPattern;
    Ref<const Atlas> _atlas;
};
