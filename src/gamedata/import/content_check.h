#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// Mistakes that can be read without a fault and still reach a player: a name that stands for nothing, a price below
/// zero, quests that wait for each other. The build of the content tells of them, and so do the tests.
struct ContentFaults {
    std::vector<std::string> Errors;    // break the game, or hide what was meant to be seen
    std::vector<std::string> Warnings;  // have no effect where one was meant
};

/// `source` is the folder that people edit, and `built` what has been made of it. One line for each mistake, with file
/// and place. Files that are no JSON are left to the build, which names them.
ContentFaults CheckContent(const std::filesystem::path& source, const std::filesystem::path& built);
