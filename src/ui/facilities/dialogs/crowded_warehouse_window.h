#pragma once
#include <functional>
#include <vector>

#include "gamedata/pairs.h"
#include "ui/framework/dialog/dialog_window.h"

class IconFieldPanel;
class Label;

struct CrowdedWarehouseParams : IWindowParams {
    std::vector<ScriptableIntInt> Crowded;  // the goods that find no room
    ScriptableIntInt CostOfMaterials;       // what these goods sell for
    /// Works out `Crowded` and `CostOfMaterials` anew when the stock changes. False when everything finds room by now.
    /// Without this function both stay as they are.
    std::function<bool(CrowdedWarehouseParams&)> Recount;
    std::function<void()> ContinueWork;  // called when the window closes, whatever the answer
    std::function<void()> FinishWork;    // called after `ContinueWork` when the player sells
};

/// The dialog for goods that do not fit into the stock: the player builds or upgrades a warehouse, or sells the
/// surplus.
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
