#pragma once
#include <string>

#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "ui/main/navigation/side_panel_service.h"

class NavigationWindow;

/// Base of the hub's sections. One is shown at a time: its art is loaded, then it is opened, and closed again when
/// another takes its place or the window has gone.
class NavigationPanel : public Component {
public:
    using Sections = SidePanelService::Sections;
    static constexpr float Duration = 0.3f;

    /// It has opened a page from which the player may go back.
    Event<> EnableBackButton;

    virtual Sections Section() const = 0;
    std::string GetBackground() const { return SidePanelService::GetBackground(Section()); }
    /// Runs before each showing, and twice for the section on which the window opens.
    virtual Routine LoadDependency() { co_return; }

    void Open();
    void Close();
    bool IsOpen() const { return GetObject().IsActiveSelf(); }
    virtual void BackAction() {}

    static void Describe(Fields<NavigationPanel>& f);

protected:
    /// Before the first showing of a run.
    virtual void InitialInitialize() {}
    /// The base fades it in and tells the game of it.
    virtual void Initialize();
    /// The player or a countdown has changed what it shows. The base refreshes the tabs.
    virtual void Reinitialize();
    /// The world has changed: fills the open section where it stands. The base refreshes the tabs.
    virtual void Refresh();
    virtual void CleanUp() { SetAnimation(false); }

    NavigationWindow& Hub() const;
    /// False for a window that is hidden or on its way out: a countdown that ends there changes nothing any more.
    bool IsHubInUse() const;
    void PublishOpening() const;
    /// The picture stays until the window closes.
    static Routine LoadInto(Ref<Image> image, std::string sprite);

    Ref<RectTransform> _rectTransform;
    Ref<CanvasGroup> _canvasGroup;

private:
    void SetAnimation(bool showed);

    Sequence _animation;
    bool _initialInitialized = false;
};
