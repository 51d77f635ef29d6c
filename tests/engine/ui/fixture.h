#pragma once
#include <map>

#include "../scene/fixture.h"
#include "engine/assets/files.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvases.h"
#include "engine/ui/pointers.h"
#include "engine/ui/ui.h"

/// A screen canvas of 1920 x 1080 units on a screen of 1920 x 1080 pixels, with fingers, but without a drawing device.
class InterfaceTest : public SceneTest {
protected:
    InterfaceTest() {
        RegisterInterfaceComponents(types);
        screen = &scene->Create("screen");
        canvas = &screen->Add<Canvas>();
    }
    ~InterfaceTest() override { scene.reset(); }

    /// An object of the canvas from a template's text.
    Object& Make(const std::string& text, Object* parent = nullptr) {
        templates.Reload();
        file = text;
        return *templates.Create("test", parent ? parent : screen);
    }
    RectTransform& Area(const Object& object) { return *object.Get<RectTransform>(); }
    RectTransform& Area(std::string_view path) { return Area(*screen->Find(path)); }

    void Step(double seconds = 1.0 / 60) {
        clock.Advance(seconds);
        input.Step();
        pointers.Step();
        scene->Update();
        routines.Step();
        scene->LateUpdate();
        routines.EndOfFrame();
        scene->Sweep();
        canvases.Arrange();
    }
    void PressAt(Vec2 at) { input.Press(0, at), Step(); }
    void MoveTo(Vec2 to) { input.Move(0, to), Step(); }
    /// Until it is seen: a finger that has moved does so first.
    void ReleaseAt(Vec2 at) {
        input.Release(0, at), Step();
        if (!input.Touches().empty() && input.Touches()[0].Phase == TouchPhase::Moved) Step();
    }
    void TapAt(Vec2 at) { PressAt(at), ReleaseAt(at); }

    std::string file;
    Canvases canvases{{1920, 1080}};
    Input input;
    Pointers pointers;
    Templates templates{[this](std::string_view name) {
        return name == "test" ? std::optional(file) : Files::Get().Read("templates/" + std::string(name) + ".json");
    }};
    Object* screen;
    Canvas* canvas;
};
