#pragma once
#include <functional>

#include "engine/scene/object.h"
#include "gamedata/pairs.h"

class Button;
class Image;
class Label;

/// Sells a material from the stock. Minus and plus change the amount in steps of ten while they are held.
class StockRemovePanel : public Component {
public:
    /// `onSold` runs when the coin for the sold goods has landed, unless the panel was cleaned up before.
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
    /// Fits the amount for sale to the stock, since workers take and bring goods meanwhile.
    void FollowStock();
    void OnCoinLanded();

    Ref<Label> _textMeshTitle, _textMeshAmount, _textMeshButton;
    Ref<Image> _imageIcon, _coinImage;
    Ref<Button> _buttonRemove, _minus, _plus;
    Ref<Object> _coinPanel;

    int _sid = 0, _maxValue = 0, _currentValue = 0;
    int _opening = 0;  // counts the openings; tells a landing coin whether its sale is still shown
    ScriptableIntInt _costOfMaterial;
    RoutineHandle _countdown;
    std::function<void()> _onSold;
};
