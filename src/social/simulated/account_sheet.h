#pragma once
#include <string>

#include "ui/framework/windows/window.h"

class Label;

struct AccountSheetParams : IWindowParams {
    std::string Title;
};

/// The window in which the player chooses an account of a simulated service. It says that the service is simulated, and
/// asks for nothing else.
class AccountSheet : public Window<AccountSheetParams> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }

    /// Lets the player choose an account. Returns its number, from 1, or 0 when they have cancelled.
    static Task<int> Ask(std::string titleKey);
    static void Describe(Fields<AccountSheet>& f);

protected:
    void Initialize(Params* params) override;

private:
    void Choose(int account);

    Ref<Label> _title;
    int _chosen = 0;
};
