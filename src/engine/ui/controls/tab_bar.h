#pragma once
#include <vector>

#include "engine/ui/controls/button.h"

/// Shows one of several pages, chosen by buttons. The button of the open page looks like `onSprite` and is a little
/// higher.
class TabBar : public Component {
public:
    Event<> Changed;

    int Current() const { return _current; }
    void Open(int index);
    static void Describe(Fields<TabBar>& f);

protected:
    void OnCreate() override;

private:
    void Show();
    std::vector<Ref<Button>> _tabs;
    std::vector<Ref<Object>> _pages;
    std::string _onSprite = "tab_on", _offSprite = "tab_off";
    float _onHeight = 90, _offHeight = 78;
    int _current = 0;
};
