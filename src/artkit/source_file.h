#pragma once

// Reads what people edit and writes what the game loads: texts with places for error messages, JSON with comments,
// digests, and files that are never seen half written.

#include <cstdint>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

namespace artkit {

using Json = nlohmann::json;

/// A mistake in a source file. Its text begins with "file:line:column: ", as editors understand it.
class SourceError : public std::runtime_error {
public:
    SourceError(const std::filesystem::path& file, std::string_view text, std::size_t offset, const std::string& what);
    SourceError(const std::filesystem::path& file, const std::string& what);
};

/// One of the files that people edit.
struct SourceFile {
    std::filesystem::path File;  // the path by which the file is opened, and named in messages
    std::string Place;           // the path below the source folder, with slashes
    std::string Text;
};

std::string ReadFile(const std::filesystem::path& file);

/// The ending of drafts. `WriteFile` writes a draft beside the file first and then renames it, so that a killed build
/// leaves a whole file.
inline constexpr const char* DraftEnding = ".new";
void WriteFile(const std::filesystem::path& file, std::string_view bytes);

/// Replaces // comments by blanks; everything else, line breaks included, keeps its place.
std::string WithoutComments(std::string_view text);

/// Parses JSON that may have // comments; throws a SourceError with the place of the first mistake.
Json ParseJson(const std::filesystem::path& file, std::string_view text);

/// Returns where a JSON text first has the member `name`; the text's beginning when it has none.
std::size_t FindMember(std::string_view text, std::string_view name);

/// A running digest of everything that a built file depends on. Not for secrets: it only has to notice changes.
class Digest {
public:
    Digest& Add(std::string_view bytes);
    std::string Text() const;

private:
    std::uint64_t _a = 0x9e3779b97f4a7c15, _b = 0xc2b2ae3d27d4eb4f;
};

}  // namespace artkit
