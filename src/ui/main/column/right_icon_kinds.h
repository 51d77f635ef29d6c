#pragma once
#include <string>
#include <vector>

#include "gamedata/offers/offers_data_model.h"
#include "ui/main/column/mid_right_service.h"

/// What an icon in the main screen's right column shows now.
struct RightIconFace {
    std::vector<std::string> Pictures{};  // shown in turn, a minute each; if empty, the time bonus' presents
    std::string Text{};                   // without a text or stars the icon has no label
    OfferMainUiBubble::ColorType Color = OfferMainUiBubble::ColorType::Blue;
    bool HasStars = false;
    bool IsActive = true;  // true when something waits for the player
    bool IsGlowing = false;
    bool IsOver = false;  // true when the offer or gift is over, so the column must choose its icons anew
};

/// How one type of icon in the main screen's right column looks, and what a tap on it does. Both functions get the id
/// of its offer or gift.
struct RightIconKind {
    RightIconFace (*Face)(int id);
    void (*Tap)(int id);

    static const RightIconKind& Of(MidRightService::IconType type);
};
