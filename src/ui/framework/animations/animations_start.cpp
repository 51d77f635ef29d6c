/*
 * Registers the component types of the small animations with `ComponentTypes`. The shader
 * components are entered as their concrete types, without their base `ShaderDriver`. `BezierCurve`
 * is listed beside `BezierMove`, which refers to a curve in its template fields.
 */
#include "ui/framework/animations/animations_start.h"

#include "ui/framework/animations/animation_makers.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/animations/bezier_move.h"
#include "ui/framework/animations/shader_drivers.h"

void StartSmallAnimations() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<NotificationCounter>();
    types.Register<QuestIconExclamation>();
    types.Register<RotateByDegree>();
    types.Register<NavigationIconAnimation>();
    types.Register<PresentsBoxForTimeBonus>();
    types.Register<CoinsFly>();
    types.Register<CoinsJump>();
    types.Register<FadeElements>();
    types.Register<QuestIconAnimation>();
    types.Register<CloudPuffProperties>();
    types.Register<BezierCurve>();
    types.Register<BezierMove>();
}
