/*
 * Turns a nested description into one flat list of drawable parts, and reads the members of such
 * parts with checks. Expanded fills in the parameters through Filled, then Append walks the
 * result, follows what it uses from the library and adds up the offsets on the way, so that the
 * parts come out with final places. Members notes the keys it is asked for. Done compares these
 * with the keys present, so it has to come after the reads.
 */
#include "artkit/kit/description.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "artkit/kit/chance.h"

namespace artkit {

namespace {

using Scope = std::map<std::string, Json, std::less<>>;

/// Replaces each "$name" by the value of that parameter. A list for a "$name" within a list joins that list, so that a
/// parameter can add parts; a member that becomes null is left out, so that a parameter can remove something.
Json Filled(const Json& value, const Scope& scope) {
    if (value.is_string()) {
        const auto& text = value.get_ref<const std::string&>();
        // The whole text after the "$" is the name; a "$" further in, as in "a$b", is plain text.
        // The value found is returned as it is, without filling it again.
        if (!text.starts_with('$')) return value;
        auto found = scope.find(std::string_view(text).substr(1));
        if (found == scope.end()) throw std::runtime_error(fmt::format("there is no parameter '{}'", text));
        return found->second;
    }
    if (value.is_object()) {
        Json result = Json::object();
        for (const auto& [key, member] : value.items()) {
            if (Json filled = Filled(member, scope); !filled.is_null()) result[key] = std::move(filled);
        }
        return result;
    }
    if (value.is_array()) {
        Json result = Json::array();
        for (const Json& element : value) {
            Json filled = Filled(element, scope);
            // A literal list within a list, such as [[1, 2]], stays nested; the text check lets
            // just a "$name" be spliced.
            if (filled.is_array() && element.is_string()) {
                result.insert(result.end(), filled.begin(), filled.end());
            } else {
                result.push_back(std::move(filled));
            }
        }
        return result;
    }
    return value;
}

// Reads up to three numbers after skipping `first` entries: [5, 1, 0, 2] with `first` 1 gives {1,
// 0, 2}. Numbers left out stay 0, and so does the whole place if the key is absent.
std::array<double, 3> PlaceOf(const Json& part, const char* key = "at", std::size_t first = 0) {
    std::array<double, 3> place{};
    auto found = part.find(key);
    if (found == part.end()) return place;
    if (!found->is_array() || found->size() > 3 + first)
        throw std::runtime_error(fmt::format("'{}' needs [x, y, z]", key));
    for (std::size_t i = first; i < found->size(); ++i) {
        if (!(*found)[i].is_number()) throw std::runtime_error(fmt::format("'{}' needs numbers", key));
        place[i - first] = (*found)[i].get<double>();
    }
    return place;
}

/// Appends the parts that a picture's description stands for, with repetitions and what it uses of the library, all
/// moved by `offset`.
void Append(const Library& library, const Json& description, std::array<double, 3> offset, Json& result, int depth) {
    if (!description.is_object()) throw std::runtime_error("a description is an object in braces");
    // The depth grows with nested parts, repetitions and scattering as well as with uses, so
    // honest nesting has to fit into the same 16 levels.
    if (depth > 16) throw std::runtime_error("descriptions use each other in a ring");
    if (auto repeat = description.find("repeat"); repeat != description.end()) {
        Json once = description;
        // Without this the recursive call would find "repeat" again. The copy keeps its "at",
        // which is added to the offset of each repetition.
        once.erase("repeat");
        const auto step = PlaceOf(description, "repeat", 1);
        // PlaceOf has thrown by now if this is no list, so indexing it is sound. A missing step or
        // a count that is no whole number becomes -1 and ends in the same error as a bad range.
        const int count = repeat->size() > 1 && (*repeat)[0].is_number_integer() ? (*repeat)[0].get<int>() : -1;
        if (count < 0 || count > 500) throw std::runtime_error("'repeat' needs [count, x, y, z]");
        for (int i = 0; i < count; ++i) {
            Append(library, once, {offset[0] + step[0] * i, offset[1] + step[1] * i, offset[2] + step[2] * i}, result,
                   depth + 1);
        }
        return;
    }
    if (auto scatter = description.find("scatter"); scatter != description.end()) {
        Json once = description;
        once.erase("scatter");
        const auto room = PlaceOf(description, "scatter", 1);
        const int count = scatter->size() > 2 && (*scatter)[0].is_number_integer() ? (*scatter)[0].get<int>() : -1;
        if (count < 0 || count > 500) throw std::runtime_error("'scatter' needs [count, width, depth, seed]");
        // Here `room` holds width, depth and seed. The generator starts afresh on each call, so a
        // scattered part that is also repeated shows the same pattern in every repetition.
        Chance chance(std::uint64_t(room[2]) + 77);
        for (int i = 0; i < count; ++i) {
            // The order of the two draws matters: taking y first would move the copies in existing
            // pictures.
            const double x = chance.Between(0, room[0]), y = chance.Between(0, room[1]);
            Append(library, once, {offset[0] + x, offset[1] + y, offset[2]}, result, depth + 1);
        }
        return;
    }
    const auto place = PlaceOf(description);
    for (std::size_t i = 0; i < 3; ++i) offset[i] += place[i];
    if (description.contains("draw")) {
        // A part with "draw" is a leaf: its own "at" is replaced by the summed place, and its
        // other members are passed on unread.
        Json part = description;
        part["at"] = offset;
        result["parts"].push_back(std::move(part));
        return;
    }

    if (auto use = description.find("use"); use != description.end()) {
        auto used = use->is_string() ? library.find(use->get_ref<const std::string&>()) : library.end();
        if (used == library.end()) throw std::runtime_error(fmt::format("there is no description {}", use->dump()));
        Scope scope;
        Json body = used->second;
        // The names under "with" are the parameters a description accepts, and their values the
        // defaults that the loop below may replace.
        if (auto with = body.find("with"); with != body.end()) {
            for (const auto& [name, value] : with->items()) scope[name] = value;
            body.erase("with");
        }
        for (const auto& [name, value] : description.items()) {
            if (name == "use" || name == "at" || name == "parts" || name == "footprint" || name == "comment") continue;
            auto parameter = scope.find(name);
            if (parameter == scope.end()) {
                throw std::runtime_error(fmt::format("{} has no parameter '{}'", use->dump(), name));
            }
            // The value needs no filling here, since the caller's own parameters were put in
            // before Append saw this description.
            parameter->second = value;
        }
        Append(library, Filled(body, scope), offset, result, depth + 1);
    }
    // Coming after the "use" branch, a description's own footprint replaces the one it took over.
    if (auto footprint = description.find("footprint"); footprint != description.end())
        result["footprint"] = *footprint;
    if (auto parts = description.find("parts"); parts != description.end()) {
        for (const Json& part : *parts) {
            // A part gets a result of its own, from which just the drawn parts are taken; a
            // footprint set inside it must not replace that of the whole.
            Json inner = {{"parts", Json::array()}};
            Append(library, part, offset, inner, depth + 1);
            for (Json& drawn : inner["parts"]) result["parts"].push_back(std::move(drawn));
        }
    }
}

}  // namespace

Json Expanded(const Library& library, const Json& description) {
    Json result = {{"parts", Json::array()}};
    Json body = description;
    Scope scope;
    if (auto with = body.find("with"); with != body.end()) {
        for (const auto& [name, value] : with->items()) scope[name] = value;
        body.erase("with");
    }
    Append(library, Filled(body, scope), {}, result, 0);
    return result;
}

// Keeps a reference to `object`, which must therefore outlive this reader. Errors name the part by
// its "draw" text if it has one, otherwise by `what`.
Members::Members(const Json& object, std::string what) : _object(object), _name(std::move(what)) {
    if (!object.is_object()) throw std::runtime_error(fmt::format("{} is no object in braces", object.dump()));
    if (auto draw = object.find("draw"); draw != object.end() && draw->is_string()) _name = draw->get<std::string>();
}

const Json* Members::Find(const char* key) {
    // The key is noted even if it is absent, and Has does not note it: a member tested with Has
    // must still be read or ignored before Done.
    _read.insert(key);
    auto found = _object.find(key);
    return found == _object.end() ? nullptr : &*found;
}

// The key must be present, since at() would throw an error of its own; callers get here with a
// value that Find returned.
void Members::Fail(const char* key, const char* wanted) const {
    throw std::runtime_error(fmt::format("'{}' of {} needs {}, not {}", key, _name, wanted, _object.at(key).dump()));
}

double Members::Number(const char* key, double otherwise) {
    const Json* value = Find(key);
    if (value && !value->is_number()) Fail(key, "a number");
    return value ? value->get<double>() : otherwise;
}

bool Members::Flag(const char* key, bool otherwise) {
    const Json* value = Find(key);
    if (value && !value->is_boolean()) Fail(key, "true or false");
    return value ? value->get<bool>() : otherwise;
}

std::string Members::Text(const char* key, const std::string& otherwise) {
    const Json* value = Find(key);
    if (value && !value->is_string()) Fail(key, "a text");
    return value ? value->get<std::string>() : otherwise;
}

std::vector<double> Members::Numbers(const char* key, const std::vector<double>& otherwise) {
    const Json* value = Find(key);
    if (!value) return otherwise;
    // The default also sets the length: with a default of three numbers, a list of two is refused.
    if (!value->is_array() || value->size() != otherwise.size() ||
        !std::all_of(value->begin(), value->end(), [](const Json& v) { return v.is_number(); })) {
        Fail(key, fmt::format("{} numbers", otherwise.size()).c_str());
    }
    return value->get<std::vector<double>>();
}

Colour Members::Colour(const char* key, artkit::Colour otherwise) {
    const Json* value = Find(key);
    if (!value) return otherwise;
    if (!value->is_string()) Fail(key, "a colour");
    return artkit::Colour::Parse(value->get_ref<const std::string&>());
}

const Json& Members::Part(const char* key) {
    // Static, so that the reference returned for an absent member stays valid after the call.
    static const Json Nothing;
    const Json* value = Find(key);
    if (value && !value->is_structured() && !value->is_null()) Fail(key, "an object or a list");
    return value ? *value : Nothing;
}

void Members::Done() const {
    for (const auto& [key, value] : _object.items()) {
        if (!_read.contains(key)) throw std::runtime_error(fmt::format("{} knows no '{}'", _name, key));
    }
}

}  // namespace artkit
