/*
 * Gives a story character a bubble that the player can click. Initialize prepares the bubble, Call
 * halts the figure, shows the bubble and waves, and a click hides it and hands the figure to the
 * callback from the params. _hasBubble links these steps: it decides whether a click counts and
 * whether the bubble's drawing order follows the figure.
 */
#include "activities/stories/smart_invader.h"

#include <algorithm>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/motion/motion.h"
#include "engine/scene/template.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "roads/cars_citizen_move_manager.h"

void SmartInvaderNotification::Show() {
    // A bubble already in view stays as it is, so that repeated calls do not restart its growth
    // from 0.3 to full size.
    if (GetObject().IsActiveSelf()) return;
    GetObject().SetActive(true);
    Motion::Play(ScaleTo(this, 1, 0.3f).From(Vec2(0.3f)).Ease(Ease::OutBack));
}

void SmartInvader::Initialize(const CitizenEntityParams& params) {
    constexpr Vec2 NotificationPosition(0.035f, 0.74f);
    const auto* own = dynamic_cast<const Params*>(&params);
    if (!own) throw std::logic_error("SmartInvader Initialize need correct params in method");
    // The bubble is made once and kept for later calls of Initialize; the icon and callback below
    // are set anew each time.
    if (!_notification) {
        const std::string& name = SceneNavigator::Instance().SmartInvaderNotification;
        _notification = Templates::Get().Create<SmartInvaderNotification>(name, Transform.Get());
        if (!_notification) throw std::logic_error("story characters need the template of their bubble");
        _notification->GetObject().SetPosition(NotificationPosition);
    }
    _originData = own->OriginData;
    _notification->SetIcon(PointerHelper::LoadSprite("SmartInvader_Story", AtlasPackingTag::IC));
    _notification->ClickCallback = [self = Ref<SmartInvader>(this), onClick = own->OnNotificationCLick] {
        if (!self || !self->_hasBubble) return;
        // Cleared before the callback runs, so a second click is ignored and a bubble that the
        // callback may ask for is not hidden again.
        self->SetBubble(false);
        onClick(*self);
    };
}

void SmartInvader::CleanUp() {
    // Routines stop before _originData is cleared, because Call reads it after its waits.
    _calling.StopAll();
    SetBubble(false);
    _originData = nullptr;
}

void SmartInvader::SortingOrderChange(Vec2 movePoint) {
    // An order of 0, whether from a missing bubble or from GetSortingOrder, leaves the bubble's
    // order unchanged.
    if (const int order = _hasBubble ? GetSortingOrder(movePoint) : 0) _notification->SetSortingOrder(order);
}

void SmartInvader::SetBubble(bool hasBubble) {
    _hasBubble = hasBubble;
    if (!_notification) return;
    // While DeltaTime is 0 the bubble stays hidden although _hasBubble is already true.
    hasBubble&& CarsCitizenMoveManager::DeltaTime() != 0 ? _notification->Show() : _notification->Hide();
}

Routine SmartInvader::Call(int timeout) {
    constexpr int Waves = 3;
    co_await Seconds(timeout);
    SetBubble(true);
    const float speed = Speed;
    Speed = 0;
    const float wave = ContentManager::LoadedBundles<AnimationsList>().GetAnimationTimeInfo(Play("waving", 1));
    // Stands still for three rounds: an animation of 1.5 seconds gives 4.5. The bubble stays after
    // the figure walks on.
    co_await Seconds(wave * Waves);
    Speed = std::max(_originData->MinSpeed, speed);  // the character may have stood waving for an earlier story
    CarsCitizenMoveManager::PlayAnimation(*this, 1);
}
