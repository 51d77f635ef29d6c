#pragma once
#include <string>
#include <vector>

#include "engine/ui/pointers.h"
#include "gamedata/pairs.h"

class IconFieldPanel;
class Image;
class Label;
class Sprite;

/// Shows the tip of a material, building or recipe while a finger rests on its object, whose picture must take
/// pointers.
class TipHandler : public Component, public PointerHandler {
public:
    int sid = 0;                // 0: no tip
    bool isInterface = false;   // an icon of the main screen
    bool isReceipeTip = false;  // `sid` is a recipe's id

    /// Takes away whatever tip is shown.
    void Hide();

    unsigned PointerKinds() const override { return KindBit(PointerKind::Press) | KindBit(PointerKind::Release); }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<TipHandler>& f);

protected:
    void OnDisable() override;

private:
    Routine ShowWithDelay();
    RoutineHandle _showing;
    bool _isHeld = false;
};

/// Fill an image or a label, and tell the `TipHandler` beside it what it shows.
namespace ImagePointerHelper {
void TipInitialize(Image& image, int sid, const Sprite* sprite);
inline void TipDefaultReset(Image& image) {
    TipInitialize(image, 0, nullptr);
}
}  // namespace ImagePointerHelper
namespace TextPointHelper {
void TipInitialize(Label& label, int sid, std::string_view text);
}  // namespace TextPointHelper

/// Lists several rewards at an icon that stands for them all. It belongs at the root of its window, where
/// nothing clips or covers it. All that is seen of it lies under its panel.
class MultipleRewardTip : public Component {
public:
    struct Params {
        std::vector<ScriptableIntInt> Materials;
        Ref<Object> Parent;  // where it stands
        std::string Title;
    };
    void Initialize(const Params& params);
    void CleanUp();
    static void Describe(Fields<MultipleRewardTip>& f);

private:
    Ref<IconFieldPanel> _iconsPanel;
    Ref<Label> _title;
};
