#pragma once

/// What a car shows: it drives, brakes, or turns from one side to another.
enum class CarStateAnimation {
    None,
    Walk,
    Brake,
    RotateUpRight,
    RotateLeftDown,
    RotateLeftUp,
    RotateUpLeft,
    RotateDownRight,
    RotateRightDown,
    RotateDownLeft,
    RotateRightUp,
};
