#pragma once
#include "roads/traffic/citizens/citizen_entity_base.h"

class WishNotification;

/// Someone who lives in the town, with a bubble for their wishes.
class CitizenEntity : public CitizenEntityBase {
public:
    Ref<::WishNotification> WishNotification;

    void Initialize(const CitizenEntityParams&) override;
    void CleanUp() override;
    void SortingOrderChange(Vec2 movePoint) override;
};

/// A scout who walks through the town. They have no wishes: the bubble over them is for what the scouts' camp has to
/// tell.
class ScoutCitizenEntity final : public CitizenEntity {};
