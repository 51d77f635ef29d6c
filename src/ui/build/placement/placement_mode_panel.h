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

/// The ring that fills during a long press on a building, and the buttons that fly out of a building that is being
/// placed. The panel stands in the world over the building, and looks equally large at every zoom.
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

    /// Shows the buttons for placing the unit. The first time in a placement they fly out; later they only fade in.
    void SetActiveConfirmCancelButtons(const UnitBase* unitBase, UnitCreationType unitCreationType);
    /// Moves the view back to the unit that is being placed, after a dialog or a cut scene has led it elsewhere.
    void BringUnitIntoView() const;
    void HideButtons();
    /// Called when the placement is over: hides the buttons, and the finger of a tutorial.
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
    /// Each button lies in a holder of its own, which flies and fades.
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
    std::vector<Path> _layoutPaths;  // for one to four buttons: the first flies to the end, each other one a point less

    Sequence _idleElement, _sequenceDefault, _sequenceMove;
    std::function<void()> _tutorialCallBackOnConform;
    Ref<Object> _guidedButton;  // the button that a tutorial's finger points at
    float _filledCoef = 0, _tapFingerDelay = 0;
    bool _isFilled = true, _activeSelf = false;
};
