#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <vector>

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
std::vector<ExpectedLine> ExpectedOf(const fs::path& file) {
    std::vector<ExpectedLine> expected;
    std::ifstream in(file);
    int number = 1;
    for (std::string line; std::getline(in, line); ++number)
        if (line.starts_with("#> ")) expected.push_back({number, line.substr(3)});
    return expected;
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
        const fs::path content = fs::absolute("build/" + Header(_file, "#content ", "content"));
        const std::string command =
            fmt::format("cd '{}' && '{}' --content '{}' {} --data data --drive '{}' >out 2>log", folder.Path().string(),
                        game.string(), content.string(), options, fs::absolute(_file).string());
        ASSERT_EQ(std::system(command.c_str()), 0) << _file.string() << ":\n" << folder.Read("log");
        if (const auto expected = ExpectedOf(_file); !expected.empty()) Compare(_file, expected, folder.Read("out"));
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
