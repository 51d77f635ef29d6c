#pragma once
#include <functional>
#include <string>
#include <variant>
#include <vector>

class Application;

/// What a program on this engine is, for its command line and its window.
struct Program {
    std::string Title, Version;
    /// Sets up the first scene; called once when everything is ready.
    std::function<void(Application&)> Start;
    /// Played off-screen when there is no display and no script was given. Its pictures lie where the run keeps its
    /// data.
    std::string DemoDrive;

    /// Options of its own, whose values are there before `Start`. One without a word of its own is only on or off.
    struct Option {
        std::string Name, Usage, Help;  // "--server", "URL", what it does
        std::variant<std::string*, bool*> Value;
        /// Whoever gives it plays in this folder beside the player's installation, or in one that ends with the run.
        /// `--data` still decides.
        std::string Installation = {};
    };
    static constexpr const char* Temporary = "temporary";
    std::vector<Option> Options = {};
};

/// The whole of `main`: reads the options, opens a window or plays a drive, and answers the program's result.
int Launch(const Program& program, int count, char** words);
