#pragma once
#include "content/addressables/addressable_manager.h"
#include "engine/ui/label.h"
#include "ui/framework/windows/window.h"

/// Content could not be downloaded. The player decides when the game tries again.
class BundleReloadWindow : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    void OnReloadButton();

    static void Describe(Fields<BundleReloadWindow>& f);

protected:
    Routine LoadDependency(Ref<IWindowParams> params) override;
    void Initialize(IWindowParams* params) override;
    std::string AssetKey() const override { return "BundleReloadPanel"; }

private:
    Ref<Label> _titleText, _descriptionText, _buttonText;
    Ref<Image> _background, _character;
    AssetReference _characterReference;
};
