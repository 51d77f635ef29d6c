#include "ui/framework/guidance/guidance_start.h"

#include <cmath>
#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/scene/picking.h"
#include "foundation/lookups/ui_helper.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/perch.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/tutorial_focus.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_system.h"
#include "units/units_manager.h"

namespace {

/// How often the pieces have called back the drive that used them.
struct GuidanceReports {
    int taps = 0, pokes = 0;
};

template <class T = RectTransform>
T& GuidedElement(const std::string& path) {
    const Object* object = Sight::Find(path);
    T* component = object ? object->Get<T>() : nullptr;
    if (!component) throw std::runtime_error(path + " is not shown");
    return *component;
}

/// Of the first unit of that kind.
template <class T>
T& GuidedUnitPart(int sid) {
    const UnitBase* unit = UnitsManager::GetSingle.BySid(sid);
    T* part = unit ? unit->GetObject().GetBelow<T>() : nullptr;
    if (!part) throw std::runtime_error("there is no such unit");
    return *part;
}

double Hundredths(float value) {
    return std::round(double(value) * 100) / 100 + 0.0;  // adding 0 turns -0 into 0
}

/// Where a piece stands in the world or on its canvas.
Json PoseOfGuide(const Words& words) {
    const Object* object = Sight::Find(words.Text(0));
    if (!object) return {{"seen", false}};
    const Image* image = object->Get<Image>();
    const CanvasGroup* group = object->GetAbove<CanvasGroup>();
    return {{"seen", (!image || image->Alpha() > 0) && (!group || group->Alpha() > 0)},
            {"x", Hundredths(object->WorldPosition().x)},
            {"y", Hundredths(object->WorldPosition().y)},
            {"scale", Hundredths(object->Scale().x)}};
}

Json StateOfSpotlight() {
    const TutorialFocusV2& focus = *UISystem::TutorialFocus();
    Json state{{"on", focus.IsEnabled()}};
    for (const auto& [name, value] : focus.Get<Image>()->GetMaterial()->Values())
        if (const float* number = std::get_if<float>(&value)) state[name] = Hundredths(*number);
    return state;
}

void AddBlockOperations(Operations& operations, const std::shared_ptr<GuidanceReports>& reports) {
    operations.AddAction("allow-only click|report OBJECT...", [reports](const Words& words) {
        RaycastBlocker::Objects objects;
        for (std::size_t i = 1; i < words.Count(); ++i) objects.emplace_back(&GuidedElement(words.Text(i)).GetObject());
        using enum RaycastBlocker::BlockMode;
        const auto mode = objects.front()->GetAbove<Canvas>()->FillsScreen ? UiMode : WorldUiMode;
        UISystem::UiRaycastBlocker().UiBlockAllExcept(
            words.Text(0) == "click", [reports] { ++reports->taps; }, mode, objects);
    });
    operations.AddAction("allow-all", [] { UISystem::UiRaycastBlocker().Reset(); });
    operations.AddAction("spotlight-unit SID RADIUS", [](const Words& words) {
        UISystem::TutorialFocus()->FocusOnWorldComponent(GuidedUnitPart<Collider>(words.Int(0)), words.Float(1), true,
                                                         true);
    });
    operations.AddQuestion("spotlight", StateOfSpotlight);
}

void AddHandOperations(Operations& operations, const std::shared_ptr<GuidanceReports>& reports) {
    operations.AddAction("hand OBJECT Left|Top", [reports](const Words& words) {
        using enum PointerElement::AnchorPreset;
        const auto direction = words.Enum<PointerElement::WayDirection>(1);
        const bool isSideways = direction == PointerElement::WayDirection::Left;
        UISystem::PointerElement()->Initialize({.Direction = direction,
                                                .Preset = isSideways ? MdL : TpC,
                                                .AnchoredPosition = isSideways ? Vec2(-30, 0) : Vec2(0, -20),
                                                .LoopCallback = [reports] { ++reports->pokes; },
                                                .Parent = &GuidedElement(words.Text(0)),
                                                .IsShowImmediately = true,
                                                .IsMoveX = isSideways});
    });
    operations.AddAction("hand-away", [] { UISystem::PointerElement()->Hide(); });
}

void AddFingerOperations(Operations& operations) {
    using Type = FingerPointer::FingerType;
    using Turn = FingerPointer::FingerTurn;
    operations.AddAction("finger GESTURE OBJECT SIDE [DELAY]", [](const Words& words) {
        RectTransform& element = GuidedElement(words.Text(1));
        if (words.Has(3))
            FingerPointer::PlayAnimation(words.Enum<Type>(0), element, words.Enum<Turn>(2), true, words.Float(3));
        else
            FingerPointer::PlayAnimation(words.Enum<Type>(0), element, words.Enum<Turn>(2), true);
    });
    operations.AddAction("finger-unit SID", [](const Words& words) {
        const Vec2 middle = GuidedUnitPart<SpriteRenderer>(words.Int(0)).Bounds().Center();
        FingerPointer::PlayAnimation(Type::Tap, UiHelper::WorldPositionToUiPosition(middle), Turn::Bottom, true);
    });
    operations.AddAction("finger-drag IMAGE OBJECT", [](const Words& words) {
        const Vec2 end = Perch::OnScreenCanvas(GuidedElement(words.Text(1))).Center();
        FingerPointer::PlayAnimationDragWithTarget(GuidedElement<Image>(words.Text(0)), end, true);
    });
    operations.AddAction("finger-away", [] { FingerPointer::CleanUp(); });
}

void AddArrowOperations(Operations& operations) {
    operations.AddAction("arrow OBJECT SIDE", [](const Words& words) {
        UiArrowService::SetArrowOnTarget(words.Enum<ArrowTurn>(1), GuidedElement(words.Text(0)));
    });
    operations.AddAction("arrow-unit SID", [](const Words& words) {
        WorldArrowService::SetArrowOnTarget(ArrowTurn::Top, GuidedUnitPart<SpriteRenderer>(words.Int(0)));
    });
    operations.AddAction("arrows-away", [] {
        UiArrowService::Reset();
        WorldArrowService::Reset();
    });
}

}  // namespace

void StartGuidance() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<Perch>();
    types.Register<PointerElement>();
    types.Register<FingerPointer>();
    types.Register<UiArrow>();
    types.Register<WorldArrow>();
    types.Register<RaycastBlocker>();
    types.Register<TutorialFocus>();
    types.Register<TutorialFocusV2>();

    Operations& operations = Operations::Get();
    const auto reports = std::make_shared<GuidanceReports>();
    AddBlockOperations(operations, reports);
    AddHandOperations(operations, reports);
    AddFingerOperations(operations);
    AddArrowOperations(operations);
    operations.AddQuestion("guide OBJECT", PoseOfGuide);
    operations.AddQuestion("guide-reports", [reports] {
        return Json{{"taps", reports->taps}, {"pokes", reports->pokes}};
    });
}
