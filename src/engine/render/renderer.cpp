/*
 * Draws lists of shapes, image passes and whole scenes with OpenGL ES. `Frame` goes through the
 * cameras in order of depth: `DrawScene` collects visible renderables into a list and `Draw` sends
 * it to the device batch by batch, while a camera with image passes has its picture sent through
 * them by `Fill`. When the device is opened on demand, work for taken targets is postponed, and
 * `CatchUp` runs it before anything else touches the device. `_isDrawing` tells the two states
 * apart, and `_pass` is 0 or more only while `Fill` draws.
 */
#include "engine/render/renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cassert>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/core/clock.h"
#include "engine/render/components/scene_cover.h"
#include "engine/render/gl/page_array.h"
#include "engine/render/gl/shader.h"
#include "engine/render/gl/texture.h"
#include "engine/render/pictures/page_reader.h"
#include "engine/render/pictures/picture_file.h"
#include "engine/scene/scene.h"

// The device objects that all drawing shares. They are made and deleted with OpenGL calls, so its
// context has to be current at both times.
struct Renderer::Device {
    Programs programs;
    unsigned vertexArray = 0, vertices = 0, indices = 0;
    unsigned marks = 0;  // stencil pixels for all targets
    Int2 marksSize{0, 0};

    Device() {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        glGenRenderbuffers(1, &marks);
        // The vertex array has to be bound first: it remembers the index buffer and, with each
        // attribute, the vertex buffer bound at that moment.
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        const auto attribute = [](unsigned place, int count, GLenum type, bool normalized, std::size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, count, type, normalized, sizeof(Vertex),
                                  reinterpret_cast<const void*>(offset));
        };
        attribute(0, 2, GL_FLOAT, false, offsetof(Vertex, Position));
        attribute(1, 2, GL_FLOAT, false, offsetof(Vertex, Uv));
        // Normalized: bytes 0 to 255 reach the shader as 0 to 1. `Place` is treated alike, while
        // `Page` and `Kind` keep their whole values.
        attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, Color));
        attribute(3, 2, GL_UNSIGNED_SHORT, true, offsetof(Vertex, Place));
        attribute(4, 1, GL_UNSIGNED_SHORT, false, offsetof(Vertex, Page));
        attribute(5, 2, GL_UNSIGNED_BYTE, false, offsetof(Vertex, Kind));
        attribute(6, 1, GL_FLOAT, false, offsetof(Vertex, Width));
        // Stays on for good; materials that do not blend get a function that simply overwrites.
        glEnable(GL_BLEND);
    }
    ~Device() {
        glDeleteVertexArrays(1, &vertexArray);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
        glDeleteRenderbuffers(1, &marks);
    }
};

Renderer::Renderer(Int2 screenSize) : Renderer(screenSize, nullptr) {}
Renderer::Renderer(Int2 screenSize, std::function<void()> openDevice)
    : _openDevice(std::move(openDevice)), _screenSize(screenSize) {
    // Without on-demand opening, the context must already be current when the renderer is made.
    if (!IsOnDemand()) OpenDevice();
}
Renderer::~Renderer() = default;

void Renderer::OpenDevice() {
    if (_device) return;
    // Runs before `Device` is made, whose constructor already calls OpenGL.
    if (_openDevice) _openDevice();
    _device = std::make_unique<Device>();
}

bool Renderer::Postpones(const Texture* target) const {
    // While `_isDrawing` is set nothing is postponed; otherwise the steps that `CatchUp` runs
    // would only queue themselves again.
    return IsOnDemand() && !_isDrawing && _targets.IsTaken(target);
}

void Renderer::CatchUp() {
    OpenDevice();
    // Postponed steps call `Clear`, `Draw` or `Fill`, which come back here. The flag makes that
    // inner call return at once, so the steps are not started a second time.
    if (std::exchange(_isDrawing, true)) return;
    _targets.CatchUp();
    _isDrawing = false;
}

void Renderer::Resize(Int2 size) {
    _screenSize = size;
}

std::string_view Renderer::DeviceVersion() const {
    // Answers with a fixed text, because asking the driver would need an open device.
    if (IsOnDemand()) return "OpenGL ES 3.2";
    const auto* version = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    return version ? version : "";
}

// ---- drawing lists

namespace {
/// The highest bit of the stencil, for marks that materials leave. Each other bit is for one depth of masks.
constexpr unsigned MarkBit = 0x80;
// One bit for each level from the lowest up: depth 0 gives 0, depth 3 gives 7. Up to depth 7,
// which gives 0x7f, the result stays clear of `MarkBit`.
constexpr unsigned MasksUpTo(int depth) {
    return (1u << depth) - 1;
}

// Expects colours already multiplied by their alpha, so the source factor in `Normal` is 1: red
// 0.5 with alpha 0.5 over full blue gives half red, half blue. `Additive`, `Multiply` and `Screen`
// leave the target's alpha as it was.
void SetBlend(Material::Blend blend) {
    switch (blend) {
        case Material::Blend::Normal:
            return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        case Material::Blend::Additive:
            return glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        case Material::Blend::Multiply:
            return glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
        case Material::Blend::Screen:
            // Source times (1 - target) plus target: 0.5 on 0.5 gives 0.75, and the result does
            // not go beyond 1.
            return glBlendFuncSeparate(GL_ONE_MINUS_DST_COLOR, GL_ONE, GL_ZERO, GL_ONE);
        case Material::Blend::None:
            return glBlendFunc(GL_ONE, GL_ZERO);
    }
}

/// Lets the following shapes be seen only inside the masks up to `depth`, and treats marks in the stencil as the
/// material wants it.
void SetMarks(int depth, Material::Marks marks) {
    const unsigned masks = MasksUpTo(depth);
    // Outside masks and without marks the test is turned off, so no stencil buffer is needed.
    if (masks == 0 && marks == Material::Marks::Ignore) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    // At depth 2 `masks` is 3. `Avoid` compares the bits 0x83 with 3, so a pixel passes inside
    // both masks when its mark is clear. `Leave` compares only the bits 3, but its reference 0x83
    // carries the mark to write.
    const bool keepsOff = marks == Material::Marks::Avoid;
    const bool writes = marks == Material::Marks::Leave || marks == Material::Marks::Clear;
    // Joins the stencil bits to test for and the bit to write in one number, because OpenGL takes only one for both.
    glStencilFunc(GL_EQUAL, int(masks | (marks == Material::Marks::Leave ? MarkBit : 0)),
                  masks | (keepsOff ? MarkBit : 0));
    // Limits writing to the mark, so that `GL_REPLACE` cannot damage the bits of the masks.
    // `Clear` replaces with a reference whose mark bit is 0.
    glStencilMask(writes ? MarkBit : 0);
    glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
}

/// Lets the following shapes write the mask at level `depth`, but only inside all masks around it.
void SetMaskWriting(int depth, bool isNew) {
    // `depth` counts from 1 here; 0 would shift by a negative number.
    const unsigned own = 1u << (depth - 1);
    glEnable(GL_STENCIL_TEST);
    // Also limits the `glClear` below to this level's bit, so the masks around it survive.
    glStencilMask(own);
    if (isNew) {
        glClearStencil(0);
        glClear(GL_STENCIL_BUFFER_BIT);
    }
    // At depth 2 the reference is 3 and the tested bits are 1: the shape passes where mask 1 is
    // set, and through the stencil mask writes just bit 2.
    glStencilFunc(GL_EQUAL, int(MasksUpTo(depth)), MasksUpTo(depth - 1));
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
}

/// A clip's rectangle of pixels, on the screen or a texture; y counts from the lower edge.
struct PixelRect {
    int x, y, width, height;
};
PixelRect PixelsOf(const Rect& clip, const Placement& projection, Int2 size) {
    const Rect device = projection.BoundsOf(clip);
    const auto pixel = [](float place, int length) {
        // Turns -1..1 into pixels: 0 on a length of 800 gives 400, and -1.5 is held at 0. A clip
        // that lies wholly outside ends up with no width or height, and `Draw` skips it.
        return std::clamp(int(std::lround((place + 1) / 2 * float(length))), 0, length);
    };
    const int x = pixel(device.Min.x, size.x), y = pixel(device.Min.y, size.y);
    return {x, y, pixel(device.Max.x, size.x) - x, pixel(device.Max.y, size.y) - y};
}
}  // namespace

void Renderer::BindTarget(const Texture* target, bool needsMarks) {
    if (!target) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, _screenSize.x, _screenSize.y);
        return;
    }
    assert(target->UseOf() == Texture::Use::Target || target->UseOf() == Texture::Use::Mask);
    const Int2 size = target->Size();
    // The framebuffer is made when a texture is first drawn into, and then kept with the texture.
    if (!target->_frame) {
        glGenFramebuffers(1, &target->_frame);
        glBindFramebuffer(GL_FRAMEBUFFER, target->_frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->Id(), 0);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, target->_frame);
    if (needsMarks) {
        // One stencil buffer serves the targets in turn and only grows: after 400 by 300, a target
        // of 200 by 600 makes it 400 by 600. It may be larger than the picture it is attached to.
        if (size.x > _device->marksSize.x || size.y > _device->marksSize.y) {
            _device->marksSize = {std::max(size.x, _device->marksSize.x), std::max(size.y, _device->marksSize.y)};
            glBindRenderbuffer(GL_RENDERBUFFER, _device->marks);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, _device->marksSize.x, _device->marksSize.y);
        }
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _device->marks);
    }
    glViewport(0, 0, size.x, size.y);
}

void Renderer::Clear(Color color, const Texture* target) {
    // The arguments are captured by value, but `target` is a pointer, so the texture itself is not
    // kept alive by the step.
    if (Postpones(target)) return _targets.Postpone([=, this] { Clear(color, target); });
    CatchUp();
    BindTarget(target, false);
    // `glClear` obeys the scissor and the stencil's write mask, so both are reset to reach the
    // whole target.
    glDisable(GL_SCISSOR_TEST);
    glStencilMask(0xff);
    glClearStencil(0);
    // Multiplied by alpha like the colours that `SetBlend` expects: red 1 with alpha 0.5 is stored
    // as 0.5.
    glClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::Draw(const DrawList& list, const Placement& worldProjection, const Texture* target) {
    if (list.IsEmpty()) return;
    // Captures a copy of the list, because callers such as `Fill` and `DrawScene` reuse theirs for
    // the next drawing.
    if (Postpones(target)) return _targets.Postpone([=, this] { Draw(list, worldProjection, target); });
    CatchUp();
    const auto batches = list.Batches();
    // Lists without masks and marks spare the target a stencil attachment.
    const bool needsMarks = std::any_of(batches.begin(), batches.end(), [](const DrawList::Batch& batch) {
        return batch.mask > 0 || (batch.material && batch.material->MarkMode != Material::Marks::Ignore);
    });
    BindTarget(target, needsMarks);
    // Pictures lie in textures with their upper row first, so what is drawn into a texture stands upside down for the
    // device.
    Placement projection = worldProjection;
    if (target) projection = Placement{{1, 0}, {0, -1}, {0, 0}} * projection;
    const Int2 size = target ? target->Size() : _screenSize;

    glBindVertexArray(_device->vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, _device->vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.Vertices().size_bytes()), list.Vertices().data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.Indices().size_bytes()), list.Indices().data(),
                 GL_STREAM_DRAW);
    // The pages of atlases stay on unit 0; a batch with a texture of its own uses unit 1, and
    // `source` tells the shader which to read.
    glActiveTexture(GL_TEXTURE0);
    _pages.Bind(list.Vertices(), !list.IsCovered);

    // Values that hold for the whole list are sent only when the program changes; those of
    // textures and materials are sent for each batch.
    const ShaderProgram* current = nullptr;
    for (const DrawList::Batch& batch : batches) {
        const bool isDrawn = batch.indexCount > 0 && !batch.texture.IsLost() && !batch.material.IsLost();
        // A batch that starts a mask goes on even with nothing to draw, since it still has to
        // clear the old mask of its level. Otherwise shapes inside it would show through what was
        // there before.
        if (!isDrawn && !batch.startsMask) continue;
        if (batch.clip) {
            const PixelRect clip = PixelsOf(*batch.clip, projection, size);
            if (clip.width <= 0 || clip.height <= 0) continue;
            glEnable(GL_SCISSOR_TEST);
            glScissor(clip.x, clip.y, clip.width, clip.height);
        } else {
            glDisable(GL_SCISSOR_TEST);
        }
        const Material* material = batch.material.Get();
        // Shapes in masks deeper than `DeepestMask` are cut by the deepest level there is; the
        // masks beyond it are not written at all.
        const int mask = std::min(batch.mask, DrawList::DeepestMask);
        if (batch.writesMask) {
            if (batch.mask > DrawList::DeepestMask) continue;
            // The scissor would limit the `glClear` in `SetMaskWriting`, and leave old bits of
            // this level outside the clip.
            if (batch.startsMask) glDisable(GL_SCISSOR_TEST);
            SetMaskWriting(mask, batch.startsMask);
        } else {
            SetMarks(mask, material ? material->MarkMode : Material::Marks::Ignore);
        }
        if (!isDrawn) continue;
        // The shapes of a mask change the stencil but no colours.
        glColorMask(!batch.writesMask, !batch.writesMask, !batch.writesMask, !batch.writesMask);
        // Image passes compute the whole pixel, so they overwrite the target whatever blend the
        // material names.
        SetBlend(_pass >= 0 ? Material::Blend::None : material ? material->BlendMode : Material::Blend::Normal);

        Programs& programs = _device->programs;
        const ShaderProgram& program =
            material ? programs.For(*material, batch.writesMask) : programs.Common(batch.writesMask);
        if (&program != current) {
            current = &program;
            glUseProgram(program.id);
            glUniform4f(program.axes, projection.X.x, projection.X.y, projection.Y.x, projection.Y.y);
            glUniform2f(program.origin, projection.Origin.x, projection.Origin.y);
            glUniform1f(program.time, Clock::Exists() ? float(Clock::Get().GameTime()) : 0);
            glUniform1i(program.pass, std::max(_pass, 0));
        }
        const Texture* texture = batch.texture.Get();
        if (texture) {
            glActiveTexture(GL_TEXTURE1);
            glBindTexture(GL_TEXTURE_2D, texture->Id());
            glActiveTexture(GL_TEXTURE0);
        }
        glUniform1i(program.source, texture ? 1 : 0);
        // The size of one texel, from the batch's own texture or else from a page.
        const Vec2 texels = texture ? Vec2(texture->Size()) : Vec2(float(Texture::PageSize));
        glUniform2f(program.texel, 1 / texels.x, 1 / texels.y);
        // Needs the program in use. Two batches may share a program and differ in material, so
        // this is not part of the block above.
        if (material) programs.Apply(program, *material);
        // The offset is in bytes: a first index of 6 starts at 24.
        glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t(batch.firstIndex) * sizeof(std::uint32_t)));
        ++_counts.drawCalls;
    }
    _counts.vertices += int(list.Vertices().size());
    // `Clear` relies on colours being writable, and the last batch may have been a mask.
    glColorMask(true, true, true, true);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
}

void Renderer::Fill(const Material* material, const Texture& source, const Texture* target, int pass) {
    if (Postpones(target)) {
        // Copies the material, so that the postponed step draws with it as it is now.
        return _targets.Postpone([this, kept = material ? std::optional(*material) : std::nullopt,
                                  from = Ref<const Texture>(&source), target, pass] {
            if (from) Fill(kept ? &*kept : nullptr, *from, target, pass);
        });
    }
    // Comes before `_scratch` and `_pass` are set, because postponed steps may be calls of `Fill`
    // that use both.
    CatchUp();
    DrawList& list = _scratch;
    list.Clear();
    list.SetMaterial(material);
    // Device coordinates run from -1 to 1, so this rectangle covers the target without a camera.
    list.Picture(source, {{-1, -1}, {1, 1}}, {});
    _pass = pass;
    Draw(list, {}, target);
    // Back to -1, or the next ordinary list would be drawn without blending.
    _pass = -1;
}
void Renderer::Apply(const Material& material, const Texture& source, const Texture* target, int pass) {
    Fill(&material, source, target, pass);
}
void Renderer::Copy(const Texture& source, const Texture* target) {
    Fill(nullptr, source, target, 0);
}

// ---- the scene

void Renderer::Collect(const Camera& camera, unsigned mask, DrawList& list) {
    // Refreshes the groups before `Sorted` is read, so that the order fits the present tree of the
    // scene.
    if (Scene::Exists()) _order.RefreshGroups(Scene::Get().TreeVersion());
    list.Clear();
    const Rect view = camera.View();
    for (const RenderOrder::Entry& entry : _order.Sorted()) {
        Renderable& renderable = *entry.renderable;
        // Members of a group are passed over here, as are objects on layers that `mask` leaves
        // out.
        if (renderable._group || !(mask & Layers::Mask(renderable.GetObject().Layer))) continue;
        if (renderable.Bounds().Overlaps(view)) renderable.Draw(list);
    }
}

bool Renderer::IsCovered(const Camera& camera) const {
    return std::ranges::any_of(_covers, [&](const SceneCover* cover) {
        return !(camera.Mask & Layers::Mask(cover->GetObject().Layer));  // the camera draws what lies below the cover
    });
}

// Collects the scene as for drawing but draws nothing; asking about its vertices also starts the
// reading of missing pages. It overwrites `_scene`, which `DrawScene` fills anew anyway.
bool Renderer::HasPicturesFor(const Camera& camera) {
    if (!PageReader::Exists()) return true;
    Collect(camera, camera.Mask, _scene);
    return PageReader::AreThere(_scene.Vertices());
}

void Renderer::DrawScene(const Camera& camera, unsigned mask, const Material* material, const Texture* target) {
    DrawList& list = _scene;
    // World units for one pixel: a view 10 units high on 1000 pixels gives 0.01. It is set before
    // `Collect`, during which the renderables draw into the list.
    list.PixelSize = camera.View().Size().y / float(target ? target->Size().y : _screenSize.y);
    list.IsCovered = IsCovered(camera);
    Collect(camera, mask, list);
    if (material) list.ReplaceMaterials(material);
    Draw(list, camera.Projection(), target);
}

void Renderer::Frame() {
    CatchUp();
    // `CatchUp` has reset the flag. Setting it again makes the frame's own steps run at once
    // instead of being postponed.
    _isDrawing = true;
    _counts = {};
    _pages.BeginFrame();
    _targets.Age();
    const auto isBefore = [](const Camera* a, const Camera* b) { return a->Depth < b->Depth; };
    // The sort is stable, so cameras of equal depth keep their order.
    if (!std::is_sorted(_cameras.begin(), _cameras.end(), isBefore))  // sorting takes memory
        std::stable_sort(_cameras.begin(), _cameras.end(), isBefore);
    const bool isReduced = _detail < 1;
    // At a detail of 0.5, a screen of 1920 by 1080 is drawn at 960 by 540 and stretched by the
    // final `Copy`. At full detail the empty `RenderTarget` stands for the screen itself.
    const RenderTarget screen = isReduced ? _targets.Take(Vec2(_screenSize) * _detail) : RenderTarget();
    for (std::size_t i = 0; i < _cameras.size(); ++i) {
        const Camera& camera = *_cameras[i];
        _passes.clear();
        for (const auto& component : camera.GetObject().Components())
            if (auto* pass = dynamic_cast<ImagePass*>(component.get()); pass && pass->IsWorking() && pass->IsNeeded())
                _passes.push_back(pass);
        if (_passes.empty()) {
            if (camera.Clears) Clear(camera.ClearColor, screen.get());
            DrawScene(camera, camera.Mask, nullptr, screen.get());
            continue;
        }
        RenderTarget picture = camera.Snapshot();
        for (std::size_t pass = 0; pass < _passes.size(); ++pass) {
            // Each pass reads the picture of the one before it. The last writes straight to
            // `screen`, so a single pass needs no further target.
            const bool isLast = pass + 1 == _passes.size();
            RenderTarget next = isLast ? RenderTarget() : _targets.Take(_screenSize);
            _passes[pass]->Apply(*picture, isLast ? screen.get() : next.get());
            if (!isLast) picture = std::move(next);
        }
    }
    if (isReduced) Copy(*screen, nullptr);
    _isDrawing = false;
}

// ---- reading back

std::vector<std::uint8_t> Renderer::ReadPixels(const Texture* target) {
    // Postponed steps must reach the target before its pixels are read.
    CatchUp();
    BindTarget(target, false);
    const Int2 size = target ? target->Size() : _screenSize;
    const std::size_t row = std::size_t(size.x) * 4;
    std::vector<std::uint8_t> pixels(row * std::size_t(size.y));
    // Rows are read without padding, as `row` assumes.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    if (target) return pixels;  // a texture's upper row comes first
    // The screen comes with its lowest row first, so rows are swapped from both ends inwards. With
    // 5 rows these are 0 and 4, then 1 and 3; the middle one stays.
    for (std::size_t top = 0, bottom = std::size_t(size.y) - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(&pixels[top * row], &pixels[top * row] + row, &pixels[bottom * row]);
    // What the screen holds as alpha is of no use in a picture, so it is made opaque.
    for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    return pixels;
}

bool Renderer::SaveScreenshot(const std::filesystem::path& file) {
    // `ReadPixels` without a target reads the screen, so the pixels match `_screenSize`.
    return WritePicture(file, _screenSize, ReadPixels());
}
