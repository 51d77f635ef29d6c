/*
 * Fills the row that names a required building, with its picture, texts and an optional search
 * button, and holds the helper that fits a sprite to an image's width. The search action is kept
 * from the record and run when the button's method is called.
 */
#include "ui/framework/fields/infrastructure_requirements_panel.h"

#include "foundation/lookups/texts.h"
#include "ui/framework/tips/tip_handler.h"

Image& ImageTools::FixImageSizeAndPlace(Image& image, const Sprite& sprite) {
    RectTransform& area = image.Area();
    // The width must be read before SetNativeSize, which replaces the area's size with the
    // sprite's own.
    const float width = area.Size().x;
    image.SetSprite(&sprite);
    image.SetNativeSize();
    const Vec2 drawn = area.Size();
    // An image 120 wide with a sprite drawn at 60 by 30 becomes 120 by 60. A drawn width of zero
    // would divide by zero, so the image becomes a square instead.
    area.SetSize({width, drawn.x > 0 ? width * drawn.y / drawn.x : width});
    return image;
}

void InfrastructureRequirementsPanel::Describe(Fields<InfrastructureRequirementsPanel>& f) {
    using P = InfrastructureRequirementsPanel;
    f("image", &P::_image);
    f("tipHandler", &P::_tipHandler);
    f("requirementText", &P::_requirementText);
    f("building", &P::_building);
    f("reqs", &P::_reqs);
    f("requirementUnitCount", &P::_requirementUnitCount);
    f("searchButton", &P::_searchButton);
    f.Method("OnSearchButton", &P::OnSearchButton);
}

void InfrastructureRequirementsPanel::Initialize(const std::optional<Params>& params) {
    GetObject().SetActive(params.has_value());
    if (!params) return;
    if (params->BsSprite) {
        ImageTools::FixImageSizeAndPlace(*_image, *params->BsSprite);
        if (_tipHandler) _tipHandler->sid = params->SId;
    }
    if (_requirementText) _requirementText->SetText(params->Required);
    _building->SetText(PointerHelper::LoadTitle(params->SId));
    _reqs->SetText(params->Reqs);
    _requirementUnitCount->SetText(params->Count);
    _search = params->Search;
    _searchButton->SetActive(params->isNeedSearch);
}

void InfrastructureRequirementsPanel::OnSearchButton() {
    if (const auto search = _search) search();  // a copy, since the search may fill this row anew
}
