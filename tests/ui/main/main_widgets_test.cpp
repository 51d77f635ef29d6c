/*
 * Builds two widgets from JSON and drives them by direct calls rather than through a screen. One
 * test reads a counter's text and its arrival callback at chosen moments of a roll, the other the
 * height of a button bar and which of its buttons are on. The lengths of the waits are part of
 * what is checked.
 */
#include "ui/framework/fixture.h"
#include "ui/main/widgets/indicator.h"
#include "ui/main/widgets/small_widgets.h"

namespace {

/// Widgets for main screens that come later: nothing else plays them yet.
class MainWidgetTest : public WindowTest {
protected:
    // Both types must be registered before a test calls Make, whose JSON names them as keys.
    MainWidgetTest() { ComponentTypes::Get().Register<Indicator, HideablePanel>(); }
};

TEST_F(MainWidgetTest, AnIndicatorRollsToTheNewAmountAndTellsWhenItIsThere) {
    Object& object =
        Make(R"({ "size": [200, 50], "Label": {}, "Indicator": { "text": "#widget", "icon": "#widget" } })");
    auto& indicator = *object.Get<Indicator>();
    int arrivals = 0;
    indicator.InitialInitialize({.Callback = [&] { ++arrivals; }});
    indicator.Initialize({.SecurityId = 3, .Prefix = [] { return "x"; }});
    const auto changeTo = [&](int total) { indicator.ViewCalculate({.Sid = 3, .Total = total}); };

    // The first amount is shown within 0.1 seconds and counts as an arrival. The fall from 50 to
    // 10 is still under way after 0.4 seconds, and has ended, with the second arrival, after 1.4.
    changeTo(50);
    Wait(0.1);
    EXPECT_EQ(object.Get<Label>()->Text(), "x50") << "nobody counts up from nothing";
    changeTo(10);
    Wait(0.4);
    EXPECT_TRUE(indicator.Count() > 10 && indicator.Count() < 50) << indicator.Count();
    EXPECT_EQ(arrivals, 1);
    Wait(1);
    EXPECT_EQ(object.Get<Label>()->Text(), "x10");
    EXPECT_EQ(arrivals, 2);
}

TEST_F(MainWidgetTest, ABarOfButtonsSinksAndComesBack) {
    Object& object = Make(R"({ "size": [9, 9], "HideablePanel": { "panels": ["#fader", "#left", "#right"],
        "elements": ["#a", "#b", "#c", "#d", "#e", "#f", "#g", "#h"] }, "children": [ { "name": "fader" },
            { "name": "left", "children": [ { "name": "a" }, { "name": "b" }, { "name": "c" }, { "name": "d" } ] },
            { "name": "right", "children": [ { "name": "e" }, { "name": "f" }, { "name": "g" }, { "name": "h" } ] } ] })");
    auto& bar = *object.Get<HideablePanel>();
    const auto height = [&] { return object.Find("left")->Get<RectTransform>()->AnchoredPosition().y; };
    bar.Hide();
    Wait(1);
    EXPECT_EQ(height(), -500);
    bar.Show();
    Wait(1);
    EXPECT_EQ(height(), 0);

    // EnableAll does not switch on every element: "g", the seventh in the list, stays off, so the
    // order of "elements" matters.
    bar.DisableAll();
    bar.EnableAll();
    EXPECT_TRUE(object.Find("a")->IsActiveSelf());
    EXPECT_FALSE(object.Find("g")->IsActiveSelf()) << "roads have a button of their own";
}

}  // namespace
