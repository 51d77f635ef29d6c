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
    bool isInterface = false;   // true for an icon of the main screen
    bool isReceipeTip = false;  // true when `sid` is a recipe's id

    /// Hides whatever tip is shown.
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

/// Functions that fill an image or a label, and tell the `TipHandler` on the same object which tip to show.
namespace ImagePointerHelper {
void TipInitialize(Image& image, int sid, const Sprite* sprite);
inline void TipDefaultReset(Image& image) {
    TipInitialize(image, 0, nullptr);
}
}  // namespace ImagePointerHelper
namespace TextPointHelper {
void TipInitialize(Label& label, int sid, std::string_view text);
}  // namespace TextPointHelper

/// A tip that lists several rewards at an icon which stands for them all. It belongs at the root of its window, where
/// nothing clips or covers it. All its visible parts lie under the panel that `CleanUp` hides.
class MultipleRewardTip : public Component {
public:
    struct Params {
        std::vector<ScriptableIntInt> Materials;
        Ref<Object> Parent;  // the icon at which the tip stands
        std::string Title;
    };
    void Initialize(const Params& params);
    void CleanUp();
    static void Describe(Fields<MultipleRewardTip>& f);

private:
    Ref<IconFieldPanel> _iconsPanel;
    Ref<Label> _title;
};
