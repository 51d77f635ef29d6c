#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/framework/lists/item_pool.h"

/// One answer that the player may give in a dialog.
class ChosenItem : public Component {
public:
    void Initialize(const std::string& text);
    void SetSelectedView(bool isSelected);
    /// Fades out the answer, which leaves its room to the others.
    Sequence CollapseItem();
    /// Fades out the highlight of the answer that was tapped.
    Tween FadeGradient();
    static void Describe(Fields<ChosenItem>& f);

private:
    void OnSelected();

    Ref<Label> _text;
    Ref<Object> _miniArrow, _bigArrow;
    Ref<Image> _gradient;
    float _height = 0;
    Sequence _look;
};

/// The player's turn in a dialog. Their answer changes nothing: the panel folds round it, and the conversation goes on.
class ChoseSystem : public Component {
public:
    /// Shows the answers. `onChosen` runs at the tap on one, `onFolded` when only that one is left.
    void Initialize(const std::vector<std::string>& choices, std::function<void()> onChosen,
                    std::function<void()> onFolded);
    void OnItemSelect(ChosenItem& chosen);
    void CleanUp();
    static void Describe(Fields<ChoseSystem>& f);

private:
    ItemPool<ChosenItem> _items;
    Ref<CanvasGroup> _headCanvasGroup;
    Ref<Label> _titleText;
    Ref<VerticalGroup> _layoutGroup;
    glm::vec4 _normalPadding{0}, _messagePadding{0};  // of the panel with all answers, and folded
    float _normalLayoutSpacing = 0;

    std::function<void()> _onChosen, _onFolded;
    Sequence _folding;
    bool _canChoose = true;
};
