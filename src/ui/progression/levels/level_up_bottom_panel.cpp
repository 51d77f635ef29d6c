/*
 * Lays out the buildings that a level brings and queues their pop-up animation. Initialize clears
 * the row of the last opening, then either fades in a text for an empty list, or creates hidden
 * images, works out one height for them and appends their steps to _sequence in turn. Clear kills
 * that sequence before it destroys the images, since its steps act on them. Widths follow from the
 * sprites' proportions, so the row can be measured while the images are still hidden.
 */
#include "ui/progression/levels/level_up_bottom_panel.h"

#include <algorithm>

#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/tips/tip_handler.h"

namespace {

Vec2 SizeInRow(const Image& building, float height) {
    // Keeps the sprite's proportions: one drawn 300 by 200 becomes 150 wide at a height of 100.
    const Vec2 drawn = building.Sprite()->Size();
    return {drawn.x * height / drawn.y, height};
}
float WidthOfAll(const std::vector<Image*>& buildings, float height) {
    float width = 0;
    for (const Image* building : buildings) width += SizeInRow(*building, height).x;
    return width;
}

}  // namespace

void LevelUpBottomPanel::Initialize(const std::vector<int>& availableBuildings) {
    constexpr float StartDelay = 2.5f;
    Clear();
    _title->SetText(PointerHelper::LoadLocale("gifts:new_in_shop"));
    _unavailableText->SetText(PointerHelper::LoadLocale("flash:1502201355402"));
    _unavailableText->GetObject().SetActive(availableBuildings.empty());
    _scrollRect->SetActive(!availableBuildings.empty());
    if (availableBuildings.empty()) {  // the player first sees what they get
        _unavailableText->SetAlpha(0);
        _sequence.Append(FadeTo(_unavailableText, 1, 0.3f)).Delay(StartDelay);
        return;
    }

    std::vector<Image*> images;
    for (std::size_t i = 0; i < availableBuildings.size(); ++i)
        if (Image* image = AddBuilding(availableBuildings[i], i)) images.push_back(image);
    // A building without a picture is left out, so the list can be empty even here. MakeRoomFor
    // needs at least one image: it subtracts 1 from an unsigned size and divides by the total
    // width.
    if (images.empty()) return;
    const float height = MakeRoomFor(images);
    // Takes images from the two ends in turn: five of them appear in the order 0, 4, 1, 3, 2.
    for (std::size_t i = 0; i < images.size(); ++i)
        AppendAnimation(*images[i % 2 == 0 ? i / 2 : images.size() - 1 - i / 2], height);
    _sequence.Delay(StartDelay);
}

/// Sizes the buildings so that all are seen at once, unless they would be too small: then the player scrolls to the
/// last ones. The row has its full width from the start, so that it grows from its middle without scrolling.
float LevelUpBottomPanel::MakeRoomFor(const std::vector<Image*>& buildings) {
    constexpr float Height = 210, LeastHeight = 105;
    RectTransform& row = *RectTransform::Of(*_scrollContent);
    const float room = row.ParentRect()->Size().x;
    const float gaps = _scrollContent->Get<HorizontalGroup>()->Spacing() * float(buildings.size() - 1);
    // With a room of 1000 and gaps of 40, buildings 1280 wide at full height get 210 * 960 / 1280
    // = 157.5 and just fit. If they were 2400 wide, the result of 84 would be raised to 105, and
    // the row would become 1240 wide.
    const float height = std::clamp(Height * (room - gaps) / WidthOfAll(buildings, Height), LeastHeight, Height);
    const float width = std::max(WidthOfAll(buildings, height) + gaps, room);
    row.SetWidth(width);
    // Moves the row by half of what sticks out, 120 for a width of 1240 in a room of 1000, and by
    // 0 when everything fits.
    row.SetAnchoredPosition({(width - room) / 2, 0});
    return height;
}

Image* LevelUpBottomPanel::AddBuilding(int sid, std::size_t position) {
    const Sprite* picture = PointerHelper::LoadSprite(IconHelper::GetSpriteName(sid));
    if (!picture) return nullptr;
    Object& building = _scrollContent->AddChild(fmt::format("AvailableBuilding ({})", position));
    building.Add<RectTransform>();
    Image& image = building.Add<Image>();
    image.SetSprite(picture);
    image.SetKeepsAspect(true);
    building.Add<TipHandler>().sid = sid;
    building.SetActive(false);
    return &image;
}

void LevelUpBottomPanel::AppendAnimation(Image& image, float height) {
    const auto show = [building = Ref<Object>(&image.GetObject())] {
        if (building) building->SetActive(true);
    };
    _sequence.Wait(0.1f)
        .Call(show)
        .Append(SizeTo(image, SizeInRow(image, height), 0.15f))
        .Append(ScaleTo(image, 1.1f, 0.025f).Ease(Ease::OutCubic))
        .Append(ScaleTo(image, 1, 0.025f).Ease(Ease::InCubic));
}

void LevelUpBottomPanel::Clear() {
    _sequence.Kill();
    for (const auto& building : _scrollContent->Children()) building->Destroy();
}

void LevelUpBottomPanel::Describe(Fields<LevelUpBottomPanel>& f) {
    using P = LevelUpBottomPanel;
    f("title", &P::_title);
    f("unavailableText", &P::_unavailableText);
    f("scrollRect", &P::_scrollRect);
    f("scrollContent", &P::_scrollContent);
}
