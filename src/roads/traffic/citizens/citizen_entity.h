#pragma once
#include "roads/traffic/citizens/citizen_entity_base.h"

class WishNotification;

/// Someone who lives in the town, with a bubble for his wishes.
class CitizenEntity : public CitizenEntityBase {
public:
    Ref<::WishNotification> WishNotification;

    void Initialize(const CitizenEntityParams&) override;
    void CleanUp() override;
    void SortingOrderChange(Vec2 movePoint) override;
};

/// A scout on his walk. His bubble belongs to the scouts' camp, so he has no wishes.
class ScoutCitizenEntity final : public CitizenEntity {};
