#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// Mistakes in content that can be read and so would reach players: a name that stands for nothing, a price below zero,
/// quests that wait for each other. The content build and the tests report them.
struct ContentFaults {
    std::vector<std::string> Errors;    // mistakes that break the game, or hide what was meant to be seen
    std::vector<std::string> Warnings;  // settings that have no effect where one was meant
};

/// Checks the content: `source` is the folder that people edit, and `built` what has been made of it. Returns one line
/// for each mistake, with file and place. The content build itself names files that are no JSON.
ContentFaults CheckContent(const std::filesystem::path& source, const std::filesystem::path& built);
