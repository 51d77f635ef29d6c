#pragma once
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/life/sex_and_age.h"
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

// Everything that moves through the city and is no building.

struct MovableDataItem {
    int Sid = 0;
    std::string View, Preview;  // names of their pictures and animations
    static void Describe(Fields<MovableDataItem>& f) {
        f("ID", &MovableDataItem::Sid)("View", &MovableDataItem::View)("Preview", &MovableDataItem::Preview);
    }
};
using CarsDataItem = MovableDataItem;

struct AnimalDataItem : MovableDataItem {
    std::string UpdateId;  // lives in the worlds of this content update
    static void Describe(Fields<AnimalDataItem>& f) { f.Base<MovableDataItem>()("update", &AnimalDataItem::UpdateId); }
};

/// Speeds are drawn between two bounds; 0 leaves them to whoever brings the walkers.
struct WalkableDataItem : MovableDataItem {
    float MinSpeed = 0, MaxSpeed = 0;
    static void Describe(Fields<WalkableDataItem>& f) {
        f.Base<MovableDataItem>()("MinSpeed", &WalkableDataItem::MinSpeed, IgnoreNull)(
            "MaxSpeed", &WalkableDataItem::MaxSpeed, IgnoreNull);
    }
};

struct CitizenDataItem : WalkableDataItem {
    float MinRunSpeed = 0, MaxRunSpeed = 0;
    bool IsCanRun = true;
    ::Sex Sex = ::Sex::Woman;
    ::Age Age = ::Age::Adult;

    static void Describe(Fields<CitizenDataItem>& f) {
        using C = CitizenDataItem;
        f.Base<WalkableDataItem>()("MinRunSpeed", &C::MinRunSpeed, IgnoreNull)(
            "MaxRunSpeed", &C::MaxRunSpeed, IgnoreNull)("IsCanRun", &C::IsCanRun)("Sex", &C::Sex, ByName)(
            "Age", &C::Age, ByName);
    }
};

/// A choice at the end of a story.
struct HistoryButtonDataItem {
    std::string Text, Result;  // text keys: of the button, and of what comes of it
    std::vector<ScriptableIntInt> Reward;
    static void Describe(Fields<HistoryButtonDataItem>& f) {
        using B = HistoryButtonDataItem;
        f("Text", &B::Text)("Result", &B::Result)("Reward", &B::Reward, RowsOrObject);
    }
};
struct StoryDataItem : IntervalDrivenData {
    std::string Preview, Text;
    float MaxRunSpeed = 0;
    int Timeout = 0;  // seconds until it is told
    HistoryButtonDataItem FirstButton, SecondButton, ThirdButton, FourthButton;

    static void Describe(Fields<StoryDataItem>& f) {
        using S = StoryDataItem;
        f.Base<IntervalDrivenData>()("Preview", &S::Preview)("Text", &S::Text)("MaxRunSpeed", &S::MaxRunSpeed)(
            "Timeout", &S::Timeout, IgnoreNull)("FirstButton", &S::FirstButton)("SecondButton", &S::SecondButton)(
            "ThirdButton", &S::ThirdButton)("FourthButton", &S::FourthButton);
    }
};
/// Someone who walks through the city, stops and tells a story.
struct SmartInvaderDataItem : WalkableDataItem {
    std::string UpdateId;  // comes to the worlds of this content update
    std::vector<StoryDataItem> History;
    int UserLevel = 0;

    static void Describe(Fields<SmartInvaderDataItem>& f) {
        using I = SmartInvaderDataItem;
        f.Base<WalkableDataItem>()("update", &I::UpdateId)("History", &I::History, RowsOrObject | RowsWithId)(
            "UserLevel", &I::UserLevel);
    }
};

struct CarsCitizenData {
    std::vector<CarsDataItem> Cars;
    std::vector<AnimalDataItem> Animals;
    std::vector<CitizenDataItem> Citizens;
    std::vector<SmartInvaderDataItem> SmartInvaders;

    static void Describe(Fields<CarsCitizenData>& f) {
        using D = CarsCitizenData;
        f("Cars", &D::Cars)("Animals", &D::Animals)("Citizens", &D::Citizens)("SmartInvaders", &D::SmartInvaders);
    }
};
class CarsCitizenDataModel final : public ScriptableObjectBase<CarsCitizenData, CarsCitizenData> {};
