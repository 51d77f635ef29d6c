#pragma once
#include <functional>
#include <optional>
#include <string>

#include "tutorial/tutorial_social_state.h"

/// The tabs of the friends window. FriendsTab, PlayerProfile and PlayerProfileEdit are groups: each leads on to its
/// first page.
enum class SocialTab {
    FriendsTab,
    FriendsAll,
    FriendsRequest,
    FriendsSearch,
    PlayerProfile,
    PlayerProfileEdit,
    PlayerProfileStatistics,
    PlayerProfileEditAvatar,
    PlayerProfileEditFrame,
    PlayerProfileEditBanner
};

struct ParamsToOpenTab {
    SocialTab TabId = SocialTab::FriendsAll;
    /// The player at whose card a list points, or whose profile is shown; "" for nobody, no value after a tap on a tab.
    std::optional<std::string> PlayerId{};
    friend bool operator==(const ParamsToOpenTab&, const ParamsToOpenTab&) = default;
};

struct SocialTutorialParams {
    TutorialSocialState State = TutorialSocialState::TutorialSkip;
    std::function<void()> ClickCallback{};
};
