#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/ui/label.h"

class TipHandler;

namespace ImageTools {
/// Shows the sprite at the image's width, and as high as its shape asks.
Image& FixImageSizeAndPlace(Image& image, const Sprite& sprite);
}  // namespace ImageTools

/// The building that the player needs first, for an upgrade or for an item of the shop ("parts/fields/infrastructure").
class InfrastructureRequirementsPanel : public Component {
public:
    struct Params {
        int UnitsCount = 0, RequirementsCount = 0;  // that he has and needs; shown only through `Count`
        int SId = 0;
        bool isNeedSearch = false;
        std::string Required{}, Reqs{}, Count{};
        Ref<const Sprite> BsSprite{};
        std::function<void()> Search{};
    };
    /// Without a record it is hidden.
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
