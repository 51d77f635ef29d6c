#pragma once
#include <functional>
#include <vector>

#include "gamedata/pairs.h"
#include "ui/framework/dialog/dialog_window.h"

class IconFieldPanel;
class Label;

struct CrowdedWarehouseParams : IWindowParams {
    std::vector<ScriptableIntInt> Crowded;  // what finds no room
    ScriptableIntInt CostOfMaterials;       // and what it sells for
    /// Works out both as they are now, while the stock goes on. False when all finds room. Without it they stay.
    std::function<bool(CrowdedWarehouseParams&)> Recount;
    std::function<void()> ContinueWork;  // the window closes, whatever the answer
    std::function<void()> FinishWork;    // after that, when the player sells
};

/// Goods do not fit into the stock: the player builds another warehouse, improves one, or sells what is too much.
class CrowdedWarehouseWindow : public DialogWindow<CrowdedWarehouseParams> {
public:
    void BuildButtonAction();
    void UpgradeButtonAction();
    void SellButtonAction();
    void Refresh() override;

    static void Describe(Fields<CrowdedWarehouseWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    void OnClosed() override;

private:
    void Fill();

    Ref<Params> _params;
    Ref<IconFieldPanel> _itemFields;
    Ref<Object> _singleFieldA, _singleFieldB;  // fill the row beside a single material
    Ref<Label> _title, _textDescription, _buildButtonTxt, _upgradeButtonTxt, _sellButtonTxt;
    Ref<Object> _buildButton, _upgradeButton;
    Ref<Image> _sellButtonIcon;
    std::function<void()> _continueWork, _finishWork;
};
