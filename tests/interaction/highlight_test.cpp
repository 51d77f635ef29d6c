#include "interaction/highlight/illumination_component.h"

#include "fixture.h"
#include "ui/framework/effects/background_blur_renderer.h"
#include "ui/framework/effects/outline_renderer.h"
#include "ui/framework/effects/vignette.h"

namespace {

class HighlightTest : public InteractionTest {
protected:
    static float Glow() { return InteractionSystem::OutlineRenderer().Intensity; }
    Object& house = Scene::Get().Create("house");
};

TEST_F(HighlightTest, ABuildingGlowsForAMomentOrUntilItIsEnough) {
    house.Layer = Layers::Unit;
    OutlineIlluminationComponent light(house);
    light.Start(false);
    EXPECT_EQ(house.Layer, Layers::Highlight);
    EXPECT_EQ(Glow(), 0);
    Wait(0.35);
    EXPECT_EQ(Glow(), 1.5f);
    Wait(2.8);
    EXPECT_EQ(house.Layer, Layers::Highlight) << "it fades first";
    Wait(0.3);
    EXPECT_EQ(house.Layer, Layers::Unit);
    EXPECT_EQ(Glow(), 0);

    light.Start(false);
    Wait(2.9);
    light.Stop();
    Wait(0.1);
    light.Start(true);  // while the last light still fades
    Wait(5);
    EXPECT_EQ(house.Layer, Layers::Highlight);
    EXPECT_EQ(Glow(), 1.5f);
}

TEST_F(HighlightTest, OneThatIsTakenAwayLeavesItsObjectAsItWas) {
    {
        OutlineIlluminationComponent light(house);
        light.Start(false);
        light.Stop();
    }
    EXPECT_EQ(house.Layer, Layers::Default);
    Wait(4);
}

TEST_F(HighlightTest, TheEdgesOfTheScreenDarkenAndClearAgain) {
    Vignette& vignette = InteractionSystem::Vignette();
    int shown = 0, hidden = 0;
    vignette.Fade(0.475f, 1, 0.2f, [&] { ++shown; });
    Wait(0.19);
    EXPECT_EQ(vignette.Power, 0);
    Wait(1.1);
    EXPECT_EQ(vignette.Power, 0.475f);
    EXPECT_EQ(shown, 1);
    vignette.Fade(0.8f, 1, 0, [&] { ++shown; });
    Wait(0.5);
    vignette.Fade(0, 0, 0, [&] { ++hidden; });
    Wait(2);
    EXPECT_FALSE(vignette.IsEnabled());
    EXPECT_EQ(vignette.Power, 0);
    EXPECT_EQ(shown, 1) << "that fade was cut short";
    EXPECT_EQ(hidden, 1);
}

TEST_F(HighlightTest, TheCityBehindAWindowSoftensInTwelveSteps) {
    EXPECT_EQ(house.Add<BackgroundBlurRenderer>().BlurIterations(), 12);
}

}  // namespace
