#pragma once
#include <string>

#include "content/addressables/addressable_manager.h"
#include "gamedata/world_name.h"
#include "ui/framework/windows/framing_window.h"

class DeliveryPanel;
class Label;
class PortWindowPanel;
struct DeliveryUnitSave;
enum class TutorialPortState;

/// The port's window, a path of four panels: the travel map, the vehicles for the chosen port, a vehicle's boxes, and a
/// box's cargo. The travel map opens this window, and closes with it.
class PortMapWindow : public FramingWindow<> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    enum class Panel { None, PortView, DeliveryView, CargoView };

    bool IsShowDashboard() const override { return true; }
    void Show() override;
    void Refresh() override;
    void OpenPanel(Panel panel);
    /// Goes back to the port window's previous panel; from the map, closes the window.
    void OnCloseButtonClick();

    /// Shows the port's vehicles, to send one to `world`; for the current world, the vehicles that come here.
    void OpenDeliveryTo(WorldName world);
    void VievDeliveryUnit(const DeliveryUnitSave& relation);
    void PrepareDeliveryUnit(std::string id);
    void FocusOnBox(int index);
    void SentDelivery();

    void SetTutorialState(TutorialPortState state, std::function<void()> nextStep);
    /// Hides the title and the words under the map, since a tutorial speaks in their place.
    void HideWords();

    /// The port's window in which `part` lies.
    static PortMapWindow& Of(const Component& part) { return *part.GetObject().GetAbove<PortMapWindow>(); }
    /// The picture of a vehicle or a box of goods; null when there is none of that name.
    const Sprite* Picture(std::string_view name) const { return _atlas ? _atlas->Find(name) : nullptr; }

    static void Describe(Fields<PortMapWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params*) override;
    void OnCleanUp() override;
    void OnClosed() override;
    std::string AssetKey() const override { return "PortWindowMain"; }

private:
    void ArrangeDashboard();
    void ShowWords();

    Ref<Label> _header;
    Ref<Object> _mapHint;
    Ref<Label> _mapWords;
    Ref<PortWindowPanel> _portPanel;
    Ref<DeliveryPanel> _deliveryPanel;
    AssetReference _atlasAddress;
    Ref<const Atlas> _atlas;

    Panel _currentPanel = Panel::None;
    WorldName _chosenDestination = WorldName::Undefined;
    std::string _chosenUnitId;
};
