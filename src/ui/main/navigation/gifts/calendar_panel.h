#pragma once
#include <vector>

#include "engine/ui/label.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/main/navigation/navigation_panel.h"

/// One day of the calendar in which the player ticks off a day at each visit.
class CalendarMarkItem : public Component {
public:
    enum class State { Default, Highlight, Checked };

    void InitialInitialize(int day);
    void Initialize(State state);
    /// Plays the animation that draws the day's check mark.
    void SetSequence();
    static void Describe(Fields<CalendarMarkItem>& f);

private:
    Ref<CanvasGroup> _canvasGroupHighlighted, _canvasGroupDefault;
    Ref<Image> _imageBack, _checkMark;
    Ref<Label> _textMeshDay;
    Ref<Object> _shine;
    Sequence _sequence;
};

/// The prize for ticking off all days of the calendar.
class CalendarRepresentation : public Component {
public:
    void InitialInitialize(int sid);
    Image& GetImage() const { return *_imageBeautyShot; }
    static void Describe(Fields<CalendarRepresentation>& f);

private:
    Ref<Image> _imageBeautyShot;
    Ref<Label> _title;
};

/// The calendar in the hub of gifts and offers; `CalendarService` has its rules.
class CalendarPanel : public NavigationPanel {
public:
    Sections Section() const override { return Sections::Calendar; }
    Routine LoadDependency() override { return LoadInto(_headerImage, "B_BankVault"); }
    static void Describe(Fields<CalendarPanel>& f);

protected:
    void InitialInitialize() override;
    void Initialize() override;

private:
    static CalendarMarkItem::State GetCurrent(int current, int day);
    void ShowDays();
    void OnTick();
    void MarkingButtonAction();

    ItemPool<CalendarMarkItem> _items;
    Ref<CalendarRepresentation> _representation;
    Ref<Object> _gameObjectButton, _bottomText;
    Ref<Label> _textButton;
    Ref<Image> _headerImage;
};
