#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/render/gl/texture.h"

/// A picture in an atlas. All measures are in units of the world or the canvas, y upwards from the pivot.
class Sprite : public Watched {
public:
    std::string Name;
    Texture* Page = nullptr;
    Rect Uv;                    // on the page, 0..1; Min belongs to the lower left corner of the picture
    Rect Bounds;                // relative to the pivot
    glm::vec4 Border{0};        // left, bottom, right, top: what nine-slice drawing does not stretch
    Int2 Footprint{0, 0};       // cells that a building covers; 0 for other sprites
    std::vector<Vec2> Outline;  // around the opaque pixels, for taps

    Vec2 Size() const { return Bounds.Size(); }
    bool HasBorder() const { return Border != glm::vec4(0); }
};

/// An atlas: a set of sprites with the pages, large pictures, that they are parts of.
class Atlas : public Watched {
public:
    std::string Name;
    const std::vector<std::unique_ptr<Sprite>>& Sprites() const { return _sprites; }
    const Sprite* Find(std::string_view name) const;

private:
    friend class Atlases;
    int _holders = 0;
    std::vector<std::unique_ptr<Texture>> _pages;
    std::vector<std::unique_ptr<Sprite>> _sprites;
    std::map<std::string_view, const Sprite*> _byName;
};

/// All loaded atlases. Sprites are found by name over all of them; of two with one name, that of the atlas loaded first
/// wins.
class Atlases : public Current<Atlases> {
public:
    Atlases();
    ~Atlases();

    /// When the pages of an atlas are read. `WhenDrawn`: each when it is drawn, for windows, which open once their
    /// pictures are there. `Ready`: at once, and again when windows no longer need the pages' place, for what may
    /// appear at any moment. Off-screen, as in tests, it is always `WhenDrawn`.
    enum class Pixels { WhenDrawn, Ready };
    /// Loads the atlas "pictures/NAME.json", which stays until everyone who has loaded it has unloaded it. Null, with a
    /// logged line, for a broken file; the sprites of a broken page are not seen.
    Atlas* Load(const std::string& name, Pixels pixels = Pixels::Ready);
    using Current<Atlases>::Get;
    Atlas* Get(std::string_view name) const;
    void Unload(std::string_view name);
    /// Like `Unload`, but an atlas that nobody needs any more goes only when nothing shows a sprite of it.
    void UnloadWhenUnseen(std::string_view name);

    /// The sprite called `name`; null, logged once for each name, when no atlas has it.
    const Sprite* Find(std::string_view name) const;
    /// A sprite of one white pixel, for plain colours.
    const Sprite& White() const { return _white; }

private:
    Atlas* Read(const std::string& name);
    static void KeepReady(const Atlas& atlas, bool isOn);
    void UnloadUnseen();

    std::vector<std::unique_ptr<Atlas>> _atlases;
    Texture _whitePage;
    Sprite _white;
    mutable std::set<std::string, std::less<>> _missing;
};
