#pragma once
#include <string>

#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "ui/main/navigation/side_panel_service.h"

class NavigationWindow;

/// Base of the sections in the hub of gifts and offers. One section is shown at a time: its art is loaded, it is
/// opened, and it is closed when another takes its place or the hub has gone.
class NavigationPanel : public Component {
public:
    using Sections = SidePanelService::Sections;
    static constexpr float Duration = 0.3f;

    /// Raised when a section of the hub has opened a page from which the player may go back.
    Event<> EnableBackButton;

    virtual Sections Section() const = 0;
    std::string GetBackground() const { return SidePanelService::GetBackground(Section()); }
    /// Loads the section's art. Runs before each showing, and twice for the section on which the hub opens.
    virtual Routine LoadDependency() { co_return; }

    void Open();
    void Close();
    bool IsOpen() const { return GetObject().IsActiveSelf(); }
    virtual void BackAction() {}

    static void Describe(Fields<NavigationPanel>& f);

protected:
    /// Called once, before this section of the hub is first shown.
    virtual void InitialInitialize() {}
    /// Fills the section as it opens. The base class fades it in, and tells the game that it is open.
    virtual void Initialize();
    /// Called when the player or a countdown has changed what the section shows. The base class refreshes the hub's
    /// tabs.
    virtual void Reinitialize();
    /// Updates the open section where it stands, when something in the game has changed. The base class refreshes the
    /// hub's tabs.
    virtual void Refresh();
    virtual void CleanUp() { SetAnimation(false); }

    NavigationWindow& Hub() const;
    /// False when the hub is hidden or closing: a countdown that ends then must change nothing any more.
    bool IsHubInUse() const;
    void PublishOpening() const;
    /// Loads a sprite into an image, until the hub closes.
    static Routine LoadInto(Ref<Image> image, std::string sprite);

    Ref<RectTransform> _rectTransform;
    Ref<CanvasGroup> _canvasGroup;

private:
    void SetAnimation(bool showed);

    Sequence _animation;
    bool _initialInitialized = false;
};
