#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The shape of a report on how much room pictures and animations take. Nothing fills it while the game runs.

struct ResourcesUsageSprites {
    int Sid = 0;
    std::vector<std::string> Names, BsSize, ImSize;
    std::int64_t BsAllSize = 0, ImAllSize = 0;
    std::string updates;
    std::vector<int> ResourcesDublicate;
};

struct ResourcesUsageAnimation {
    std::string AnimName;
    std::vector<std::string> CompositonName;
    std::vector<int> Sids;
    std::vector<std::string> Updates;
    std::int64_t Size = 0;
};

struct ResourcesUsageDataModel {
    std::vector<ResourcesUsageSprites> SpritesUsage;
    std::vector<ResourcesUsageAnimation> AnimationsUsage;
};

enum class OrderType {
    BySid,
    ReverseSid,
    SpritesCount,
    ReverseSpritesCount,
    BsSize,
    ReverseBsSize,
    ImSize,
    ReverseImSize
};
