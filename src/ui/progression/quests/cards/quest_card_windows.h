#pragma once
#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class QuestItem;
class QuestViewerPanel;

/// Base of the two windows with quests as cards. Only developers open them; players have `QuestViewerBetterWindow`.
class QuestCardWindow : public Window<> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<QuestCardWindow>& f);

protected:
    std::string AssetKey() const override { return std::string(Type().name); }
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }

private:
    /// Closes the window, but not during a tutorial.
    void OnClose();

    std::vector<WindowPicture> _art;
};

/// Shows all quests that are current or come next.
class QuestViewerWindow : public QuestCardWindow {
public:
    static void Describe(Fields<QuestViewerWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void Reinitialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<QuestViewerPanel> _panel;
};

/// Shows one quest, that of `QuestManager::SelectedIdentifier`, as an open card.
class QuestItemSingleWindow : public QuestCardWindow {
public:
    static void Describe(Fields<QuestItemSingleWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    Ref<QuestItem> _item;
};
