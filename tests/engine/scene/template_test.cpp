#include "engine/scene/template.h"

#include "fixture.h"

namespace {

class Lamp : public Component {
public:
    int Watts = 0;
    Ref<Lamp> Next;
    Ref<Object> Stand;
    Event<> Switched;
    std::string Heard;
    void OnTouched() { Heard += "touched "; }
    void Dim(int percent) { Heard += std::to_string(percent); }
    static void Describe(Fields<Lamp>& f) {
        f.Base<Component>();
        f("watts", &Lamp::Watts);
        f("next", &Lamp::Next);
        f("stand", &Lamp::Stand);
        f.Event("switch", &Lamp::Switched);
        f.Method("OnTouched", &Lamp::OnTouched);
        f.Method("Dim", &Lamp::Dim);
    }
};
class PlainLamp : public Lamp {};  // has its base's fields

class TemplateTest : public SceneTest {
protected:
    TemplateTest() { types.Register<Lamp, PlainLamp>(); }
    std::map<std::string, std::string, std::less<>> files;
    Templates templates{[this](std::string_view name) -> std::optional<std::string> {
        const auto file = files.find(name);
        return file == files.end() ? std::nullopt : std::optional(file->second);
    }};
};

TEST_F(TemplateTest, BuildOnOthersAndJoinTheirParts) {
    files["base"] = R"({ "name": "base", "Lamp": { "watts": 5 }, "children": [
        { "name": "foot", "position": [1, 2] }, { "name": "top", "PlainLamp": { "watts": 1 } } ] })";
    files["street"] = R"({ "name": "street", "use": "base",  // a comment
        "Lamp": { "next": "#top", "stand": "#foot" }, "#top": { "PlainLamp": { "watts": 40 } },
        "children": [ { "name": "inner", "use": "base", "Lamp": { "next": "#top" }, "active": false },
                      { "name": "sign", "PlainLamp": {}, "on": { "switch": ["Lamp.Dim", 30] } } ] })";
    Object& street = *templates.Create("street");
    Lamp& lamp = *street.Get<Lamp>();
    EXPECT_EQ(lamp.Watts, 5);
    EXPECT_EQ(lamp.Next->Watts, 40);
    EXPECT_EQ(lamp.Stand->WorldPosition(), Vec2(1, 2));
    EXPECT_EQ(street.Find("inner")->Get<Lamp>()->Next->Watts, 1);  // the nearest of that name
    EXPECT_FALSE(street.Find("inner/foot")->IsActive());
    street.Find("sign")->Get<Lamp>()->Switched.Raise();
    EXPECT_EQ(lamp.Heard, "30");
    EXPECT_EQ(logged, std::vector<std::string>{});
}

TEST_F(TemplateTest, TellWhatIsWrongAndGoOn) {
    files["bad"] = R"({ "name": "bad", "Lamp": { "watts": "bright", "colour": 1, "next": "#nobody" }, "Candle": {},
        "on": { "switch": "Lamp.Explode", "melt": "Lamp.OnTouched" }, "size": [1, 1],
        "children": [ { "name": "part", "use": "missing" } ], "#ghost": {} })";
    files["broken"] = "{ \"name\": }";
    files["circle"] = R"({ "use": "circle" })";
    ASSERT_TRUE(templates.Create("bad"));
    EXPECT_FALSE(templates.Create("broken"));
    templates.Create("circle");
    const std::vector<std::string> expected = {
        "there is no template missing",
        "template bad: part: cannot use part 'missing'",
        "template bad: bad: there is no part '#ghost'",
        "template bad: bad: Lamp has no field 'colour'",
        "template bad: bad: there is no component 'Candle'",
        "template bad: bad: does not know 'size'",
        "template bad: bad: on switch: there is no method 'Lamp.Explode'",
        "template bad: bad: nothing here has an event 'melt'",
        "template bad: bad: Lamp.watts: expected a whole number, got another text",
        "template bad: bad: Lamp.next: there is no object #nobody",
    };
    ASSERT_GE(logged.size(), expected.size());
    for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_EQ(logged[i], expected[i]);
    EXPECT_NE(logged[expected.size()].find("template broken: 1:"), std::string::npos) << logged[expected.size()];
}

}  // namespace
