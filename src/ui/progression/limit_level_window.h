#pragma once
#include "ui/framework/dialog/dialog_window.h"

class Label;

struct LimitLevelWindowParams : IWindowParams {
    explicit LimitLevelWindowParams(int limitUserLevel) : LimitUserLevel(limitUserLevel) {}
    int LimitUserLevel;
};

/// Tells the player which level they must reach to use what they have tapped.
class LimitLevelWindow : public DialogWindow<LimitLevelWindowParams> {
public:
    static void Describe(Fields<LimitLevelWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    Ref<Label> _mainText, _levelText;
};
