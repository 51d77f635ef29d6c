#pragma once
#include <functional>

#include "roads/traffic/citizens/citizen_entity_base.h"
#include "roads/wishes/base_citiz_notification.h"

struct SmartInvaderDataItem;

/// The bubble of a character who has a story to tell.
class SmartInvaderNotification : public CutSceneNotif {
public:
    void Show();
    void Hide() { GetObject().SetActive(false); }
};

/// A character with stories, who walks the roads like a citizen.
class SmartInvader final : public CitizenEntityBase {
public:
    struct Params : CitizenEntityParams {
        const SmartInvaderDataItem* OriginData = nullptr;
        std::function<void(SmartInvader&)> OnNotificationCLick;
    };

    /// The character's design data, only valid while they walk in the world.
    const SmartInvaderDataItem& OriginData() const { return *_originData; }
    /// After `timeout` seconds, makes the character stop, wave, and show a bubble until it is tapped.
    void CallThePlayer(int timeout) { _calling.Start(Call(timeout)); }
    bool HasBubble() const { return _hasBubble; }

    void Initialize(const CitizenEntityParams& params) override;
    void CleanUp() override;
    void SortingOrderChange(Vec2 movePoint) override;
    void OnTrafficPaused(bool) override { SetBubble(_hasBubble); }

private:
    Routine Call(int timeout);
    void SetBubble(bool hasBubble);

    const SmartInvaderDataItem* _originData = nullptr;
    Ref<SmartInvaderNotification> _notification;
    bool _hasBubble = false;  // hidden while the traffic is paused
    RoutineHost _calling;
};
