/*
 * Guides the player through the friends window and then through their own profile, as a chain of
 * steps keyed by state. A step that only informs shows a message, while a step that needs a tap
 * goes through `AskInSocialWindow`, which blocks input, pauses and then hands
 * `AllowInSocialWindow` to the step engine. That function gives the window the current state and
 * the action to run on the tap, so the window knows which of its parts to open up. The state
 * number is thus shared between the tutorial manager and the window, and the rows have to keep the
 * order of `TutorialSocialState`.
 */
#include <utility>

#include "economy/account/user_manager.h"
#include "tutorial/mini/mini_tutorials.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/social/profile/social_profile_edit_name.h"
#include "ui/social/social_window.h"

namespace {

// Serves all steps that ask for a tap, since it takes the state from the manager when it is called
// and not when the chain is built. The cast works because the enum's values are the state indices:
// state 3 is `OnFindFriendTap`.
void AllowInSocialWindow(TutorialSteps::Action onTap) {
    // Shows the spotlight at once, since the friends window's other buttons look as if they could be tapped.
    UISystem::UiRaycastBlocker().AutoFocus = 0;
    SocialWindow::TutorialParams params;
    params.State = TutorialSocialState(TutorialManager::StateIndex());
    params.ClickCallback = std::move(onTap);
    WindowManager::Get<SocialWindow>()->SetTutorialState(params);
}

void AskInSocialWindow(TutorialSteps& steps, const char* key,
                       TutorialSteps::Position position = TutorialSteps::Position::Bottom, float fingerDelay = 0.5f) {
    // Waits a moment before the next step, since the tab that the player has just chosen has to fill its list.
    steps.BlockAll();
    // The function has returned long before the timer fires, so key, position and delay are
    // captured by value. The steps are captured by reference and have to outlive the timer.
    steps.StartTimer([=, &steps] { steps.Ask(key, position, AllowInSocialWindow, fingerDelay); }, 0.4f);
}

/// Asks the player to choose an avatar or a frame. The spotlight comes first, since the tutorial's finger would hide
/// the choice.
void AskToWear(TutorialSteps& steps, const char* key) {
    AskInSocialWindow(steps, key, TutorialSteps::Position::Bottom, 3);
}

/// Asks for a new name. The tutorial goes on when the player has entered one, taps the message or waits, but never
/// while they are typing.
void AskForName(TutorialSteps& steps) {
    // Three parts work together here: the window learns the state, the message offers one way on,
    // and the timer another.
    steps.BlockAll();
    // The empty action means that a tap in the window does not advance the tutorial by itself. It
    // still needs the call, which tells it that the name is being asked for.
    AllowInSocialWindow({});
    steps.ShowMessage("flash:1607351920", TutorialSteps::Position::Bottom, steps.Advance(), false);
    // After ten seconds the step does not advance outright, but begins to wait for the end of
    // typing. A player who is still in the middle of a name at that moment can therefore finish
    // it.
    steps.StartTimer([&steps] { steps.When(SocialProfileEditName::IsTypingOver, steps.Advance()); }, 10);
}

}  // namespace

// All three conditions have to hold. A player who already wears another avatar than the first one
// has found the profile without help, and is not led there.
bool MinitutorSocial::ImplementedStartCondition() const {
    constexpr int FirstAvatar = 5407;
    constexpr auto Button = MainInterfaceElement::FriendButton;
    return MainInterfaceService::CheckForValidOnLevel(Button, false) && UserManager::MainUi().IsEnabled(Button) &&
           UserManager::MyProfile().Data().View.AvatarId == FirstAvatar;
}

MinitutorSocial::Rows MinitutorSocial::SocialStartTimeline() {
    return {{TutorialSocialState::TutorialStart, [](TutorialSteps& s) {
                 RectTransform& button = WindowManager::Get<MainInterfaceWindow>()->SocialButton();
                 s.ShowMessage("flash:1607351768", TutorialSteps::Position::Top);
                 // Blocks the interface except for the button that opens the friends window, so
                 // the tap on it is what moves the tutorial on.
                 UISystem::UiRaycastBlocker().UiBlockAllExcept(false, s.Advance(), RaycastBlocker::BlockMode::UiMode,
                                                               {&button.GetObject()});
                 UiArrowService::SetArrowOnTarget(UiArrow::Turn::Right, button);
             }}};
}

void MinitutorSocial::Initialize() {
    using enum TutorialSocialState;
    using enum TutorialSteps::Position;
    using S = TutorialSteps;
    const Rows friendsList{{OnSocialButtonTap,
                            [](S& s) {
                                constexpr const char* Mayor = "1";
                                WindowManager::AddUnique<SocialWindow>(
                                    WindowPriority::OverOtherWindows,
                                    SocialWindow::Params(SocialWindow::Tab::FriendsAll, Mayor));
                                // The message waits for the window, which was only requested in
                                // the line above. Its text would otherwise appear before there is
                                // anything to explain.
                                s.WhenOpen<SocialWindow>([&s] { s.Tell("flash:1607351808", Bottom, 10); });
                            }},
                           {OnSocialButtonNext, [](S& s) { AskInSocialWindow(s, "flash:1607358488"); }},
                           {OnFindFriendTap, [](S& s) { AskInSocialWindow(s, "flash:1607351845"); }},
                           {OnSendFrendReqTap, [](S& s) { AskInSocialWindow(s, "flash:1607351856"); }},
                           {OnRequestsTabTap, [](S& s) { s.Tell("flash:1607351885", Bottom, 5); }},
                           {OnRequestsTabNext, [](S& s) { AskInSocialWindow(s, "flash:1607351897"); }}};
    const Rows myProfile{{OnMyDataTap, [](S& s) { AskInSocialWindow(s, "flash:1607351910"); }},
                         {OnAvatarTap, AskForName},
                         {OnChangeName, [](S& s) { AskToWear(s, "flash:1607351946"); }},
                         {OnChangeAvatar, [](S& s) { AskInSocialWindow(s, "flash:1607351963"); }},
                         {OnFrameTap, [](S& s) { AskToWear(s, nullptr); }},
                         {OnChangeFrame, [](S& s) { AskInSocialWindow(s, "flash:1607351998", Top); }},
                         {OnConfirmTap, [](S& s) { s.TellLast("flash:1607352017"); }},
                         {TutorialEnd, [](S& s) {
                              s.ClearMessage();
                              s.CleanUp();
                              // The window may already be closed when the tutorial ends, so it is
                              // asked for only if it is open. The fresh parameters carry the end
                              // state and no tap action, which replaces the last step's.
                              if (WindowManager::IsWindowOpen<SocialWindow>())
                                  WindowManager::Get<SocialWindow>()->SetTutorialState({TutorialEnd});
                          }}};
    // The two lists form one chain: the friends window covers states 1 to 6, the profile goes on
    // from 7, and `TutorialEnd` closes it.
    BeginChain(friendsList).Link(myProfile);
}
