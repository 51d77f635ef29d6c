/*
 * Fills a scroll view with numbered rows, so that a test can move the content and ask which rows
 * are switched on or blank. `SetUp` stores the templates, the view and the data callbacks in
 * `ScrollParams`; `Refill` builds the list again from the same parameters, so `SetUp` has to come
 * first. Positions are a single number for both directions, which `ScrollTo` and `Position`
 * convert in opposite ways.
 */
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/ui/label.h"
#include "ui/framework/lists/base_scroll_item.h"

/// A row's record is its number.
class NumberRow : public IScrollItem<int> {
public:
    int Number = 0;
    void InitialInitialize(const int& number) override {
        Number = number;
        if (Label* title = GetObject().GetBelow<Label>(true)) title->SetText(fmt::format("No. {}", number));
    }
};

/// A long list beside a scroll view, of the templates "row" and "slot". Its "tab" is the number of rows.
class NumberList : public BaseScrollItem<NumberRow, int, int> {
public:
    Rows Numbers;
    bool IsAtStart = false;

    void SetUp(Int2 rowSize, int count) {
        ScrollParams.ItemOriginal = "row";
        ScrollParams.CarcassOriginal = "slot";
        ScrollParams.CarcassSize = rowSize;
        ScrollParams.Repository = Get<RectTransform>();
        ScrollParams.ScrollRect = Get<ScrollView>();
        ScrollParams.ScrollType = Get<ScrollView>()->IsVertical ? ScrollType::Vertical : ScrollType::Horizontal;
        ScrollParams.HasDummyItem = true;
        ScrollParams.OnShow = [this] { IsAtStart = true; };
        ScrollParams.OnHide = [this] { IsAtStart = false; };
        ScrollParams.DataCollectionByType = [this](int rows, int) -> Rows& {
            // Each key equals its record: three rows give 0, 1 and 2. The callback returns a
            // reference, so the collection has to be a member and not a local.
            for (int number = 0; number < rows; ++number) Numbers[number] = number;
            return Numbers;
        };
        ScrollParams.GettingCollectionProcess = [this](int rows, int searched, std::function<void(Rows&)> take) {
            return Fetch(rows, searched, std::move(take));
        };
        InitializeByDefault();
        Initialize(count, -1, true, true);
    }
    void Refill(int count, int searched = -1) {
        CleanUp();
        Initialize(count, searched, false, false);
    }
    void ScrollTo(float position) const {
        const ScrollView& scroll = *Get<ScrollView>();
        // Position 300 becomes (0, 300) in a vertical list and (-300, 0) in a horizontal one.
        scroll.Content()->SetAnchoredPosition(position * (scroll.IsVertical ? Vec2(0, 1) : Vec2(-1, 0)));
    }
    float Position() const {
        const Vec2 content = Get<ScrollView>()->Content()->AnchoredPosition();
        // One formula serves both directions as long as the other axis is 0: 300 - 0 and 0 -
        // (-300) both give 300.
        return std::round(content.y - content.x);
    }

    /// The positions of the rows that are switched on, the first and the last.
    Int2 Active() const {
        // Stays {-1, -1} when no row is active. With rows 3, 4 and 5 active it ends as {3, 5}; a
        // gap between them would not show.
        Int2 active{-1, -1};
        const auto rows = GetItems();
        for (int row = 0; row < std::ssize(rows); ++row)
            if (rows[std::size_t(row)]->GetObject().IsActive()) active = {active.x < 0 ? row : active.x, row};
        return active;
    }
    /// Rows that should be seen and are not.
    int Blank() const {
        const Rect view = Get<ScrollView>()->Viewport().WorldBounds();
        return int(std::ranges::count_if(GetItems(), [&](const NumberRow* row) {
            // The parent's bounds stand for the row's place, since the row itself is switched off
            // in the case that counts.
            const Rect place = RectTransform::Of(*row->GetObject().Parent())->WorldBounds();
            return !row->GetObject().IsActive() && place.Overlaps(view);
        }));
    }

private:
    // The rows arrive a frame after the request. `take` is passed by value, so the coroutine still
    // owns it after the wait.
    Routine Fetch(int count, int searched, std::function<void(Rows&)> take) {
        co_await NextFrame();
        take(ScrollParams.DataCollectionByType(count, searched));
    }
};
