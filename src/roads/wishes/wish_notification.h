#pragma once
#include <memory>

#include "engine/motion/sequence.h"
#include "roads/wishes/base_citiz_notification.h"

class CameraControlBase;
class CitizenEntityBase;
class OutlineIlluminationComponent;
class ParticleSystem;
class SpriteMask;

enum class NotificationType { DefaultWish, Ads, MissionHouse };

/// The bubble over a citizen: it shows their wish, and fills when that comes true. Adverts and scouts use it too.
class WishNotification : public BaseCitizNotification {
public:
    static constexpr float Size = 0.3f;  // the bubble's scale while it is shown
    static constexpr Vec2 IconPlace{0, 0.22f};

    WishNotification();
    ~WishNotification() override;

    NotificationType Type = NotificationType::DefaultWish;

    void Initialize(CitizenEntityBase& walker);
    void CleanUp();

    /// True while the bubble is shown, or about to be.
    bool Enable() const { return _isShown; }
    /// Shows or hides the bubble. A hidden bubble stops filling, without the callback of `StartFilling`.
    void SetEnable(bool isShown);
    SpriteRenderer& Icon() const { return *_icon; }
    void SetIcon(const Sprite* sprite, Vec2 place = IconPlace);
    /// Sets the bubble's place in the order of drawing; 0 changes nothing.
    void SetSortingOrder(int order) override;

    void Click() override;
    void StartFilling(float time, std::function<void()> callback);
    /// Runs the callback after the next tap on the bubble.
    void SetWaitingNotification(std::function<void()> callback);
    bool IsWaitingForTap() const { return _waitForFilling; }
    /// How far the bubble is filled, from 0 to 1.
    float Filled() const;

    /// Makes the bubble glow until the player moves the view.
    void StartIlluminate();

    static void Describe(Fields<WishNotification>& f);

protected:
    void OnCreate() override;

private:
    Routine Fill(float time, std::function<void()> callback);
    Routine WaitForTap(std::function<void()> callback);
    void StopIlluminate();

    Ref<SpriteRenderer> _icon, _field, _background;
    Ref<SpriteMask> _maskSprite;
    Ref<ParticleSystem> _glowParticle;
    float _iconSize = 1;

    Ref<CitizenEntityBase> _citizenEntityBase;
    std::unique_ptr<OutlineIlluminationComponent> _illumination;
    Sequence _scaling;
    Ref<CameraControlBase> _watchedCamera;  // set while the bubble glows
    bool _isShown = false, _isIlluminated = false, _waitForFilling = false;
};
