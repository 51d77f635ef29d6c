/*
 * Turns a command line into a running game and a process result. The words are read first, then a
 * data folder is chosen, and for a script file the process forks once for each start of the game
 * but the last, so that the parts play one after the other on the same folder. Only then is the
 * application built and the program's `Start` called, after which a script, the demo or the
 * application's own loop takes over. A standard exception on the way becomes a message on stderr
 * and the result 1.
 */
#include "engine/app/launch.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <optional>
#include <sstream>
#include <vector>

#include "engine/app/application.h"
#include "engine/app/drawing_surface.h"
#include "engine/app/drive.h"
#include "engine/core/codec.h"
#include "engine/core/log_book.h"
#include "engine/core/text/pattern.h"

namespace {

constexpr const char* Help = R"(./play                    builds the game and opens it
./play --drive FILE       plays a script off-screen ('-' reads it from standard input); the steps are:
                            wait loaded | wait SECONDS        wait shown OBJECT | wait gone OBJECT
                            wait ended (the game, by itself)
                            tap PLACE                         hold PLACE SECONDS
                            drag PLACE PLACE SECONDS          pinch PLACE FROM TO SECONDS
                            press PLACE ; move PLACE [SECONDS] ; lift
                            wheel PLACE NOTCHES               type TEXT
                            key NAME | key-down NAME | key-up NAME
                            point PLACE                       click PLACE right|middle
                            shot FILE.png                     tree OBJECT
                            get QUESTION                      do OPERATION ...
                            expect OBJECT TEXT                expect-get QUESTION /MEMBER VALUE
                            pause SECONDS                     focus on | focus off
                            allow-error TEXT                  kill
                            zone HOURS                        quit SECONDS (until the next start)
                          A PLACE is X Y in pixels or an OBJECT, such as ShopWindow/close or list/card[2].
                          A drive has done all tutorials, unless it begins with 'do tutorials all' or 'small'.
                          A FILE goes on after a kill, quit or end: with the next start of the game.
                          'get operations' lists all steps. A logged error ends the drive, unless it is allowed.
  --data DIR              keeps everything there, so that the next run goes on where this one ends
  --device NAME           plays as another phone, with an id and, without --data, a folder of its own
  --size WIDTHxHEIGHT     of the screen, 1280x720 unless told otherwise
  --verbose               prints the whole log, which is otherwise only in game.log in the data folder
  --content DIR           what build_content has made
)";

/// A temporary folder, removed at the end of the run that made it, except for the pictures of a demo.
struct TemporaryFolder {
    TemporaryFolder() {
        std::string pattern = (std::filesystem::temp_directory_path() / "game-XXXXXX").string();
        // `mkdtemp` replaces the X's in place, so `pattern` holds the folder's real name only
        // after this call.
        if (!mkdtemp(pattern.data())) throw std::runtime_error("there is no room for temporary files");
        path = pattern;
    }
    ~TemporaryFolder() {
        // A process forked in `StepsOfThisProcess` has a copy of this object, and would otherwise
        // delete the data that the next start of the game goes on with.
        if (getpid() != owner) return;
        std::error_code ignored;
        // Looks at endings only on the top level: `town.png` stays, but a subfolder goes with all
        // that is in it.
        for (const auto& entry : std::filesystem::directory_iterator(path, ignored))
            if (entry.path().extension() != ".png") std::filesystem::remove_all(entry.path(), ignored);
        std::filesystem::remove(path, ignored);  // unless pictures are left
    }
    std::filesystem::path path;
    const pid_t owner = getpid();
};

std::filesystem::path InstallationFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME")) return std::filesystem::path(data) / "brannock-bay";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/brannock-bay";
}

struct Line {
    std::optional<std::string> drive, data, content, device;
    std::string installation;  // the data folder that the program's own options ask for
    Int2 size{1280, 720};
    bool wantsHelp = false, isVerbose = false;
};
// Goes from left to right, so a repeated option overwrites its former value. The program's own
// options are written straight through their pointers, and so have their values before `Start` is
// called.
Line Read(const Program& program, int count, char** words) {
    Line line;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        // Moves `i` on, so that the loop skips the value. Whatever comes next counts as the value:
        // `--data --verbose` names a folder `--verbose`.
        const auto value = [&]() -> std::string {
            if (i + 1 >= count) throw std::runtime_error(word + " needs a value");
            return words[++i];
        };
        // Looked up first, so a program's option hides a built-in one of the same name.
        const auto own = std::ranges::find(program.Options, word, &Program::Option::Name);
        if (own != program.Options.end()) {
            if (bool* const* isOn = std::get_if<bool*>(&own->Value))
                **isOn = true;
            else
                *std::get<std::string*>(own->Value) = value();
            // The last option that names a folder wins; one without a folder leaves the earlier
            // choice alone.
            if (!own->Installation.empty()) line.installation = own->Installation;
        } else if (word == "--device")
            line.device = value();
        else if (word == "--drive")
            line.drive = value();
        else if (word == "--data")
            line.data = value();
        else if (word == "--verbose")
            line.isVerbose = true;
        else if (word == "--content")
            line.content = value();
        else if (word == "--size") {
            const std::string text = value();
            // `800x600` fills both numbers; `800` fills only one and is refused, as is `1280x99`,
            // whose shorter side is below 100.
            if (std::sscanf(text.c_str(), "%dx%d", &line.size.x, &line.size.y) != 2 ||
                std::min(line.size.x, line.size.y) < 100)
                throw std::runtime_error("a size looks like 1280x720");
        } else if (word == "--help" || word == "-h")
            line.wantsHelp = true;
        else
            throw std::runtime_error("unknown option " + word + "; --help lists them");
    }
    return line;
}

/// Splits a script after each "kill", "quit" or "wait ended", since each part needs a new start of the game. Later
/// parts begin with empty lines, so that error messages name the script's own line numbers.
std::vector<std::string> StartsOf(const std::string& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error("there is no script " + file);
    // `tap close; kill # now` ends a start, but `kill; wait loaded` does not, since only blanks or
    // a comment may follow the ending.
    const Pattern ending(R"((^|; *)(kill|quit +\S+|wait +ended)\s*(#.*)?$)"), nothing(R"(^\s*(#.*)?$)");
    std::vector<std::string> starts(1);
    bool hasEnded = false;
    int number = 0;
    for (std::string line; std::getline(in, line); ++number) {
        if (hasEnded && !nothing.Search(line)) {
            starts.emplace_back(number, '\n');
            hasEnded = false;
        }
        starts.back() += line + "\n";
        hasEnded = hasEnded || ending.Search(line);
    }
    return starts;
}

/// Returns the steps of a script that this process has to play. Each start of the game but the last gets a process of
/// its own, one after the other; no value when one has failed.
std::optional<std::string> StepsOfThisProcess(const std::string& file) {
    const std::vector<std::string> starts = StartsOf(file);
    // With three parts, two children play the first two and this process plays the third. A child
    // returns at once with its part and goes on through `Launch` like any other run, while the
    // parent waits, so two parts never play at the same time.
    for (std::size_t i = 0; i + 1 < starts.size(); ++i) {
        const pid_t start = fork();
        if (start < 0) throw std::runtime_error("there is no room for another process");
        if (start == 0) return starts[i];
        int result = 0;
        // The raw status is 0 only after a normal exit with result 0, so a child ended by a signal
        // counts as failed too.
        if (waitpid(start, &result, 0) != start || result != 0) return std::nullopt;
    }
    return starts.back();
}

/// Plays the demo script, and prints the names of its pictures last, below all that the program has logged.
int PlayDemo(Application& application, const std::string& steps, const std::filesystem::path& folder) {
    std::istringstream script(steps);
    const int result = Drive(application, std::cout, std::cerr, folder).Play(script);
    if (result != 0) return result;
    std::puts("There is no display here, so a short drive was played off-screen. These pictures show it:");
    std::istringstream words(steps);
    for (std::string word; words >> word;)
        if (word.ends_with(".png")) std::puts((folder / word).c_str());
    return 0;
}

}  // namespace

int Launch(const Program& program, int count, char** words) {
    try {
        const Line line = Read(program, count, words);
        if (line.wantsHelp) {
            std::fputs(Help, stdout);
            for (const Program::Option& option : program.Options)
                std::printf("  %-23s %s\n", (option.Name + " " + option.Usage).c_str(), option.Help.c_str());
            return 0;
        }
        const bool isDemo = !line.drive && !DrawingSurface::HasDisplay();
        // Declared before `application`, so it is destroyed after it and the folder outlasts the
        // game.
        std::optional<TemporaryFolder> temporary;
        Application::Options options;
        options.Title = program.Title;
        options.Version = program.Version;
        options.IsOffScreen = line.drive || isDemo;
        options.ScreenSize = line.size;
        options.Content = line.content.value_or("content");
        if (line.data)
            options.Data = *line.data;
        else if (options.IsOffScreen || line.installation == Program::Temporary)
            options.Data = temporary.emplace().path;
        else
            options.Data = InstallationFolder() / line.installation;
        if (line.device) {
            // The hash depends on the name alone, so a device that is named again gets the same id
            // and the same subfolder name.
            const std::string id = Md5(*line.device);
            if (!line.data) options.Data /= "device-" + id.substr(0, 8);
            std::filesystem::create_directories(options.Data);
            std::ofstream(options.Data / "device_id") << id << std::endl;  // where `Device` keeps it
        }

        std::optional<std::string> steps;
        // Forks after the data folder is chosen, so that all parts share it, and before the
        // application exists, so that each part makes its own. Standard input is not split, and
        // plays in a single start.
        if (line.drive && *line.drive != "-" && !(steps = StepsOfThisProcess(*line.drive))) return 1;

        // Taken before `options` is moved away. With a device, the data lies one folder deeper,
        // where the clean-up of a temporary folder would remove the pictures too.
        const std::filesystem::path pictures = temporary ? temporary->path : options.Data;
        Application application(std::move(options));
        LogBook::Get().IsVerbose = line.isVerbose;
        program.Start(application);
        if (line.drive) {
            std::istringstream script(steps.value_or(""));
            return Drive(application, std::cout, std::cerr).Play(steps ? script : std::cin);
        }
        if (isDemo) return PlayDemo(application, program.DemoDrive, pictures);
        application.Run();
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
