#pragma once
#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "monetisation/store/checkout.h"
#include "ui/main/navigation/navigation_panel.h"

class PiggyBankState;

/// Explains the piggy bank, in front of the blurred hub of gifts and offers, which cannot be closed meanwhile.
class PiggyBankHelpPanel : public Component {
public:
    void Initialize();
    void CleanUp();
    Image& Banker() const { return *_zevid; }
    static void Describe(Fields<PiggyBankHelpPanel>& f);

private:
    Ref<Label> _mainText;
    Ref<Image> _zevid;
};

/// The piggy bank in the hub of gifts and offers: its bucks and, once they reach its minimum, the button that buys them
/// all.
class PiggyBankPanel : public NavigationPanel {
public:
    Sections Section() const override { return Sections::PiggyBank; }
    Routine LoadDependency() override;
    static void Describe(Fields<PiggyBankPanel>& f);

protected:
    void Initialize() override;
    void Refresh() override;
    void CleanUp() override;

private:
    void ShowBucksCounter() const;
    void ShowPig(const PiggyBankState& pig);
    void OnBuyButton();

    Ref<VerticalGroup> _mainPanel;
    Ref<Label> _bucksReward1, _bucksReward2, _mainText, _priceText, _currentBucksText;
    Ref<Image> _currentBucksIcon, _bucks;
    Ref<Button> _buyButton;
    Ref<ProgressBar> _progressbar;
    Ref<RectTransform> _minimumMark;  // a mark on the progress bar
    Ref<PiggyBankHelpPanel> _helpPanel;
    AssetReference _atlasReference;
    Checkout _checkout;
};
