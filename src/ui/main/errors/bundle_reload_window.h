#pragma once
#include <functional>

#include "content/addressables/addressable_manager.h"
#include "engine/ui/label.h"
#include "ui/framework/windows/window.h"

struct BundleReloadWindowParams : IWindowParams {
    std::function<void()> GoBack;  // returns to the town that the player has not left yet; null when there is none
};

/// Tells that content could not be downloaded. The player decides when the game tries again, or goes back.
class BundleReloadWindow : public Window<BundleReloadWindowParams> {
public:
    bool OutlivesCity() const override { return !_goBack; }
    void OnReloadButton();
    void OnBackButton();

    static void Describe(Fields<BundleReloadWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    std::string AssetKey() const override { return "BundleReloadPanel"; }

private:
    std::function<void()> _goBack;
    Ref<Label> _titleText, _descriptionText, _buttonText, _backText;
    Ref<Object> _backButton;
    Ref<Image> _background, _character;
    AssetReference _characterReference;
};
