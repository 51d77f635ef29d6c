#pragma once
#include <functional>
#include <string>
#include <variant>
#include <vector>

class Application;

/// Describes a program that runs on this engine.
struct Program {
    std::string Title, Version;
    /// Sets up the first scene; called once when the application is ready.
    std::function<void(Application&)> Start;
    /// The script to play off-screen when there is no display and no other script. Its pictures are saved in the run's
    /// data folder.
    std::string DemoDrive;

    /// A command-line option of the program; its value is set before `Start`. An option of type `bool` is on when it is
    /// given, and takes no value.
    struct Option {
        std::string Name, Usage, Help;  // "--server", "URL", what it does
        std::variant<std::string*, bool*> Value;
        /// The data folder that the game uses with this option: one within the player's installation, or `Temporary`
        /// for one that ends with the run. A folder given by `--data` is used instead.
        std::string Installation = {};
    };
    static constexpr const char* Temporary = "temporary";
    std::vector<Option> Options = {};
};

/// The whole of `main`: reads the options, opens a window or plays a script, and answers the program's result.
int Launch(const Program& program, int count, char** words);
