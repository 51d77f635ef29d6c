#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// Mistakes in the content that can be read without a fault and still reach a player: a name that stands for nothing, a
/// price below zero, quests that wait for each other. The content build reports them, and so do the tests.
struct ContentFaults {
    std::vector<std::string> Errors;    // mistakes that break the game, or hide what was meant to be seen
    std::vector<std::string> Warnings;  // settings that have no effect where one was meant
};

/// Checks the content: `source` is the folder that people edit, and `built` what has been made of it. Returns one line
/// for each mistake, with file and place. Files that are no JSON are left to the content build, which names them.
ContentFaults CheckContent(const std::filesystem::path& source, const std::filesystem::path& built);
