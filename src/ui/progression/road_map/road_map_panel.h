#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"
#include "gamedata/world_name.h"

class Atlas;
class Image;
class Label;
class OutlineUI;
struct RoadMapDataItem;

/// One world on the first page of the road map. A tap opens the world's own page, or tells why it cannot.
class RoadMapChapter : public Component {
public:
    void SetDependency(const Atlas& atlas);
    /// `index` is the world's place on the first page, from 0.
    void Initialize(const RoadMapDataItem& dataItem, int index);
    void OpenChapter();
    static void Describe(Fields<RoadMapChapter>& f);

private:
    Ref<Image> _mapImage;
    std::string _mapString;  // name of the map's sprite
    std::vector<Ref<Image>> _chapterImages;
    std::vector<std::string> _chapterStrings;  // names of the sprites of `_chapterImages`
    Ref<Label> _titleWorld;
    Ref<Object> _lock, _here;
    Ref<OutlineUI> _outline;  // a glow round the world in which the player is

    bool _isEnable = false;
    WorldName _worldName = WorldName::Undefined;
};

/// The first page of the road map (the player's long-term goals): a chart of the worlds, as many as its template has
/// places for.
class RoadMapPanel : public Component {
public:
    void SetDependency(const Atlas& atlas);
    void Initialize();
    static void Describe(Fields<RoadMapPanel>& f);

private:
    Ref<Image> _background;
    Ref<Label> _mainTitle;
    std::vector<Ref<RoadMapChapter>> _chapters;
};
