#pragma once
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class Button;
class Label;

/// A waitress's offer of food for a video. Its button works while a video is ready and none has been watched.
class FoodAdsVideoPanel : public Component {
public:
    void Initialize();
    void CleanUp();
    void OnAdsButtonClick();
    static void Describe(Fields<FoodAdsVideoPanel>& f);

private:
    void GetAdsReward();
    void OfferVideo();

    Ref<Image> _icon;
    Ref<Label> _amount;
    Ref<Button> _adsButton;
    bool _isStarted = false;
};

/// Gives food for a video. An icon on the main screen opens the window while `BonusVideoService` makes that offer.
class FoodAdsVideoWindow : public Window<> {
public:
    static void Describe(Fields<FoodAdsVideoWindow>& f);

protected:
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }
    void Initialize(Params*) override { _panel->Initialize(); }
    void OnCleanUp() override { _panel->CleanUp(); }
    std::string AssetKey() const override { return "EatVideoWindow"; }

private:
    Ref<FoodAdsVideoPanel> _panel;
    std::vector<WindowPicture> _art;
};
