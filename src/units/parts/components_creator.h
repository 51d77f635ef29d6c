#pragma once
#include <string_view>

#include "engine/scene/template.h"
#include "units/parts/animation/composition_element.h"
#include "units/unit_base.h"

class AudioSource;
class NotificationView;
struct CompositionData;

/// Makes the scene objects with which a unit shows itself: its bubble, its animations, its sound.
namespace ComponentsCreator {

/// Adds an object under the unit's root, named after its component `T` and drawn at the unit's place in the order.
template <class T>
T& AddView(UnitBase& unit) {
    T& view = unit.Root().AddChild(std::string(TypeOfComponent<T>().name)).template Add<T>();
    unit.UnitView->AddSortingFollower(view);
    return view;
}
/// Makes an object from the template `original`, under the unit's object. Null, with a logged line, when there is no
/// such template.
template <class T>
T* AddViewByOriginal(UnitBase& unit, const std::string& original, Vec2 localPosition) {
    T* view = Templates::Get().Create<T>(original, &unit.GetObject());
    if (!view) return nullptr;
    view->GetObject().Name = TypeOfComponent<T>().name;
    view->GetObject().SetPosition(localPosition);
    return view;
}
/// Makes the bubble that suits the kind of unit; null, with a logged line, when the bubble's template is missing.
NotificationView* AddNotificationView(UnitBase& unit);
AudioSource& CreateAudioComponent(UnitBase& unit);

/// Makes the elements of a composition, the pictures shown together around a building, hidden until they are played.
/// Elements without a picture are logged and left out.
CompositionElements InstantiateComposition(const CompositionData& data, Object& parent, int sortingOrder,
                                           bool isNeedFlip);
/// True when the content has the picture or animation clip of `element`.
bool IsExist(const ElementData& element);
bool IsCompositionElementNeedDustParticles(std::string_view compositionName, std::string_view elementName);
/// True when this picture at a building is the figure of a worker, who walks to the building first.
bool IsHasMapping(const CompositionElement& element);

}  // namespace ComponentsCreator
