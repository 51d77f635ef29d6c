/*
 * Checks the order in which components get their calls, and how places pass from parent to child.
 * `Diary` adds each call it gets to one shared text, the object's name followed by a short mark,
 * and `Took` returns that text and empties it, so each check sees only what happened since the
 * last one.
 */
#include "engine/scene/scene.h"

#include "fixture.h"

namespace {

class Diary : public Component {
public:
    // Shared by all diaries, and has to be set before the first is created, as `OnCreate` already
    // writes to it.
    static inline std::string* Page = nullptr;
    void Write(const char* what) { *Page += GetObject().Name + what + " "; }
    std::function<void()> OnNext;

protected:
    void OnCreate() override { Write("+"); }
    void OnEnable() override { Write("on"); }
    void OnStart() override { Write("start"); }
    void OnUpdate() override {
        // The function is taken out before it is called, so it runs once, and what it does comes
        // before this object's own "up".
        if (OnNext) std::exchange(OnNext, {})();
        Write("up");
    }
    void OnDisable() override { Write("off"); }
    void OnDestroy() override { Write("-"); }
};

class Shelf : public Component {
public:
    Ref<Diary> TopBook;
    // The name given here is the one by which the message about an empty `Ref` calls the field.
    static void Describe(Fields<Shelf>& f) { f("topBook", &Shelf::TopBook); }
};

class DiaryTest : public SceneTest {
protected:
    DiaryTest() { Diary::Page = &page; }
    // `page` is destroyed before the members of the base class, so the scene has to go first.
    ~DiaryTest() override { scene.reset(); }  // its objects still write
    std::string Took() { return std::exchange(page, {}); }
    std::string page;
};

TEST_F(DiaryTest, CallsComeInTheirOrder) {
    Object& a = scene->Create("a");
    Object& b = a.AddChild("b");
    b.Add<Diary>();
    a.Add<Diary>();
    // Creation follows the order of adding, not the tree: b comes first although it is the child.
    EXPECT_EQ(Took(), "b+ bon a+ aon ");
    Frame();
    EXPECT_EQ(Took(), "bstart astart bup aup ");
    a.SetActive(false);
    EXPECT_EQ(Took(), "aoff boff ");
    Frame();
    a.SetActive(true);
    // Switching on again goes from parent to child, and from now on a is updated before b.
    EXPECT_EQ(Took(), "aon bon ");
    // What destroys others in its update still sees them act in that frame.
    b.Get<Diary>()->OnNext = [&] { a.Destroy(); };
    Frame();
    EXPECT_EQ(Took(), "aup bup aoff a- boff b- ");
    Frame();
    EXPECT_EQ(Took(), "");
}

TEST_F(DiaryTest, AnEmptyRefSaysWhoseItIs) {
    const Shelf& shelf = scene->Create("hall").AddChild("study").Add<Shelf>();
    try {
        shelf.TopBook->Write("x");
        FAIL();
    } catch (const std::logic_error& e) {
        EXPECT_STREQ(e.what(),
                     "Shelf.topBook of the object study is an empty Ref<{anonymous}::Diary>: "
                     "its template names none, or it is gone");
    }
}

TEST_F(DiaryTest, ComponentsMaySwitchEachOtherOffDuringARound) {
    Diary& a = scene->Create("a").Add<Diary>();
    Diary& b = scene->Create("b").Add<Diary>();
    scene->Create("c").Add<Diary>();
    Frame();
    Took();
    a.OnNext = [&] { b.SetEnabled(false), scene->Create("d").Add<Diary>(); };
    Frame();
    // b loses its turn in the same round, while d, made during the round, starts only in the next
    // frame.
    EXPECT_EQ(Took(), "boff d+ don aup cup ");
    Frame();
    EXPECT_EQ(Took(), "dstart aup cup dup ");
}

TEST_F(SceneTest, PlacesFollowTheirParents) {
    Object& a = scene->Create("a");
    Object& b = a.AddChild("b");
    b.SetPosition({1, 0});
    EXPECT_EQ(b.WorldPosition(), Vec2(1, 0));
    a.SetRotation(90);
    a.SetScale(2);
    a.SetPosition({10, 0});
    // (1, 0) is doubled to (2, 0), turned by 90 degrees to (0, 2) and moved by 10 to (10, 2).
    EXPECT_NEAR(b.WorldPosition().x, 10, 1e-5);
    EXPECT_NEAR(b.WorldPosition().y, 2, 1e-5);
    b.SetParent(nullptr, Keep::WorldPlace);
    EXPECT_NEAR(b.Position().y, 2, 1e-5);
    EXPECT_NEAR(b.Rotation(), 90, 1e-4);
    EXPECT_NEAR(b.Scale().x, 2, 1e-5);
    b.SetParent(&a, Keep::WorldPlace);
    EXPECT_NEAR(b.Position().x, 1, 1e-5);
    // b is a child of a, so this would close a circle; the tree stays as it is and one line is
    // logged.
    a.SetParent(&b);  // refused
    EXPECT_EQ(a.Parent(), nullptr);
    EXPECT_EQ(logged.size(), 1u);
}

}  // namespace
