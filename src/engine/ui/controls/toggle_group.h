#pragma once
#include <vector>

#include "engine/ui/controls/toggle.h"

/// A group of toggles of which one at most is on: `"ToggleGroup": { "toggles": ["#all", "#new"] }`.
class ToggleGroup : public Component {
public:
    void SetAllOff() { SetOffExcept(nullptr); }
    static void Describe(Fields<ToggleGroup>& f) { f("toggles", &ToggleGroup::_toggles); }

protected:
    void OnCreate() override {
        for (const Ref<Toggle>& toggle : _toggles)
            if (toggle)
                toggle->Changed.Subscribe(this, [this, toggle] {
                    if (toggle->IsOn()) SetOffExcept(toggle.Get());
                });
    }

private:
    void SetOffExcept(const Toggle* kept) {
        for (const Ref<Toggle>& toggle : _toggles)
            if (toggle && toggle != kept) toggle->SetOn(false);
    }

    std::vector<Ref<Toggle>> _toggles;
};
