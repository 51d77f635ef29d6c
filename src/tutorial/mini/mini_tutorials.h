#pragma once
#include "tutorial/engine/tutorial_timeline_controller.h"
#include "tutorial/tutorial_edit_mode_state.h"
#include "tutorial/tutorial_map_state.h"
#include "tutorial/tutorial_port_state.h"
#include "tutorial/tutorial_social_state.h"

/// The small tutorials. Each begins when the player opens the feature that it explains, if its condition holds.

/// The tutorial of edit mode: the player deletes two road tiles, moves a hut and lays a road. Hut and tiles must still
/// be where a new city has them.
class TutorialEditMode final : public TutorialTimelineController<TutorialEditModeState> {
public:
    std::string_view GetName() const override { return TutorialNames::EditMode; }
    void Initialize() override;

private:
    bool ImplementedStartCondition() const override;
};

/// The tutorial of the friends window: leads through its tabs and the player's profile, for players who still have the
/// first avatar.
class MinitutorSocial final : public TutorialTimelineController<TutorialSocialState> {
public:
    std::string_view GetName() const override { return TutorialNames::Social; }
    bool RestartOnFail() const override { return false; }
    void Initialize() override;
    /// A chapter that sends the player to the friends' button. Unused at present: a tap on that button begins the
    /// tutorial.
    static Rows SocialStartTimeline();

private:
    bool ImplementedStartCondition() const override;
};

/// The tutorial of the travel map: presents the second world there.
class TutorialTransitionMap final : public TutorialTimelineController<TutorialMapState> {
public:
    std::string_view GetName() const override { return TutorialNames::Map; }
    void Initialize() override;

private:
    bool ImplementedStartCondition() const override;
};

/// The tutorial of the port: the player sends a first load of coal, once they have two ports.
class TutorialPort final : public TutorialTimelineController<TutorialPortState> {
public:
    std::string_view GetName() const override { return TutorialNames::Port; }
    void Initialize() override;

private:
    bool ImplementedStartCondition() const override;
};
