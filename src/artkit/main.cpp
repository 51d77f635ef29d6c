#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string_view>
#include <utility>
#include <vector>

#include "artkit/content_builder.h"
#include "artkit/offsets.h"
#include "artkit/overlay.h"
#include "artkit/sheet.h"
#include "artkit/source_file.h"
#include "gamedata/bundles/bundle_packer.h"
#include "gamedata/import/content_check.h"
#include "gamedata/import/design_import.h"

/// Digests of the tool's own sources, made by the build: see `digest_of_sources` in CMakeLists.txt.
extern const char *PictureToolDigest, *SoundToolDigest;

namespace {

constexpr const char* Usage =
    "build_content SOURCE OUT                 builds the folder SOURCE, as content/, into what the game loads, in OUT\n"
    "build_content SOURCE OUT OVERLAY OTHER   does the same, and again into OTHER, with the changes of an overlay\n"
    "build_content --sheet OUT SCENE PICTURE  draws a little town with the sprites of a build, to see them together\n";

/// The folder of all built files. The game gets some of them singly, and the others in bundles.
constexpr const char* Files = "files";

artkit::Importer::Result ImportDesign(const std::filesystem::path& source) {
    auto [files, broken, errors] = ImportDesignData(source, std::time(nullptr));
    return {std::move(files), std::move(broken), std::move(errors)};
}

/// Returns whether all content could be built.
bool Build(const std::filesystem::path& source, const std::filesystem::path& out) {
    if (!is_directory(source / "pictures"))
        throw std::runtime_error(source.string() +
                                 " has no pictures. An overlay is built behind the content that it "
                                 "changes: build_content SOURCE OUT OVERLAY OTHER");
    // A newer tool may import and pack the same sources differently, so the tool itself is one of the sources.
    static const auto tool = artkit::Digest().Add(artkit::ReadFile("/proc/self/exe")).Text();
    const std::filesystem::path files = out / Files;
    const artkit::BuildReport report = artkit::BuildContent(
        source, files, PictureToolDigest,
        {{std::begin(ImportedFolders), std::end(ImportedFolders)}, ImportDesign, tool}, SoundToolDigest);
    artkit::WriteOffsets(source, files);
    const PackReport packed = PackBundles(files, out, tool);
    ContentFaults faults = CheckContent(source, files);
    std::vector<std::string> errors;
    for (const auto* some : {&report.Errors, &std::as_const(faults.Errors), &packed.Errors})
        errors.insert(errors.end(), some->begin(), some->end());
    // A syntax error in one file makes other things seem missing. Only syntax errors are shown then, or the one comma
    // that matters would be hard to find.
    const auto isSyntax = [](const std::string& error) { return error.find(": syntax error") != error.npos; };
    if (std::ranges::any_of(errors, isSyntax)) {
        std::erase_if(errors, std::not_fn(isSyntax));
        faults.Warnings.clear();
    }
    for (const std::string& error : errors) fmt::print(stderr, "{}\n", error);
    for (const std::string& warning : faults.Warnings) fmt::print(stderr, "{} (a warning)\n", warning);
    if (report.Built > 0) fmt::print("content: {} built, {} unchanged\n", report.Built, report.Unchanged);
    if (packed.Built > 0) fmt::print("bundles: {} packed, {} unchanged\n", packed.Built, packed.Unchanged);
    return errors.empty();
}

/// Builds a variant of the content, with the changes of an overlay. Begins with a copy of the first build, so that no
/// picture is drawn twice. The two builds share their files on disk, until one writes a file anew.
bool BuildOther(const std::filesystem::path& source, const std::filesystem::path& out,
                const std::filesystem::path& overlay, const std::filesystem::path& other) {
    using enum std::filesystem::copy_options;
    if (exists(other / Files)) remove_all(other);
    copy(out, other, recursive | create_hard_links);
    const std::filesystem::path merged = other / "sources";
    artkit::MergeSources(source, overlay, merged);
    return Build(merged, other);
}

}  // namespace

int main(int count, char** words) try {
    if (count == 5 && std::string_view(words[1]) == "--sheet") {
        artkit::DrawSheet(std::filesystem::path(words[2]) / Files, words[3], words[4]);
        return 0;
    }
    if ((count != 3 && count != 5) || words[1][0] == '-') {
        fmt::print(stderr, "{}", Usage);
        return 2;
    }
    const bool isGood = Build(words[1], words[2]) && (count == 3 || BuildOther(words[1], words[2], words[3], words[4]));
    return isGood ? 0 : 1;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
