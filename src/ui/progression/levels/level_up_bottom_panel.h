#pragma once
#include <vector>

#include "engine/motion/sequence.h"

class Image;
class Label;

/// The row of buildings that a new level brings to the shop. They pop up one by one, from the ends to the middle.
class LevelUpBottomPanel : public Component {
public:
    void Initialize(const std::vector<int>& availableBuildings);
    void Clear();
    static void Describe(Fields<LevelUpBottomPanel>& f);

private:
    Image* AddBuilding(int sid, std::size_t position);
    /// Makes the row wide enough for these buildings, and returns their height.
    float MakeRoomFor(const std::vector<Image*>& buildings);
    void AppendAnimation(Image& image, float height);

    Ref<Label> _title, _unavailableText;
    Ref<Object> _scrollRect, _scrollContent;
    Sequence _sequence;
};
