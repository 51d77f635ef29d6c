#pragma once
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class BankV2Panel;

enum class BankPage { Coins, Bucks, Food };

struct BankV2WindowParams : IWindowParams {
    explicit BankV2WindowParams(BankPage page = BankPage::Coins) : Page(page) {}
    /// Chooses the page of the currency with this sid; the page of the coins for any other material.
    explicit BankV2WindowParams(int sid);
    BankPage Page;
};

/// Sells coins, bucks and food, on one page each. `WindowManagerHelper::OpenBank` opens the bank over any other window.
class BankV2Window : public Window<BankV2WindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    static void Describe(Fields<BankV2Window>& f);

protected:
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void Reinitialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "BankV2Window"; }

private:
    Ref<BankV2Panel> _bankPanel;
    std::vector<WindowPicture> _art;
};
