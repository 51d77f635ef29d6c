#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/current.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"

class TemplatePlan;

/// Makes trees of objects from files that people edit:
///
///     { "name": "QuestCard", "use": "kit/card", "size": [520, 140],
///       "QuestCard": { "title": "#title" },                          // a component and its fields
///       "#icon": { "Image": { "sprite": "bread" } },                 // changes a part of what "use" brought
///       "children": [
///         { "name": "find", "use": "kit/button_green", "on": { "click": "QuestCard.OnFindPressed" } } ] }
///
/// - "use" starts from another template, which is changed by what stands beside "use": children of the same name are
///   changed, others are added, and "#name" changes a part anywhere below.
/// - "name", "tag", "layer", "active", "position", "rotation", "scale" are the object's own; other members that begin
///   with a small letter are fields of its `RectTransform` and make it part of the interface.
/// - "#name" in a field means the nearest object of that name: below, then below each parent in turn.
/// - "on" binds an event of a component here to a method of a component here, above, or anywhere in the template, with
///   at most one argument: { "click": ["ShopTabs.Open", 3] }.
///
/// Any mistake in a template is logged with file, object and name, and left out.
class Templates : public Current<Templates> {
public:
    /// Gives the text of a template's file by its name ("kit/card"), or no value.
    using Source = std::function<std::optional<std::string>(std::string_view name)>;
    explicit Templates(Source source);
    ~Templates();

    bool Has(const std::string& name) { return Plan(name); }
    bool HasComponent(const std::string& name, std::string_view component);
    /// Makes a template's objects; null, logged, when it is missing. Components are created once the tree is complete.
    Object* Create(const std::string& name, Object* parent = nullptr);
    /// Makes a template's objects and answers their first component of class T, which must be there.
    template <class T>
    T* Create(const std::string& name, Object* parent = nullptr) {
        Object* object = Create(name, parent);
        T* component = object ? object->GetBelow<T>(true) : nullptr;
        if (object && !component) Log::Error("template {}: has no {}", name, component_detail::NameOfClass<T>());
        return component;
    }
    /// Forgets all templates, so that changed files are read again; existing objects stay as they are.
    void Reload();

private:
    const TemplatePlan* Plan(const std::string& name);
    const Json* Expanded(const std::string& name);

    Source _source;
    std::map<std::string, std::unique_ptr<Json>, std::less<>> _expanded;
    std::map<std::string, std::unique_ptr<TemplatePlan>, std::less<>> _plans;
};
