#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/ui/label.h"

class TipHandler;

namespace ImageTools {
/// Shows a sprite in an image, which keeps its width and becomes as high as the sprite's shape asks.
Image& FixImageSizeAndPlace(Image& image, const Sprite& sprite);
}  // namespace ImageTools

/// Shows the building that the player needs first, for an upgrade or an item of the shop
/// ("parts/fields/infrastructure").
class InfrastructureRequirementsPanel : public Component {
public:
    struct Params {
        int UnitsCount = 0, RequirementsCount = 0;  // how many the player has and needs; only `Count` is shown
        int SId = 0;
        bool isNeedSearch = false;
        std::string Required{}, Reqs{}, Count{};
        Ref<const Sprite> BsSprite{};
        std::function<void()> Search{};
    };
    /// Shows which building is needed first; hides the panel when none is.
    void Initialize(const std::optional<Params>& params);
    void OnSearchButton();

    static void Describe(Fields<InfrastructureRequirementsPanel>& f);

private:
    Ref<Image> _image;
    Ref<TipHandler> _tipHandler;
    Ref<Label> _requirementText, _building, _reqs, _requirementUnitCount;
    Ref<Object> _searchButton;
    std::function<void()> _search;
};
