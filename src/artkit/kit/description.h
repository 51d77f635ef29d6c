#pragma once

// Reads descriptions: the short texts that say what a picture looks like, and the named parts of which it is made.
//
//   "cottage": { "with": { "roof": "#ef6a4f" },            parameters and their usual values
//                "footprint": [4, 4],
//                "parts": [ { "draw": "house", "size": [3, 3, 2], "roof": { "colour": "$roof" } } ] },
//   "cottage_blue": { "use": "cottage", "roof": "#5b86d6" }   a cottage with another roof, and perhaps more "parts"
//
// A part may "use" a description as well and put it "at" a place of its own; "repeat": [count, x, y, z] draws a part
// several times, each a step further, "scatter": [count, width, depth, seed] anywhere in a rectangle.

#include <map>
#include <set>
#include <string>
#include <vector>

#include "artkit/kit/colour.h"
#include "artkit/source_file.h"

namespace artkit {

/// All descriptions of a content folder by name; any of them can use any other.
using Library = std::map<std::string, Json, std::less<>>;

/// Returns a picture's description with all that it uses written out and every parameter filled in: what the kit draws,
/// and all that the picture depends on. Throws std::runtime_error for an unknown name or parameter.
Json Expanded(const Library& library, const Json& description);

/// Reads the members of one described part of a picture, such as a roof. Done, called when all known members are read,
/// throws at any others: their names are misspelt.
class Members {
public:
    explicit Members(const Json& object, std::string what = {});

    const std::string& Name() const { return _name; }  // the value of "draw": what kind of thing it is
    bool Has(const char* key) const { return _object.contains(key); }
    double Number(const char* key, double otherwise);
    int Whole(const char* key, int otherwise) { return int(Number(key, otherwise)); }
    bool Flag(const char* key, bool otherwise);
    std::string Text(const char* key, const std::string& otherwise);
    /// Returns a member that is a list of as many numbers as its default, `otherwise`.
    std::vector<double> Numbers(const char* key, const std::vector<double>& otherwise);
    /// Returns a member that is an object or a list of objects; JSON null when there is none.
    const Json& Part(const char* key);
    void Ignore(std::initializer_list<const char*> keys) { _read.insert(keys.begin(), keys.end()); }
    const Json& Object() const { return _object; }
    artkit::Colour Colour(const char* key, artkit::Colour otherwise);

    void Done() const;

private:
    const Json* Find(const char* key);
    [[noreturn]] void Fail(const char* key, const char* wanted) const;

    const Json& _object;
    std::string _name;
    std::set<std::string, std::less<>> _read{"draw", "at", "comment"};
};

}  // namespace artkit
