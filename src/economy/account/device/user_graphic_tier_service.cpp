#include "economy/account/device/user_graphic_tier_service.h"

#include "engine/core/text/pattern.h"
#include "engine/render/renderer.h"
#include "engine/ui/canvases.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"

GraphicUserTier UserGraphicTierService::EstimateTier(std::string_view graphicsVersion) {
    // Judges the device by the digit after the point in a version such as "OpenGL ES 3.1 ...": 2 or more is a strong
    // one.
    static const Pattern number(R"(\d+.\d+)");
    const PatternMatch found = number.Search(graphicsVersion);
    const char last = found ? found.Text().back() : '0';
    return last > '1' ? GraphicUserTier::High : last == '1' ? GraphicUserTier::Medium : GraphicUserTier::Low;
}

int UserGraphicTierService::ResolutionCoefficient(GraphicUserTier tier) const {
    switch (tier) {
        case GraphicUserTier::Low:
            return LowTierResolutionCoefficient;
        case GraphicUserTier::Medium:
            return MediumTierResolutionCoefficient;
        default:
            return HighTierResolutionCoefficient;
    }
}

void UserGraphicTierService::SetGraphicTier(GraphicUserTier tier) {
    Renderer& renderer = Renderer::Get();
    if (tier == GraphicUserTier::None) tier = EstimateTier(renderer.DeviceVersion());
    _save.UserGraphicParams.UserGraphicTier = tier;
    _save.SetDirty();
    // Small screens are always drawn at their full resolution: they have no detail to spare.
    const Int2 size = renderer.ScreenSize();
    const bool isSmall = size.x < 300 || size.y < 300;
    const float detail = isSmall ? 1 : float(ResolutionCoefficient(tier)) / 100;
    renderer.SetDetail(detail);
    const Int2 drawn(Vec2(size) * detail);
    const Vec2 canvas = Canvases::Get().UnitSize();
    Log::Info(
        "Screen data: Screen.width {}, Screen.height {}, Screen.currentResolution.width {}, "
        "Screen.currentResolution.height {} Canvas.sizeDelta {} x {}",
        size.x, size.y, drawn.x, drawn.y, canvas.x, canvas.y);
    if (auto* focus = Scene::Get().FindComponent<TutorialFocusV2>()) focus->UpdateScreenResolutionsParam();
}
