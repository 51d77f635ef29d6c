#include "foundation/ui/ui_extensions.h"

#include "engine/motion/motion.h"
#include "engine/ui/fixture.h"

namespace {

class UiExtensionsTest : public InterfaceTest {
protected:
    Motion motion;
    Object& object = Make(
        R"({ "name": "list", "size": [200, 400], "ScrollView": { "content": "#content" }, "children": [
             { "name": "content", "anchor": "top left", "size": [200, 1400], "children": [
               { "name": "first", "anchor": "top", "size": [200, 100] },
               { "name": "middle", "anchor": "center", "size": [200, 100] } ] } ] })");
    ScrollView& list = *object.Get<ScrollView>();
    void Frames(double seconds) {
        for (double t = 0; t < seconds; t += 1.0 / 60) Step(), motion.Step();
    }
};

TEST_F(UiExtensionsTest, ScrollsAnElementToTheMiddle) {
    Step();
    const RectTransform &first = Area(*object.Find("content/first")), &middle = Area(*object.Find("content/middle"));
    UiExtensions::VerticalScrollToCenterAnim(list, middle);
    EXPECT_NEAR(list.NormalizedPosition().y, 0.5, 1e-4);
    UiExtensions::VerticalScrollToCenterAnim(list, first, 1);
    Frames(0.5);
    EXPECT_GT(list.NormalizedPosition().y, 0.6);
    EXPECT_LT(list.NormalizedPosition().y, 1);
    UiExtensions::VerticalScrollToCenterAnim(list, middle, 0.2f);  // instead of the first
    Frames(1);
    EXPECT_NEAR(list.NormalizedPosition().y, 0.5, 1e-4);
    UiExtensions::VerticalScrollToCenterAnim(list, first);  // as far as the list goes
    EXPECT_NEAR(list.NormalizedPosition().y, 1, 1e-4);
    UiExtensions::HorizontalScrollToCenterAnim(list, middle);  // there is no room
    EXPECT_NEAR(list.NormalizedPosition().y, 1, 1e-4);
}

}  // namespace
