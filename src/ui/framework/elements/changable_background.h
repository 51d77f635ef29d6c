#pragma once
#include <optional>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

/// A background with a picture for each tab of a window. The pictures fade into each other.
class ChangableBackground : public Component {
public:
    void InitializeByDefault(std::vector<Color> colors) { _colorsRelatedToBankTabs = std::move(colors); }
    /// Fades in the first picture that the background shows.
    void Initialize(int index);
    void ChangeOnIndex(int index);
    void Clear();

    static void Describe(Fields<ChangableBackground>& f);

private:
    bool CanShow(int index) const;

    Ref<Image> _background0, _background1;
    float _changeDuration = 1, _firstAppearDuration = 0.5f;
    std::vector<std::string> _spritesRelatedToBankTabs;
    std::vector<Color> _colorsRelatedToBankTabs;
    std::optional<bool> _isFirstBackActive;  // no value until a picture is shown; true while `_background1` shows it
    std::optional<int> _activeIndex;
    Sequence _sequence;
};
