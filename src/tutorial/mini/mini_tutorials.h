#pragma once
#include "tutorial/engine/tutorial_timeline_controller.h"
#include "tutorial/tutorial_edit_mode_state.h"
#include "tutorial/tutorial_map_state.h"
#include "tutorial/tutorial_port_state.h"
#include "tutorial/tutorial_social_state.h"

/// The small tutorials. Each begins when the player opens its feature and its condition holds.

/// Deletes two road tiles, moves a hut and lays a road, as long as these still are where a new city has them.
class TutorialEditMode final : public TutorialTimelineController<TutorialEditModeState> {
public:
    std::string_view GetName() const override { return TutorialNames::EditMode; }
    void Initialize() override;

private:
    bool ImplementedStartCondition() const override;
};

/// Leads through the friends' tabs and the player's profile, for those who still have the first avatar.
class MinitutorSocial final : public TutorialTimelineController<TutorialSocialState> {
public:
    std::string_view GetName() const override { return TutorialNames::Social; }
    bool RestartOnFail() const override { return false; }
    void Initialize() override;
    /// A chapter that sends the player to the friends' button. The tutorial begins there by itself at present.
    static Rows SocialStartTimeline();

private:
    bool ImplementedStartCondition() const override;
};

/// Presents the second world on the map.
class TutorialTransitionMap final : public TutorialTimelineController<TutorialMapState> {
public:
    std::string_view GetName() const override { return TutorialNames::Map; }
    void Initialize() override;

private:
    bool ImplementedStartCondition() const override;
};

/// Sends a first load of coal, once there are two ports.
class TutorialPort final : public TutorialTimelineController<TutorialPortState> {
public:
    std::string_view GetName() const override { return TutorialNames::Port; }
    void Initialize() override;

private:
    bool ImplementedStartCondition() const override;
};
