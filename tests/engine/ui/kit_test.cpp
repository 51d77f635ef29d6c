/*
 * Makes the templates of the kit and two sample screens with an off-screen drawing device, and
 * checks that they log nothing, have readable labels and controls large enough for a finger, and
 * answer taps and typing. The tests build on the base fixture: a template is made, Step runs a
 * frame that lays it out, and taps are then sent in screen pixels, mostly computed from the
 * laid-out rectangles. Where many parts are tried in turn, each is destroyed and swept by another
 * Step before the next is made.
 */
#include <algorithm>
#include <optional>

#include "engine/app/drawing_surface.h"
#include "engine/render/register.h"
#include "engine/render/renderer.h"
#include "engine/render/text.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/tab_bar.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/label.h"
#include "fixture.h"

namespace {

/// With a drawing device and the content that the build has made.
class KitTest : public InterfaceTest {
protected:
    KitTest() {
        RegisterRenderComponents(types);
        for (const char* atlas : {"interface", "icons_(IC)"}) atlases.Load(atlas);
    }
    // The scene must go while the atlases, fonts and device below still exist: by the time the
    // base destructor resets it, these members are already destroyed.
    ~KitTest() override { scene.reset(); }

    struct Content : Files {
        Content() {
            AddFolder("build/content");
            AddFolder("tests/sample");
        }
    } files;
    // Declared before the renderer, materials, atlases and fonts, so it is made before them and
    // destroyed after them.
    DrawingSurface window{DrawingSurface::Kind::OffScreen, "test", {1280, 720}};
    Renderer renderer{{1280, 720}};
    Materials materials;
    Atlases atlases;
    Fonts fonts;
};

TEST_F(KitTest, EveryPartIsMadeAndDrawnWithoutComplaint) {
    DrawList list;
    std::vector<std::string> names = files.List("templates/kit");
    // An empty list would let the loop pass with only the two samples checked.
    EXPECT_GT(names.size(), 40u);
    names.insert(names.end(), {"templates/samples/main_screen.json", "templates/samples/window.json"});
    for (const std::string& name : names) {
        const std::string part = name.substr(10, name.size() - 15);  // without "templates/" and ".json"
        Object* object = templates.Create(part, part == "kit/screen" ? nullptr : screen);
        Step();
        canvas->Draw(list);
        EXPECT_TRUE(object && logged.empty()) << part << ": " << (logged.empty() ? "" : logged.front());
        logged.clear();
        if (object) object->Destroy();
        Step();
    }
}

TEST_F(KitTest, EveryPartCanBeReadAndHit) {
    for (const std::string& name : files.List("templates/kit")) {
        const std::string part = name.substr(10, name.size() - 15);
        if (part == "kit/screen") continue;
        Object& object = *templates.Create(part, screen);
        Step();
        for (const Label* label : object.AllBelow<Label>()) {
            const TextStyle& style = label->Style();
            // A style that may shrink is judged by its lower bound: size 40 with a smallest size
            // of 24 counts as 24 and fails. With a smallest size of 0, Size alone counts.
            EXPECT_GE(style.SmallestSize > 0 ? std::min(style.Size, style.SmallestSize) : style.Size, 28) << part;
        }
        for (const Image* image : object.AllBelow<Image>()) {
            Object& target = image->GetObject();
            const auto isControl = [](const auto& component) { return dynamic_cast<PointerHandler*>(&*component); };
            if (std::ranges::none_of(target.Components(), isControl)) continue;
            // Both points lie 54 units from the centre on each axis, so a control must answer
            // there even where its picture is smaller. The count must be 1: neither missed nor
            // listed twice.
            for (const Vec2 corner : {Vec2(-54), Vec2(54)}) {
                const auto hits = pointers.At(canvas->ToScreen(Area(target).WorldBounds().Center() + corner));
                EXPECT_EQ(std::ranges::count(hits, &target), 1) << part << ": " << target.Name;
            }
        }
        object.Destroy();
        Step();
    }
}

TEST_F(KitTest, TheSampleWindowAnswers) {
    Object& window = *templates.Create("samples/window", screen);
    Step();
    const auto sprite = [&](const char* name) { return window.Find(name)->Get<Image>()->Sprite()->Name; };
    EXPECT_EQ(sprite("bakeTab"), "tab_on");
    EXPECT_TRUE(window.Find("bake")->IsActive());
    TapAt({1485, 900});
    EXPECT_EQ(sprite("bakeTab") + " " + sprite("moreTab"), "tab_off tab_on");
    EXPECT_FALSE(window.Find("bake")->IsActive());
    EXPECT_EQ(Area(*window.Find("moreTab")).Size().y, 90);

    Object& music = *window.Find("music");
    TapAt(canvas->ToScreen(Area(music).WorldBounds().Center()));
    EXPECT_FALSE(music.Get<Toggle>()->IsOn());

    Object& mayor = *window.Find("mayor");
    TapAt(canvas->ToScreen(Area(mayor).WorldBounds().Center()));
    EXPECT_EQ(sprite("mayor"), "input_focus");
    input.Type("A very long name of a town");
    Step();
    EXPECT_EQ(mayor.Find("label")->Get<Label>()->Text(), "A very long name of a to");
    const Rect caret = Area(*mayor.Find("caret")).WorldBounds(), room = Area(*mayor.Find("window")).WorldBounds();
    EXPECT_TRUE(room.Overlaps(caret)) << "the caret stays in view";
    mayor.Get<InputField>()->SetText("A very");
    EXPECT_EQ(Area(*mayor.Find("label")).OffsetMin().x, 0) << "what is left of the text slides back into view";

    Button& button = *window.Find("buttons")->GetBelow<Button>();
    // No Step follows, so the sprite and the label must change within the call itself.
    button.SetInteractable(false);
    EXPECT_EQ(button.Get<Image>()->Sprite()->Name, "button_grey");
    EXPECT_TRUE(button.GetObject().Find("label")->Get<Label>()->IsGray());
    button.SetInteractable(true);
    EXPECT_EQ(button.Get<Image>()->Sprite()->Name, "button_yellow");
    EXPECT_FALSE(button.GetObject().Find("label")->Get<Label>()->IsGray());
}

TEST_F(KitTest, ATextThatNobodyHasTypedIsReplacedByTheFirstLetter) {
    Object& object = *templates.Create("kit/input", screen);
    InputField& field = *object.Get<InputField>();
    const auto tap = [&] { TapAt(canvas->ToScreen(Area(object).WorldBounds().Center())); };
    const auto type = [&] {
        input.Type("B");
        Step();
        return field.Text();
    };
    // One tap marks the whole text, so a letter, or Backspace or Delete before it, leaves only
    // "B". End and Left drop the mark and put the caret behind or before "Anna"; a second tap also
    // drops it, with the caret at the end.
    const struct {
        int taps;
        std::optional<Key> key;
        std::string text;
    } cases[] = {{1, {}, "B"},           {1, Key::Backspace, "B"}, {1, Key::Delete, "B"},
                 {1, Key::End, "AnnaB"}, {1, Key::Left, "BAnna"},  {2, {}, "AnnaB"}};
    for (const auto& [taps, key, text] : cases) {
        field.SetText("Anna");
        for (int i = 0; i < taps; ++i) tap();
        EXPECT_EQ(object.Find("markedText")->IsActive(), taps == 1);
        if (key) {
            input.SetKey(*key, true);
            Step();
            input.SetKey(*key, false);
        }
        EXPECT_EQ(type(), text);
        EXPECT_FALSE(object.Find("markedText")->IsActive());
        // Ends the typing, so that the next case begins with a first tap.
        TapAt({5, 5});
    }
    // The text is now "AnnaB" and its last letter was typed, so a single tap marks nothing and the
    // letter is appended.
    tap();
    EXPECT_EQ(type(), "AnnaBB") << "what was typed is gone on with";
}

}  // namespace
