/*
 * Draws one box of a vehicle from its save record. The box stores only the vehicle's id and its
 * own index and looks the record up at each use, so it holds no pointer that could go stale when
 * records move. State and content are derived from the record, and Reinit has to be called for a
 * change to be seen.
 */
#include "ui/facilities/port/port_element_box.h"

#include "activities/port_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/facilities/port/port_map_window.h"

void PortElementBox::Describe(Fields<PortElementBox>& f) {
    f("picture", &PortElementBox::_mainImage);
    f("cargo", &PortElementBox::_cargoImage);
    f("counter", &PortElementBox::_counterText);
    f("plus", &PortElementBox::_plusImage);
    f("lock", &PortElementBox::_lock);
    f.Method("OnClick", &PortElementBox::OnClick);
}

void PortElementBox::Initialize(std::string unitId, int index, std::function<void()> onClick) {
    _unitId = std::move(unitId);
    _index = index;
    _action = std::move(onClick);
    Reinit();
}

const CargoContainerSave* PortElementBox::Record() const {
    const DeliveryUnitSave* unit = PortManager::Service().GetDeliveryUnitSave(_unitId);
    // A negative index turns into a huge unsigned number and fails the same bounds check.
    return unit && std::size_t(_index) < unit->BoxCount() ? &unit->Boxes()[std::size_t(_index)] : nullptr;
}

ScriptableIntInt PortElementBox::Content() const {
    return Record() ? Record()->Cargo() : ScriptableIntInt();
}

PortElementBox::State PortElementBox::CurrentState() const {
    // A missing record counts as locked.
    if (!Record() || !Record()->Unlocked) return State::Locked;
    return Content().Value > 0 ? State::Full : State::Empty;
}

void PortElementBox::Reinit() {
    const State state = CurrentState();
    const auto [sid, amount] = Content();
    // Full and locked boxes share the closed picture; the gray tint and the lock tell them apart.
    _mainImage->SetSprite(PortMapWindow::Of(*this).Picture(state == State::Empty ? "BoxOpen" : "BoxClosed"));
    _mainImage->SetGray(state == State::Locked);
    _lock->SetActive(state == State::Locked);
    _plusImage->SetActive(state != State::Locked);
    _cargoImage->GetObject().Parent()->SetActive(sid != 0);
    // The old cargo picture can stay, since its parent is hidden.
    if (sid == 0) return;
    _cargoImage->SetSprite(IconHelper::LoadIcon(sid));
    _counterText->SetText(ObjectExtensions::Times(amount));
}
