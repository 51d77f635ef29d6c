#pragma once
#include "gamedata/presentation/units_constructor_records.h"
#include "tools/units_constructor/framework/panels.h"

namespace UnitsConstructor {

/// A tooltip that follows the mouse and tells what the animation below it is.
class TooltipPanel : public UConstructorPanelBase {
public:
    void Initialize(const UConstructorAnimationData& animation);
    static std::string GetTypeName(const UConstructorAnimationData& animation);
    static void Describe(Fields<TooltipPanel>& f);

protected:
    void OnLateUpdate() override;

private:
    Ref<Image> _preview;
    Ref<Label> _titleText, _typeText;
    std::string _missingIcon;  // for animations without a preview
};

}  // namespace UnitsConstructor
