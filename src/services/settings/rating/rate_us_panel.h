#pragma once
#include <functional>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/framework/panel_base.h"

struct RateUsWindowParams;

/// The five stars of the rating window, and the apology that follows fewer than five.
class RateUsPanel : public PanelBase {
public:
    /// Sets the rating window's parameters, which stay in force when the window is opened again without any.
    void SetParams(const RateUsWindowParams& params);
    void Initialize() override;
    static void Describe(Fields<RateUsPanel>& f);

private:
    struct Star {
        Ref<Object> Outline;
        Ref<Image> Filling;
        static void Describe(Fields<Star>& f);
    };

    void ResetPanel();
    void OnStarButton(int indexStar);
    void OnSendFeddbackButton();
    void PointAtStars();
    void ShowApology();
    void OnOkButton();
    void OnUserClickedDontShowAgain();
    void CloseWindow();
    void Close();

    std::vector<Star> _stars;
    Ref<CanvasGroup> _starsGroup, _sendFeedbackButton;
    Ref<Object> _okButton, _dontRemindButton;
    Ref<Label> _feedbackText;

    int _currentStar = 0;  // how many stars are chosen
    bool _isWindowWasShown = false;
    std::function<void()> _userClickedAction;
    Sequence _sequence;
};
