#pragma once
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "gamedata/world_name.h"
#include "ui/framework/elements/window_picture.h"

/// Gives the scouts' windows the look of the current world. Stands at the root of each window ("parts/scouts/screen"),
/// and dresses every `ScoutDecor` below.
class ScoutLooks : public Component {
public:
    struct VisualWorldParams {
        WorldName World = WorldName::Undefined;
        bool IsEmblemsEnable = true;
        AssetReference Atlas;
        OrderedMap<std::string, Color> Colors;  // by names that say what each colour is for
        static void Describe(Fields<VisualWorldParams>& f);
    };

    /// Loads the current world's art for the scouts' windows, under the owner's name `key`; logs when there is none.
    Routine LoadDependency(std::string key);
    bool IsLoaded() const { return bool(_atlas); }
    /// A picture from the current world's art; null when there is none of that name.
    const Sprite* Picture(const std::string& name) const { return _atlas ? _atlas->Find(name) : nullptr; }
    /// Dresses every `ScoutDecor` of the window for the current world; to be called again after rows were added.
    void Apply();

    static void Describe(Fields<ScoutLooks>& f);

private:
    VisualWorldParams* OfThisWorld();

    std::vector<VisualWorldParams> _visualParamsForWorld;
    std::vector<WindowPicture> _art;  // pictures that are the same in all worlds
    Ref<const Atlas> _atlas;
};

/// Names the picture or colours of the current world for the image or label beside it.
class ScoutDecor : public Component {
public:
    std::string Picture;     // name of a picture in the world's atlas
    std::string Fill, Edge;  // names of the world's colours; only text has an edge
    bool IsEmblem = false;

    static void Describe(Fields<ScoutDecor>& f);
};
