#pragma once
#include <unordered_map>

#include "gamedata/common/points.h"
#include "gamedata/list_model.h"

// Data about single pictures. Artists write these files as the game reads them, without the import.

/// Where a building's picture and its bubble stand.
struct IsometricOffsetsDataItem {
    std::string SpriteName;
    PointXY Notification{0, 0}, Sprite{0, 0};
    static void Describe(auto& f) {
        using I = IsometricOffsetsDataItem;
        f("SpriteName", &I::SpriteName);
        f("Notification", &I::Notification);
        f("Sprite", &I::Sprite);
    }
};
struct IsometricOffsetsData {
    std::vector<IsometricOffsetsDataItem> Items;
    static void Describe(auto& f) { f("_isometricOffsetsData", &IsometricOffsetsData::Items); }
};
class IsometricOffsetsDataModel final
    : public ListModel<&IsometricOffsetsData::Items, &IsometricOffsetsDataItem::SpriteName> {};

/// An animation with two marks: whether it is only a still picture, and whether the game needs it.
struct MandatoryAnimation {
    struct AnimationState {
        bool Static = false, Important = false;
        static void Describe(auto& f) {
            f("Static", &AnimationState::Static);
            f("Important", &AnimationState::Important);
        }
    };
    std::string Name;
    AnimationState State;
    static void Describe(auto& f) {
        f("Name", &MandatoryAnimation::Name);
        f("State", &MandatoryAnimation::State);
    }
};
struct MandatoryAnimations {
    std::vector<MandatoryAnimation> Items;
    static void Describe(auto& f) { f("_animationMandatoryDatas", &MandatoryAnimations::Items); }
};
class AnimationMandatoryDataModel final : public ListModel<&MandatoryAnimations::Items, &MandatoryAnimation::Name> {
public:
    bool IsImportant(const std::string& key) const {
        const MandatoryAnimation* animation = GetItem(key);
        return animation && animation->State.Important;
    }
};

/// The picture that stands for an animation in the units constructor, the tool that puts buildings together.
struct AnimationSpriteData {
    std::string AnimationName, Sprite;
    bool IsStatic = false;
    static void Describe(auto& f) {
        using A = AnimationSpriteData;
        f("AnimationName", &A::AnimationName);
        f("Sprite", &A::Sprite);
        f("IsStatic", &A::IsStatic);
    }
};
struct AnimationSpriteDataCollection {
    std::vector<AnimationSpriteData> Data;
    static void Describe(auto& f) { f("Data", &AnimationSpriteDataCollection::Data); }
};
class AnimationSpriteDataModel final
    : public ListModel<&AnimationSpriteDataCollection::Data, &AnimationSpriteData::AnimationName> {
public:
    const std::vector<AnimationSpriteData>& GetCollection() const { return Items(); }
};
