/*
 * Builds a small town of sprites that the player can drag and zoom, with a button that opens a
 * window over it. Start loads the atlases, sets up the camera, fills the town from Plan, adds the
 * walkers and then the interface. Places are reckoned in cells, which ToWorld turns into positions
 * and OrderAt into drawing order. One random source runs through the whole building, so an added
 * or dropped draw changes what comes after it. From then on Walker, Hand and Showcase do their
 * work frame by frame.
 */
#include "sample/sample.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/app/application.h"
#include "engine/app/operations.h"
#include "engine/assets/files.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/motion/animator.h"
#include "engine/motion/motion.h"
#include "engine/render/components/particles.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/effects.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvases.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"

namespace {

constexpr int Cells = 48, Tile = 6;

// Both axes of the grid run down the screen, x to the right and y to the left: cell (24, 24) lands
// at about (0, -5.47).
Vec2 ToWorld(Vec2 cell) {
    return {0.2295f * (cell.x - cell.y), -0.11403385f * (cell.x + cell.y)};
}
// What stands nearer the player gets the higher number: (3, 2) gives 100 and (3.5, 2) gives 110.
int OrderAt(Vec2 cell) {
    return int(20 * (cell.x + cell.y));
}

// Place and order come from the same cell, so whoever moves the object later must set both again,
// as Walker does.
SpriteRenderer& Put(Object& town, std::string_view sprite, Vec2 middle, int layer = SortingLayers::Unit) {
    Object& object = town.AddChild(std::string(sprite));
    object.SetPosition(ToWorld(middle));
    auto& renderer = object.Add<SpriteRenderer>();
    renderer.SetSprite(sprite);
    renderer.SetSorting(layer, OrderAt(middle));
    return renderer;
}

/// Goes back and forth along a pavement.
class Walker : public Component {
public:
    Vec2 From{0, 0}, To{0, 0};
    // Way is the share of the path already walked, and Speed is shares per second: 0.05 takes 20
    // seconds, however long the path.
    float Way = 0, Speed = 0.1f;
    std::string Name;

protected:
    // Turn needs both pointers as well as Name, From and To, so those fields must be filled in
    // before this runs.
    void OnStart() override {
        _sprite = Get<SpriteRenderer>();
        _animator = Get<Animator>();
        Turn();
    }
    void OnUpdate() override {
        Way += Clock::Get().FrameTime() * Speed;
        // The swap makes the new leg begin at the end just reached, so the walker does not jump
        // back.
        if (Way >= 1) {
            Way = 0;
            std::swap(From, To);
            Turn();
        }
        const Vec2 cell = From + (To - From) * Way;
        GetObject().SetPosition(ToWorld(cell));
        _sprite->SetSorting(SortingLayers::Unit, OrderAt(cell));
    }

private:
    // The sum of the step tells down the screen from up, the longer axis left from right: (0, 20)
    // goes to the lower left as drawn, (20, 0) to the lower right mirrored, (-20, 0) to the upper
    // left mirrored and seen from behind.
    void Turn() {
        const Vec2 step = To - From;
        const bool towardsPlayer = step.x + step.y > 0;
        // Drawn for the lower left and the upper right; the other two ways are their mirror images.
        _sprite->MirrorX = std::abs(step.x) > std::abs(step.y);
        _animator->Play(Name + (towardsPlayer ? "_walk" : "_walk_back"));
    }
    SpriteRenderer* _sprite = nullptr;
    Animator* _animator = nullptr;
};

/// One finger drags the point of the town that it touched, two fingers or the wheel zoom.
class Hand : public Component {
protected:
    void OnStart() override { _camera = Get<Camera>(); }
    void OnUpdate() override {
        _fingers.clear();
        for (const Touch& touch : Input::Get().Touches())
            if (!Pointers::Get().Owns(touch.Finger)) _fingers.push_back(&touch);
        if (_fingers.size() == 1) {
            const Touch& finger = *_fingers.front();
            // Old place minus new place moves the camera against the finger, which keeps the
            // touched point under it.
            Shift(_camera->ScreenToWorld(finger.Position - finger.Delta) - _camera->ScreenToWorld(finger.Position));
        } else if (_fingers.size() >= 2) {
            const Vec2 a = _fingers[0]->Position, b = _fingers[1]->Position;
            const Vec2 oldA = a - _fingers[0]->Delta, oldB = b - _fingers[1]->Delta;
            // The floor of 1 keeps the division below from meeting zero when both fingers share a
            // point.
            const auto length = [](Vec2 v) { return std::max(1.0f, std::hypot(v.x, v.y)); };
            // Fingers that go from 100 to 200 apart give 0.5, which halves the camera's size and
            // brings the town closer.
            Zoom(length(oldB - oldA) / length(b - a), (a + b) * 0.5f);
        }
        if (const float notches = Input::Get().Wheel();
            notches != 0 && !Pointers::Get().IsOverInterface(Input::Get().Pointer()))
            Zoom(std::pow(0.9f, notches), Input::Get().Pointer());
    }

private:
    // The point under the fingers is measured before and after the size changes, and the
    // difference is shifted away so that it stays put. Once the size is held at 2 or 7, nothing
    // moves either.
    void Zoom(float factor, Vec2 around) {
        const Vec2 before = _camera->ScreenToWorld(around);
        _camera->Size = std::clamp(_camera->Size * factor, 2.0f, 7.0f);
        Shift(before - _camera->ScreenToWorld(around));
    }
    void Shift(Vec2 by) {
        // Around the town's middle, about (0, -5.47), the camera may go 9 sideways and 4.5 up or
        // down. At that edge the limit wins over keeping the point under the finger.
        const Vec2 middle = ToWorld(Vec2(Cells / 2.0f));
        const Vec2 to = GetObject().Position() + by;
        GetObject().SetPosition(
            {std::clamp(to.x, middle.x - 9, middle.x + 9), std::clamp(to.y, middle.y - 4.5f, middle.y + 4.5f)});
    }
    Camera* _camera = nullptr;
    std::vector<const Touch*> _fingers;
};

// Read as [row][column]: x runs along a line, y from line to line. Eight blocks of six cells make
// up the 48 of Cells.
constexpr std::array<std::array<const char*, 8>, 8> Plan{{
    {"wood", "wood", "road_ud", "cottage_red", "townhouse_blue", "road_ud", "wood", "lighthouse"},
    {"wood", "cottage_blue", "road_ud", "bakery", "cinema", "road_ud", "townhouse_red", "wood"},
    {"road_lr", "road_lr", "road_ulrd", "road_lr_zebra_l", "road_lr_zebra_r", "road_ulrd", "road_lr", "road_lr"},
    {"field", "barn", "road_ud", "town_square", "shop", "road_ud", "school_yard", "cottage_orange"},
    {"field", "mill", "road_ud", "clinic", "hotel", "road_ud", "fire_station", "wood"},
    {"road_lr", "road_lr", "road_ulrd", "road_lr", "road_lr", "road_ulrd", "road_lr", "road_lr"},
    {"field", "greenhouse", "road_ud", "cafe", "townhouse_green", "road_ud", "cottage_pink", "wood"},
    {"wood", "dairy", "road_ud", "cottage_green", "police_station", "road_ud", "wood", "wood"},
}};

void FillBlock(Object& town, const std::string& kind, Vec2 corner, RandomSource& chance) {
    const Vec2 middle = corner + Vec2(Tile / 2.0f);
    // Int has to leave out its upper bound here, since size() is already one past the last name.
    const auto any = [&](std::initializer_list<const char*> names) {
        return names.begin()[chance.Int(0, int(names.size()))];
    };
    if (kind == "wood") {
        for (int x = 0; x < 6; ++x)
            for (int y = 0; y < 6; ++y) {
                // The margins of 0.2 keep each plant inside its own cell, so neighbours never
                // share a spot.
                const Vec2 at = corner + Vec2(float(x) + chance.Float(0.2f, 0.8f), float(y) + chance.Float(0.2f, 0.8f));
                if ((x + y) % 2 == 0)
                    Put(town, any({"pine", "pine_tall", "pine_small", "tree_round_summer", "tree_wide_summer"}), at);
                else
                    Put(town, any({"bush", "bush_flowers", "rock", "reeds"}), at);
            }
        return;
    }
    if (kind == "field") {
        Put(town, any({"field_wheat", "field_tomato", "field_corn", "field_pumpkin"}), corner + Vec2(2, 2));
        for (int i = 0; i < 6; ++i) {
            // The two hedges follow x = 5 and y = 5, the sides of the block nearer the player.
            Put(town, any({"bush", "reeds", "bush_flowers"}), corner + Vec2(5, float(i) + 0.5f));
            Put(town, any({"bush", "reeds", "rock"}), corner + Vec2(float(i) + 0.5f, 5));
        }
        return;
    }
    // Built-up blocks stand on paving, with whatever makes a street friendly along their edges.
    for (int x = 0; x < 6; ++x)
        for (int y = 0; y < 6; ++y)
            Put(town, "path_ulrd", corner + Vec2(float(x) + 0.5f, float(y) + 0.5f), SortingLayers::Road);
    if (kind == "town_square") {
        Put(town, "fountain", middle);
        for (const Vec2 at : {Vec2(1, 1), Vec2(5, 1), Vec2(1, 5), Vec2(5, 5)})
            Put(town, "flowerbed_round", corner + at);
        return;
    }
    // Two kinds go by another name in the atlas; the rest of the names in Plan are sprite names
    // already.
    const std::string building = kind == "shop" ? "shop_grocer" : kind == "school_yard" ? "shop_books" : kind;
    const Sprite* sprite = Atlases::Get().Find(building);
    // Set back from (3, 3) to (2.6, 2.6) within the block, which leaves more room at the front for
    // the greenery.
    Put(town, building, middle - Vec2(0.4f));
    // A building that is too broad, or whose sprite is not found, gets no greenery.
    if (sprite && sprite->Footprint.x <= 4) {
        for (int i = 0; i < 6; ++i)
            Put(town, any({"bush", "bush_flowers", "lamp", "bush"}), corner + Vec2(5.5f, float(i) + 0.5f));
        Put(town, any({"tree_apple", "tree_round_spring", "tree_tall_autumn"}), corner + Vec2(4, 5.4f));
    }
}

void BuildTown(Object& town, RandomSource& chance) {
    Put(town, "land", Vec2(Cells / 2.0f), SortingLayers::Ground);
    for (int column = 0; column < 8; ++column)
        for (int row = 0; row < 8; ++row) {
            const Vec2 corner = Vec2(float(column), float(row)) * float(Tile);
            const std::string kind = Plan[std::size_t(row)][std::size_t(column)];
            if (kind.starts_with("road_"))
                Put(town, kind, corner + Vec2(Tile / 2.0f), SortingLayers::Road);
            else
                FillBlock(town, kind, corner, chance);
        }
    // What is left of the three thousand are tufts and flowers that nobody counts but everybody would miss.
    while (town.Children().size() < 3000) {
        // Keeping 1 away from the border holds both indexes below within 0 to 7.
        const Vec2 at{chance.Float(1, Cells - 1), chance.Float(1, Cells - 1)};
        // A spot at (13.7, 2.1) falls in column 2 of row 0, a road, and is drawn again. Wood and
        // field are 13 of the 64 blocks, so about one draw in five counts; with neither in Plan
        // the loop could not end.
        const std::string kind = Plan[std::size_t(at.y) / Tile][std::size_t(at.x) / Tile];
        if (kind != "wood" && kind != "field") continue;
        auto& small = Put(town, chance.Int(0, 3) ? "reeds" : "bush_flowers", at);
        small.GetObject().SetScale(chance.Float(0.3f, 0.5f));
    }
}

void AddWalkers(Object& town, RandomSource& chance) {
    static constexpr const char* names[] = {"anna",   "boris",   "clara", "daniel", "emma",
                                            "farmer", "grandpa", "hana",  "dog",    "cat"};
    // The roads cover cells 12 to 18 and 30 to 36, so these lines lie half a cell inside their
    // edges.
    static constexpr float pavements[] = {12.5f, 17.5f, 30.5f, 35.5f};
    for (int i = 0; i < 300; ++i) {
        const std::string name = names[chance.Int(0, 10)];
        SpriteRenderer& sprite = Put(town, name + "_walk_front_0", {0, 0});
        Object& object = sprite.GetObject();
        object.Add<Animator>().SetController("0_Town_Citizens");
        Walker& walker = object.Add<Walker>();
        // Starts end at 20 and goals begin at 28, so a path is at least 8 cells long and Turn has
        // a clear direction.
        const float side = pavements[chance.Int(0, 4)] + chance.Float(-0.3f, 0.3f), from = chance.Float(0, 20),
                    to = chance.Float(28, 48);
        walker.From = i % 2 ? Vec2(side, from) : Vec2(from, side);
        walker.To = i % 2 ? Vec2(side, to) : Vec2(to, side);
        // Together with the parity above this deals out all four directions evenly: 0 goes down x,
        // 1 down y, 2 up x, 3 up y.
        if (i % 4 < 2) std::swap(walker.From, walker.To);
        walker.Name = name;
        walker.Way = chance.Float(0, 1);
        walker.Speed = chance.Float(0.02f, 0.05f);
    }
}

/// Opens and closes the window that shows the kit, over the softened town.
class Showcase : public Component {
public:
    void Open() {
        // The window itself marks the open state, so a second tap does nothing until Close has
        // cleared it.
        if (_window) return;
        const Camera* camera = Scene::Get().FindComponent<Hand>()->Get<Camera>();
        // Taken before the window is made. The image below is given a pointer to its texture, so
        // the picture is held as a member.
        _picture = std::make_unique<FrozenPicture>(*camera);
        Object& back = GetObject().AddChild("Back");
        auto& area = back.Add<RectTransform>();
        area.SetAnchors({{0, 0}, {1, 1}});
        area.SetOffsets({0, 0}, {0, 0});
        back.Add<RawImage>().SetTexture(&_picture->Picture());
        _back = &back;
        _window = Templates::Get().Create("samples/window", &GetObject());
        _window->SetScale(0.7f);
        Motion::Play(ScaleTo(*_window, 1.0f, 0.3f).Ease(Ease::OutBack));
        Object& confetti = GetObject().AddChild("Confetti");
        confetti.Add<RectTransform>();
        confetti.Add<ParticleSystem>().SetEffect("confetti");
    }
    void Close() {
        if (!_window) return;
        _window->Destroy();
        _back->Destroy();
        _window = nullptr;
    }
    static void Describe(Fields<Showcase>& f) {
        f.Method("Open", &Showcase::Open);
        f.Method("Close", &Showcase::Close);
    }

protected:
    void OnUpdate() override {
        if (_window && _picture && _picture->Strength() < 1) {
            // Strength grows by 4 a second, so the whole way from 0 to 1 takes a quarter of a
            // second.
            _picture->SetStrength(std::min(1.0f, _picture->Strength() + Clock::Get().FrameTime() * 4));
            _back->Get<RawImage>()->SetTexture(&_picture->Picture());
        }
    }

private:
    Ref<Object> _window, _back;
    std::unique_ptr<FrozenPicture> _picture;
};

}  // namespace

void Sample::Start(Application&) {
    RandomSource chance(5);
    // These must come before the town, because FillBlock asks the atlases for a building's
    // footprint.
    for (const char* atlas : {"ground_(IM)", "1_buildings_(IM)", "nature_(IM)", "roads_(IM)", "0_frames_walkers",
                              "effects", "interface", "icons_(IC)"})
        Atlases::Get().Load(atlas);
    ComponentTypes::Get().Register<Showcase>();
    Files::Get().AddFolder("tests/sample");

    Object& view = Scene::Get().Create("Camera");
    view.SetPosition(ToWorld({24, 22}));
    auto& camera = view.Add<Camera>();
    // The interface layer is left out of what this camera draws.
    camera.Mask = ~Layers::Mask(Layers::UI);
    camera.Size = 3.6f;
    view.Add<Hand>();

    Object& town = Scene::Get().Create("Town");
    // The town fills itself up to 3000 children, so walkers added earlier would take the place of
    // plants.
    BuildTown(town, chance);
    AddWalkers(town, chance);

    Object& screen = *Templates::Get().Create("kit/screen");
    Templates::Get().Create("samples/main_screen", &screen);
    Showcase& showcase = screen.Add<Showcase>();
    screen.Find("build")->Get<Button>()->Clicked.Subscribe(&showcase, [&showcase] { showcase.Open(); });
    // Everything is built by the time Start returns, so the condition has nothing to wait for.
    Operations::Get().AddCondition("loaded", [] { return true; });
}
