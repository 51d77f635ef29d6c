#pragma once
#include "ui/framework/dialog/dialog_window.h"

class StockRemovePanel;

struct StockRemoveParams : IWindowParams {
    StockRemoveParams(int sid, int maxValue) : Sid(sid), MaxValue(maxValue) {}
    int Sid, MaxValue;  // a material, and how much of it there is
};

/// The window that sells goods, over the stock's own window.
class StockRemoveWindow : public DialogWindow<StockRemoveParams> {
public:
    bool IsShowDashboard() const override { return true; }
    static void Describe(Fields<StockRemoveWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<StockRemovePanel> _removePanel;
};
