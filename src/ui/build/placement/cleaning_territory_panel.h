#pragma once
#include <string>

#include "engine/ui/label.h"

class SimpleDialogPanel;

/// Names the price for clearing the trees and stones in a building's way, and clears them once it is paid.
/// `GridManager` lists them.
namespace CleaningTerritoryService {

struct Params {
    std::string PriceText, TitleText, DescriptionText;
};
Params GetParams();
int GetPrice();
/// Takes the price and clears the ground. When the bucks don't suffice for the clearing and the building together,
/// opens the bank and answers false.
bool BuyAction();

}  // namespace CleaningTerritoryService

/// Offers to clear the ground under a building at once, for bucks. Afterwards the player confirms the building's place
/// again.
class CleaningTerritoryPanel : public Component {
public:
    void Initialize();
    /// Shows the price again, which falls as workers clear some of the ground. Closes the offer once the building fits.
    void Refresh();
    void HideAnimation();
    /// Closes the panel at once, without an animation.
    void DefaultReset();
    void BuyButtonAction();
    /// True until the panel has faded out.
    bool IsOpened() const { return GetObject().IsActiveSelf(); }

    static void Describe(Fields<CleaningTerritoryPanel>& f);

private:
    void ShowPrice();

    Ref<Image> _bucksIcon;
    Ref<Label> _textMeshPrice, _title, _description;
    Ref<SimpleDialogPanel> _dialogPanel;
    bool _isOffering = false;  // false while the panel fades out, so that a second tap buys nothing
};
