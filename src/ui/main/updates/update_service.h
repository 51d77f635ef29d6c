#pragma once
#include <cstdint>
#include <string>

/// Finds out what the news window shows: the update that runs now, and the one that comes next.
class UpdateService {
public:
    struct Params {
        std::string PanelTitle, UpdateTitle, UpdateDescription;
        std::string NextPanelTitle, NextUpdateTitle, NextUpdateDescription, NextUpdateDate;
        std::string TextFbButtonDiscuss, TextUpdateButton, TextAnnouncementButton, TextFbButton;
        std::string PersonageForCurrentUpdate, PersonageForAnnouncedUpdate;  // names of sprites
        std::int64_t UnixTimeToNextUpdate = 0;                               // 0 while nobody knows it
        std::string CommunityLink, DiscussLink;
    };
    Params GetParams() const;
};
