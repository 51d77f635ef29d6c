#pragma once
#include <string_view>

#include "economy/account/user_save_data.h"

/// Sets how finely the game is drawn: as much of the screen's resolution as the device can bear, or the player wants.
class UserGraphicTierService {
public:
    explicit UserGraphicTierService(UserSaveData& save) : _save(save) {}

    GraphicUserTier GetGraphicTier() const { return _save.UserGraphicParams.UserGraphicTier; }
    /// Sets the graphics tier. `None` chooses the tier that suits the device.
    void SetGraphicTier(GraphicUserTier tier);
    void Initialize() { SetGraphicTier(GetGraphicTier()); }

    /// Estimates the device's tier from the version that the graphics driver reports, such as "OpenGL ES 3.1 ...".
    static GraphicUserTier EstimateTier(std::string_view graphicsVersion);
    // The share of the screen's resolution at which each tier draws, in percent.
    int LowTierResolutionCoefficient = 70, MediumTierResolutionCoefficient = 85, HighTierResolutionCoefficient = 100;
    int ResolutionCoefficient(GraphicUserTier tier) const;

private:
    UserSaveData& _save;
};
