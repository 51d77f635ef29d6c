#pragma once
#include "engine/core/ref.h"

class CitizenEntity;
class CitizenEntityBase;

/// While there is a video to watch, one citizen carries a bubble that leads to it. He is chosen once after each load.
class CitizenAdSystem {
public:
    void Initialize();
    /// After a video: the bubble goes unless there is another one.
    void HideAds();
    bool IsHaveAds(const CitizenEntityBase& citizen) const;
    /// The walker leaves the town.
    void DropAd(const CitizenEntityBase& walker);

private:
    Ref<CitizenEntity> _currentCitizen;
};
