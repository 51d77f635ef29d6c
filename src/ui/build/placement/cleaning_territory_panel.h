#pragma once
#include <string>

#include "engine/ui/label.h"

class SimpleDialogPanel;

/// The price of clearing away the trees and stones for which a place was refused; the grid keeps their list.
namespace CleaningTerritoryService {

struct Params {
    std::string PriceText, TitleText, DescriptionText;
};
Params GetParams();
int GetPrice();
/// False when there are not bucks enough for this and the building; the bank opens then.
bool BuyAction();

}  // namespace CleaningTerritoryService

/// Offers to clear the ground under a building at once, for bucks. The player then confirms its place again.
class CleaningTerritoryPanel : public Component {
public:
    void Initialize();
    /// Asks for less when workers have cleared some of it, and for nothing when the building fits.
    void Refresh();
    void HideAnimation();
    /// Closes it at once.
    void DefaultReset();
    void BuyButtonAction();
    /// Until it has faded.
    bool IsOpened() const { return GetObject().IsActiveSelf(); }

    static void Describe(Fields<CleaningTerritoryPanel>& f);

private:
    void ShowPrice();

    Ref<Image> _bucksIcon;
    Ref<Label> _textMeshPrice, _title, _description;
    Ref<SimpleDialogPanel> _dialogPanel;
    bool _isOffering = false;  // a second tap while it fades buys nothing
};
