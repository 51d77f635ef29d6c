/*
 * Builds small scenes or draw lists, draws them into the 64 x 64 surface of the fixture and
 * compares single pixels. Scene tests go through `Show()`, which draws what the cameras see; masks
 * and marks are tested with a `DrawList` handed straight to the renderer. The squares overlap on
 * purpose, so the colour at one point tells which of them won.
 */
#include "engine/render/renderer.h"

#include "engine/render/components/mesh_renderer.h"
#include "engine/render/components/sorting_group.h"
#include "engine/render/effects.h"
#include "fixture.h"

namespace {

using RendererTest = RenderTest;

TEST_F(RendererTest, DrawsByLayerOrderAndDepthThenByAge) {
    auto& red = AddSquare({0, 0}, 32, {1, 0, 0});
    auto& green = AddSquare({0, 0}, 32, {0, 1, 0});
    auto& blue = AddSquare({0, 0}, 32, {0, 0, 1});
    const auto top = [&] {
        Show();
        return At(5, 5);
    };
    // All else being equal, the youngest is in front.
    EXPECT_EQ(top(), Blue);
    green.SetSorting(0, 0, 0.5f);
    EXPECT_EQ(top(), Green);
    // Green now lies deeper than red, and blue has the lower order, which its great depth value
    // cannot make up for: order counts before depth.
    green.SetSorting(0, 0, -3);
    blue.SetSorting(0, -1, 100);
    EXPECT_EQ(top(), Red);
    // The sorting layer counts before the order, so -5 does no harm here.
    blue.SetSorting(SortingLayers::Road, -5);
    EXPECT_EQ(top(), Blue);
    blue.SetEnabled(false);
    red.GetObject().Destroy();
    scene->Sweep();
    EXPECT_EQ(top(), Green);
    green.GetObject().Layer = Layers::Zones;
    camera.Mask = ~Layers::Mask(Layers::Zones);
    EXPECT_EQ(top(), Black);
    EXPECT_EQ(At(40, 40), Black);
}

TEST_F(RendererTest, GroupsAreSortedAsOne) {
    Object& house = scene->Create("house");
    auto& group = house.Add<SortingGroup>();
    // The orders 100 and 200 only sort the parts within the house; against the blue square the
    // group's own order counts, 0 against 1.
    AddSquare({0, 0}, 20, {1, 0, 0}, 100, &house);
    auto& flag = AddSquare({0, 0}, 10, {0, 1, 0}, 200, &house);
    AddSquare({0, 0}, 64, {0, 0, 1}, 1);
    Show();
    EXPECT_EQ(At(5, 5), Blue);  // in front of the whole house, whatever its parts' order
    group.SetSorting(0, 2);
    Show();
    EXPECT_EQ(At(5, 5), Green);
    EXPECT_EQ(At(15, 15), Red);
    // Out of the group the flag is sorted by itself, and its order 0 puts it behind both the blue
    // square and the house.
    flag.GetObject().SetParent(nullptr, Keep::WorldPlace);
    flag.SetSorting(0, 0);
    Show();
    EXPECT_EQ(At(5, 5), Red);
    house.SetActive(false);
    Show();
    EXPECT_EQ(At(5, 5), Blue);
}

TEST_F(RendererTest, MasksAndClipsNarrowWhatIsSeen) {
    DrawList list;
    const auto fill = [&](Rect area, Color color) { list.Sprite(atlases.White(), area, {}, color); };
    list.BeginMask();
    fill({{0, 0}, {32, 64}}, {});
    fill({{32, 0}, {64, 64}}, {1, 1, 1, 0.4f});  // too faint to count
    list.EndMask();
    fill({{0, 0}, {64, 64}}, {1, 0, 0});
    list.BeginMask();
    // A mask within a mask leaves only what both allow: x from 16 to 32 and y from 0 to 32, where
    // green appears.
    fill({{16, 0}, {64, 32}}, {});
    list.EndMask();
    fill({{0, 0}, {64, 64}}, {0, 1, 0});
    list.PopMask();
    list.BeginMask();  // at the same depth as the one before, and empty
    list.EndMask();
    // An empty mask lets nothing through. Marks left over from the mask before it would show as
    // white at (20, 5).
    fill({{0, 0}, {64, 64}}, {1, 1, 1});
    list.PopMask();
    list.PopMask();
    list.PushClip({{60, 60}, {64, 64}});
    fill({{0, 0}, {64, 64}}, {0, 0, 1});
    list.PopClip();
    Show(list);
    EXPECT_EQ(At(5, 5), Red);
    EXPECT_EQ(At(20, 5), Green);
    EXPECT_EQ(At(20, 40), Red);
    EXPECT_EQ(At(40, 5), Black);
    EXPECT_EQ(At(62, 62), Blue);
    EXPECT_EQ(At(58, 62), Black);
}

TEST_F(RendererTest, MaterialsLeaveMarksThatOthersAvoid) {
    Write("shaders/Plain.glsl", "vec4 Shade(vec4 color) { return color; }");
    Material leaving("Plain"), avoiding("Plain"), clearing("Plain");
    leaving.MarkMode = Material::Marks::Leave;
    avoiding.MarkMode = Material::Marks::Avoid;
    clearing.MarkMode = Material::Marks::Clear;
    DrawList list;
    const auto fill = [&](const Material& material, Rect area, Color color) {
        list.SetMaterial(&material);
        list.Sprite(atlases.White(), area, {}, color);
    };
    fill(leaving, {{0, 0}, {32, 64}}, {1, 0, 0});
    fill(avoiding, {{0, 0}, {64, 64}}, {0, 1, 0});
    // Fully transparent, so it changes no colour but takes away the marks in the lower half. The
    // blue that follows is kept out of the upper left quarter only.
    fill(clearing, {{0, 0}, {64, 32}}, {0, 0, 0, 0});
    fill(avoiding, {{0, 0}, {64, 64}}, {0, 0, 1});
    Show(list);
    EXPECT_EQ(At(5, 40), Red);
    EXPECT_EQ(At(5, 5), Blue);
    EXPECT_EQ(At(40, 40), Blue);
}

TEST_F(RendererTest, WhatIsDrawnIntoATextureStandsUpright) {
    AddSquare({0, 0}, 16, {1, 0, 0});
    AddSquare({48, 48}, 16, {0, 1, 0});
    const RenderTarget picture = camera.Snapshot();
    // Blue would show wherever the copy did not reach, so black at (5, 60) must come from the
    // picture itself.
    renderer.Clear({0, 0, 1});
    renderer.Copy(*picture, nullptr);
    Read();
    EXPECT_EQ(At(5, 5), Red);
    EXPECT_EQ(At(60, 60), Green);
    EXPECT_EQ(At(5, 60), Black);
    EXPECT_EQ(renderer.ReadPixels(picture.get())[63 * 64 * 4], 255);  // the lowest row comes last
}

TEST_F(RendererTest, MeshesAndLinesShowTheirShapes) {
    auto& mesh = scene->Create("mesh").Add<MeshRenderer>();
    Mesh shape;
    shape.AddQuad(Rect{{0, 0}, {10, 10}}, {1, 0, 0});
    mesh.SetMesh(shape);
    auto& line = scene->Create("line").Add<LineRenderer>();
    line.SetPoints({{20, 20}, {40, 20}, {40, 40}, {20, 40}});
    line.SetWidth(4);
    line.SetColor({0, 1, 0});
    Show();
    EXPECT_EQ(At(5, 5), Red);
    EXPECT_EQ(At(30, 20), Green);
    // The line is 4 wide, so it reaches 2 beyond its points and the corner at (40, 20) ends at
    // (42, 18).
    EXPECT_EQ(At(41, 18), Green);  // the outer corner is filled
    EXPECT_EQ(At(20, 30), Black);
    line.IsClosed = true;
    // The quad has vertices 0 to 3. One triangle with a wrong index keeps the whole mesh from
    // being drawn, and the log names it.
    shape.Triangles.back() = 99;
    mesh.SetMesh(shape);
    Show();
    EXPECT_EQ(At(20, 30), Green);
    EXPECT_EQ(At(5, 5), Black);
    EXPECT_EQ(logged, std::vector<std::string>{"mesh of mesh: a triangle leads to vertex 99 of 4"});
    // A mesh without any content must get through a frame as well.
    mesh.SetMesh({});
    Show();
}

TEST_F(RendererTest, EffectsChangeOnlyWhatTheyAreFor) {
    files.AddFolder("content");
    AddSquare({0, 0}, 64, {0.5f, 0.5f, 0.5f});
    auto& house = AddSquare({24, 24}, 16, {1, 0, 0}, 1);
    house.GetObject().Layer = Layers::Highlight;
    auto& outline = camera.GetObject().Add<OutlinePass>();
    auto& vignette = camera.GetObject().Add<VignettePass>();
    Show();
    // Taken from the screen rather than written down, because half of 255 is no whole number and
    // may be rounded either way.
    const std::string plain = At(2, 2);
    EXPECT_EQ(At(42, 32), plain);
    outline.GlowColor = {0, 1, 0};
    outline.Intensity = 2;
    outline.BlurSize = 0;  // the screen is small
    outline.Downsample = 1;
    Show();
    EXPECT_EQ(At(32, 32), Red);
    // The house ends at 40, so this pixel is just outside it, where only the glow can change the
    // colour.
    EXPECT_NE(At(41, 32), plain);
    EXPECT_EQ(At(2, 2), plain);
    outline.Intensity = 0;
    vignette.Power = 1;
    Show();
    EXPECT_EQ(At(32, 32), Red);
    EXPECT_NE(At(2, 2), plain);

    vignette.Power = 0;
    // Both effects are at zero by now, so the frozen picture starts from the plain scene.
    FrozenPicture frozen(camera);
    const auto shown = [&] {
        renderer.Copy(frozen.Picture(), nullptr);
        Read();
        // One pixel inside the left edge of the house, which begins at 24.
        return At(25, 32);
    };
    EXPECT_EQ(shown(), Red);
    frozen.SetStrength(0.8f);
    EXPECT_NE(shown(), Red);
    EXPECT_TRUE(logged.empty());
}

TEST_F(RendererTest, SlowDevicesSeeTheSamePictureWithFewerPixels) {
    AddSquare({8, 8}, 16, {1, 0, 0});
    AddSquare({40, 40}, 16, {0, 1, 0});
    // The squares begin and end at multiples of 8, so they still fall on whole pixels at half the
    // detail.
    renderer.SetDetail(0.5f);
    Show();
    EXPECT_EQ(At(16, 16), "#ff0000");
    EXPECT_EQ(At(48, 48), "#00ff00");
    EXPECT_EQ(At(16, 48), "#000000");
}

TEST_F(RendererTest, CamerasConvertBetweenScreenAndWorld) {
    renderer.Resize({200, 100});
    camera.Size = 5;
    camera.GetObject().SetPosition({10, 20});
    // `Size` is half the height in units: 100 pixels show 10 units, so a unit is 10 pixels and the
    // width of 200 shows 20, around (10, 20).
    EXPECT_EQ(camera.View(), (Rect{{0, 15}, {20, 25}}));
    EXPECT_EQ(camera.ScreenToWorld({200, 50}), Vec2(20, 20));
    EXPECT_EQ(camera.WorldToScreen({0, 25}), Vec2(0, 100));
    EXPECT_EQ(camera.WorldToViewport({10, 20}), Vec2(0.5f, 0.5f));
    EXPECT_EQ(camera.Projection().Apply({20, 15}), Vec2(1, -1));
}

}  // namespace
