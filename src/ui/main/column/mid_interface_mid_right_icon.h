#pragma once
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/framework/ornaments/shader_inputs.h"
#include "ui/main/column/mid_right_service.h"

class GraphicColorPalette;
class PresentsBoxForTimeBonus;

/// One round icon of the main screen's right column ("parts/main/column_icon"). `RightIconKind` tells what it shows and
/// does.
class MidInterfaceMidRightIcon : public Component {
public:
    void Initialize(const MidRightService::Icon& icon);
    /// Updates the icon and the time that is left. False when its offer or gift is over.
    bool Refresh();
    void OnClick();

    static void Describe(Fields<MidInterfaceMidRightIcon>& f);

protected:
    void OnDisable() override;

private:
    void ShowPicture(const std::vector<std::string>& pictures);
    void SetGlowing(bool isGlowing);
    void SetPresentsJumping(bool areJumping);

    Ref<Object> _activeBack, _unActiveBack, _glow, _bottomSubPanel, _stars5;
    Ref<Image> _icon;
    Ref<Label> _bottomText;
    Ref<GraphicColorPalette> _colors;  // of the label, in the order of `OfferMainUiBubble::ColorType`
    Ref<PresentsBoxForTimeBonus> _presentsBoxForTimeBonus;
    MidRightService::Icon _params;
    std::int64_t _shownSince = 0;
    OwnMaterial _glowMaterial;
    Sequence _pulse;
};
