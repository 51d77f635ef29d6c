/*
 * Draws the chart of worlds and handles a tap on one of them. The panel hands the atlas to its
 * chapters, then sorts the worlds and gives one to each chapter in turn. A chapter remembers its
 * world and whether it is enabled, and uses both when it is tapped: it either sends the road map
 * window to that world's page or opens a dialog with the reason.
 */
#include "ui/progression/road_map/road_map_panel.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/text/strings.h"
#include "engine/ui/label.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/progression/road_map_data_model.h"
#include "ui/framework/ornaments/outlines.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/progression/road_map/road_map_window.h"
#include "world/world_manager.h"

// ---- one chapter

void RoadMapChapter::SetDependency(const Atlas& atlas) {
    _mapImage->SetSprite(atlas.Find(_mapString));
    // Images and names are paired by position, and the shorter list sets the end: with three
    // images and two names, the third image keeps its sprite.
    for (std::size_t i = 0; i < std::min(_chapterImages.size(), _chapterStrings.size()); ++i)
        _chapterImages[i]->SetSprite(atlas.Find(_chapterStrings[i]));
}

void RoadMapChapter::Initialize(const RoadMapDataItem& dataItem, int index) {
    _isEnable = dataItem.Enabled;
    _worldName = dataItem.World;
    _titleWorld->SetText(fmt::format("{} {} \n\r {}", PointerHelper::LoadLocale("flash:1614785582"), index + 1,
                                     PointerHelper::LoadLocale(_worldName)));
    // Two separate things lock a world: its data may disable it, or the player may not have opened
    // it yet.
    _lock->SetActive(!_isEnable || !WorldManager::IsWorldOpened(_worldName));
    const bool isHere = _worldName == WorldManager::CurrentWorldName();
    _here->SetActive(isHere);
    _outline->SetEnabled(isHere);
    // The glow is filled on every Initialize for the current world, which is why the window calls
    // Initialize again when it returns to the chart.
    if (isHere) _outline->FillTexture();
}

void RoadMapChapter::OpenChapter() {
    // Whether the world is open is asked again at the tap, so a world opened since the chart was
    // drawn can be entered although its lock still shows.
    if (_isEnable && WorldManager::IsWorldOpened(_worldName))
        return WindowManager::Get<RoadMapWindow>()->GoToWorld(_worldName);
    // An enabled world that is not open gets the first text, a disabled one the second. The name
    // goes in after the translation, because the placeholder is part of the translated text.
    const std::string reason = PointerHelper::LoadLocale(_isEnable ? "flash:1606753607" : "flash:1607006739");
    WindowManagerHelper::OpenTitleDescriptionDialog(Replace(reason, "%name", PointerHelper::LoadLocale(_worldName)),
                                                    {});
}

void RoadMapChapter::Describe(Fields<RoadMapChapter>& f) {
    f.Base<Component>();
    f("map", &RoadMapChapter::_mapImage);
    f("mapSprite", &RoadMapChapter::_mapString);
    f("images", &RoadMapChapter::_chapterImages);
    f("sprites", &RoadMapChapter::_chapterStrings);
    f("title", &RoadMapChapter::_titleWorld);
    f("lock", &RoadMapChapter::_lock);
    f("here", &RoadMapChapter::_here);
    f("outline", &RoadMapChapter::_outline);
    f.Method("OpenChapter", &RoadMapChapter::OpenChapter);
}

// ---- the chart

void RoadMapPanel::SetDependency(const Atlas& atlas) {
    _background->SetSprite(atlas.Find("Map"));
    for (const Ref<RoadMapChapter>& chapter : _chapters) chapter->SetDependency(atlas);
}

void RoadMapPanel::Initialize() {
    _mainTitle->SetText(PointerHelper::LoadLocale("flash:1603985945"));
    std::vector<RoadMapDataItem> items = PointerHelper::LoadModel<RoadMapDataModel>()->RoadMapItemCollection();
    // Sorts a copy, so the model keeps its own order; items with equal ids stay in the order of
    // the model.
    std::ranges::stable_sort(items, {}, &RoadMapDataItem::Id);
    for (std::size_t i = 0; i < _chapters.size(); ++i) {
        // Five places and three worlds leave the last two places hidden; worlds beyond the last
        // place are not shown. The number in a title comes from the place after sorting, not from
        // the item's id.
        _chapters[i]->GetObject().SetActive(i < items.size());
        if (i < items.size()) _chapters[i]->Initialize(items[i], int(i));
    }
}

void RoadMapPanel::Describe(Fields<RoadMapPanel>& f) {
    f.Base<Component>();
    f("background", &RoadMapPanel::_background);
    f("title", &RoadMapPanel::_mainTitle);
    f("chapters", &RoadMapPanel::_chapters);
}
