/*
 * Draws sprites from picture pages and reads the pixels back, while those pages are loaded,
 * dropped, read again or found broken. One fixture writes small atlases into a temporary folder
 * and loads them through `atlases`; the other builds pages from functions and puts them on a
 * canvas while `PageReader` fetches them beside the running frames. Both work against the single
 * `PageArray`, whose number of layers a test sets before its pages compete for room. What went
 * wrong is judged by the lines collected in `logged`.
 */
#include <future>

#include "engine/render/components/scene_cover.h"
#include "engine/render/pictures/page_reader.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphic.h"
#include "engine/ui/ui.h"
#include "fixture.h"

namespace {

class RenderContentTest : public RenderTest {
protected:
    /// An atlas with one page of that size, whose one sprite, 4 x 4 pixels at (8, 8), is red above and green below, on
    /// blue ground.
    void WriteAtlas(const std::string& name, int height) {
        std::vector<std::uint8_t> page;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < 64; ++x) {
                // Rows run from the top, so 8 and 9 are the red half and 10 and 11 the green one.
                const bool isSprite = x >= 8 && x < 12 && y >= 8 && y < 12, isUpper = y < 10;
                page.insert(page.end(),
                            {std::uint8_t(isSprite && isUpper ? 255 : 0), std::uint8_t(isSprite && !isUpper ? 255 : 0),
                             std::uint8_t(isSprite ? 0 : 255), 255});
            }
        WritePicture(folder / "pictures" / (name + ".png"), {64, height}, page);
        // With 2 pixels to a unit and the pivot at the lower left corner of the sprite, its 4 x 4
        // pixels become 2 x 2 units. The outline turns upside down on the way: (0, 0) becomes (0,
        // 2) and (4, 4) becomes (2, 0).
        Write("pictures/" + name + ".json",
              fmt::format(R"({{"name": "{0}", "pages": ["{0}.png"], "density": 2, "sprites": [
                  {{"name": "{0}_sprite", "page": 0, "rect": [8, 8, 4, 4], "pivot": [0, 4], "outline": [[0, 0], [4, 4]]}}]}})",
                          name));
    }
    /// Draws the sprite at its own size, a pixel for a pixel.
    void ExpectSprite(const std::string& name) {
        SCOPED_TRACE(name);
        const Sprite* sprite = atlases.Find(name + "_sprite");
        ASSERT_TRUE(sprite);
        DrawList list;
        // The scale of 2 undoes the density of 2, so the sprite covers the pixels 20 to 23 both
        // ways.
        list.Sprite(*sprite, Placement::Of({20, 20}, 0, {2, 2}));
        Show(list);
        // `At` counts from the bottom, so 20 and 21 are green and 22 and 23 red. The colours are
        // joined into one string, which shows all four when the check fails.
        EXPECT_EQ(At(20, 20) + At(23, 21) + At(20, 22) + At(23, 23), Green + Green + Red + Red);
        // Just outside it must stay black: blue here would be the page's ground leaking in at the
        // edge.
        EXPECT_EQ(At(19, 20) + At(24, 20) + At(20, 24), Black + Black + Black);
    }
};

TEST_F(RenderContentTest, SpritesKeepTheirPixelsWhileAtlasesComeAndGo) {
    const std::vector<std::string> names = {"low", "high", "other"};
    WriteAtlas("low", 64);
    WriteAtlas("high", Texture::PageSize);
    WriteAtlas("other", 128);
    WriteAtlas("late", Texture::PageSize);
    // This is no hard limit: a frame that needs more layers at once still gets them, as the end of
    // the test shows.
    PageArray::Get().SetLayers(2);
    for (const std::string& name : names) atlases.Load(name);
    for (const std::string& name : names) ExpectSprite(name);
    EXPECT_EQ(atlases.Find("low_sprite")->Bounds, (Rect{{0, 0}, {2, 2}}));
    EXPECT_EQ(atlases.Find("low_sprite")->Outline, (std::vector<Vec2>{{0, 2}, {2, 0}}));
    atlases.Unload("high");
    atlases.Load("late");
    atlases.Load("high");  // one more than there is room for
    // "low" and "high" come again at the end, after the others have had a chance to take their
    // places.
    const auto all = {"low", "high", "other", "late", "low", "high"};
    for (const char* name : all) {
        // Each sprite gets a frame of its own, so a page that only an earlier frame used may give
        // up its place.
        PageArray::Get().BeginFrame();
        ExpectSprite(name);
    }
    EXPECT_EQ(PageArray::Get().Layers(), 2);  // they took turns
    // Without `BeginFrame` all six drawings belong to one frame, and no page may give way to
    // another. Four different pages fit into three layers, so at least two of them share one.
    for (const char* name : all) ExpectSprite(name);
    EXPECT_EQ(PageArray::Get().Layers(), 3);  // all in one frame
}

TEST_F(RenderContentTest, WhatIsBrokenIsToldOnceAndTheRestGoesOn) {
    WriteAtlas("good", 64);
    WriteAtlas("broken_page", 64);
    Write("pictures/broken_page.png", "no picture");
    Write("pictures/broken_list.json", R"({"pages": 5})");
    WriteAtlas("cut_page", Texture::PageSize);
    const auto cut = folder / "pictures/cut_page.png";
    // Half of the file keeps the start of the picture intact, so the fault only shows once its
    // pixels are read.
    std::filesystem::resize_file(cut, std::filesystem::file_size(cut) / 2);
    PageArray::Get().SetLayers(2);
    EXPECT_FALSE(atlases.Load("nowhere"));
    EXPECT_FALSE(atlases.Load("broken_list"));
    // The lists of these two are in order, so loading succeeds and their sprites can be found,
    // although their pictures cannot be read.
    EXPECT_TRUE(atlases.Load("broken_page"));
    EXPECT_TRUE(atlases.Load("cut_page"));
    atlases.Load("good");
    // The parameter is called `color`, so `colour` is undeclared and the shader does not compile.
    Write("shaders/Bad.glsl", "vec4 Shade(vec4 color) { return colour; }");
    // The line break ends the comment in the shader; without it `Shade` would be part of that
    // comment.
    Write("shaders/Good.glsl",
          "uniform float _Light = 0.0; // how bright\nvec4 Shade(vec4 color) { return vec4(vec3(_Light), 1.0); }");
    Material bad("Bad"), good("Good"), missing("Missing");
    // The shader has no `_Dark`. It is set twice, yet the list below expects a single line about
    // "Good".
    good.Set("_Dark", 1.0f);
    good.Set("_Dark", 0.5f);
    DrawList list;
    // Two rounds meet the same faults twice, while the log may hold each of them once.
    for (int i = 0; i < 2; ++i) {
        list.Clear();
        for (const char* unseen : {"broken_page_sprite", "cut_page_sprite"})
            list.Sprite(*atlases.Find(unseen), Rect{{0, 20}, {10, 30}}, {});
        int x = 0;
        for (const Material* material : {&bad, &missing, &good}) {
            list.SetMaterial(material);
            // The tint tells the cases apart: materials that do not work leave the plain red
            // square, while the good one ignores the tint and shows `_Light` as grey, 0 being
            // black and 1 white.
            list.Sprite(atlases.White(), Rect{{x, 0}, {x + 10, 10}}, {}, {1, 0, 0});
            x += 10;
        }
        Show(list);
        EXPECT_EQ(At(5, 5) + At(15, 5) + At(25, 5), Red + Red + (i == 0 ? Black : White));
        EXPECT_EQ(At(5, 25), Black);
        // Set after the first drawing, so only the second round shows white.
        good.Set("_Light", 1.0f);
    }
    // These are in sorted order, as `logged` is sorted before the two are compared. Only
    // beginnings are given, because the rest of a line is the reader's or the driver's own
    // wording.
    const std::vector<std::string> expected = {"atlas broken_list: ",
                                               "atlas broken_page: broken_page.png: ",
                                               "atlas cut_page: cut_page.png: ",
                                               "atlas nowhere: ",
                                               "shader Bad: ",
                                               "shader Good: ",
                                               "shader Missing: "};
    std::ranges::sort(logged);  // pages are read at the same time
    // This has to stop the test on a mismatch, since the loop below uses the same index for both
    // lists.
    ASSERT_EQ(logged.size(), expected.size()) << fmt::format("{}", fmt::join(logged, "\n"));
    for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_TRUE(logged[i].starts_with(expected[i])) << logged[i];
    ExpectSprite("good");
}

TEST_F(RenderContentTest, AllShadersAndMaterialsOfTheGameWork) {
    files.AddFolder("content");
    DrawList list;
    for (const std::string& file : files.List("shaders")) {
        // Cuts off "shaders/", which is 8 characters, and the ending: in "shaders/VFX/Flow.glsl"
        // the last dot is at 16, which leaves the 8 characters "VFX/Flow". For "materials/" below
        // it is 10.
        Material material(file.substr(8, file.rfind('.') - 8));
        // The empty keyword stands for the shader as it is; the second pass draws the same
        // material with the keyword switched on.
        for (const char* keyword : {"", "RADIAL"}) {
            if (*keyword) material.SetKeyword(keyword, true);
            list.Clear();
            list.SetMaterial(&material);
            // Where the sprite lands does not matter, as no pixel is read: a shader fails this
            // test through what it logs.
            list.Sprite(atlases.White(), {});
            renderer.Draw(list, {});
        }
    }
    for (const std::string& file : files.List("materials"))
        EXPECT_TRUE(materials.Find(file.substr(10, file.rfind('.') - 10)));
    EXPECT_TRUE(logged.empty()) << fmt::format("{}", fmt::join(logged, "\n"));
    EXPECT_EQ(Material("VFX/Flow").Tag("FlowTag"), "1");
}

/// Frames go on while pages are read, as a player has it; with one picture on a canvas.
class PageReaderTest : public RenderTest {
protected:
    // The component types are registered before the first of them is added. The canvas stands
    // where the camera looks, so its image lies under the pixel (32, 32) that the tests read.
    PageReaderTest() {
        RegisterInterfaceComponents(types);
        Object& screen = scene->Create("screen");
        screen.SetPosition({32, 32});
        screen.Add<Canvas>();
        image = &screen.AddChild("image").Add<Image>();
        image->Area().SetSize({64, 64});
    }

    /// A page of one pixel with the sprite that it is.
    struct Page {
        Page(const std::string& name, Files::Reader file) : texture(name, std::move(file)) {
            // The sprite keeps the address of the texture beside it, so a `Page` must stay where
            // it was built.
            sprite.Page = &texture;
            // Both corners are the middle of the same pixel, so the whole sprite has one colour.
            sprite.Uv = {texture.UvOf({0.5f, 0.5f}), texture.UvOf({0.5f, 0.5f})};
        }
        Texture texture;
        Sprite sprite;
    };
    static std::string Pixel(std::uint8_t red, std::uint8_t green) {
        return EncodePicture({1, 1}, std::array<std::uint8_t, 4>{red, green, 0, 255});
    }
    // Only one pixel wide but of full page height: the tests with a single layer count on two of
    // these not fitting in together.
    static std::string WholeLayer(std::uint8_t red, std::uint8_t green) {
        std::vector<std::uint8_t> pixels;
        for (int y = 0; y < Texture::PageSize; ++y) pixels.insert(pixels.end(), {red, green, 0, 255});
        return EncodePicture({1, Texture::PageSize}, pixels);
    }
    void ShowNextFrame() {
        Frame();
        Show();
    }
    // A frame comes before the first check, because a page that nobody has asked for yet is not
    // being read either. The last `Show` draws what arrived after the frame before it.
    void ShowWith(const Page& page) {
        do ShowNextFrame();
        while (reader.IsReading(page.texture.PageNumber()));
        Show();
    }

    PageReader reader;
    Canvases canvases{{64, 64}};
    Image* image;
};

TEST_F(PageReaderTest, WhatIsKeptReadyIsReadAgainOnceAWindowNoLongerNeedsItsPlace) {
    PageArray::Get().SetLayers(1);
    // Atomic, because pages are read beside the thread that runs the frames.
    std::atomic<int> readings = 0;
    Page town("town", [&] { return ++readings, WholeLayer(255, 0); }),
        window("window", [&] { return WholeLayer(0, 255); });
    // Asks for the town although no sprite on the screen uses it.
    PageArray::Get().KeepReady(town.texture.PageNumber(), true);
    image->SetSprite(&atlases.White());
    ShowWith(town);
    image->SetSprite(&window.sprite);
    ShowWith(window);
    EXPECT_EQ(At(32, 32), Green);
    // The window has taken the only layer, and as long as it is seen the town is not read again.
    EXPECT_EQ(readings, 1);

    // With the window gone the town must come back by itself. The count rises when a reading
    // begins, not when it ends, so `ShowWith` still has to wait for the page.
    image->SetSprite(&atlases.White());
    while (readings < 2) ShowNextFrame();
    ShowWith(town);
    image->SetSprite(&town.sprite);
    // No frame and no waiting in between: the town must be there at once, without a third reading.
    Show();
    EXPECT_EQ(At(32, 32), Red);
    EXPECT_EQ(PageArray::Get().Layers(), 1);
    EXPECT_EQ(readings, 2);
}

TEST_F(PageReaderTest, TheOtherWorldTakesNoRoomForAClosedWindowThatRemembersIt) {
    Write("pictures/other.png", WholeLayer(255, 0));
    Write("pictures/other.json", R"({"pages": ["other.png"], "sprites": [{"name": "house", "rect": [0, 0, 1, 1]}]})");
    PageArray::Get().SetLayers(1);
    // Plays the closed window: it still refers to the sprite but does not show it.
    const Ref<const Sprite> remembered = atlases.Load("other")->Find("house");
    atlases.UnloadWhenUnseen("other");
    Page window("window", [] { return WholeLayer(0, 255); });
    image->SetSprite(&window.sprite);
    ShowWith(window);
    while (reader.IsReading()) ShowNextFrame();
    // Only now may the file change, when no reading is under way that could still meet the new
    // text.
    Write("pictures/other.png", "would be told as broken if it was read again");
    image->SetSprite(&atlases.White());
    // At 60 frames a second this is two and a half seconds, time enough for an unwanted reading to
    // begin.
    for (int frame = 0; frame < 150; ++frame) ShowNextFrame();
    while (reader.IsReading()) ShowNextFrame();
    EXPECT_TRUE(logged.empty());
}

TEST_F(PageReaderTest, ACanvasShowsNewContentOnceItsPicturesAreThere) {
    std::promise<void> permission;
    // Two pages use this function, so the future is shared: each copy can wait for the same
    // permission.
    const auto read = [mayRead = permission.get_future().share()] {
        mayRead.wait();
        return Pixel(0, 255);
    };
    std::optional<Page> first(std::in_place, "first", [] { return Pixel(255, 0); }),
        abandoned(std::in_place, "abandoned", read);
    std::atomic<int> readings = 0;
    Page next("next", [&] { return ++readings, read(); }), broken("broken", [] { return std::nullopt; });
    image->SetSprite(&first->sprite);
    ShowWith(*first);
    EXPECT_EQ(At(32, 32), Red);

    // `next` comes twice, to show that asking again for a page on its way does not start a second
    // reading.
    for (const Page* page : {&*abandoned, &next, &next}) {
        image->SetSprite(&page->sprite);
        // Takes effect in the first round only; after that the optional is already empty.
        first.reset();  // is seen nevertheless
        Show();
        EXPECT_EQ(At(32, 32), Red);
    }
    // The page goes while its reading may still be waiting. Its end must not wait for that
    // reading, as permission is given only afterwards.
    abandoned.reset();
    permission.set_value();
    ShowWith(next);
    EXPECT_EQ(At(32, 32), Green);
    EXPECT_EQ(readings, 1);

    // A page that cannot be read must not hold the canvas back for good: the old picture goes and
    // the ground shows.
    image->SetSprite(&broken.sprite);
    ShowWith(broken);
    EXPECT_EQ(At(32, 32), Black);
    EXPECT_EQ(logged, std::vector<std::string>{"broken: it cannot be read"});
}

TEST_F(PageReaderTest, AFrameDoesNotWaitForThePicturesOfWhatIsCovered) {
    std::promise<void> permission;
    Page town("town", [&] {
        // A promise gives out its future only once, so this function can run only once.
        permission.get_future().wait();
        return Pixel(255, 0);
    });
    town.sprite.Bounds = {{-0.5f, -0.5f}, {0.5f, 0.5f}};
    AddSquare({0, 0}, 64, {1, 1, 1}).SetSprite(&town.sprite);
    Object& cover = scene->Create("cover");
    cover.Layer = 5;
    // The camera leaves out the cover itself, so the black below is the clear colour and not
    // something the cover draws.
    camera.Mask = ~Layers::Mask(cover.Layer);
    cover.Add<SceneCover>();
    // Permission comes later, so a frame that waited for the town would never return.
    Show();
    EXPECT_EQ(At(32, 32), Black);
    EXPECT_FALSE(renderer.HasPicturesFor(camera));

    permission.set_value();
    while (!renderer.HasPicturesFor(camera)) ShowNextFrame();
    cover.SetActive(false);
    Show();
    EXPECT_EQ(At(32, 32), Red);
}

}  // namespace
