/*
 * Fills the title and the info board of the building window, switches the look of its close
 * button, and turns touches on the city into closing the window or moving the camera. The title
 * and the board take their params from services and hide the parts that have no content. The touch
 * handler works only between its Initialize and CleanUp, and tells its listeners through one
 * event.
 */
#include "ui/facilities/building/frame_panels.h"

#include <utility>

#include "engine/input/input.h"
#include "engine/ui/controls/button.h"
#include "interaction/interaction_system.h"
#include "ui/framework/windows/purpose.h"

// ---- the title

void UnitInteractionV3TitlePanel::Describe(Fields<UnitInteractionV3TitlePanel>& f) {
    f("title", &UnitInteractionV3TitlePanel::_title);
    f("level", &UnitInteractionV3TitlePanel::_level);
    f("icon", &UnitInteractionV3TitlePanel::_icon);
}

void UnitInteractionV3TitlePanel::Initialize(const UnitBase& unit) {
    const auto params = UnitInteractionV3TitleService::GetParams(unit);
    GetObject().SetActive(params.IsEnable);
    _title->SetText(params.Title);
    // Hides the label's parent and not just the label, so that whatever surrounds the level goes
    // with it. The icon below is treated the same way.
    _level->GetObject().Parent()->SetActive(!params.Level.empty());
    _level->SetText(params.Level);
    _icon->SetSprite(params.Icon);
    _icon->GetObject().Parent()->SetActive(params.Icon);
}

// ---- what the building gives

void BuildingInfoPanel::Describe(Fields<BuildingInfoPanel>& f) {
    f("title", &BuildingInfoPanel::_title);
    f("timeIncome", &BuildingInfoPanel::_timeIncomePanel);
    f("income", &BuildingInfoPanel::_incomePanel);
    f("simpleIncome", &BuildingInfoPanel::_simpleIncomePanel);
    f("timePanel", &BuildingInfoPanel::_timePanel);
}

void BuildingInfoPanel::Fill(const UnitInteractionV3InfoService::Params& params) {
    _title->SetText(params.Title);
    _timeIncomePanel->Initialize(params.TimeIncomeParams);
    _incomePanel->Initialize(params.IncomeParams);
    _simpleIncomePanel->Initialize(params.SimpleIncomeParams);
    _timePanel->Initialize(params.TimeParams);
    // Hides the board that shows what a building gives, for a building that gives nothing by itself.
    _timePanel->GetObject().Parent()->SetActive(params.TimeIncomeParams || params.IncomeParams ||
                                                params.SimpleIncomeParams || params.TimeParams);
}

void BuildingInfoPanel::CleanUp() {
    // Forgets the building first, so callbacks of the service that come later find none.
    // SetUnitBase has to be called again before the next Initialize.
    Service.SetUnitBase(nullptr);
    _timePanel->CleanUp();
    _incomePanel->CleanUp();
    HideAnimation();
}

void UnitInteractionV3InfoPanel::Describe(Fields<UnitInteractionV3InfoPanel>& f) {
    using P = UnitInteractionV3InfoPanel;
    f.Base<BuildingInfoPanel>();
    f("upgradeButton", &P::_upgradeButton);
    f("upgradeButtonText", &P::_upgradeButtonText);
    f("questMarker", &P::_questMarkerOnUpgradeButton);
}

void UnitInteractionV3InfoPanel::Initialize() {
    const UnitInteractionV3InfoService::Params params = Service.GetParams();
    Fill(params);
    _upgradeButtonText->SetText(params.UpgradeText);
    _upgradeButton->SetActive(params.IsCanUpgrade);
    // The marker's params are read from the building itself, so a building must be set here.
    _questMarkerOnUpgradeButton->GetObject().SetActive(
        QuestMarkerService::CheckOnEvent(Service.GetQuestMarkerParams()));
}

// ---- the way out

void CloseBackButton::Describe(Fields<CloseBackButton>& f) {
    f("closeState", &CloseBackButton::_closeState);
    f("backState", &CloseBackButton::_backState);
}

void CloseBackButton::ActivateButton(bool isBackButton) {
    Purpose::Say(GetObject(), isBackButton);
    Image& image = *Get<Image>();
    image.SetSprite(isBackButton ? _backState : _closeState);
    // Takes the sprite back from the image, so it has to follow the line that sets it.
    Get<Button>()->SetSprites(image.Sprite());
}

// ---- touches on the city

namespace {
// True when the pointer is on no UI element and the camera is aimed at a target. Without a target,
// touches are ignored.
bool IsTouchOnAimedCity() {
    return !InteractionSystem::Input().IsPointerOverUiElement() &&
           InteractionSystem::CameraControl().IsContainsTarget();
}
}  // namespace

void AimHandlerPanel::Describe(Fields<AimHandlerPanel>& f) {
    f.Event("cleanUp", &AimHandlerPanel::_cleanUp);
    f("hearsMoves", &AimHandlerPanel::_hearsMoves);
}

void AimHandlerPanel::Initialize() {
    // Drops earlier subscriptions, so calling Initialize twice does not make each touch count
    // twice.
    CleanUp();
    InteractionSystem::Input().BeganInputEvent.Subscribe(this, [this] { OnBeganInput(); });
    if (_hearsMoves) InteractionSystem::Input().MovedInputEvent.Subscribe(this, [this] { OnMovedInput(); });
    InteractionSystem::Input().EndedInputEvent.Subscribe(this, [this] { OnEndedInput(); });
}

void AimHandlerPanel::CleanUp() {
    InteractionSystem::Input().BeganInputEvent.Unsubscribe(this);
    InteractionSystem::Input().MovedInputEvent.Unsubscribe(this);
    InteractionSystem::Input().EndedInputEvent.Unsubscribe(this);
}

void AimHandlerPanel::OnBeganInput() {
    // Remembered for the release: a touch that began on a button and slid onto the city must not
    // count as a tap on the city.
    _isOnCity = IsTouchOnAimedCity();
}

// A touch that began on the city and lasted under 0.2 seconds closes the window. Any other release
// over the city, such as one after 0.5 seconds, brings the camera back to its target if the view
// was pulled less than 1 away.
void AimHandlerPanel::OnEndedInput() {
    constexpr double LongestTap = 0.2;
    if (!IsTouchOnAimedCity()) return;
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // The exchange stands first so that the flag is cleared even when the touch lasted too long.
    if (std::exchange(_isOnCity, false) && InteractionSystem::Input().First()->Seconds() < LongestTap) {
        _cleanUp.Raise();
        camera.RestoreAimAll(0.6f);
    } else if (camera.AmountToTargetPosition() < 1) {
        camera.AimMovementSmooth(0.4f);
    }
}

void AimHandlerPanel::OnMovedInput() {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // The window stays while the position is at most 1 away and the size at most 0.5. A position
    // of 0.8 with a size of 0.3 changes nothing here, and the release then pulls the view back; a
    // position of 1.2, or a size of 0.6, closes the window.
    if (!IsTouchOnAimedCity() || (camera.AmountToTargetPosition() <= 1 && camera.AmountToTargetSize() <= 0.5f)) return;
    _cleanUp.Raise();
    camera.ResetAim();
    camera.RestoreAimSize(1);
}
