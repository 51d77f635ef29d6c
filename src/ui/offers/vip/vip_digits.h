#pragma once
#include <fmt/format.h>

#include "engine/ui/graphic.h"
#include "ui/framework/fields/slots.h"

/// Writes a VIP status in golden digits. The second image is hidden below 10.
inline void ShowVipDigits(Image& first, Image& second, int status) {
    const auto digit = [](int value) { return fmt::format("Numbers_{}", value % 10); };
    first.SetSprite(digit(status > 9 ? status / 10 : status));
    if (ShowIfAny(second, status > 9)) second.SetSprite(digit(status));
}
