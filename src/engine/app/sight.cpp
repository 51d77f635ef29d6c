#include "engine/app/sight.h"

#include <fmt/format.h>

#include <charconv>
#include <optional>
#include <ostream>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvases.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"

namespace {

using Siblings = std::vector<std::unique_ptr<Object>>;

/// Collects the active objects that have a name, those higher up in the scene's tree first.
void CollectNamed(const Siblings& objects, std::string_view name, std::vector<Object*>& found) {
    for (const auto& object : objects)
        if (object->IsActive() && object->Name == name) found.push_back(object.get());
    for (const auto& object : objects)
        if (object->IsActive()) CollectNamed(object->Children(), name, found);
}

Object* FindAmong(const Siblings& objects, std::string_view path) {
    const std::size_t slash = path.find('/');
    std::string_view name = path.substr(0, slash);
    std::optional<std::size_t> index;
    if (const std::size_t bracket = name.rfind('['); bracket != name.npos && name.ends_with(']')) {
        std::from_chars(name.data() + bracket + 1, name.data() + name.size(), index.emplace(name.npos));
        name = name.substr(0, bracket);
    }
    std::vector<Object*> named;
    CollectNamed(objects, name, named);
    for (std::size_t i = 0; i < named.size(); ++i) {
        if (index && i != *index) continue;
        if (Object* found = slash == path.npos ? named[i] : FindAmong(named[i]->Children(), path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

std::string FullPathOf(const Object& object) {
    return object.Parent() ? FullPathOf(*object.Parent()) + "/" + object.Name : object.Name;
}

bool IsWithin(const Object* object, const Object& above) {
    while (object && object != &above) object = object->Parent();
    return object != nullptr;
}

/// The object that takes the taps on an object: the object itself, or the button around it. Null when there is none.
const Object* TakerOfTaps(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (const auto* handler = dynamic_cast<const PointerHandler*>(component.get()))
                if (handler->PointerKinds() & (KindBit(PointerKind::Click) | KindBit(PointerKind::Press))) return at;
    return nullptr;
}

void CollectReachable(Object& object, std::vector<Object*>& found) {
    if (!object.IsActive()) return;
    if (object.Get<RectTransform>() && TakerOfTaps(object) == &object && Sight::ObstacleOf(object).empty())
        found.push_back(&object);
    for (const auto& child : object.Children()) CollectReachable(*child, found);
}

/// The camera that shows an object: the one in its own tree, such as the travel map's, or else the scene's first.
const Camera* CameraFor(const Object& object) {
    const Object* root = &object;
    while (root->Parent()) root = root->Parent();
    const Camera* own = root->GetBelow<Camera>();
    return own ? own : Scene::Get().FindComponent<Camera>();
}

bool Overflows(const Label& label) {
    const Vec2 box = label.Area().Size();
    // A text that is being typed scrolls inside its input field, and so never overflows it.
    if (label.Text().empty() || label.GetObject().GetAbove<InputField>()) return false;
    const TextLayout& shown = label.Layout();
    constexpr float Slack = 2;
    if (box.x > 0 && shown.Size().x > box.x + Slack) return true;
    // Allows a single line of text to be higher than its box, because letters do not fill a line's whole height.
    const float spareHeight = shown.FontSize() / 2;
    if (box.y > 0 && shown.LineCount() > 1 && shown.Size().y > box.y + spareHeight) return true;
    // Lets players' texts, which have "isRich" off, end in dots when they are too long. The game's own texts must fit.
    if (label.Style().MaxLines > 0 && !label.Style().IsRich) return false;
    TextStyle uncut = label.Style();
    uncut.MaxLines = 0;
    uncut.Size = shown.FontSize();
    uncut.SmallestSize = 0;
    return Fonts::Get().Layout(label.Text(), uncut, {box.x, 0})->LineCount() > shown.LineCount();
}

}  // namespace

Object* Sight::Find(std::string_view path) {
    return FindAmong(Scene::Get().Roots(), path);
}

std::string Sight::TextOf(const Object& object) {
    std::string text;
    for (const Label* label : object.AllBelow<Label>())
        if (!label->Text().empty()) text += (text.empty() ? "" : " ") + label->Text();
    return text;
}

void Sight::PrintTree(std::ostream& out, const Object& object, int depth) {
    if (!object.IsActive()) return;
    out << std::string(std::size_t(depth) * 2, ' ') << object.Name;
    if (const Label* label = object.Get<Label>()) out << ": " << label->Text();
    out << '\n';
    for (const auto& child : object.Children()) PrintTree(out, *child, depth + 1);
}

Vec2 Sight::PlaceOf(Object& object) {
    if (const RectTransform* rect = object.Get<RectTransform>()) {
        const Canvas* canvas = object.GetAbove<Canvas>();
        if (!canvas) throw std::runtime_error(object.Name + " lies on no canvas");
        return canvas->ToScreen(rect->WorldBounds().Center());
    }
    const Camera* camera = CameraFor(object);
    if (!camera) throw std::runtime_error("no camera sees " + object.Name);
    const Renderable* seen = object.GetBelow<Renderable>();
    return camera->WorldToScreen(seen ? seen->Bounds().Center() : object.WorldPosition());
}

std::string Sight::ObstacleOf(Object& object) {
    const Vec2 place = PlaceOf(object), screen(Renderer::Get().ScreenSize());
    if (place.x < 0 || place.y < 0 || place.x > screen.x || place.y > screen.y)
        return fmt::format("lies off the screen, at {:.0f} {:.0f}", place.x, screen.y - place.y);
    const std::vector<Object*> hits = Pointers::Get().At(place);
    const Object* taker = TakerOfTaps(object);
    const auto obstacleOfTime = [&]() -> std::string {
        const double now = Clock::Get().RealTime();
        const auto& isMistaken = Pointers::Get().IsMistaken;
        const bool isTooSoon = isMistaken && isMistaken({.Finger = -1, .Position = place, .StartTime = now});
        return isTooSoon ? "has only just come there, and takes no taps yet" : "";
    };
    if (hits.empty()) return taker ? "takes no taps there" : obstacleOfTime();
    const Object& top = *hits.front();
    if (IsWithin(&top, taker ? *taker : object)) return taker ? obstacleOfTime() : "";
    if (!IsWithin(&object, top)) return "is covered by " + FullPathOf(top);
    return taker ? "is scrolled away or takes no taps: the finger meets " + FullPathOf(top) : "";
}

std::vector<Object*> Sight::Reachable() {
    Canvases::Get().Arrange();
    std::vector<Object*> found;
    for (const auto& root : Scene::Get().Roots())
        if (root->GetBelow<Canvas>()) CollectReachable(*root, found);
    return found;
}

std::vector<std::string> Sight::OverflowingTexts() {
    Canvases::Get().Arrange();  // a text that was set late in the frame has not got its room yet
    std::vector<std::string> complaints;
    for (const auto& root : Scene::Get().Roots())
        for (const Label* label : root->AllBelow<Label>())
            if (label->IsWorking() && Overflows(*label))
                complaints.push_back(fmt::format("the text \"{}\" overflows {}: give it room or a \"smallestSize\"",
                                                 label->Text(), FullPathOf(label->GetObject())));
    return complaints;
}
