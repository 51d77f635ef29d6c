#pragma once
#include <string>
#include <vector>

#include "gamedata/offers/offers_data_model.h"
#include "ui/main/column/mid_right_service.h"

/// What an icon of the right column shows at this moment.
struct RightIconFace {
    std::vector<std::string> Pictures{};  // it shows each for a minute; none: the time bonus' presents
    std::string Text{};                   // without a text or stars there is no label
    OfferMainUiBubble::ColorType Color = OfferMainUiBubble::ColorType::Blue;
    bool HasStars = false;
    bool IsActive = true;  // something waits for the player
    bool IsGlowing = false;
    bool IsOver = false;  // the column has to look anew
};

/// How one type of icon looks and what a tap on it does. Both get the id of its offer or gift.
struct RightIconKind {
    RightIconFace (*Face)(int id);
    void (*Tap)(int id);

    static const RightIconKind& Of(MidRightService::IconType type);
};
