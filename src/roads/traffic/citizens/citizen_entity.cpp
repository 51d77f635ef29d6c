/*
 * Ties a wish bubble to a walker: it is set up when the walker leaves the pool, hidden when they
 * return, and sorted along with them while shown. `Initialize` must run before the other two
 * methods, which use the bubble unchecked.
 */
#include "roads/traffic/citizens/citizen_entity.h"

#include "engine/scene/template.h"
#include "foundation/scene/scene_navigator.h"
#include "roads/wishes/wish_notification.h"

void CitizenEntity::Initialize(const CitizenEntityParams&) {
    constexpr Vec2 WishNotificationPosition(0.117f, 0.542f);
    // The bubble is created once and kept through later trips to the pool.
    if (!WishNotification) {
        const std::string& name = SceneNavigator::Instance().WishNotification;
        WishNotification = Templates::Get().Create<::WishNotification>(name, Transform.Get());
        if (!WishNotification) throw std::logic_error("citizens need the template of their bubble");
        WishNotification->GetObject().SetPosition(WishNotificationPosition);
    }
    WishNotification->Initialize(*this);
}

void CitizenEntity::CleanUp() {
    WishNotification->SetEnable(false);
    WishNotification->CleanUp();
}

void CitizenEntity::SortingOrderChange(Vec2 movePoint) {
    if (WishNotification->Enable()) WishNotification->SetSortingOrder(GetSortingOrder(movePoint));
}
