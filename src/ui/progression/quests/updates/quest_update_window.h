#pragma once
#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"
#include "ui/progression/quests/quest_list_parts.h"
#include "ui/progression/quests/updates/quest_update_item.h"

/// Says which quest opens a locked content update, over the dimmed list of updates.
class QuestUpdateLockInfoPanel : public Component {
public:
    void Initialize(const std::string& updateId);
    void Close();
    static void Describe(Fields<QuestUpdateLockInfoPanel>& f);

private:
    void CloseButtonAction();
    void TransitionButtonAction();

    Ref<Label> _titleText, _buttonText;
    Ref<Object> _panelRoot;
    std::function<void()> _transitionAction;
    Sequence _sequence;
};

/// Lists all content updates, each with how far its story has come. Only developers open this window so far.
class QuestUpdateWindow : public Window<> {
public:
    bool IsNeedScaleAnimation() const override { return true; }
    void OpenInfoPanel(const std::string& updateId) { _infoPanel->Initialize(updateId); }
    static void Describe(Fields<QuestUpdateWindow>& f);

protected:
    std::string AssetKey() const override { return "QuestUpdateWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnClosed() override;

private:
    std::vector<WindowPicture> _art;
    Ref<Label> _title;
    QuestListParts _parts;
    Ref<QuestUpdateItemScrollItem> _list;
    Ref<QuestUpdateLockInfoPanel> _infoPanel;
    QuestUpdateItemScrollItem::Rows _cards;
};
