// build_content SOURCE OUT                 turns content/ into what the game loads
// build_content --sheet OUT SCENE PICTURE  composes a little town from the sprites of a build, to see them together
#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <string_view>

#include "artkit/content_builder.h"
#include "artkit/sheet.h"
#include "artkit/source_file.h"

int main(int count, char** words) try {
    if (count == 5 && std::string_view(words[1]) == "--sheet") {
        artkit::DrawSheet(words[2], words[3], words[4]);
        return 0;
    }
    if (count != 3 || words[1][0] == '-') {
        fmt::print(stderr, "build_content SOURCE OUT\nbuild_content --sheet OUT SCENE PICTURE\n");
        return 2;
    }
    // A newer tool may draw the same descriptions otherwise, so the tool itself is one of the sources.
    const auto tool = artkit::Digest().Add(artkit::ReadFile("/proc/self/exe")).Text();
    const artkit::BuildReport report = artkit::BuildContent(words[1], words[2], tool);
    for (const std::string& error : report.Errors) fmt::print(stderr, "{}\n", error);
    if (report.Built > 0) fmt::print("content: {} built, {} unchanged\n", report.Built, report.Unchanged);
    return report.Errors.empty() ? 0 : 1;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
