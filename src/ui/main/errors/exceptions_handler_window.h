#pragma once
#include <exception>
#include <string>

#include "content/addressables/addressable_manager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "gamedata/texts/advice_data_model.h"
#include "ui/framework/windows/window.h"

/// What an error window says.
struct ExceptionsHandlerWindowParams : IWindowParams {
    /// Of a failure that nobody knows.
    ExceptionsHandlerWindowParams();
    explicit ExceptionsHandlerWindowParams(const std::exception& exception);

    std::string ButtonText, SupportButtonText, DescriptionText, HeaderText;
    bool IsForSpace = false;  // the window closes once the device has room again

private:
    struct TextSet;
    void SetTexts(const TextSet& set);
};

/// Tells that something has failed for good. The player can leave the game, which saves and sends what it can before,
/// or write to support. The texts come with the application, so it can speak before anything is loaded. For which
/// failure opens which window see `ExceptionHandlerSystem`.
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

/// There is no way to the server. It closes by itself once there is one; the player can try at once.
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

/// The city could not be exchanged with the server. Leaving stores it, and waits for nobody.
class UserSyncExceptionHandlerWindow : public ExceptionsHandlerWindow {
public:
    void QuitButtonAction() override;
};

/// The account is banned. Who may still play alone can close the window.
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
