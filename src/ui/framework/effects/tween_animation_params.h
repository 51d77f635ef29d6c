/*
 * Holds animation numbers in four groups, one struct for each kind of effect. Every struct lists
 * its own fields in `Describe`, and the asset's `Describe` joins the groups under their names. The
 * values written at the members are what a fresh object starts with. The strings tie the data to
 * the members, so a key changed here must be changed in the data too.
 */
#pragma once
#include "engine/assets/assets.h"
#include "engine/motion/curve.h"

/// The numbers that designers have set for the animations of `TweenHelper`, in
/// "RuntimeModels/TweenAnimationParams.json"; times in seconds.
class TweenAnimationParams : public Asset {
public:
    // Colour and scale each have a curve of their own but share one duration.
    struct IconUnavailableParams {
        Vec2 scale{0, 0};
        Color color{1, 0, 0};
        float animationDuration = 3;
        Curve easeColor, easeScale;
        // Because of that product, the default scale of 0 leaves no noise, however high the powers
        // are.
        float posNoisePower = 0, rotNoisePower = 0;  // multiplied by `scale`
        int vibratoPos = 3, vibratoRot = 5;

        static void Describe(Fields<IconUnavailableParams>& f) {
            using P = IconUnavailableParams;
            f("scale", &P::scale);
            f("color", &P::color);
            f("animationDuration", &P::animationDuration);
            f("easeColor", &P::easeColor);
            f("easeScale", &P::easeScale);
            f("posNoisePower", &P::posNoisePower);
            f("vibratoPos", &P::vibratoPos);
            f("rotNoisePower", &P::rotNoisePower);
            f("vibratoRot", &P::vibratoRot);
        }
    };
    // All numbers start at 0, so this effect has no length until the data gives it one.
    struct EchoLocationEffectParams {
        float duration = 0, mainAnimationScale = 0;
        int ocelations = 0;

        static void Describe(Fields<EchoLocationEffectParams>& f) {
            using P = EchoLocationEffectParams;
            f("duration", &P::duration);
            f("mainAnimationScale", &P::mainAnimationScale);
            f("ocelations", &P::ocelations);
        }
    };
    struct CloudShowParams {
        Curve EaseCurveX, EaseCurveY;
        float Duration = 0;

        static void Describe(Fields<CloudShowParams>& f) {
            using P = CloudShowParams;
            // The keys of the two curves differ from the member names: they begin with an
            // underscore and a small letter, while `Duration` is spelled the same in both places.
            f("_easeCurveX", &P::EaseCurveX);
            f("_easeCurveY", &P::EaseCurveY);
            f("Duration", &P::Duration);
        }
    };
    // The defaults fit together: turning and scaling both take 0.6 seconds out and 0.3 back, 0.9
    // in all. The icon's delay of 0.3 equals the time for the background's move, while the
    // background's fade lasts longer, 0.45.
    struct IconsFadeInParams {
        float bgTransformStartPosition_y = -32;
        float bgTransformPositionTimeChangeTo0 = 0.3f, bgAlphaFadingTime = 0.45f;
        float delayTimeToFadingAlphaIcon = 0.3f;
        float iconRotationZ = 12, timeRotateIcon = 0.6f, timeToRotateIconBack = 0.3f;
        float iconScaledSize = 1.2f, iconScalingTime = 0.6f, timeToScaleIconBack = 0.3f;

        static void Describe(Fields<IconsFadeInParams>& f) {
            using P = IconsFadeInParams;
            f("bgTransformStartPosition_y", &P::bgTransformStartPosition_y);
            f("bgTransformPositionTimeChangeTo0", &P::bgTransformPositionTimeChangeTo0);
            f("bgAlphaFadingTime", &P::bgAlphaFadingTime);
            f("delayTimeToFadingAlphaIcon", &P::delayTimeToFadingAlphaIcon);
            f("iconRotationZ", &P::iconRotationZ);
            f("timeRotateIcon", &P::timeRotateIcon);
            f("timeToRotateIconBack", &P::timeToRotateIconBack);
            f("iconScaledSize", &P::iconScaledSize);
            f("iconScalingTime", &P::iconScalingTime);
            f("timeToScaleIconBack", &P::timeToScaleIconBack);
        }
    };

    IconUnavailableParams iconUnavailableParams;
    EchoLocationEffectParams echoLocationEffectParams;
    CloudShowParams ParamsCloudShow;
    IconsFadeInParams iconsFadeInParams;

    // A new group needs a line here as well as its own `Describe`, since a member that is not
    // listed has no key.
    static void Describe(Fields<TweenAnimationParams>& f) {
        using P = TweenAnimationParams;
        f("iconUnavailableParams", &P::iconUnavailableParams);
        f("echoLocationEffectParams", &P::echoLocationEffectParams);
        f("ParamsCloudShow", &P::ParamsCloudShow);
        f("iconsFadeInParams", &P::iconsFadeInParams);
    }
};
