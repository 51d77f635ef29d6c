#pragma once
#include <functional>

#include "engine/scene/object.h"
#include "gamedata/pairs.h"

class Button;
class Image;
class Label;

/// A material, an amount of it that minus and plus change in steps of ten while they are held, and the button that
/// sells it.
class StockRemovePanel : public Component {
public:
    /// `onSold` runs when the coin has landed, unless the panel was cleaned up before.
    void Initialize(int sid, int maxValue, std::function<void()> onSold);
    void CleanUp();

    void OnPointerDownMinusClick() { Hold(false); }
    void OnPointerDownPlusClick() { Hold(true); }
    void OnPointerUp() { _countdown.Stop(); }
    void RemoveButtonAction();

    static void Describe(Fields<StockRemovePanel>& f);

private:
    static constexpr int Iterator = 10;

    void Hold(bool isPlus);
    Routine Countdown(bool isPlus);
    void OnValueChanged();
    void ShowSteps();
    /// Workers take and bring goods meanwhile.
    void FollowStock();
    void OnCoinLanded();

    Ref<Label> _textMeshTitle, _textMeshAmount, _textMeshButton;
    Ref<Image> _imageIcon, _coinImage;
    Ref<Button> _buttonRemove, _minus, _plus;
    Ref<Object> _coinPanel;

    int _sid = 0, _maxValue = 0, _currentValue = 0;
    int _opening = 0;  // by which a coin sees that its sale is no longer the one shown
    ScriptableIntInt _costOfMaterial;
    RoutineHandle _countdown;
    std::function<void()> _onSold;
};
