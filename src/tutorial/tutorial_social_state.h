#pragma once

/// The steps of the tutorial that leads through the friends window and the player's profile.
enum class TutorialSocialState {
    TutorialEnd = -2,
    TutorialStart,
    TutorialSkip,
    OnSocialButtonTap,
    OnSocialButtonNext,
    OnFindFriendTap,
    OnSendFrendReqTap,
    OnRequestsTabTap,
    OnRequestsTabNext,
    OnMyDataTap,
    OnAvatarTap,
    OnChangeName,
    OnChangeAvatar,
    OnFrameTap,
    OnChangeFrame,
    OnConfirmTap
};
