#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "gamedata/pairs.h"

/// One side of an exchange at the barter market. When the offer changes, the side turns round like a card.
class SwapWindowItem : public Component {
public:
    void SetUp(ScriptableIntInt goods, bool instantly);
    /// Called when the player's amount of the goods on this side of the exchange may have changed.
    void Refresh() { SwapImage(); }
    bool IsChanging() const { return _changingAnimation.IsPlaying(); }

    int Sid() const { return _goods.Key; }
    const Image& ItemIcon() const { return *_image; }

    static void Describe(Fields<SwapWindowItem>& f);

private:
    void SwapImage();

    Ref<Image> _image;
    Ref<Label> _count, _title;
    bool _isNeedCheckLimit = false;  // true when the count turns red if the player has too few
    ScriptableIntInt _goods;
    Sequence _changingAnimation;
};
