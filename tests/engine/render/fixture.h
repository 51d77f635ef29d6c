#pragma once
#include <filesystem>

#include "engine/app/drawing_surface.h"
#include "engine/assets/files.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/pictures/picture_file.h"
#include "engine/render/renderer.h"
#include "engine/scene/fixture.h"
#include "support/temporary_folder.h"

/// A scene on a small screen in memory, 64 pixels wide and high, seen by a camera for which a pixel is a unit, with the
/// lower left corner at (0, 0).
class RenderTest : public SceneTest {
protected:
    RenderTest() {
        std::filesystem::create_directories(folder / "pictures");
        files.AddFolder(folder.Path());
        camera.Size = 32;
        camera.ClearColor = {0, 0, 0};
        camera.GetObject().SetPosition({32, 32});
    }
    ~RenderTest() override { scene.reset(); }

    void Write(const std::string& name, std::string_view text) { folder.Write(name, text); }

    /// A plain square in the scene, from its lower left corner.
    SpriteRenderer& AddSquare(Vec2 at, float size, Color color, int order = 0, Object* parent = nullptr) {
        Object& object = scene->Create("square", parent);
        object.SetWorldPosition(at + size / 2);
        object.SetScale(size);
        auto& shown = object.Add<SpriteRenderer>();
        shown.SetSprite(&atlases.White());
        shown.Tint = color;
        shown.SetSorting(0, order);
        return shown;
    }

    /// Draws the scene; `At` then tells a pixel's colour like "#ff0000".
    void Show() {
        renderer.Frame();
        Read();
    }
    void Show(const DrawList& list) {
        renderer.Clear({0, 0, 0});
        renderer.Draw(list, Renderer::PixelProjection({64, 64}));
        Read();
    }
    void Read() { pixels = renderer.ReadPixels(); }
    std::string At(int x, int y) const {
        const std::uint8_t* p = &pixels[std::size_t((63 - y) * 64 + x) * 4];
        return fmt::format("#{:02x}{:02x}{:02x}", p[0], p[1], p[2]);
    }

    const TemporaryFolder folder;
    DrawingSurface window{DrawingSurface::Kind::OffScreen, "test", {64, 64}};
    Files files;
    Renderer renderer{{64, 64}};
    Materials materials;
    Atlases atlases;
    Camera& camera = scene->Create("camera").Add<Camera>();
    std::vector<std::uint8_t> pixels;
};

inline const std::string Black = "#000000", Red = "#ff0000", Green = "#00ff00", Blue = "#0000ff", White = "#ffffff";
