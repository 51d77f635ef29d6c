#pragma once
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

/// A JSON tree that keeps the order of members, for small messages and templates. Records are read and written without
/// a tree: see `fields.h`.
using Json = nlohmann::ordered_json;

/// Thrown when a JSON text or a value in it is not as expected; names the place of the mistake.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Parses a text that may hold // and /* */ comments. Throws `JsonError` with line and column.
Json ParseJson(std::string_view text);

/// A text that is JSON already, such as a stored record; written into other JSON texts as it stands.
struct JsonText {
    std::string Text;
    friend bool operator==(const JsonText&, const JsonText&) = default;
};

/// Writes compact JSON into one growing text; the same calls always give the same bytes.
class JsonWriter {
public:
    void BeginObject() { Open('{'); }
    void EndObject() { Close('}'); }
    void BeginArray() { Open('['); }
    void EndArray() { Close(']'); }
    void Key(std::string_view key);
    void Null() { Raw("null"); }
    void Bool(bool value) { Raw(value ? "true" : "false"); }
    void Int(std::int64_t value);
    void Unsigned(std::uint64_t value);
    /// Writes a number as the shortest text that reads back as the same number; whole numbers end in ".0".
    void Float(double value);
    void Float(float value);
    void Text(std::string_view value);
    void Tree(const Json& value);
    void Part(const JsonText& json) { Raw(json.Text); }

    std::string Take() { return std::move(_text); }
    const std::string& Text() const { return _text; }

private:
    void Open(char bracket);
    void Close(char bracket);
    void Raw(std::string_view text);
    void Quote(std::string_view text);
    void Separate();

    std::string _text;
    bool _needsComma = false;
};
