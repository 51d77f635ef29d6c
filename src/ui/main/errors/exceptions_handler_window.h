#pragma once
#include <exception>
#include <string>

#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "gamedata/texts/advice_data_model.h"
#include "ui/framework/windows/window.h"

struct ExceptionsHandlerWindowParams : IWindowParams {
    /// Sets the texts for an unknown failure.
    ExceptionsHandlerWindowParams();
    explicit ExceptionsHandlerWindowParams(const std::exception& exception);

    std::string ButtonText, SupportButtonText, DescriptionText, HeaderText;
    bool IsForSpace = false;  // true when the device is full: the window closes once there is room again

private:
    struct TextSet;
    void SetTexts(const TextSet& set);
};

/// Tells that something has failed for good. The player can leave the game, which first saves and sends what it can, or
/// write to support. The texts come with the application, so the window can open before anything is loaded.
/// `ExceptionHandlerSystem` knows which failure opens which window.
class ExceptionsHandlerWindow : public Window<ExceptionsHandlerWindowParams> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }

    virtual void QuitButtonAction();
    virtual void OnCallbackButtonClick();

    static void Describe(Fields<ExceptionsHandlerWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "ExceptionHandlerWindow"; }

private:
    Routine CloseWithSpace();

    Ref<Label> _headerText, _textMeshDescription, _textMeshButton, _supportTextMeshButton;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Image> _background, _character;
    AssetReference _backgroundReference, _characterReference;
    RoutineHandle _waitForSpace;
};

/// Tells that the server cannot be reached. The window closes by itself once it can; the player can also try at once.
class InternetExceptionsHandlerWindow : public ExceptionsHandlerWindow {
public:
    void OnCallbackButtonClick() override { TryIn(0); }

protected:
    void Initialize(Params* params) override;

private:
    void TryIn(double seconds);
    Routine Try(double pause);
    RoutineHandle _routine;
};

/// Tells that the city could not be exchanged with the server. Leaving the game stores the city on the device, without
/// waiting for the server.
class UserSyncExceptionHandlerWindow : public ExceptionsHandlerWindow {
public:
    void QuitButtonAction() override;
};

/// Tells that the account is banned. Players who may still play alone can close the window.
class BanSyncExceptionHandlerWindow : public ExceptionsHandlerWindow {
public:
    static void Describe(Fields<BanSyncExceptionHandlerWindow>& f) {
        f.Base<ExceptionsHandlerWindow>();
        f("crossButton", &BanSyncExceptionHandlerWindow::_crossButton);
    }

protected:
    void Initialize(Params* params) override;
    void Reinitialize(Params* params) override { Initialize(params); }

private:
    Ref<Button> _crossButton;
};
