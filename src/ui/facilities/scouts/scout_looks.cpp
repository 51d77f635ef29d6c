/*
 * Finds the entry for the current world, loads its atlas and puts its pictures and colours on the
 * ScoutDecor components below this object. LoadDependency has to finish before Picture can give
 * anything, and IsLoaded tells the windows whether an atlas is there. Apply reads the names in
 * each ScoutDecor and changes the image or label on the same object.
 */
#include "ui/facilities/scouts/scout_looks.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/ui/label.h"
#include "world/world_manager.h"

void ScoutLooks::VisualWorldParams::Describe(Fields<VisualWorldParams>& f) {
    f("world", &VisualWorldParams::World);
    f("isEmblemsEnable", &VisualWorldParams::IsEmblemsEnable);
    f("atlas", &VisualWorldParams::Atlas);
    f("colors", &VisualWorldParams::Colors);
}

void ScoutLooks::Describe(Fields<ScoutLooks>& f) {
    f("worlds", &ScoutLooks::_visualParamsForWorld);
    f("art", &ScoutLooks::_art);
}

void ScoutDecor::Describe(Fields<ScoutDecor>& f) {
    f("picture", &ScoutDecor::Picture);
    f("fill", &ScoutDecor::Fill);
    f("edge", &ScoutDecor::Edge);
    f("isEmblem", &ScoutDecor::IsEmblem);
}

ScoutLooks::VisualWorldParams* ScoutLooks::OfThisWorld() {
    const auto found =
        std::ranges::find(_visualParamsForWorld, WorldManager::CurrentWorldName(), &VisualWorldParams::World);
    // Points into the list itself, so it holds only as long as the list isn't changed. If a world
    // is listed twice, the first entry counts.
    return found == _visualParamsForWorld.end() ? nullptr : &*found;
}

Routine ScoutLooks::LoadDependency(std::string key) {
    // Cleared first, so that IsLoaded is false while the atlas loads and stays false when the
    // world has no entry.
    _atlas = nullptr;
    VisualWorldParams* look = OfThisWorld();
    if (!look) {
        Log::Error("Not found visual window params for current world");
        co_return;
    }
    const Atlas* atlas = co_await AddressableManager::LoadAtlas(&look->Atlas, key);
    _atlas = atlas;
    co_await WindowPicture::LoadAll(&_art, key);
}

void ScoutLooks::Apply() {
    const VisualWorldParams* look = OfThisWorld();
    if (!look) return;
    for (const ScoutDecor* decor : GetObject().AllBelow<ScoutDecor>(true)) {
        if (decor->IsEmblem) decor->GetObject().SetActive(look->IsEmblemsEnable);
        if (auto* image = decor->Get<Image>()) {
            if (!decor->Picture.empty()) image->SetSprite(Picture(decor->Picture));
            // The present colour is the fallback, so a name that the world doesn't list leaves the
            // image as it is.
            image->SetColor(look->Colors.Get(decor->Fill, image->Color()));
        } else if (auto* label = decor->Get<Label>()) {
            // Works on a copy of the style, so that whatever else it holds is kept when the two
            // colours change.
            TextStyle style = label->Style();
            style.Fill = look->Colors.Get(decor->Fill, style.Fill);
            style.Edge = look->Colors.Get(decor->Edge, style.Edge);
            label->SetStyle(style);
        }
    }
}
