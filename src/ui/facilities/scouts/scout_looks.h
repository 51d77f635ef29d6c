#pragma once
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "gamedata/world_name.h"
#include "ui/framework/elements/window_picture.h"

/// How the scouts' windows look in each world. It stands at their root ("parts/scouts/screen") and dresses every
/// `ScoutDecor` below.
class ScoutLooks : public Component {
public:
    struct VisualWorldParams {
        WorldName World = WorldName::Undefined;
        bool IsEmblemsEnable = true;
        AssetReference Atlas;
        OrderedMap<std::string, Color> Colors;  // by what they are for
        static void Describe(Fields<VisualWorldParams>& f);
    };

    /// Brings the current world's art for the owner `key`; logs when that world has no look.
    Routine LoadDependency(std::string key);
    bool IsLoaded() const { return bool(_atlas); }
    /// Null when the world's atlas has none of the name.
    const Sprite* Picture(const std::string& name) const { return _atlas ? _atlas->Find(name) : nullptr; }
    /// Again whenever rows were added.
    void Apply();

    static void Describe(Fields<ScoutLooks>& f);

private:
    VisualWorldParams* OfThisWorld();

    std::vector<VisualWorldParams> _visualParamsForWorld;
    std::vector<WindowPicture> _art;  // the same in all worlds
    Ref<const Atlas> _atlas;
};

/// Says what the image or label beside it takes from the world's look.
class ScoutDecor : public Component {
public:
    std::string Picture;     // of the world's atlas
    std::string Fill, Edge;  // names of its colours; only letters have an edge
    bool IsEmblem = false;

    static void Describe(Fields<ScoutDecor>& f);
};
