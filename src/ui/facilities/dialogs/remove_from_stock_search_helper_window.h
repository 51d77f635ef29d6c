#pragma once
#include <string>

#include "ui/framework/dialog/dialog_window.h"
#include "ui/framework/fields/material_field.h"

struct RemoveFromStockSearchHelperParams : IWindowParams {
    std::string Description;
    MaterialFieldBase::Params IconFieldParams;
};

/// The hint that a quest's "Find" button gives when the quest wants goods sold from the stock: which, and how many.
class RemoveFromStockSearchHelperWindow : public DialogWindow<RemoveFromStockSearchHelperParams> {
public:
    static void Describe(Fields<RemoveFromStockSearchHelperWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnClosed() override;

private:
    Ref<Label> _description;
    Ref<IconField> _iconField;
};
