#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/fields.h"
#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class Texture;

/// A shader with values for its named parameters. Components share materials unless they ask for a copy of their own.
/// Setting a parameter that the shader lacks is logged, once for each name.
class Material : public Watched {
public:
    using Value = std::variant<float, int, Vec2, glm::vec4, Color, Ref<const Texture>>;
    explicit Material(std::string shader);
    std::unique_ptr<Material> Copy() const { return std::make_unique<Material>(*this); }

    const std::string& Shader() const { return _shader; }
    void Set(std::string_view name, Value value);
    /// Sets a texture that the shader reads at `uv * scale + offset`.
    void Set(std::string_view name, const Texture* texture, Vec2 scale, Vec2 offset);
    /// The value set for a parameter; null when the shader's default value is used.
    const Value* Get(std::string_view name) const;
    const std::vector<std::pair<std::string, Value>>& Values() const { return _values; }
    /// Switches a variant of the shader on or off, such as "RADIAL".
    void SetKeyword(std::string_view keyword, bool on);
    const std::vector<std::string>& Keywords() const { return _keywords; }
    /// The value of "#tag NAME VALUE" in the shader's file; empty when the file has no such tag.
    std::string_view Tag(std::string_view name) const;
    /// A number that grows with every change of the material.
    unsigned Version() const { return _version; }

    enum class Blend { Normal, Additive, Multiply, Screen, None };
    Blend BlendMode = Blend::Normal;
    /// How the material deals with marks on the screen's pixels: some materials leave marks where they draw, others
    /// draw only where there are none. A mark stays until a material clears it.
    enum class Marks { Ignore, Leave, Avoid, Clear };
    Marks MarkMode = Marks::Ignore;

private:
    std::string _shader;
    std::vector<std::pair<std::string, Value>> _values;
    std::vector<std::string> _keywords;
    unsigned _version = 0;
};
inline auto Names(Material::Blend) {
    using enum Material::Blend;
    return EnumNames<Material::Blend>{
        {"normal", Normal}, {"additive", Additive}, {"multiply", Multiply}, {"screen", Screen}, {"none", None}};
}
inline auto Names(Material::Marks) {
    using enum Material::Marks;
    return EnumNames<Material::Marks>{{"ignore", Ignore}, {"leave", Leave}, {"avoid", Avoid}, {"clear", Clear}};
}

/// The text of a shader, "shaders/NAME.glsl": GLSL that declares its parameters with their usual values and defines
/// `Shade`:
///
///     uniform float _Intensity = 1.0;
///     vec4 Shade(vec4 color) { return color * _Intensity; }
///
/// `color` is what would be drawn without the shader. All colours are premultiplied: an alpha of 0 adds light. What the
/// text may use besides stands at the top of shader.cpp.
struct ShaderText {
    struct Parameter {
        std::string name, type;
        std::vector<float> usual;  // as many numbers as the type has; none for textures, which are white
    };
    std::string name, code;
    std::vector<Parameter> parameters;
    std::vector<std::pair<std::string, std::string>> tags;

    const Parameter* Find(std::string_view name) const;
    static ShaderText Parse(std::string name, std::string_view text);
};

/// The shared materials by name, from "materials/NAME.json": {"shader", "blend", "marks", "keywords", "values"}; and
/// the texts of all shaders.
class Materials : public Current<Materials> {
public:
    Materials();
    ~Materials();
    Material* Find(std::string_view name);                  // null, logged once, when there is none
    const ShaderText* FindShader(const std::string& name);  // null, logged once, when there is none

private:
    std::map<std::string, std::unique_ptr<Material>, std::less<>> _materials;
    std::map<std::string, std::unique_ptr<ShaderText>, std::less<>> _shaders;
};
