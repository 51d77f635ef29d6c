/*
 * Checks particle effects and trails by stepping a clock by hand, then counting particles or
 * reading pixels of the drawn picture. The fixture puts a small white sprite into an atlas, and
 * Make writes an effect to a file and gives it to a new system. Tests that look at pixels change
 * the scene first, let Frame carry the change through, and only then call Show.
 */
#include "engine/render/components/particles.h"

#include "../render/fixture.h"
#include "engine/motion/motion.h"
#include "engine/render/components/trail.h"

namespace {

class ParticlesTest : public RenderTest {
protected:
    ParticlesTest() {
        std::filesystem::create_directories(folder / "particles");
        const std::vector<std::uint8_t> white(16 * 16 * 4, 255);
        WritePicture(folder / "pictures/dots_0.png", {16, 16}, white);
        // The outline is a triangle, half of the 8 by 8 square, so a test can tell the sprite's
        // shape from its rectangle.
        Write("pictures/dots.json", R"({ "name": "dots", "pages": ["dots_0.png"], "density": 8,
            "sprites": [ { "name": "dot", "page": 0, "rect": [0, 0, 8, 8], "pivot": [4, 4], "outline": [[0, 0], [8, 0], [0, 8]] } ] })");
        atlases.Load("dots");
    }
    void Frame(double seconds = 1.0 / 60) {
        clock.Advance(seconds);
        scene->Update();
        scene->LateUpdate();
        scene->Sweep();
    }
    ParticleSystem& Make(const char* effect, Object* parent = nullptr) {
        Write("particles/test.json", effect);
        // A new set for each effect, because they share one file name and a text read earlier must
        // not be used again.
        effects.emplace();
        auto& system = scene->Create("effect", parent).Add<ParticleSystem>();
        system.SetEffect("test");
        return system;
    }
    std::optional<ParticleEffects> effects;
};

TEST_F(ParticlesTest, ComeByRateAndBurstsAndGoWhenTheirLifeEnds) {
    auto& system = Make(
        R"({ "sprites": ["dot"], "duration": 1, "rate": 10, "bursts": [{"at": 0, "count": 5}, {"at": 0.5, "count": 7}], "life": 0.95 })");
    // Times add up over the rows: 5 at 0, 5 + 4 at 0.4, 5 + 6 + 7 at 0.6. At 1.0 the first burst
    // has outlived its 0.95 seconds, which leaves about 16.
    const std::pair<double, int> frames[] = {{0, 5}, {0.4, 9}, {0.2, 18}, {0.4, 16}, {2, 0}};
    for (const auto& [seconds, count] : frames) {
        Frame(seconds);
        EXPECT_NEAR(system.Count(), count, 1) << seconds;
    }
    EXPECT_FALSE(system.IsPlaying());
    system.Emit(3);
    EXPECT_EQ(system.Count(), 3);
    auto& below = system.GetObject().AddChild("below").Add<ParticleSystem>();
    below.SetEffect("test");
    below.Clear();
    system.Play();  // with those below it
    EXPECT_TRUE(below.IsPlaying());
    system.Stop();
    // One second outlasts the life of 0.95, so no particle is left to keep either system going.
    Frame(1);
    EXPECT_FALSE(below.IsPlaying() || system.IsPlaying());

    auto& endless = Make(
        R"({ "sprites": ["dot"], "loop": true, "duration": 0.5, "bursts": [{"at": 0, "count": 2}], "life": 0.5, "warm": true })");
    for (int i = 0; i < 40; ++i) {
        Frame(0.1);
        // A pair dies after 0.5 just as the next round brings another, so the count holds through
        // 8 rounds.
        EXPECT_EQ(endless.Count(), 2);
    }
}

TEST_F(ParticlesTest, StayWhereTheyAreWhenTheirObjectMovesUnlessTheyBelongToIt) {
    for (const bool movesAlong : {false, true}) {
        auto& system = Make(
            movesAlong
                ? R"({ "sprites": ["dot"], "bursts": [{"count": 1}], "life": 9, "speed": 0, "size": 8, "movesAlong": true })"
                : R"({ "sprites": ["dot"], "bursts": [{"count": 1}], "life": 9, "speed": 0, "size": 8 })");
        system.GetObject().SetPosition({16, 16});
        system.Play();
        Object& elsewhere = scene->Create("elsewhere");
        elsewhere.SetPosition({32, 32});
        // The object's own 16, 16 now counts from 32, 32, which puts it at 48, 48. The particle
        // was born before this.
        system.GetObject().SetParent(&elsewhere);
        Frame();
        Show();
        EXPECT_EQ(At(16, 16), movesAlong ? "#000000" : "#ffffff");
        EXPECT_EQ(At(48, 48), movesAlong ? "#ffffff" : "#000000");
        system.GetObject().Destroy();
        Frame();
    }
}

TEST_F(ParticlesTest, ComeFromThePictureOfASprite) {
    auto& system = Make(R"({ "sprites": ["dot"], "speed": 0, "size": 1, "life": 9, "most": 500 })");
    auto& picture = AddSquare({0, 0}, 60, {0, 0, 0, 0});  // a triangle, the upper left half of 60 units
    picture.SetSprite("dot");
    system.EmitFrom(&picture);
    system.Emit(500);
    Frame();
    Show();
    int seen = 0, outside = 0;
    for (int y = 0; y < 60; ++y) {
        for (int x = 0; x < 60; ++x) {
            if (At(x, y) == "#000000") continue;
            ++seen;
            // Here y grows upwards, so 60 - y is the distance from the top, and within the
            // triangle it makes at most 60 together with x. Two more are allowed for the
            // particle's size. Pixel 10, 5 gives 65 and would be outside.
            outside += 60 - y + x > 62;
        }
    }
    EXPECT_GT(seen, 300);
    EXPECT_EQ(outside, 0);
}

TEST_F(ParticlesTest, LookTheSameInEveryRun) {
    std::vector<std::uint8_t> first;
    for (int run = 0; run < 2; ++run) {
        auto& system = Make(
            R"({ "sprites": ["dot"], "bursts": [{"count": 30}], "speed": [5, 20], "spread": 360, "size": [2, 5], "spin": [0, 90], "colors": ["#f00", "#0f0"] })");
        system.GetObject().SetPosition({32, 32});
        system.Play();
        for (int i = 0; i < 30; ++i) Frame();
        Show();
        if (run == 0) first = pixels;
        system.GetObject().Destroy();
        // Sweeps the first system away, or it would show in the second picture too.
        Frame();
    }
    EXPECT_EQ(first, pixels);
}

TEST_F(ParticlesTest, ABrokenEffectIsOneLineAndShowsNothing) {
    Make(R"({ "sprites": ["dot"], "life": "long" })");
    Frame();
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_EQ(logged[0].find("particles/test.json: "), 0u);
    EXPECT_NE(logged[0].find("life"), std::string::npos);
}

TEST_F(ParticlesTest, TrailsFollowAndFade) {
    Object& object = scene->Create("comet");
    auto& trail = object.Add<Trail>();
    trail.SetWidth(6);
    object.SetPosition({10, 32});
    trail.Clear();
    for (int i = 0; i < 20; ++i) {
        Frame(0.01);
        object.SetPosition({10 + float(i) * 2, 32});
    }
    // The last move, to x = 48, came after the last frame. A frame of no length takes it up
    // without ageing the trail.
    Frame(0);
    Show();
    EXPECT_EQ(At(30, 32), "#ffffff");
    Frame(0.6);
    Show();
    EXPECT_EQ(At(30, 32), "#000000");
}

}  // namespace
