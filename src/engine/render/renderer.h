#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/current.h"
#include "engine/render/camera.h"
#include "engine/render/components/renderable.h"
#include "engine/render/draw_list.h"
#include "engine/render/gl/page_array.h"
#include "engine/render/gl/render_target.h"

class SceneCover;

/// Draws the scene with OpenGL ES 3, on a window's surface or off-screen.
class Renderer : public Current<Renderer> {
public:
    /// Makes a renderer for a screen. A drawing context of the device must be current.
    explicit Renderer(Int2 screenSize);
    /// Makes a renderer for a game that plays off-screen, as in tests. Until a picture is wanted, it reads no pages,
    /// postpones what is drawn into targets, and does not make the context by `openDevice`: most tests never pay for
    /// these.
    Renderer(Int2 screenSize, std::function<void()> openDevice);
    ~Renderer();

    bool IsOnDemand() const { return _openDevice != nullptr; }
    /// Opens the drawing device unless it is open; comes before any call to OpenGL.
    void OpenDevice();

    Int2 ScreenSize() const { return _screenSize; }
    void Resize(Int2 size);
    /// Draws frames with this part of the screen's pixels in each direction, and enlarges them: for slow devices.
    void SetDetail(float part) { _detail = part; }
    /// False while some of the pictures that a camera sees are still to be read. Asking starts the reading.
    bool HasPicturesFor(const Camera& camera);
    /// The graphics driver's version in its own words, "OpenGL ES 3.2 ..."; off-screen the same on every machine.
    std::string_view DeviceVersion() const;

    /// Draws what all cameras see, without waiting for the device to finish.
    void Frame();
    /// Draws what a camera sees of the layers in `mask`, all with `material` if it is given.
    void DrawScene(const Camera& camera, unsigned mask, const Material* material = nullptr,
                   const Texture* target = nullptr);
    /// Collects what a camera sees into a list of shapes.
    void Collect(const Camera& camera, unsigned mask, DrawList& list);
    RenderOrder& Order() { return _order; }

    // ---- drawing by hand; without a target on the screen
    void Clear(Color color, const Texture* target = nullptr);
    /// Draws a list of shapes. `projection` turns the list's units into -1..1, upwards: see `Camera::Projection` and
    /// `PixelProjection`.
    void Draw(const DrawList& list, const Placement& projection, const Texture* target = nullptr);
    /// Fills the whole target with a picture as the material's shader changes it; `pass` is for shaders of several
    /// steps.
    void Apply(const Material& material, const Texture& source, const Texture* target, int pass = 0);
    void Copy(const Texture& source, const Texture* target);
    /// The projection for lists of shapes whose units are pixels from the lower left corner.
    static Placement PixelProjection(Int2 size) {
        return {{2.0f / float(size.x), 0}, {0, 2.0f / float(size.y)}, {-1, -1}};
    }

    /// Reads back what was drawn last, as the player sees it; waits for the device.
    std::vector<std::uint8_t> ReadPixels(const Texture* target = nullptr);  // rows from the top, 4 bytes each
    bool SaveScreenshot(const std::filesystem::path& file);

    struct Counts {
        int drawCalls = 0, vertices = 0;
    };
    /// How much was drawn since the last frame began, effects included.
    const Counts& LastFrame() const { return _counts; }

private:
    friend class Camera;
    friend class SceneCover;
    struct Device;
    bool IsCovered(const Camera& camera) const;
    void Fill(const Material* material, const Texture& source, const Texture* target, int pass);
    void BindTarget(const Texture* target, bool needsMarks);
    bool Postpones(const Texture* target) const;
    void CatchUp();

    std::function<void()> _openDevice;
    bool _isDrawing = false;  // true while a frame or a postponed step is drawn
    PageArray _pages;
    std::unique_ptr<Device> _device;
    RenderTargets _targets;
    DrawList _scene, _scratch;  // kept to reuse their memory: what a camera sees, and single pictures
    std::vector<ImagePass*> _passes;
    Int2 _screenSize;
    float _detail = 1;
    std::vector<const SceneCover*> _covers;
    Counts _counts;
    int _pass = -1;  // the step of an effect that is drawn, replacing all that was there; else -1
    RenderOrder _order;
    std::vector<Camera*> _cameras;
};
