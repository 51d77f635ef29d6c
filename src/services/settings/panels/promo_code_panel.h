#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/controls/input_field.h"
#include "services/settings/promo_codes.h"

/// The line for typing promo codes. It slides in from the upper edge of the screen, out of the keyboard's way, and the
/// server's answers slide out from behind it.
class PromoCodePanel : public Component {
public:
    void Initialize();
    void CleanUp();
    static void Describe(Fields<PromoCodePanel>& f);

private:
    void OnEnterComplete();
    void OnChangeStatus(PromoCodes::Answer answer, const std::string& code);

    Ref<Image> _subFadeBackground;
    Ref<Object> _positiveLine, _negativeLine, _silentLine;
    Ref<InputField> _inputField;
    Ref<RectTransform> _statusRect, _content;
    Sequence _sliding, _statusSliding;
};
