/*
 * Fills a screen with a long list, a wheel and a carousel, and lets scripts drive and inspect
 * them. Each component sets itself up in OnStart from its own object and children. The operations
 * find a component through the object named in their first word, then call the same methods that a
 * window would. DescribeList reports what a script cannot see directly, such as rows missing from
 * the visible part of the list.
 */
#include "tools/samples/list_samples.h"

#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/ui/label.h"
#include "ui/framework/lists/base_scroll_item.h"
#include "ui/framework/lists/horisontal_scroll_with_dots.h"
#include "ui/framework/lists/scroll_controller.h"

namespace {

/// A row's record is just a number.
class SampleRow : public IScrollItem<int> {
public:
    void InitialInitialize(const int& number) override {
        constexpr const char* Icons[] = {"bread", "milk", "plank", "fish", "apple", "brick", "honey"};
        // The icons repeat after seven rows: number 9 gives 9 % 7 = 2, the plank.
        _icon->SetSprite(Icons[std::size_t(number) % std::size(Icons)]);
        _title->SetText(fmt::format("No. {}", number));
    }
    void CleanUp() override { _animation.Complete(); }
    void PlayShowAnimation(float delay) override {
        // The scale drops to 0 at once, not when the animation begins, so the row stays unseen
        // during its delay.
        GetObject().SetScale(0);
        _animation = Sequence().Wait(delay).Append(ScaleTo(this, 1.0f, 0.25f).Ease(Ease::OutBack));
    }
    void PlayChangeAnimation(float delay) override { PlayAccentAnimation(delay); }
    void PlayAccentAnimation(float delay) override {
        _animation = Sequence().Wait(delay).Append(PunchScale(this, Vec2(0.05f), 0.3f));
    }
    static void Describe(Fields<SampleRow>& f) {
        f("icon", &SampleRow::_icon);
        f("title", &SampleRow::_title);
    }

private:
    Ref<Image> _icon;
    Ref<Label> _title;
    Sequence _animation;
};

/// Its "tab" is the number of rows.
class SampleList : public BaseScrollItem<SampleRow, int, int> {
public:
    // The list's records, each stored under its own number. They live in a member because
    // DataCollectionByType returns a reference to them.
    Rows Numbers;
    bool IsAtStart = false;

    static void Describe(Fields<SampleList>& f) {
        f("row", &SampleList::_row);
        f("rowSize", &SampleList::_rowSize);
        f("count", &SampleList::_count);
    }

protected:
    // ScrollParams has to be complete before the two calls at the end, which build the list from
    // it. The object needs both a RectTransform and a ScrollView, and the latter's direction
    // decides the type of the list.
    void OnStart() override {
        ScrollParams.ItemOriginal = _row;
        ScrollParams.CarcassOriginal = "parts/list_slot";
        ScrollParams.CarcassSize = _rowSize;
        ScrollParams.Repository = Get<RectTransform>();
        ScrollParams.ScrollRect = Get<ScrollView>();
        ScrollParams.ScrollType = Get<ScrollView>()->IsVertical ? ScrollType::Vertical : ScrollType::Horizontal;
        ScrollParams.HasDummyItem = true;
        ScrollParams.OnShow = [this] { IsAtStart = true; };
        ScrollParams.OnHide = [this] { IsAtStart = false; };
        ScrollParams.DataCollectionByType = [this](int count, int) -> Rows& {
            for (int number = 0; number < count; ++number) Numbers[number] = number;
            return Numbers;
        };
        ScrollParams.GettingCollectionProcess = std::bind_front(&SampleList::Fetch, this);
        InitializeByDefault();
        // Here -1 means that no row is searched for, as in list-fill when SEARCHED is left out.
        Initialize(_count, -1, true, true);
    }

private:
    // Hands over the rows one frame late, like a collection that has to be fetched first. The
    // arguments are taken by value because the coroutine still uses them after it has been
    // suspended.
    Routine Fetch(int count, int searched, std::function<void(Rows&)> take) {
        co_await NextFrame();
        take(ScrollParams.DataCollectionByType(count, searched));
    }

    std::string _row;
    Vec2 _rowSize{0, 0};
    int _count = 0;
};

/// Its children are the bubbles.
class SampleWheel : public Component {
public:
    // Works only after OnStart, which creates the wheel.
    void Turn(bool isUp) { _wheel->OnButtonMoveClick(isUp); }
    static void Describe(Fields<SampleWheel>& f) {
        f("chosen", &SampleWheel::_chosen);
        f.Method("Turn", &SampleWheel::Turn);
    }

protected:
    void OnStart() override {
        constexpr float Space = 130;
        std::vector<Ref<RectTransform>> bubbles;
        for (const auto& child : GetObject().Children()) bubbles.emplace_back(RectTransform::Of(*child));
        // Scales a bubble by its distance from the middle: 1 at y = 0, 0.75 at 130 and 0.5 at 260,
        // the same above and below. The references are captured by copy, since the wheel receives
        // this function and the local vector ends with OnStart.
        const auto shrinkOuter = [bubbles] {
            for (const auto& bubble : bubbles)
                bubble->GetObject().SetScale(1 - 0.25f * std::abs(bubble->AnchoredPosition().y) / Space);
        };
        _wheel.emplace(bubbles, Space, 0.5f, shrinkOuter,
                       [this](RectTransform& bubble) { _chosen->SetText(bubble.GetObject().Name); });
        _wheel->SetDefaultPositions();
        _wheel->SetItemsPositions();
        _wheel->CheckItemsBorders();
        // The scale depends on where the bubbles stand, so this first call has to follow the calls
        // that position them.
        shrinkOuter();

        PointerTriggers& finger = GetObject().GetOrAdd<PointerTriggers>();
        finger.On(PointerKind::Drag).Subscribe(this, [this](const PointerEvent& e) { _wheel->OnDrag(e); });
        finger.On(PointerKind::EndDrag).Subscribe(this, [this](const PointerEvent& e) { _wheel->OnDragEnd(e); });
    }

private:
    Ref<Label> _chosen;
    std::optional<ScrollController> _wheel;
};

class SamplePage : public IHorisontalScrollWithDotsElement {};

/// Hands the pages below it to the carousel beside it.
class SamplePages : public Component {
protected:
    // Expects the carousel on this same object and the pages anywhere below it. The carousel gets
    // its one-time setup before the pages, and a page can be selected only once they are in.
    void OnStart() override {
        HorisontalScrollWithDots::Params params;
        for (SamplePage* page : GetObject().AllBelow<SamplePage>()) params.List.emplace_back(page);
        auto& carousel = *Get<HorisontalScrollWithDots>();
        carousel.InitialInitialize();
        carousel.Initialize(params, 0);
        carousel.SelectElement(0, true);
    }
};

// Finds a component by the object that the first word names. A missing object and an object
// without a T give the same error. The reference is good only while that object exists.
template <class T>
T& ShownSample(const Words& words) {
    const Object* object = Sight::Find(words.Text(0));
    if (!object || !object->Get<T>()) throw std::runtime_error("no such sample is shown");
    return *object->Get<T>();
}

// Rows are numbered by their position in GetItems, counting inactive ones too, so "active" holds
// positions and not the numbers that the rows show.
Json DescribeList(const Words& words) {
    const auto& list = ShownSample<SampleList>(words);
    const ScrollView& scroll = *list.ScrollParams.ScrollRect;
    Json active = Json::array();
    int row = 0, blank = 0, emptySlots = 0;
    for (const SampleRow* view : list.GetItems()) {
        const Rect place = RectTransform::Of(*view->GetObject().Parent())->WorldBounds();
        if (view->GetObject().IsActive()) active.push_back(row);
        // Counts the gaps that a player would see: the row is inactive although its parent, the
        // slot, overlaps the viewport. The slot is measured because it marks the place where the
        // row belongs.
        blank += !view->GetObject().IsActive() && place.Overlaps(scroll.Viewport().WorldBounds());
        ++row;
    }
    // An active slot without children takes up room in the list but holds no row.
    for (const auto& slot : scroll.Content()->GetObject().Children())
        emptySlots += slot->IsActive() && slot->Children().empty();
    // Content moves up in a vertical list and left in a horizontal one, so y - x gives a positive
    // distance for both: (0, 240) and (-240, 0) each give 240.
    const Vec2 position = scroll.Content()->AnchoredPosition();
    return {{"active", active},
            {"blank", blank},
            {"emptySlots", emptySlots},
            {"atStart", list.IsAtStart},
            {"position", std::lround(position.y - position.x)},
            {"views", list.GetObject().AllBelow<SampleRow>(true).size()}};
}

}  // namespace

void StartListSamples() {
    ComponentTypes::Get().Register<SampleRow, SampleList, SampleWheel, SamplePage, SamplePages>();
    Operations& operations = Operations::Get();
    operations.AddQuestion("list LIST", DescribeList);
    // The old rows are cleaned up before the list is initialised again. SEARCHED is optional.
    operations.AddAction("list-fill LIST COUNT [SEARCHED]", [](const Words& words) {
        auto& list = ShownSample<SampleList>(words);
        list.CleanUp();
        list.Initialize(words.Int(1), words.Has(2) ? words.Int(2) : -1, false, false);
    });
    // Fills the list through the routine InitializeProcess, where list-fill calls Initialize
    // directly.
    operations.AddAction("list-load LIST COUNT", [](const Words& words) {
        auto& list = ShownSample<SampleList>(words);
        list.CleanUp();
        list.Start(list.InitializeProcess(words.Int(1), -1, true, true));
    });
    // Scrolling is stopped first, so that earlier movement does not shift the new position.
    // POSITION is the distance that DescribeList reports: 240 sets (0, 240) in a vertical list and
    // (-240, 0) in a horizontal one.
    operations.AddAction("list-scroll LIST POSITION", [](const Words& words) {
        ScrollView& scroll = *ShownSample<SampleList>(words).ScrollParams.ScrollRect;
        scroll.Stop();
        scroll.Content()->SetAnchoredPosition(words.Float(1) * (scroll.IsVertical ? Vec2(0, 1) : Vec2(-1, 0)));
    });
    // KEY is passed twice because a row's record is the same number as its key. The script names
    // INDEX first, while the method takes it second.
    operations.AddAction("list-add LIST INDEX KEY", [](const Words& words) {
        ShownSample<SampleList>(words).AddByIndex(words.Int(2), words.Int(1), words.Int(2));
    });
    operations.AddAction("list-remove LIST KEY", [](const Words& words) {
        auto& list = ShownSample<SampleList>(words);
        list.Start(list.PushStack(words.Int(1)));
        list.Numbers.Remove(words.Int(1));
    });
    // Initialises the carousel with no pages at all, to show how it copes with an empty list.
    operations.AddAction("carousel-empty CAROUSEL",
                         [](const Words& words) { ShownSample<HorisontalScrollWithDots>(words).Initialize({}, 0); });
}
