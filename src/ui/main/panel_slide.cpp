/*
 * Slides a panel while invisible children of its buttons wait at the destination. The function
 * that places them runs once at the start and again on each update of the slide.
 */
#include "ui/main/panel_slide.h"

#include "engine/ui/controls/button.h"

namespace {

/// Invisible parts of the panel's buttons. While the panel slides in, they take the taps where the buttons will stand.
std::vector<Ref<RectTransform>> LandingsOf(const Object& panel) {
    constexpr const char* Name = "landing";
    std::vector<Ref<RectTransform>> landings;
    for (const Button* button : panel.AllBelow<Button>()) {
        // A landing made by an earlier slide is used again, so a button gets only one.
        Object* landing = button->GetObject().Find(Name);
        if (!landing) {
            landing = &button->GetObject().AddChild(Name);
            landing->Add<RectTransform>().SetAnchors({{0, 0}, {1, 1}});
            landing->Get<RectTransform>()->SetOffsets({0, 0}, {0, 0});
            landing->Add<Image>();
        }
        landings.push_back(landing->Get<RectTransform>());
    }
    return landings;
}

}  // namespace

void SlidePanel(Sequence& slide, RectTransform& panel, Vec2 position, float seconds) {
    const auto place = [&panel, position, landings = LandingsOf(panel.GetObject())] {
        // A panel at -300 on its way to 0 shifts its landings by +300, which puts them at the
        // destination. On arrival the shift is 0 and they are switched off.
        const Vec2 way = position - panel.AnchoredPosition();
        for (const Ref<RectTransform>& landing : landings) {
            if (!landing) continue;
            landing->SetAnchoredPosition(way);
            landing->GetObject().SetActive(way != Vec2(0));
        }
    };
    slide.Kill();
    slide = TweenHelper::DoCurveMoveRect(&panel, position, seconds, Ease::Linear);
    // `place` holds the panel by reference, so the motion has to end with it.
    slide.OnUpdate(place).EndWith(panel);
    place();
}
