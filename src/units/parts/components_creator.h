#pragma once
#include <string_view>

#include "engine/scene/template.h"
#include "units/parts/animation/composition_element.h"
#include "units/unit_base.h"

class AudioSource;
class NotificationView;
struct CompositionData;

/// Makes the scene objects that the parts of a unit show themselves with.
namespace ComponentsCreator {

/// An object under the unit's root, called like its component, that is drawn in the unit's place among all others.
template <class T>
T& AddView(UnitBase& unit) {
    T& view = unit.Root().AddChild(std::string(TypeOfComponent<T>().name)).template Add<T>();
    unit.UnitView->AddSortingFollower(view);
    return view;
}
/// From a template, under the unit's object. Null, with a logged line, when there is no such template.
template <class T>
T* AddViewByOriginal(UnitBase& unit, const std::string& original, Vec2 localPosition) {
    T* view = Templates::Get().Create<T>(original, &unit.GetObject());
    if (!view) return nullptr;
    view->GetObject().Name = TypeOfComponent<T>().name;
    view->GetObject().SetPosition(localPosition);
    return view;
}
/// The bubble of the unit's family; null as above.
NotificationView* AddNotificationView(UnitBase& unit);
AudioSource& CreateAudioComponent(UnitBase& unit);

/// The elements stay hidden until they are played. Those without a picture are logged and left out.
CompositionElements InstantiateComposition(const CompositionData& data, Object& parent, int sortingOrder,
                                           bool isNeedFlip);
/// The content has its picture or its clip.
bool IsExist(const ElementData& element);
bool IsCompositionElementNeedDustParticles(std::string_view compositionName, std::string_view elementName);
/// It is the figure of a worker who walks there first.
bool IsHasMapping(const CompositionElement& element);

}  // namespace ComponentsCreator
