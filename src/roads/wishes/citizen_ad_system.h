#pragma once
#include "engine/core/ref.h"

class CitizenEntity;
class CitizenEntityBase;

/// While there is a video to watch, one citizen, chosen once after each load, carries a bubble that leads to it.
class CitizenAdSystem {
public:
    void Initialize();
    /// Called after a video: hides the bubble that leads to videos, unless there is another video.
    void HideAds();
    bool IsHaveAds(const CitizenEntityBase& citizen) const;
    /// Takes away the bubble that leads to videos, if this walker has it.
    void DropAd(const CitizenEntityBase& walker);

private:
    Ref<CitizenEntity> _currentCitizen;
};
