#pragma once
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/life/sex_and_age.h"
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

// Everything that moves through the city: cars, animals and people.

struct MovableDataItem {
    int Sid = 0;
    std::string View, Preview;  // names of pictures and animations
    static void Describe(auto& f) {
        f("ID", &MovableDataItem::Sid);
        f("View", &MovableDataItem::View, NamesOther);
        f("Preview", &MovableDataItem::Preview, NamesOther);
    }
};
using CarsDataItem = MovableDataItem;

struct AnimalDataItem : MovableDataItem {
    std::string UpdateId;  // the animal lives in the worlds of this content update
    static void Describe(auto& f) {
        f.template Base<MovableDataItem>();
        f("update", &AnimalDataItem::UpdateId, NamesUpdate);
    }
};

/// Someone who walks through the city, at a random speed between the two bounds. At 0, the code that creates the
/// walkers chooses.
struct WalkableDataItem : MovableDataItem {
    float MinSpeed = 0, MaxSpeed = 0;
    static void Describe(auto& f) {
        f.template Base<MovableDataItem>();
        f("MinSpeed", &WalkableDataItem::MinSpeed, IgnoreNull);
        f("MaxSpeed", &WalkableDataItem::MaxSpeed, IgnoreNull);
    }
};

struct CitizenDataItem : WalkableDataItem {
    float MinRunSpeed = 0, MaxRunSpeed = 0;
    bool IsCanRun = true;
    ::Sex Sex = ::Sex::Woman;
    ::Age Age = ::Age::Adult;

    static void Describe(auto& f) {
        using C = CitizenDataItem;
        f.template Base<WalkableDataItem>();
        f("MinRunSpeed", &C::MinRunSpeed, IgnoreNull);
        f("MaxRunSpeed", &C::MaxRunSpeed, IgnoreNull);
        f("IsCanRun", &C::IsCanRun);
        f("Sex", &C::Sex, ByName);
        f("Age", &C::Age, ByName);
    }
};

/// An answer that the player can choose at the end of a visitor's story.
struct HistoryButtonDataItem {
    std::string Text, Result;  // text keys of the button, and of what comes of this choice
    std::vector<ScriptableIntInt> Reward;
    static void Describe(auto& f) {
        using B = HistoryButtonDataItem;
        f("Text", &B::Text);
        f("Result", &B::Result);
        f("Reward", &B::Reward, RowsOrObject | NamesGift);
    }
};
struct StoryDataItem : IntervalDrivenData {
    std::string Preview, Text;  // the beginning of its pictures' names, and a text key
    float MaxRunSpeed = 0;
    int Timeout = 0;  // seconds before the visitor offers to tell the story
    HistoryButtonDataItem FirstButton, SecondButton, ThirdButton, FourthButton;

    static void Describe(auto& f) {
        using S = StoryDataItem;
        f.template Base<IntervalDrivenData>();
        f("Preview", &S::Preview, NamesOther);
        f("Text", &S::Text);
        f("MaxRunSpeed", &S::MaxRunSpeed);
        f("Timeout", &S::Timeout, IgnoreNull);
        f("FirstButton", &S::FirstButton);
        f("SecondButton", &S::SecondButton);
        f("ThirdButton", &S::ThirdButton);
        f("FourthButton", &S::FourthButton);
    }
};
/// A visitor who walks through the city, stops and tells a story.
struct SmartInvaderDataItem : WalkableDataItem {
    std::string UpdateId;  // the visitor comes to the worlds of this content update
    std::vector<StoryDataItem> History;
    int UserLevel = 0;

    static void Describe(auto& f) {
        using I = SmartInvaderDataItem;
        f.template Base<WalkableDataItem>();
        f("update", &I::UpdateId, NamesUpdate);
        f("History", &I::History, RowsOrObject | RowsWithId);
        f("UserLevel", &I::UserLevel);
    }
};

struct CarsCitizenData {
    std::vector<CarsDataItem> Cars;
    std::vector<AnimalDataItem> Animals;
    std::vector<CitizenDataItem> Citizens;
    std::vector<SmartInvaderDataItem> SmartInvaders;

    static void Describe(auto& f) {
        using D = CarsCitizenData;
        f("Cars", &D::Cars);
        f("Animals", &D::Animals);
        f("Citizens", &D::Citizens);
        f("SmartInvaders", &D::SmartInvaders);
    }
};
class CarsCitizenDataModel final : public ScriptableObjectBase<CarsCitizenData, CarsCitizenData> {};
