#pragma once
#include "engine/ui/label.h"
#include "ui/framework/panel_base.h"

/// A bubble with a title and a line below it, for one of the buildings that a new level brings.
class LevelUpCloudPanel : public PanelBase {
public:
    using PanelBase::Show;
    void Show(std::string_view title, std::string_view subtitle) {
        _title->SetText(title);
        _subtitle->SetText(subtitle);
        SetVisibility(true);
        StartLayoutsRebuildProcess();
    }
    void Hide(std::function<void()> = {}) override { SetVisibility(false); }
    void UpdatePosition(float x) { GetObject().SetWorldPosition({x, GetObject().WorldPosition().y}); }

    static void Describe(Fields<LevelUpCloudPanel>& f) {
        f.Base<PanelBase>();
        f("title", &LevelUpCloudPanel::_title);
        f("subtitle", &LevelUpCloudPanel::_subtitle);
    }

private:
    Ref<Label> _title, _subtitle;
};
