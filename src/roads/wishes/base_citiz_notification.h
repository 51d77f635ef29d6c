#pragma once
#include <functional>

#include "engine/scene/component.h"
#include "interaction/raycast_system.h"

class SpriteRenderer;
class Sprite;

/// A bubble over a walker. Taps find it by a collider on its object, which has the tag "Citizen".
class BaseCitizNotification : public Component, public ICitizenNotification {
public:
    std::function<void()> ClickCallback;  // runs after `Click`

    void NotificationClick() final;
    virtual void Click() {}
    /// Draws the bubble at the same depth as the figure under it.
    virtual void SetSortingOrder(int /*order*/) {}
};

/// The bubble over a figure of a cut scene.
class CutSceneNotif : public BaseCitizNotification {
public:
    void SetIcon(const Sprite* sprite);
    void SetSortingOrder(int order) override;

    static void Describe(Fields<CutSceneNotif>& f);

private:
    Ref<SpriteRenderer> _background, _icon;
    float _iconSize = 1;
};
