#pragma once
#include <functional>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "placement/unit_creation_type.h"
#include "ui/framework/panel_base.h"

class UnitBase;
namespace PlacementModeService {
struct Interactivity;
}

/// Stands in the world over the unit in the player's hand, at one size on the screen: the ring that fills during a long
/// press, and the buttons that fly out of a unit that is being placed.
class PlacementModePanel : public PanelBase {
public:
    enum class Buttons { Confirm, Rotate, Remove, Stock };
    struct TutorialParams {
        Buttons ButtonForFocus = Buttons::Confirm;
        int TapFingerDelay = 0;  // seconds
        std::function<void()> ClickCallback{};
        bool BlockRaycast = true;
    };

    void StartFilled(const UnitBase& unitBase);
    void FinishFilled();

    /// The first time in a placement the buttons fly out; later they only fade in.
    void SetActiveConfirmCancelButtons(const UnitBase* unitBase, UnitCreationType unitCreationType);
    /// For a view that a dialog or a cut scene has led elsewhere meanwhile.
    void BringUnitIntoView() const;
    void HideButtons();
    /// The placement is over.
    void CleanUp() override;
    void SetTutorial(TutorialParams params);

    void ConfirmAction();
    void RotateAction();
    void RemoveAction();
    void CancelAction();
    void StashToStockAction();

    static void Describe(Fields<PlacementModePanel>& f);

protected:
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    /// Each button lies in a holder, which flies and fades.
    using Holders = std::vector<CanvasGroup*>;
    using Path = std::vector<Vec2>;

    Holders ApplyChanges(const PlacementModeService::Interactivity& interactivity);
    void FlyOut(const Holders& holders);
    void FadeIn(const Holders& holders);
    void StartConfirmIdle();
    Object& ButtonOf(Buttons button) const;
    void BlockAllExcept(std::vector<Ref<Object>> allowed, std::function<void()> callback);
    void PointFinger() const;

    Ref<Object> _confirmButton, _confirmTutorialButton, _deleteButton, _rotateButton, _stashToStockButton;
    Ref<Object> _back, _canvas, _elevateStatusBarRoot;
    Ref<CanvasGroup> _buttons;
    Ref<Image> _elevateStatusBarFilledImage;
    std::vector<Path> _layoutPaths;  // for one to four buttons: the first flies to the end, each other one point less

    Sequence _idleElement, _sequenceDefault, _sequenceMove;
    std::function<void()> _tutorialCallBackOnConform;
    Ref<Object> _guidedButton;  // by a tutorial's finger
    float _filledCoef = 0, _tapFingerDelay = 0;
    bool _isFilled = true, _activeSelf = false;
};
