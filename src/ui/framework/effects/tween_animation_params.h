#pragma once
#include "engine/assets/assets.h"
#include "engine/motion/curve.h"

/// What designers have set for the recipes of `TweenHelper`, in "RuntimeModels/TweenAnimationParams.json". Times are in
/// seconds.
class TweenAnimationParams : public Asset {
public:
    struct IconUnavailableParams {
        Vec2 scale{0, 0};
        Color color{1, 0, 0};
        float animationDuration = 3;
        Curve easeColor, easeScale;
        float posNoisePower = 0, rotNoisePower = 0;  // times `scale`
        int vibratoPos = 3, vibratoRot = 5;

        static void Describe(Fields<IconUnavailableParams>& f) {
            using P = IconUnavailableParams;
            f("scale", &P::scale)("color", &P::color)("animationDuration", &P::animationDuration)(
                "easeColor", &P::easeColor)("easeScale", &P::easeScale)("posNoisePower", &P::posNoisePower)(
                "vibratoPos", &P::vibratoPos)("rotNoisePower", &P::rotNoisePower)("vibratoRot", &P::vibratoRot);
        }
    };
    struct EchoLocationEffectParams {
        float duration = 0, mainAnimationScale = 0;
        int ocelations = 0;

        static void Describe(Fields<EchoLocationEffectParams>& f) {
            using P = EchoLocationEffectParams;
            f("duration", &P::duration)("mainAnimationScale", &P::mainAnimationScale)("ocelations", &P::ocelations);
        }
    };
    struct CloudShowParams {
        Curve EaseCurveX, EaseCurveY;
        float Duration = 0;

        static void Describe(Fields<CloudShowParams>& f) {
            using P = CloudShowParams;
            f("_easeCurveX", &P::EaseCurveX)("_easeCurveY", &P::EaseCurveY)("Duration", &P::Duration);
        }
    };
    struct IconsFadeInParams {
        float bgTransformStartPosition_y = -32;
        float bgTransformPositionTimeChangeTo0 = 0.3f, bgAlphaFadingTime = 0.45f;
        float delayTimeToFadingAlphaIcon = 0.3f;
        float iconRotationZ = 12, timeRotateIcon = 0.6f, timeToRotateIconBack = 0.3f;
        float iconScaledSize = 1.2f, iconScalingTime = 0.6f, timeToScaleIconBack = 0.3f;

        static void Describe(Fields<IconsFadeInParams>& f) {
            using P = IconsFadeInParams;
            f("bgTransformStartPosition_y", &P::bgTransformStartPosition_y)(
                "bgTransformPositionTimeChangeTo0", &P::bgTransformPositionTimeChangeTo0)("bgAlphaFadingTime",
                                                                                          &P::bgAlphaFadingTime)(
                "delayTimeToFadingAlphaIcon", &P::delayTimeToFadingAlphaIcon)("iconRotationZ", &P::iconRotationZ)(
                "timeRotateIcon", &P::timeRotateIcon)("timeToRotateIconBack", &P::timeToRotateIconBack)(
                "iconScaledSize", &P::iconScaledSize)("iconScalingTime", &P::iconScalingTime)("timeToScaleIconBack",
                                                                                              &P::timeToScaleIconBack);
        }
    };

    IconUnavailableParams iconUnavailableParams;
    EchoLocationEffectParams echoLocationEffectParams;
    CloudShowParams ParamsCloudShow;
    IconsFadeInParams iconsFadeInParams;

    static void Describe(Fields<TweenAnimationParams>& f) {
        using P = TweenAnimationParams;
        f("iconUnavailableParams", &P::iconUnavailableParams)("echoLocationEffectParams", &P::echoLocationEffectParams)(
            "ParamsCloudShow", &P::ParamsCloudShow)("iconsFadeInParams", &P::iconsFadeInParams);
    }
};
