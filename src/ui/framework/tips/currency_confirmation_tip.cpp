/*
 * Shows a bubble at a button, lets it grow and pulse, and takes it away by itself. The place is
 * chosen once by trying candidates, and the base class then asks for the position again at each
 * update while the tip is shown. Trial and display both get their rectangle from AreaAt, so what
 * was tested is what the player sees. All ways of ending lead through CleanUp, which hands the
 * news to whoever asked for the tip.
 */
#include "ui/framework/tips/currency_confirmation_tip.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/ui/controls/button.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window.h"

void CurrencyConfirmationTip::Describe(Fields<CurrencyConfirmationTip>& f) {
    f("text", &CurrencyConfirmationTip::_text);
    f("tail", &CurrencyConfirmationTip::_tail);
}

void CurrencyConfirmationTip::Initialize(RectTransform& anchor, std::function<void()> callback) {
    constexpr float GrowTime = 0.2f, BeatTime = 0.25f, Swollen = 1.05f, ShrinkTime = 0.1f;
    constexpr int Beats = 4;  // the tip catches the eye for two seconds
    // Ends an earlier showing and runs its callback, so this must come before the new callback is
    // stored. It also hides the tip, which keeps it out of the pointer hits that ChoosePlace
    // examines. The text is set before the place is chosen, since the tip's size depends on it,
    // and the place before ShowAt, which uses it.
    CleanUp();
    _text->SetText(PointerHelper::LoadLocale("flash:1565882526"));
    _place = ChoosePlace(anchor);
    ShowAt(anchor);
    _callback = std::move(callback);
    // The whole sequence takes 2.3 seconds: 0.2 to grow, four beats of 0.25 up and 0.25 down, and
    // 0.1 to shrink.
    _sequence = Sequence().Append(ScaleTo(this, 1, GrowTime).Ease(Ease::OutBack));
    for (int i = 0; i < Beats; ++i)
        _sequence.Append(ScaleTo(this, Swollen, BeatTime)).Append(ScaleTo(this, 1, BeatTime));
    _sequence.Append(ScaleTo(this, 0, ShrinkTime)).OnComplete([this] { CleanUp(); });
}

void CurrencyConfirmationTip::CleanUp() {
    _sequence.Kill();
    // The next showing grows from this scale.
    GetObject().SetScale(0);
    FloatingTip::CleanUp();
    // Empties the member before the call, so a CleanUp from within the callback, or a later one,
    // finds nothing left to run.
    if (const auto callback = std::exchange(_callback, {})) callback();
}

// ---- the tip's place

void CurrencyConfirmationTip::Fit(float longest) {
    constexpr float LeastHeight = 78;
    // The margins are what the tip has beyond its text, so the text's rectangle must grow and
    // shrink with the tip for repeated calls to agree. A tip of 300 x 100 around a text of 260 x
    // 70 has margins of 40 x 30; a text of 200 x 40 then gives 240 x 70, raised to 240 x 78.
    const Vec2 margins = Area().Size() - _text->Get<RectTransform>()->Size();
    const Vec2 size = _text->PreferredSize(longest) + margins;
    Area().SetSize({size.x, std::max(size.y, LeastHeight)});
}

Rect CurrencyConfirmationTip::AreaAt(const Rect& target, Place place) const {
    const Rect screen = UISystem::Canvas().RectTransform().WorldBounds();
    // `room` is how far the tip's center may lie from the screen's center. The tip must be smaller
    // than the screen less both margins, or the clamp below has crossed limits.
    const Vec2 half = Area().Size() / 2.0f, room = screen.Size() / 2.0f - half - Margin;
    // Above or below, a shifted tip lines up with the target's edge: a tip 300 wide at a target
    // 100 wide moves by 150 - 50 = 100, and a tip narrower than its target doesn't move. Beside
    // the target, the same widths put the centers 50 + 150 + 10 = 210 apart.
    const float aside = place.Side ? std::max(half.x - target.Size().x / 2, 0.0f) : target.Size().x / 2 + half.x + Gap;
    const Vec2 middle = target.Center() + Vec2(place.Edge * aside, place.Side * (target.Size().y / 2 + half.y + Gap));
    const Vec2 center = screen.Center() + glm::clamp(middle - screen.Center(), -room, room);
    return {center - half, center + half};
}

CurrencyConfirmationTip::Place CurrencyConfirmationTip::ChoosePlace(const RectTransform& target) {
    constexpr int Columns = 8, Rows = 3;
    constexpr float LongestText = 460, LeastRoom = 210, LargePicture = 300;  // buttons this high may be covered
    const Rect area = target.WorldBounds();
    const IWindow* window = target.GetObject().GetAbove<IWindow>();
    // Outside a window there are no clocks or texts to spare, and only buttons count.
    const auto clocks = window ? window->GetObject().AllBelow<ProgressBar>() : std::vector<ProgressBar*>();
    const auto texts = window ? window->GetObject().AllBelow<Label>() : std::vector<Label*>();
    const auto hides = [&](Place place, const Component& thing) {
        return thing.Get<RectTransform>()->WorldBounds().Overlaps(AreaAt(area, place));
    };
    const auto isButton = [&](Vec2 point) {
        const std::vector<Object*> hits = Pointers::Get().At(UISystem::Canvas().Canvas().ToScreen(point));
        const Button* button = hits.empty() ? nullptr : hits.front()->GetAbove<Button>();
        const RectTransform* itsArea = button ? button->Get<RectTransform>() : nullptr;
        if (!itsArea || itsArea->Contains(area.Center())) return false;  // the target itself, or a button behind both
        return itsArea->Size().y < LargePicture;
    };
    const auto coversOther = [&](Place place) {
        const Rect tip = AreaAt(area, place);
        if (std::ranges::any_of(clocks, [&](const ProgressBar* clock) { return hides(place, *clock); })) return true;
        for (int i = 0; i < Columns * Rows; ++i) {
            // Spreads 24 points over the tip, its edges and corners included. Point 0 is the
            // corner (0, 0), point 10 lies at (2/7, 1/2) and point 23 is the corner (1, 1).
            const Vec2 part(float(i % Columns) / (Columns - 1), float(i / Columns) / (Rows - 1));
            if (isButton(tip.Min + tip.Size() * part)) return true;
        }
        return false;
    };
    const auto coversText = [&](Place place) {
        return std::ranges::any_of(texts,
                                   [&](const Label* text) { return !text->Text().empty() && hides(place, *text); });
    };
    constexpr Place Places[] = {{0, 1}, {-1, 1}, {1, 1}, {0, -1}}, Beside{1, 0};
    Fit(LongestText);
    // The order is the preference: above in the middle, above to the left, above to the right,
    // then below. The first round wants a place that covers nothing; the next one accepts covered
    // texts.
    for (const Place place : Places)
        if (!coversOther(place) && !coversText(place)) return place;
    if (const auto* free = std::ranges::find_if_not(Places, coversOther); free != std::end(Places)) return *free;

    // Tries the place to the right of the target: in a full list, other buttons lie above and below it, but often none
    // beside it.
    const float room = UISystem::Canvas().RectTransform().WorldBounds().Max.x - Margin - area.Max.x - Gap;
    if (room >= LeastRoom) {
        // Narrows the tip to the free strip by taking the margins off the text's width. With 258
        // free and margins of 40, lines break at 218.
        Fit(room - (Area().Size().x - _text->Get<RectTransform>()->Size().x));
        if (!coversOther(Beside)) return Beside;
        // The last resort stands above the target again, where the full width applies.
        Fit(LongestText);
    }
    return Places[0];
}

void CurrencyConfirmationTip::SetPosition(const Rect& target) {
    constexpr float Corner = 42, TailLength = 23;
    const Rect area = AreaAt(target, _place);
    Area().SetAnchoredPosition(area.Center() - UISystem::Canvas().RectTransform().WorldBounds().Center());

    const bool isBeside = _place.Side == 0, isAbove = _place.Side < 0;  // where the tail is
    _tail->GetObject().SetRotation(isBeside ? -90.0f : 0.0f);
    _tail->GetObject().SetScale({1, isAbove ? -1.0f : 1.0f});
    // The tail hangs on the edge that faces the target: the left one when the tip is beside it,
    // the top one when the tip is below, otherwise the bottom one.
    const Vec2 edge = isBeside ? Vec2(0, 0.5f) : Vec2(0.5f, isAbove ? 1 : 0);
    _tail->SetAnchors({edge, edge});
    if (isBeside) return _tail->SetAnchoredPosition({-TailLength, 0});
    // Keeps the tail off the tip's corners when the screen's edge has pushed the tip aside. A tip
    // 300 wide allows 150 - 42 = 108 either way, so a target 130 to the right gets the tail at
    // 108.
    const float reach = std::max(area.Size().x / 2 - Corner, 0.0f);
    _tail->SetAnchoredPosition(
        {std::clamp(target.Center().x - area.Center().x, -reach, reach), isAbove ? TailLength : -TailLength});
}
