#pragma once
#include "engine/core/fields.h"

// Points as designers and the map editor write them: {"x": 1, "y": 2}. Further members, such as a height, are skipped.

struct PointXY : Vec2 {
    using Vec2::Vec2;
    PointXY(Vec2 point) : Vec2(point) {}
    static void Describe(auto& f) {
        f("x", &PointXY::x);
        f("y", &PointXY::y);
    }
};
/// A point with a height, which means nothing in a flat world, and is only kept.
struct PointXYZ : PointXY {
    using PointXY::PointXY;
    float z = 0;
    static void Describe(auto& f) {
        f.template Base<PointXY>();
        f("z", &PointXYZ::z);
    }
};
struct CellXY : Int2 {
    using Int2::Int2;
    CellXY(Int2 cell) : Int2(cell) {}
    static void Describe(auto& f) {
        f("x", &CellXY::x);
        f("y", &CellXY::y);
    }
};
