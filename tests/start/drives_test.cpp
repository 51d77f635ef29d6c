#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <vector>

#include "engine/core/text/pattern.h"
#include "support/temporary_folder.h"

/// Each file "*.drive" in tests/drives/ and its sub-folders is a whole session, played by the game itself.
/// It passes when every step works and the game prints what stands behind "#> ":
///
///     get language
///     #> {"language":"German"}
///
/// Where other features may add to an answer, check only your own member of it: `expect-get wallet /101 65`.
/// After `kill`, `quit` or `wait ended` the rest is played by the next start in the same installation, which announces
/// its errors anew.
/// "shop/buying.drive" is the test Drives.shop/buying. One that begins with "#content NAME" plays build/NAME, which is
/// not the players' content. "#options --constructor --source sources" starts the game with these; `sources` is then a
/// copy of content/.
namespace {

namespace fs = std::filesystem;

struct ExpectedLine {
    int number;  // in the drive's file
    std::string text;
};
struct Start {
    std::string script;
    std::vector<ExpectedLine> expected;
};

std::vector<Start> StartsOf(const fs::path& file) {
    std::vector<Start> starts(1);
    std::ifstream in(file);
    const Pattern ending(R"((^|; )(kill|quit \d+|wait ended)\s*(#.*)?$)");
    int number = 1;
    bool hasEnded = false;
    for (std::string line; std::getline(in, line); ++number) {
        if (line.starts_with("#> "))
            starts.back().expected.push_back({number, line.substr(3)});
        else if (hasEnded)  // empty lines keep the numbers in complaints true
            starts.push_back({std::string(std::size_t(number - 1), '\n'), {}});
        starts.back().script += line + "\n";
        hasEnded = bool(ending.Search(line));
    }
    return starts;
}

/// What stands behind a mark in the file's first line.
std::string Header(const fs::path& file, const std::string& mark, const std::string& otherwise) {
    std::ifstream in(file);
    std::string line;
    std::getline(in, line);
    return line.starts_with(mark) ? line.substr(mark.size()) : otherwise;
}

void Compare(const fs::path& file, const std::vector<ExpectedLine>& expected, const std::string& output) {
    std::istringstream printed(output);
    std::string line;
    for (const auto& [number, text] : expected) {
        if (!std::getline(printed, line)) line = "(nothing)";
        if (line != text) ADD_FAILURE_AT(file.c_str(), number) << "expected: " << text << "\n printed: " << line;
    }
    if (std::getline(printed, line)) ADD_FAILURE_AT(file.c_str(), expected.back().number) << "printed more: " << line;
}

class DriveTest : public testing::Test {
public:
    explicit DriveTest(fs::path file) : _file(std::move(file)) {}

    void TestBody() override {
        const fs::path game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
        const TemporaryFolder folder;  // pictures go there as well
        const std::string options = Header(_file, "#options ", "");
        if (options.find("--source sources") != options.npos)
            fs::copy("content", folder.Path() / "sources", fs::copy_options::recursive);
        for (const Start& start : StartsOf(_file)) {
            folder.Write("script", start.script);
            const fs::path content = fs::absolute("build/" + Header(_file, "#content ", "content"));
            const std::string command =
                fmt::format("cd '{}' && '{}' --content '{}' {} --data data --drive script >out 2>log",
                            folder.Path().string(), game.string(), content.string(), options);
            ASSERT_EQ(std::system(command.c_str()), 0) << _file.string() << ":\n" << folder.Read("log");
            if (!start.expected.empty()) Compare(_file, start.expected, folder.Read("out"));
        }
    }

private:
    fs::path _file;
};

const bool areRegistered = [] {
    std::set<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator("tests/drives"))
        if (entry.path().extension() == ".drive") files.insert(entry.path());
    for (const fs::path& file : files)
        testing::RegisterTest("Drives", file.lexically_relative("tests/drives").replace_extension().c_str(), nullptr,
                              nullptr, __FILE__, __LINE__, [file]() -> testing::Test* { return new DriveTest(file); });
    return true;
}();

}  // namespace
