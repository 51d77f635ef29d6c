#pragma once
#include "ui/framework/windows/window.h"

struct LimitLevelWindowParams : IWindowParams {
    explicit LimitLevelWindowParams(int limitUserLevel) : LimitUserLevel(limitUserLevel) {}
    int LimitUserLevel;
};
/// Tells the player which level the tapped thing needs. It has no template yet, so it does not open.
// TODO: level limit: the window and its template.
class LimitLevelWindow : public Window<LimitLevelWindowParams> {};
