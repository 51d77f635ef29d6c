#pragma once

// Reads the members of a sound description and says exactly where a mistake is.

#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "artkit/source_file.h"

namespace artkit::sound {

struct Document {
    std::filesystem::path File;
    std::string Text;
    Json Content;

    explicit Document(const std::filesystem::path& file);
};

/// Reads one object of a document. Members that nobody has asked for when `End` is called are reported as misspelt.
class Members {
public:
    explicit Members(const Document& document) : Members(document, document.Content, "") {}

    bool Has(const std::string& name) const { return _value->contains(name); }
    std::vector<std::string> Names() const;
    double Number(const std::string& name, double fallback, double least, double most);
    /// Reads a single number or a list of numbers.
    std::vector<double> Numbers(const std::string& name, std::size_t most);
    std::vector<std::pair<double, double>> Pairs(const std::string& name);
    std::string Text(const std::string& name, const std::string& fallback = "");
    bool Flag(const std::string& name, bool fallback = false);
    Members Object(const std::string& name);
    std::vector<Members> Objects(const std::string& name);
    void End() const;
    [[noreturn]] void Fail(const std::string& name, const std::string& what) const;

private:
    Members(const Document& document, const Json& value, std::string path);
    const Json* Find(const std::string& name);

    const Document* _document;
    const Json* _value;
    std::string _path;  // the object's place in the document, such as /parts/verse/melody
    std::set<std::string> _asked;
};

}  // namespace artkit::sound
