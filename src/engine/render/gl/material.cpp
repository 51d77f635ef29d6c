/*
 * Keeps the parameter values and keywords of materials, splits shader texts into code, parameters
 * and tags, and loads both kinds of file when they are first asked for. A material knows its
 * shader only by name and looks the text up through `Materials` to check parameter names and read
 * tags; while no `Materials` exists, the check is skipped and tags are empty. Lookups are cached
 * by name, failed ones too.
 */
#include "engine/render/gl/material.h"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/assets/files.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/render/gl/texture.h"

// ---- one material

Material::Material(std::string shader) : _shader(std::move(shader)) {}

// Replaces the value of a known name or adds a new one. The version rises even when the value is
// the same as before.
void Material::Set(std::string_view name, Value value) {
    ++_version;
    if (name == "StencilCompOp") {  // a test against marks: 6 is "not equal", 8 "always"
        // Numbers from a material's file arrive as float, those set by code may be int; any other
        // type makes `std::get` throw. The value is also stored below like the rest.
        const float test = std::holds_alternative<int>(value) ? float(std::get<int>(value)) : std::get<float>(value);
        MarkMode = test == 6 ? Marks::Avoid : Marks::Ignore;
    }
    for (auto& [known, held] : _values)
        if (known == name) {
            held = std::move(value);
            return;
        }
    // Reached only when a name is new to this material, which keeps the warning to one for each
    // name. The value is stored even so.
    if (Materials::Exists())
        if (const ShaderText* shader = Materials::Get().FindShader(_shader); shader && !shader->Find(name))
            Log::Warning("shader {}: has no parameter {}", _shader, name);
    _values.emplace_back(name, std::move(value));
}

void Material::Set(std::string_view name, const Texture* texture, Vec2 scale, Vec2 offset) {
    Set(name, Ref<const Texture>(texture));
    // The shader gets the place as a second parameter: for "_Main" it is "_MainPlace", with the
    // scale in x and y and the offset in z and w.
    Set(std::string(name) + "Place", glm::vec4(scale.x, scale.y, offset.x, offset.y));
}

// The pointer leads into `_values`, so a later `Set` that adds a name may leave it dangling.
const Material::Value* Material::Get(std::string_view name) const {
    for (const auto& [known, value] : _values)
        if (known == name) return &value;
    return nullptr;
}

void Material::SetKeyword(std::string_view keyword, bool on) {
    // The list stays sorted and without duplicates, so the search finds either the keyword or the
    // spot to insert it, and the order of switching does not matter.
    const auto at = std::lower_bound(_keywords.begin(), _keywords.end(), keyword);
    const bool isOn = at != _keywords.end() && *at == keyword;
    if (isOn == on) return;
    if (on)
        _keywords.insert(at, std::string(keyword));
    else
        _keywords.erase(at);
    ++_version;
}

// The result points into the shader text that `Materials` owns, so it must not outlive that.
std::string_view Material::Tag(std::string_view name) const {
    if (Materials::Exists())
        if (const ShaderText* shader = Materials::Get().FindShader(_shader))
            for (const auto& [tag, value] : shader->tags)
                if (tag == name) return value;
    return {};
}

// ---- shader texts

namespace {
// Cuts the next word off the front of `text` and leaves the character that ended it. From "float
// _Glow = 1;" two calls take "float" and "_Glow" and leave " = 1;". At the end of the text the
// word is empty.
std::string_view NextWord(std::string_view& text) {
    const auto start = std::min(text.find_first_not_of(" \t"), text.size());
    const auto end = std::min(text.find_first_of(" \t;=", start), text.size());
    const std::string_view word = text.substr(start, end - start);
    text.remove_prefix(end);
    return word;
}

/// Reads the default value of a shader's parameter, such as "0.5" or "vec4(1, 0.5, 0, 1)"; one number stands for all
/// parts.
std::vector<float> UsualValue(std::string_view type, std::string_view text) {
    const std::size_t count = type == "vec2"                ? 2
                              : type == "vec3"              ? 3
                              : type == "vec4"              ? 4
                              : type.starts_with("sampler") ? 0
                                                            : 1;
    // Skips the type's name, or the 4 in "vec4(" would be read as the first number.
    if (const auto bracket = text.find('('); bracket != text.npos) text.remove_prefix(bracket + 1);
    std::vector<float> numbers;
    while (numbers.size() < count) {
        text.remove_prefix(std::min(text.find_first_of("-.0123456789"), text.size()));
        float number = 0;
        const auto end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
        if (end == text.data()) break;
        text.remove_prefix(std::size_t(end - text.data()));
        numbers.push_back(number);
    }
    // A vec3 given as "0.5" becomes 0.5, 0.5, 0.5, while "vec3(1, 2)" becomes 1, 2, 0 and a
    // missing default all zeros.
    numbers.resize(count, numbers.size() == 1 ? numbers[0] : 0.0f);
    return numbers;
}
}  // namespace

const ShaderText::Parameter* ShaderText::Find(std::string_view wanted) const {
    for (const Parameter& parameter : parameters)
        if (parameter.name == wanted) return &parameter;
    return nullptr;
}

ShaderText ShaderText::Parse(std::string name, std::string_view text) {
    ShaderText shader{std::move(name), {}, {}, {}};
    while (!text.empty()) {
        // Takes the line with its newline. Without one, `find` gives `npos`, and the minimum makes
        // `end` the size of the text, so the last line is taken whole.
        const auto end = std::min(text.find('\n'), text.size() - 1) + 1;
        std::string_view line = text.substr(0, end);
        text.remove_prefix(end);
        std::string_view rest = line.substr(0, line.find_first_of("\r\n"));
        const std::string_view first = NextWord(rest);
        if (first == "#tag") {
            const std::string_view tag = NextWord(rest), value = NextWord(rest);
            shader.tags.emplace_back(tag, value);
            shader.code += '\n';  // line numbers in the compiler's messages stay true
        } else if (first == "uniform") {
            const std::string_view type = NextWord(rest), parameter = NextWord(rest);
            shader.parameters.push_back(
                {std::string(parameter), std::string(type), UsualValue(type, rest.substr(0, rest.find(';')))});
            // Leaves out the default, since GLSL ES allows none on a uniform; it lives on in
            // `usual`. One line is written for one read, which keeps the line numbers true here as
            // well.
            shader.code += fmt::format("uniform {} {};\n", type, parameter);
        } else {
            shader.code += line;
        }
    }
    return shader;
}

// ---- all materials

Materials::Materials() = default;
Materials::~Materials() = default;

const ShaderText* Materials::FindShader(const std::string& name) {
    const auto found = _shaders.find(name);
    if (found != _shaders.end()) return found->second.get();
    // Makes the entry before reading, so a missing file leaves a null that later calls return
    // without reading or logging again.
    auto& shader = _shaders[name];
    if (const auto text = Files::Exists() ? Files::Get().Read("shaders/" + name + ".glsl") : std::nullopt)
        shader = std::make_unique<ShaderText>(ShaderText::Parse(name, *text));
    else
        Log::Error("shader {}: there is no such file", name);
    return shader.get();
}

namespace {
struct MaterialFile {
    std::string shader;
    Material::Blend blend = Material::Blend::Normal;
    Material::Marks marks = Material::Marks::Ignore;
    std::vector<std::string> keywords;
    OrderedMap<std::string, Json> values;
    static void Describe(Fields<MaterialFile>& f) {
        f("shader", &MaterialFile::shader);
        f("blend", &MaterialFile::blend);
        f("marks", &MaterialFile::marks);
        f("keywords", &MaterialFile::keywords);
        f("values", &MaterialFile::values);
    }
};

// Picks the type by the JSON's form: whole numbers become float like the others, strings are read
// as colours, arrays of two as `Vec2`, and what remains must be readable as a `vec4`.
Material::Value ValueOf(const Json& json) {
    if (json.is_number_integer()) return float(json.get<int>());
    if (json.is_number()) return json.get<float>();
    if (json.is_string()) {
        Color color;
        FromJson(json, color);
        return color;
    }
    if (json.is_array() && json.size() == 2) return Vec2(json[0].get<float>(), json[1].get<float>());
    glm::vec4 four;
    FromJson(json, four);
    return four;
}
}  // namespace

Material* Materials::Find(std::string_view name) {
    const auto found = _materials.find(name);
    if (found != _materials.end()) return found->second.get();
    auto& material = _materials[std::string(name)];
    const auto text = Files::Exists() ? Files::Get().Read(fmt::format("materials/{}.json", name)) : std::nullopt;
    if (!text) {
        Log::Error("material {}: there is no such file", name);
        return nullptr;
    }
    try {
        MaterialFile file;
        FromJson(*text, file);
        // Builds the material apart and stores it only when complete, so an exception on the way
        // leaves the entry null and not half filled.
        auto made = std::make_unique<Material>(file.shader);
        made->BlendMode = file.blend;
        made->MarkMode = file.marks;
        for (const std::string& keyword : file.keywords) made->SetKeyword(keyword, true);
        // Comes after `MarkMode` is set, so a "StencilCompOp" among the values overrides the
        // file's "marks".
        for (const auto& [parameter, value] : file.values) made->Set(parameter, ValueOf(value));
        material = std::move(made);
    } catch (const std::exception& error) {
        Log::Error("material {}: {}", name, error.what());
    }
    return material.get();
}
