/*
 * Describes records that tie an animation clip, under a key, to a list of positions, each with the
 * id of the thing it applies to.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/geometry.h"

enum class AnimationTypeColor { Blue, Brown, Green, Grey, Grid, Orange, Red, White, Yellow };
enum class Occupation { Drill, Hammer, Worker, Prorab };
enum class Pose { Idle, Sitting, Looking, Back, Collecting, Recieving, SittingFace };

/// Artists' notes on animation clips: where each clip stands on the kinds of buildings that show it.
class AnimationDataModel : public Asset {
public:
    struct PositionData {
        int SecurityId = 0;
        Vec2 Position{0, 0};
        // The strings are the field names in the data, so they must stay as they are even if a
        // member is renamed.
        static void Describe(Fields<PositionData>& f) {
            f("SecurityId", &PositionData::SecurityId);
            f("Position", &PositionData::Position);
        }
    };
    struct AnimationItem {
        std::string Key, Clip;
        std::vector<PositionData> Positions;
        static void Describe(Fields<AnimationItem>& f) {
            f("Key", &AnimationItem::Key);
            f("Positions", &AnimationItem::Positions);
            f("Clip", &AnimationItem::Clip);
        }
    };

    std::vector<AnimationItem> Collection;
    // This name begins with a small letter, unlike those of the nested records.
    static void Describe(Fields<AnimationDataModel>& f) { f("collection", &AnimationDataModel::Collection); }
};
