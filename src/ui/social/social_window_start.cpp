#include "ui/social/social_window_start.h"

#include "ui/social/profile_look.h"

void StartSocialWindow() {
    ComponentTypes::Get().Register<ProfileLook>();
}
