/*
 * Checks the outline glow, the darkened screen edges and the blurred city behind a window, all of
 * which change over time. The tests let frames pass and look shortly before and after the moment
 * when a value should change. A glowing object is recognised by its layer, the strength of the
 * glow by one intensity that the outlines share.
 */
#include "interaction/highlight/illumination_component.h"

#include "engine/render/components/sprite_renderer.h"
#include "fixture.h"
#include "interaction/effects/outline_renderer.h"
#include "interaction/effects/vignette.h"
#include "ui/framework/effects/background_blur_renderer.h"

namespace {

class HighlightTest : public InteractionTest {
protected:
    // There is one intensity for all lights, so a light that stops may not lower it while another
    // still burns.
    static float Glow() { return InteractionSystem::OutlineRenderer().Intensity; }
    Object& house = Scene::Get().Create("house");
};

TEST_F(HighlightTest, ABuildingGlowsForAMomentOrUntilItIsEnough) {
    house.Layer = Layers::Unit;
    Object& wing = house.AddChild("wing");
    wing.Add<SpriteRenderer>();
    OutlineIlluminationComponent light(house);
    light.Start(false);
    EXPECT_EQ(house.Layer, Layers::Highlight);
    EXPECT_EQ(wing.Layer, Layers::Highlight) << "a port's pictures lie below its object";
    EXPECT_EQ(Glow(), 0);
    Wait(0.35);
    EXPECT_EQ(Glow(), 1.5f);
    // That makes 3.15 s since the start: the timed glow is over, but the layer goes back only when
    // the fade has ended, before 3.45 s.
    Wait(2.8);
    EXPECT_EQ(house.Layer, Layers::Highlight) << "it fades first";
    Wait(0.3);
    EXPECT_EQ(house.Layer, Layers::Unit);
    EXPECT_EQ(wing.Layer, Layers::Unit);
    EXPECT_EQ(Glow(), 0);

    light.Start(false);
    Wait(2.9);
    light.Stop();
    Wait(0.1);
    light.Start(true);  // while the last light still fades
    // Longer than a timed light lasts, so neither the first timer nor the interrupted fade may end
    // the new light.
    Wait(5);
    EXPECT_EQ(house.Layer, Layers::Highlight);
    EXPECT_EQ(Glow(), 1.5f);
}

TEST_F(HighlightTest, WhoeverStopsLeavesTheOthersTheirGlow) {
    OutlineIlluminationComponent light(house), found(Scene::Get().Create("bubble"));
    found.Start(true);
    light.Start(true);
    Wait(0.4);
    light.Stop();
    Wait(0.4);
    EXPECT_EQ(house.Layer, Layers::Default);
    EXPECT_EQ(Glow(), 1.5f);
    found.Stop();
    Wait(0.4);
    EXPECT_EQ(Glow(), 0);
}

TEST_F(HighlightTest, OneThatIsTakenAwayLeavesItsObjectAsItWas) {
    {
        OutlineIlluminationComponent light(house);
        light.Start(false);
        light.Stop();
    }
    EXPECT_EQ(house.Layer, Layers::Default);
    // Frames go on for longer than a whole timed glow, so a callback that outlived the component
    // would run here.
    Wait(4);
}

TEST_F(HighlightTest, TheEdgesOfTheScreenDarkenAndClearAgain) {
    Vignette& vignette = InteractionSystem::Vignette();
    int shown = 0, hidden = 0;
    vignette.Fade(0.475f, 1, 0.2f, [&] { ++shown; });
    // The fade waits 0.2 s and then takes 1 s. After 11 frames nothing may have changed; another
    // 1.1 s leads past its end at 1.2 s.
    Wait(0.19);
    EXPECT_EQ(vignette.Power, 0);
    Wait(1.1);
    EXPECT_EQ(vignette.Power, 0.475f);
    EXPECT_EQ(shown, 1);
    vignette.Fade(0.8f, 1, 0, [&] { ++shown; });
    Wait(0.5);
    // It takes no time and replaces the fade that is half done, whose callback must then never
    // come.
    vignette.Fade(0, 0, 0, [&] { ++hidden; });
    Wait(2);
    EXPECT_FALSE(vignette.IsEnabled());
    EXPECT_EQ(vignette.Power, 0);
    EXPECT_EQ(shown, 1) << "that fade was cut short";
    EXPECT_EQ(hidden, 1);
}

TEST_F(HighlightTest, TheCityBehindAWindowSoftensInTwelveSteps) {
    Object& window = Scene::Get().Create("window");
    window.Add<RectTransform>();
    auto& blur = window.Add<BackgroundBlurRenderer>();
    blur.SmoothBlurTargetRenderTexture();
    ASSERT_TRUE(window.Get<RawImage>()->GetTexture());
    std::vector<float> steps;
    // The strength is read before each frame and noted only when it differs from the last one, so
    // the first value counts among the twelve.
    for (int frame = 0; frame < 60; ++frame, Frame())
        if (steps.empty() || blur.Strength() != steps.back()) steps.push_back(blur.Strength());
    EXPECT_EQ(steps.size(), 12u);
    EXPECT_TRUE(std::ranges::is_sorted(steps));
    EXPECT_GT(steps.back(), 0.5f);
}

}  // namespace
