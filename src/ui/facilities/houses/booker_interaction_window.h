#pragma once
#include "ui/facilities/facility_windows.h"
#include "ui/framework/elements/window_picture.h"

class BookerHouseAdminItem;
class Label;
class ProgressBar;

/// Tells what a booker's house pays, how many payments are left, when the next one comes, and what the house is for
/// afterwards.
class BookerInteractionWindow : public Window<UnitWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    void Show() override;
    static void Describe(Fields<BookerInteractionWindow>& f);

protected:
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "BookerWindow"; }

private:
    void ShowPictures(int sid);
    void ShowTexts(const BookerHouseAdminItem& model, int paymentsMade);
    void OnTimerTick();

    Ref<Image> _bigBS, _smallBS, _smallBucks, _happy;
    Ref<Label> _header, _labelB, _labelC, _countBucks, _countBucksSmall, _countHappy;
    Ref<Label> _daysLeftLable, _daysLeft, _timeLeftLable, _timeLeft;
    Ref<ProgressBar> _timeLeftFill;
    std::vector<WindowPicture> _art;

    Ref<UnitBase> _house;
    int _period = 0;
};
