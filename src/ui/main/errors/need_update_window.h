#pragma once
#include "content/addressables/addressable_manager.h"
#include "engine/ui/label.h"
#include "ui/framework/windows/window.h"

/// Tells that the application is too old to play on: the player can only get the new one.
class NeedUpdateWindow : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    void OnDownloadButton();

    static void Describe(Fields<NeedUpdateWindow>& f);

protected:
    Routine LoadDependency(Ref<IWindowParams> params) override;
    void InitialInitialize() override;
    void Initialize(IWindowParams* params) override;
    std::string AssetKey() const override { return "NeedUpdatePanel"; }

private:
    void SetTexts();

    Ref<Label> _titleText, _descriptionText, _buttonText;
    Ref<Image> _personage, _background;
    AssetReference _personageReference;
};
