#pragma once
#include <string>
#include <vector>

#include "engine/ui/label.h"

class PortPriceView;
class ProgressBar;
class SpeedUpButton;
struct DeliveryUnitSave;
enum class DeliveryState;

/// One vehicle in the port's list ("parts/port/card"): for sale, ready to be loaded, on its way, or arrived.
class PortPanelCard : public Component {
public:
    void Initialize(const DeliveryUnitSave& unit);
    /// Shows the vehicle's state only if that has changed, so that a purchase begun on the card stays.
    void Refresh();
    const std::string& Id() const { return _id; }
    void Highlite() { _highlite->SetActive(true); }

    void OnMainButtonClick();
    void OnCatchButtonClick();

    static void Describe(Fields<PortPanelCard>& f);

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    /// How a vehicle's card looks for one `DeliveryUnitColor`.
    struct ColorProfile {
        Color mainColor, secondColor;
        std::string mainImageName, nameKey;
        static void Describe(Fields<ColorProfile>& f);
    };

    /// The vehicle's record; null when a new save no longer has the vehicle.
    const DeliveryUnitSave* Unit() const;
    void PaintInColor(const DeliveryUnitSave& unit);
    void InitializeState();
    void OnTick();
    void OpenPricePanel(const DeliveryUnitSave& unit);
    void OnSpeedUpButtonClick();

    std::vector<ColorProfile> _colorProfiles;
    std::vector<Ref<Image>> _mainColorElements, _secondColorElements;
    Ref<Image> _trainImg;
    Ref<Label> _trainName, _speedCountText, _headLabelText, _headCityText, _inProgressTimeCounter;
    Ref<Object> _highlite, _lockImg, _headLable, _defaultPlate, _loadLabel, _inProgressPlate, _isDonePlate, _getButton;
    Ref<ProgressBar> _inProgressTimeBar;
    Ref<SpeedUpButton> _speedUp;
    Ref<PortPriceView> _buyPlate;

    std::string _id;
    DeliveryState _state{};  // the state that is shown
};
