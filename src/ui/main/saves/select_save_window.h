#pragma once
#include <array>
#include <cstdint>

#include "content/addressables/addressable_manager.h"
#include "engine/ui/label.h"
#include "ui/framework/windows/window.h"

/// One of the saved cities that the player can go on with.
struct SavedCity {
    std::string NameText;
    int Level = 1;
    std::string LastText;  // when the player was last there; empty when that was just now
    bool IsOfDevice = false;
};

/// Shows one of the saved cities between which the player chooses: on its card, and again once they have chosen it.
class ExceptionsHandlerSavingItem : public Component {
public:
    void Initialize(const SavedCity& city);
    void InitializeByDefault(const std::string& textButton) { _textMeshButton->SetText(textButton); }

    static void Describe(Fields<ExceptionsHandlerSavingItem>& f);

private:
    Ref<Label> _textMeshTitle, _textMeshLevel, _textMeshLast, _textMeshButton;
};

/// Lets the player choose between the city on the device and another one, from the server or their account. Players
/// with a city on this device can put off the choice. `RequestSavedDataManager` waits for the answer.
class SelectSaveWindow : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }

    /// Chooses a city by the number that the template gives to its card.
    void SelectButtonAction(int saveId);
    void BackButtonAction();
    void SubmitButtonAction();

    static void Describe(Fields<SelectSaveWindow>& f);

protected:
    Routine LoadDependency(Ref<IWindowParams> params) override;
    void Initialize(IWindowParams* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "SelectSaveWindow"; }

private:
    enum Card { Server, New, Social, Count };
    void SetTexts();
    void FindCities();
    void ShowPanel(const Ref<Object>& panel);
    void FadeWindow(float alpha, float seconds);

    std::array<std::optional<SavedCity>, Count> _cities;
    Card _current = Server;

    Ref<CanvasGroup> _canvasGroup;
    Ref<Object> _select, _submit, _close;
    Ref<Label> _selectTitle, _submitTitle, _submitText, _backText;
    Ref<ExceptionsHandlerSavingItem> _savingItemServer, _savingItemNew, _savingItemSocial, _chosenItem;
    Ref<Image> _oldTown, _newTown, _accountTown, _chosenTown;
};
