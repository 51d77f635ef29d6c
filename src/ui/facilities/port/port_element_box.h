#pragma once
#include <functional>
#include <string>

#include "engine/ui/label.h"
#include "gamedata/pairs.h"

struct CargoContainerSave;

/// One box of goods on a vehicle of the port ("parts/port/box"), as the vehicle's record describes it.
class PortElementBox : public Component {
public:
    enum class State { Locked, Empty, Full };

    void Initialize(std::string unitId, int index, std::function<void()> onClick);
    /// Shows the box of goods anew, after its record has changed.
    void Reinit();
    void OnClick() { _action(); }

    /// This box's place among all boxes of its vehicle.
    int Index() const { return _index; }
    State CurrentState() const;
    ScriptableIntInt Content() const;

    static void Describe(Fields<PortElementBox>& f);

private:
    const CargoContainerSave* Record() const;

    Ref<Image> _mainImage, _cargoImage;
    Ref<Label> _counterText;
    Ref<Object> _plusImage, _lock;

    std::string _unitId;
    int _index = 0;
    std::function<void()> _action;
};
