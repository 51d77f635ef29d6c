#pragma once
#include "content/addressables/addressable_manager.h"
#include "gamedata/world_name.h"
#include "ui/framework/windows/window.h"

class RoadMapMissionPopup;
class RoadMapPanel;
class RoadMapWorldPanel;

/// The missions that lead the player through the game: a chart with a chapter for each world, and behind each chapter a
/// page with its stages. The window opens on the page on which it was closed.
class RoadMapWindow : public Window<> {
public:
    static constexpr const char* ReferenceKey = "RoadMapWindow";

    void GoToWorld(WorldName world);
    void BackButtonClick();
    static void Describe(Fields<RoadMapWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    std::string AssetKey() const override { return ReferenceKey; }

private:
    Ref<RoadMapPanel> _roadMapPanel;
    Ref<RoadMapWorldPanel> _roadMapWorldPanel;
    Ref<RoadMapMissionPopup> _roadMapMissionPopup;
    AssetReference _atlasReference;
    WorldName _shownWorld = WorldName::Undefined;  // `Undefined` while the chart is shown
};
