#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "gamedata/pairs.h"

/// One side of an exchange. For another offer it turns round like a card.
class SwapWindowItem : public Component {
public:
    void SetUp(ScriptableIntInt goods, bool instantly);
    /// The player has more or less of it now.
    void Refresh() { SwapImage(); }
    bool IsChanging() const { return _changingAnimation.IsPlaying(); }

    int Sid() const { return _goods.Key; }
    const Image& ItemIcon() const { return *_image; }

    static void Describe(Fields<SwapWindowItem>& f);

private:
    void SwapImage();

    Ref<Image> _image;
    Ref<Label> _count, _title;
    bool _isNeedCheckLimit = false;  // red when the player has too few
    ScriptableIntInt _goods;
    Sequence _changingAnimation;
};
