/*
 * Turns JSON templates into trees of objects. `Templates::Create` asks for a plan, which is built
 * once from the expanded JSON and kept until `Reload`. Expanding brings in the parts named by
 * "use" and applies changes written under "#name" keys. The plan is a flat list of nodes with
 * parents before children, and creating from it goes in passes: objects and components, then
 * fields and event bindings, then `OnCreate`, then `Refresh`. Unknown names and unreadable values
 * are mostly logged with their place in the template and left out, so the rest is still made.
 */
#include "engine/scene/template.h"

#include <cctype>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/scene/scene.h"

namespace {

bool IsComponentKey(std::string_view key) {
    // The cast matters because `std::isupper` is undefined for negative values, which a plain
    // `char` may have.
    return !key.empty() && std::isupper(static_cast<unsigned char>(key.front()));
}
bool IsPatchKey(std::string_view key) {
    return !key.empty() && key.front() == '#';
}

/// Calls a component's method when an event is raised that a template has bound to it. Searches for the component only
/// then, since it may stand outside the template.
struct BoundCall {
    // When the component that raises the event is gone, the call does nothing.
    Ref<Component> source;
    Ref<Object> root;
    const ComponentType* type;
    const Method* method;
    std::shared_ptr<const Json> argument;  // shared by all copies that the event's handler makes

    void operator()() const {
        if (!source) return;
        Component* target = Find();
        if (!target)
            return Log::Error("'{}': there is no {} to call {} on", source->GetObject().Name, type->name, method->name);
        method->Call(type->record(*target), argument.get());
    }
    // Looks at the source's own object first, then at each one above it, so the nearest component
    // wins. Only then does it search the whole created tree from its root, which may be gone by
    // now.
    Component* Find() const {
        for (const Object* object = &source->GetObject(); object; object = object->Parent())
            if (Component* found = On(*object)) return found;
        return root ? Below(*root) : nullptr;
    }
    Component* On(const Object& object) const {
        // Compares the type descriptions by address, so a component with another description does
        // not match.
        for (const auto& component : object.Components())
            if (&component->Type() == type) return component.get();
        return nullptr;
    }
    Component* Below(const Object& object) const {
        if (Component* found = On(object)) return found;
        for (const auto& child : object.Children())
            if (Component* found = Below(*child)) return found;
        return nullptr;
    }
};

}  // namespace

/// A template made ready: names looked up, fields found, so that making objects is hardly more than setting values.
class TemplatePlan {
public:
    TemplatePlan(std::string name, const Json& tree) : _name(std::move(name)) { Add(tree, -1, false); }

    Object& Create(Object* parent) const {
        // Runs parallel to `_nodes`. With the nodes window (parent -1), row (0) and label (1), the
        // label is created under `objects[1]`, which exists already because parents come first.
        std::vector<Object*> objects;
        objects.reserve(_nodes.size());
        std::vector<Component*> components;
        for (const Node& node : _nodes) {
            Object& object =
                Scene::Get().Create(node.name, node.parent < 0 ? parent : objects[std::size_t(node.parent)]);
            objects.push_back(&object);
            SetUp(object, node, components);
        }
        // Needs the whole tree, since a field may name an object that comes later. It runs before
        // any `OnCreate`, so that those calls find the fields set.
        SetFields(objects);
        for (Component* component : components) {
            component->_isCreated = true;
            component->OnCreate();
        }
        // A pass of its own, so no component is refreshed before all of them have had `OnCreate`.
        for (Component* component : components) component->Refresh();
        return *objects.front();
    }

    bool Has(std::string_view component) const {
        for (const Node& node : _nodes)
            for (const Part& part : node.parts)
                if (part.type->name == component) return true;
        return false;
    }

private:
    // Keeps the JSON value unconverted, because "#name" must lead to a different object in each
    // tree that is made.
    struct Value {
        const Field* field;
        Json json;
    };
    struct Part {
        const ComponentType* type;
        std::vector<Value> values;
    };
    // `part` is the index, in the same node, of the component that raises the event; `type` and
    // `method` say what is called.
    struct Binding {
        std::size_t part;
        const EventField* event;
        const ComponentType* type;
        const Method* method;
        std::shared_ptr<const Json> argument;
    };
    struct Node {
        std::string name, tag;
        // `end` is exclusive. With the nodes window 0, row 1, label 2 and footer 3, where the
        // label is in the row, the row's `end` is 3 and the window's is 4.
        int parent, end = 0;  // the nodes from here to `end` are this one and all below it
        std::optional<int> layer;
        bool active = true;
        Vec2 position{0, 0}, scale{1, 1};
        float rotation = 0;
        std::vector<Part> parts;
        std::vector<Binding> bindings;
    };

    /// Finds the object that "#name" stands for, seen from one node of a tree that is being made.
    struct Names : ReadContext {
        // Searches the node's own subtree, then its parent's and so on up to the root, so the
        // nearest match wins. In a window 0 with row 1, label 2 and footer 3, a search for the
        // footer from the label looks at 2, then at 1 to 2, then at 0 to 3. A name outside the
        // template gives null.
        Object* Resolve(std::string_view name) const override {
            for (int scope = node; scope >= 0; scope = plan->_nodes[std::size_t(scope)].parent)
                for (int i = scope; i < plan->_nodes[std::size_t(scope)].end; ++i)
                    if (plan->_nodes[std::size_t(i)].name == name) return (*objects)[std::size_t(i)];
            return nullptr;
        }
        const TemplatePlan* plan = nullptr;
        const std::vector<Object*>* objects = nullptr;
        int node = 0;
    };

    void SetUp(Object& object, const Node& node, std::vector<Component*>& components) const {
        object.Tag = node.tag;
        // Without a layer in the template the object keeps the one that `Scene::Create` took from
        // its parent.
        if (node.layer) object.Layer = *node.layer;
        // Comes before the node's children are created, as `Scene::Create` copies the parent's
        // active state to them.
        if (!node.active) object.SetActive(false);
        object.SetPosition(node.position);
        object.SetRotation(node.rotation);
        object.SetScale(node.scale);
        for (const Part& part : node.parts) components.push_back(&object.Attach(*part.type));
    }

    void SetFields(const std::vector<Object*>& objects) const {
        Names names;
        names.plan = this;
        names.objects = &objects;
        for (std::size_t i = 0; i < _nodes.size(); ++i) {
            const Node& node = _nodes[i];
            names.node = int(i);
            // The component at index `p` belongs to the part at `p`. This rests on `SetUp` having
            // attached the parts in their order to an object that had no components yet.
            const auto& components = objects[i]->Components();
            for (std::size_t p = 0; p < node.parts.size(); ++p) {
                void* record = node.parts[p].type->record(*components[p]);
                for (const Value& value : node.parts[p].values) {
                    // Caught for each value, so a `JsonError` costs only this field and the others
                    // are still set.
                    try {
                        value.field->Set(record, value.json, names);
                    } catch (const JsonError& e) {
                        Complain(node, "{}.{}: {}", node.parts[p].type->name, value.field->name, e.what());
                    }
                }
            }
            for (const Binding& binding : node.bindings) {
                Component& source = *components[binding.part];
                // Passes the root of the created tree along, which `BoundCall::Find` falls back
                // to.
                binding.event->At(source.Type().record(source))
                    .Subscribe(BoundCall{&source, objects.front(), binding.type, binding.method, binding.argument});
            }
        }
    }

    // ---- reading

    template <class... Args>
    void Complain(const Node& node, fmt::format_string<Args...> format, Args&&... args) const {
        // Takes the node itself rather than its index, because while a node is being read its
        // entry in `_nodes` is still blank. The nodes above it are stored by then, which gives
        // paths such as "window/row/label".
        std::string path = node.name;
        for (int above = node.parent; above >= 0; above = _nodes[std::size_t(above)].parent)
            path = _nodes[std::size_t(above)].name + "/" + path;
        Log::Error("template {}: {}: {}", _name, path, fmt::format(format, std::forward<Args>(args)...));
    }

    void Add(const Json& tree, int parent, bool isInterface) {
        const std::size_t index = _nodes.size();
        // Claims the index before any child is added, so that parents stand before their children.
        _nodes.push_back({});
        Node node;
        node.parent = parent;
        // A root without a name gets the last piece of the template's name: "windows/harbour"
        // gives "harbour", and a name without a slash is taken whole. Nodes below it default to an
        // empty name.
        node.name = tree.value("name", parent < 0 ? _name.substr(_name.rfind('/') + 1) : "");
        const ComponentType* rect = ComponentTypes::Get().Find("RectTransform");
        // One key that is a field of `RectTransform` and not an own key is enough to make this
        // node an interface one, and everything below it inherits that.
        isInterface |= std::any_of(tree.items().begin(), tree.items().end(), [&](const auto& member) {
            return rect && rect->table().Find(member.key()) && !IsOwnKey(member.key());
        });
        // Gives the fields written at the object itself a part to go to, even if the template
        // never mentions the component.
        if (rect && isInterface && !tree.contains("RectTransform")) node.parts.push_back({rect, {}});

        for (const auto& [key, value] : tree.items()) {
            try {
                // Own keys come first, so a `RectTransform` field that shares such a name can be
                // set only under "RectTransform".
                if (IsOwnKey(key))
                    ReadOwn(node, key, value);
                else if (IsComponentKey(key))
                    AddPart(node, key, value);
                else if (const Field* field = rect ? rect->table().Find(key) : nullptr)
                    node.parts.front().values.push_back({field, value});
                else
                    Complain(node, "does not know '{}'", key);
            } catch (const std::exception& e) {
                Complain(node, "'{}': {}", key, e.what());
            }
        }
        // Waits until all parts are read: the search for the event needs them, and a
        // `RectTransform` put in front later would shift the indexes that the bindings keep.
        if (const auto on = tree.find("on"); on != tree.end()) AddBindings(node, *on);
        // Must be stored before the children are read, since `Complain` takes the names above them
        // from `_nodes`.
        _nodes[index] = std::move(node);
        if (const auto children = tree.find("children"); children != tree.end())
            for (const Json& child : *children) Add(child, int(index), isInterface);
        // Looks the node up again, because adding the children may have moved the vector's
        // storage.
        _nodes[index].end = int(_nodes.size());
    }

    static bool IsOwnKey(std::string_view key) {
        for (const char* own : {"name", "tag", "layer", "active", "position", "rotation", "scale", "children", "on"})
            if (key == own) return true;
        return false;
    }
    // "name", "children" and "on" match nothing here, as `Add` reads them itself. A value of the
    // wrong type throws, and `Add` logs it and goes on with the next key.
    void ReadOwn(Node& node, const std::string& key, const Json& value) {
        if (key == "tag") node.tag = value.get<std::string>();
        if (key == "active") node.active = value.get<bool>();
        if (key == "rotation") node.rotation = value.get<float>();
        if (key == "position") FromJson(value, node.position);
        if (key == "scale") {
            if (value.is_number())
                node.scale = Vec2(value.get<float>());
            else
                FromJson(value, node.scale);
        }
        if (key == "layer") {
            const int layer = Layers::ByName(value.get<std::string>());
            // The test is for negative numbers because 0 is a real layer. An unknown name leaves
            // `layer` empty, so the object keeps its parent's.
            if (layer < 0) return Complain(node, "there is no layer '{}'", value.get<std::string>());
            node.layer = layer;
        }
    }
    void AddPart(Node& node, const std::string& name, const Json& values) {
        const ComponentType* type = ComponentTypes::Get().Find(name);
        // An unknown component loses all its values, while an unknown field below loses only
        // itself.
        if (!type) return Complain(node, "there is no component '{}'", name);
        Part part{type, {}};
        for (const auto& [key, value] : values.items()) {
            if (const Field* field = type->table().Find(key))
                part.values.push_back({field, value});
            else
                Complain(node, "{} has no field '{}'", name, key);
        }
        // Puts the `RectTransform` first, because fields that templates write at the object itself are added to the
        // first component.
        node.parts.insert(name == "RectTransform" ? node.parts.begin() : node.parts.end(), std::move(part));
    }
    void AddBindings(Node& node, const Json& on) {
        for (const auto& [event, call] : on.items()) {
            // A call is either a text such as "Window.Close" or an array of that text and an
            // argument. Anything else, an empty array too, leaves `text` empty and is reported
            // below.
            const Json& target = call.is_array() && !call.empty() ? call[0] : call;
            const std::string text = target.is_string() ? target.get<std::string>() : "";
            const auto dot = text.find('.');
            const ComponentType* type = ComponentTypes::Get().Find(std::string_view(text).substr(0, dot));
            // For "Window.Close" the dot is at 6, which gives the type "Window" and the method
            // "Close". A text without a dot is refused here even if it names a component.
            if (!type || dot == text.npos) {
                Complain(node, "on {}: there is no component for '{}'", event, text);
                continue;
            }
            const Method* method = type->table().FindMethod(std::string_view(text).substr(dot + 1));
            if (!method) {
                Complain(node, "on {}: there is no method '{}'", event, text);
                continue;
            }
            Binding binding{0, nullptr, type, method, nullptr};
            if (call.is_array() && call.size() > 1) binding.argument = std::make_shared<const Json>(call[1]);
            // The first part that has the event wins. The loop still counts on after a match, so
            // an event found in part 1 leaves `part` at 2, and the decrement below sets it right.
            // If nothing matched, the index is not used.
            for (; binding.part < node.parts.size() && !binding.event; ++binding.part)
                binding.event = node.parts[binding.part].type->table().FindEvent(event);
            --binding.part;
            if (binding.event)
                node.bindings.push_back(std::move(binding));
            else
                Complain(node, "nothing here has an event '{}'", event);
        }
    }

    std::string _name;
    std::vector<Node> _nodes;
};

// ---- putting files together

namespace {

// Looks at all direct children before it goes deeper, and never at `tree` itself. The pointer
// leads into `tree` and holds only until the array around it changes.
Json* FindNamed(Json& tree, std::string_view name) {
    const auto children = tree.find("children");
    if (children == tree.end()) return nullptr;
    for (Json& child : *children)
        if (child.value("name", "") == name) return &child;
    for (Json& child : *children)
        if (Json* found = FindNamed(child, name)) return found;
    return nullptr;
}

/// Merges the JSON tree `over` into `base`: values are replaced, objects merged, and children of the same name taken as
/// one child.
void Merge(Json& base, Json over) {
    for (const auto& [key, value] : over.items()) {
        const auto own = base.find(key);
        if (key == "children" && own != base.end()) {
            // Merging the children b and c into a and b gives a, the merged b, and c. A named
            // child that has its own "use" replaces its namesake whole, and one without a name is
            // always appended.
            for (Json& child : value) {
                const std::string name = child.value("name", "");
                const auto same = std::find_if(own->begin(), own->end(), [&](const Json& one) {
                    return !name.empty() && one.value("name", "") == name;
                });
                if (same == own->end())
                    own->push_back(std::move(child));
                else if (child.contains("use"))
                    *same = std::move(child);
                else
                    Merge(*same, std::move(child));
            }
        } else if (own != base.end() && own->is_object() && value.is_object()) {
            Merge(*own, std::move(value));
        } else {
            // Arrays other than "children" also end here and replace the old value whole.
            base[key] = std::move(value);
        }
    }
}

}  // namespace

Templates::Templates(Source source) : _source(std::move(source)) {}
Templates::~Templates() = default;

// Pointers from `Expanded` and `Plan` end here. Objects already made are not affected, since their
// bindings share ownership of the argument and keep no pointer into the plan.
void Templates::Reload() {
    _expanded.clear();
    _plans.clear();
}

const Json* Templates::Expanded(const std::string& name) {
    // Also finds the null of a template that failed, so its error is logged once and it is not
    // tried again before `Reload`.
    if (const auto known = _expanded.find(name); known != _expanded.end()) return known->second.get();
    // If a uses b and b uses a, the inner call for a finds this null, so b logs that it cannot use
    // the part and is expanded without it.
    _expanded[name] = nullptr;  // also ends a circle of templates that use each other
    const auto text = _source(name);
    if (!text) {
        Log::Error("there is no template {}", name);
        return nullptr;
    }
    // Fills in the parts that a template uses, and then its own changes to them. The branches of the JSON tree are
    // moved, not copied: a window has thousands of them.
    const auto expand = [&](const auto& self, Json own) -> Json {
        if (!own.is_object()) throw JsonError("expected an object, got " + own.dump());
        Json result = Json::object(), patches = Json::object();
        if (const auto use = own.find("use"); use != own.end()) {
            const std::string part = use->get<std::string>();
            // Copies the part, because its expanded tree stays in `_expanded` for other templates.
            if (const Json* base = Expanded(part))
                result = *base;
            else
                Log::Error("template {}: {}: cannot use part '{}'", name, own.value("name", ""), part);
            // Otherwise `Merge` would carry the key into the result, where the plan does not know
            // it.
            own.erase("use");
        }
        for (const auto& [key, value] : own.items())
            if (IsPatchKey(key)) patches[key] = std::move(value);
        // Erased in a loop over `patches`, since erasing from `own` while going through it would
        // break the iteration.
        for (const auto& [key, patch] : patches.items()) own.erase(key);
        Merge(result, std::move(own));
        // Comes after the merge, so that children which the template adds to a part get their own
        // "use" expanded. Those that came with the part are expanded already and pass through
        // again.
        if (const auto children = result.find("children"); children != result.end())
            for (Json& child : *children) child = self(self, std::move(child));
        // Patches come last, because they may name something that only the expanded children have
        // brought in. The patched piece is expanded once more, as the patch may contain "use" or
        // further "#name" keys.
        for (const auto& [key, patch] : patches.items()) {
            if (Json* part = FindNamed(result, std::string_view(key).substr(1))) {
                Merge(*part, std::move(patch));
                *part = self(self, std::move(*part));
            } else {
                Log::Error("template {}: {}: there is no part '{}'", name, result.value("name", ""), key);
            }
        }
        return result;
    };
    try {
        // If this throws, the entry stays null and the template counts as failed.
        _expanded[name] = std::make_unique<Json>(expand(expand, ParseJson(*text)));
    } catch (const std::exception& e) {
        Log::Error("template {}: {}", name, e.what());
    }
    return _expanded[name].get();
}

const TemplatePlan* Templates::Plan(const std::string& name) {
    if (const auto known = _plans.find(name); known != _plans.end()) return known->second.get();
    // The entry is made before the plan, so a template that cannot be expanded is remembered as
    // null. The reference stays good because `Expanded` adds only to `_expanded`.
    auto& plan = _plans[name];
    if (const Json* tree = Expanded(name)) plan = std::make_unique<TemplatePlan>(name, *tree);
    return plan.get();
}

// Builds the plan if need be but creates no objects; a template that failed has no components.
bool Templates::HasComponent(const std::string& name, std::string_view component) {
    const TemplatePlan* plan = Plan(name);
    return plan && plan->Has(component);
}

Object* Templates::Create(const std::string& name, Object* parent) {
    const TemplatePlan* plan = Plan(name);
    return plan ? &plan->Create(parent) : nullptr;
}
