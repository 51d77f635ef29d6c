#pragma once
#include <string_view>

#include "economy/account/user_save_data.h"

/// How finely the game is drawn: as much of the screen's own resolution as the device can bear, or as the player wants.
class UserGraphicTierService {
public:
    explicit UserGraphicTierService(UserSaveData& save) : _save(save) {}

    GraphicUserTier GetGraphicTier() const { return _save.UserGraphicParams.UserGraphicTier; }
    /// None means what the device is good for.
    void SetGraphicTier(GraphicUserTier tier);
    void Initialize() { SetGraphicTier(GetGraphicTier()); }

    /// By what the graphics driver calls itself: "OpenGL ES 3.1 ...".
    static GraphicUserTier EstimateTier(std::string_view graphicsVersion);
    // Parts of the screen's resolution, in percent.
    int LowTierResolutionCoefficient = 70, MediumTierResolutionCoefficient = 85, HighTierResolutionCoefficient = 100;
    int ResolutionCoefficient(GraphicUserTier tier) const;

private:
    UserSaveData& _save;
};
