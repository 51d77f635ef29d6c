#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <vector>

/// Each file "tests/drives/*.drive" is a whole session, played by the game itself. It passes when every step works and
/// the game prints what stands behind "#> ":
///
///     get language
///     #> {"language":"German"}
///
/// After `kill` the rest is played by the next start in the same installation.
namespace {

namespace fs = std::filesystem;

struct Start {
    std::string script, expected;
};

std::vector<Start> StartsOf(const fs::path& file) {
    std::vector<Start> starts(1);
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (line.starts_with("#> "))
            starts.back().expected += line.substr(3) + "\n";
        else if (starts.back().script.ends_with("kill\n"))
            starts.push_back({std::string(), std::string()});
        starts.back().script += line + "\n";
    }
    return starts;
}

class Folder {
public:
    Folder() {
        std::string pattern = (fs::temp_directory_path() / "drive-XXXXXX").string();
        _path = mkdtemp(pattern.data());
    }
    ~Folder() { fs::remove_all(_path); }
    fs::path operator/(const char* name) const { return _path / name; }

private:
    fs::path _path;
};

std::string Read(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

class DriveTest : public testing::Test {
public:
    explicit DriveTest(fs::path file) : _file(std::move(file)) {}

    void TestBody() override {
        const fs::path game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
        const Folder folder;  // pictures go there as well
        for (const Start& start : StartsOf(_file)) {
            std::ofstream(folder / "script") << start.script;
            const std::string command = "cd " + (folder / "").string() + " && " + game.string() + " --content " +
                                        fs::absolute("build/content").string() +
                                        " --data data --drive script >out 2>log";
            ASSERT_EQ(std::system(command.c_str()), 0) << Read(folder / "out") << Read(folder / "log");
            if (start.expected.empty()) continue;
            EXPECT_EQ(Read(folder / "out"), start.expected) << Read(folder / "log");
        }
    }

private:
    fs::path _file;
};

const bool areRegistered = [] {
    std::set<fs::path> files;
    for (const auto& entry : fs::directory_iterator("tests/drives"))
        if (entry.path().extension() == ".drive") files.insert(entry.path());
    for (const fs::path& file : files)
        testing::RegisterTest("Drives", file.stem().c_str(), nullptr, nullptr, __FILE__, __LINE__,
                              [file]() -> testing::Test* { return new DriveTest(file); });
    return true;
}();

}  // namespace
