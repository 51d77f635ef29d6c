/*
 * Reads and writes whole files, finds places in JSON texts and sums up bytes in a digest. Offsets
 * count bytes from the text's beginning, and Placed turns them into the line and column of a
 * SourceError. WriteFile completes a draft before it touches the real file, so a failed write
 * leaves the old one as it was.
 */
#include "artkit/source_file.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <fstream>

namespace artkit {

namespace {

std::string Placed(const std::filesystem::path& file, std::string_view text, std::size_t offset,
                   const std::string& what) {
    std::string_view before = text.substr(0, std::min(offset, text.size()));
    auto line = 1 + std::count(before.begin(), before.end(), '\n');
    std::size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0: the first line
    return fmt::format("{}:{}:{}: {}", file.string(), line, before.size() - lineStart + 1, what);
}

}  // namespace

SourceError::SourceError(const std::filesystem::path& file, std::string_view text, std::size_t offset,
                         const std::string& what)
    : std::runtime_error(Placed(file, text, offset, what)) {}

SourceError::SourceError(const std::filesystem::path& file, const std::string& what)
    : std::runtime_error(file.string() + ": " + what) {}

std::string ReadFile(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw SourceError(file, "cannot be read");
    std::string text(std::filesystem::file_size(file), '\0');
    stream.read(text.data(), std::streamsize(text.size()));
    // Keeps only what was really read, in case the file shrank after its size was taken.
    text.resize(std::size_t(stream.gcount()));
    return text;
}

void WriteFile(const std::filesystem::path& file, std::string_view bytes) {
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    auto draft = file;
    draft += DraftEnding;
    {
        std::ofstream stream(draft, std::ios::binary | std::ios::trunc);
        stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        // Closing writes out what is still buffered, so a full disk may show only now; the check
        // has to come after it.
        stream.close();
        if (!stream) {
            // With an error code, a failed removal does not throw in place of the SourceError.
            std::error_code ignored;
            std::filesystem::remove(draft, ignored);
            throw SourceError(file, "cannot be written");
        }
    }
    std::filesystem::rename(draft, file);
}

std::string WithoutComments(std::string_view text) {
    std::string result(text);
    bool inString = false;
    for (std::size_t i = 0; i < result.size(); ++i) {
        if (result[i] == '"') inString = !inString;
        // Skips the escaped character, so that \" does not end the string. A // inside a string
        // stays.
        if (inString && result[i] == '\\') ++i;
        if (inString || result.compare(i, 2, "//") != 0) continue;
        while (i < result.size() && result[i] != '\n') result[i++] = ' ';
    }
    return result;
}

Json ParseJson(const std::filesystem::path& file, std::string_view text) {
    try {
        // The last argument lets the parser skip comments itself, so its positions fit the text as
        // it was given.
        return Json::parse(text, nullptr, true, true);
    } catch (const Json::parse_error& error) {
        // The JSON library's text is "[json...] parse error at line 1, column 2: syntax error while ...". Only its end
        // is kept.
        std::string what = error.what();
        std::size_t start = what.find(": ");
        if (start != std::string::npos) what.erase(0, start + 2);
        // The library counts bytes from 1; the test keeps 0 from wrapping around.
        throw SourceError(file, text, error.byte > 0 ? error.byte - 1 : 0, what);
    }
}

std::size_t FindMember(std::string_view text, std::string_view name) {
    std::string quoted = '"' + std::string(name) + '"';
    for (std::size_t at = text.find(quoted); at != std::string_view::npos; at = text.find(quoted, at + 1)) {
        // Only a name followed by a colon is a member: in {"a": "b", "b": 1}, the search for b
        // passes over the value at 6 and returns 11. Members of nested objects count too.
        std::size_t after = text.find_first_not_of(" \t\r\n", at + quoted.size());
        if (after != std::string_view::npos && text[after] == ':') return at;
    }
    return 0;
}

Digest& Digest::Add(std::string_view bytes) {
    auto mix = [this](std::uint64_t word) {
        _a = (_a ^ word) * 0xff51afd7ed558ccd;
        _a ^= _a >> 32;
        _b = (_b + word) * 0xc4ceb9fe1a85ec53;
        _b ^= _b >> 29;
    };
    mix(bytes.size());  // so that "ab" + "c" differs from "a" + "bc"
    for (std::size_t i = 0; i < bytes.size(); i += 8) {
        // Starts from zero because the last piece may have fewer than 8 bytes: 10 bytes make two
        // words, the second with only 2 of them.
        std::uint64_t word = 0;
        std::memcpy(&word, bytes.data() + i, std::min<std::size_t>(8, bytes.size() - i));
        mix(word);
    }
    return *this;
}

std::string Digest::Text() const {
    // Leading zeros keep the text at 32 characters, the StampSize that StampIn cuts out.
    return fmt::format("{:016x}{:016x}", _a, _b);
}

}  // namespace artkit
