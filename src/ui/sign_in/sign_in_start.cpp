/*
 * Adds both sign-in windows to the component types in one call.
 */
#include "ui/sign_in/sign_in_start.h"

#include "ui/sign_in/name_enter_window.h"
#include "ui/sign_in/social_connection_window.h"

void StartSignInWindows() {
    ComponentTypes::Get().Register<SocialConnectionWindow, NameEnterWindow>();
}
