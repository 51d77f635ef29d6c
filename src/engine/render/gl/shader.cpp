/*
 * Builds the programs that draw shapes, from one vertex text and a fragment frame into which a
 * material's text is inserted. `For` finds the program for a shader, its keywords and the mask
 * flag, or has `Compile` make it, and falls back on one of the two common programs made by the
 * constructor. `Compile` also lists the uniforms that the text declares, and `Apply` later fills
 * exactly these from the material. The program must be in use before `Apply` runs, because the
 * device sets uniforms on the current one.
 */
#include "engine/render/gl/shader.h"

#include <GLES3/gl3.h>
#include <fmt/format.h>

#include "engine/core/log.h"
#include "engine/render/gl/material.h"
#include "engine/render/gl/page_array.h"
#include "engine/render/gl/texture.h"
#include "engine/render/text/letter_field.h"

namespace {
static_assert(PageArray::MostPages == 1024, "the size of `spots` below");
// `axes` holds where one unit along x and one along y lead on the screen. `spot.y` moves a place
// on a page down to the rows where that page lies in its layer. `spot.z` is 0 while the page is
// absent, which turns `Tint` into nothing, so the shape does not show what another page left
// there.
constexpr const char* VertexCode = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 place;
layout(location = 4) in float page;
layout(location = 5) in vec2 kindAndGray;
layout(location = 6) in float width;
uniform vec4 axes;
uniform vec2 origin;
layout(std140) uniform Pages { vec4 spots[1024]; };  // layer, upper edge, 1 when it is there
out vec2 Uv;
out vec2 Position;
out vec2 Place;
out vec4 Tint;
flat out vec4 About;
void main() {
    gl_Position = vec4(axes.xy * position.x + axes.zw * position.y + origin, 0.0, 1.0);
    vec4 spot = spots[int(page)];
    Uv = vec2(uv.x, uv.y + spot.y);
    Position = position;
    Place = place;
    Tint = vec4(color.rgb * color.a, color.a) * spot.z;
    About = vec4(spot.x, kindAndGray.x, kindAndGray.y / 255.0, width);
}
)";

/// What the text of every shader may use. All colours are premultiplied.
///     Uv              where on the texture; pass it to `Texel`
///     Position        in units of the world or the canvas
///     Place           0..1 over the whole shape, from its lower left corner
///     Tint            the shape's colour
///     texelSize       one pixel of the texture, in parts of it
///     time            seconds of game time
///     pass            which step of an effect is drawn
///     Texel(uv)       the shape's own texture or page
constexpr const char* FragmentFrame = R"(#version 300 es
precision highp float;
precision highp int;
precision highp sampler2DArray;
uniform sampler2DArray pages;
uniform sampler2D picture;
uniform int source;
uniform vec2 texelSize;
uniform float time;
uniform int pass;
in vec2 Uv;
in vec2 Position;
in vec2 Place;
in vec4 Tint;
flat in vec4 About;
layout(location = 0) out vec4 result;
{}
vec4 Texel(vec2 uv) {{
    if (source == 1) return texture(picture, uv);
    vec4 texel = texture(pages, vec3(uv, About.x), -0.4);  // a little sharper than an even mix of two sizes
    return uv.x > 1.5 ? vec4(1.0) : texel;
}}
vec4 Letter() {{
    // Reads the page at its full size: in a smaller copy, the corners of the letters would look round.
    float distance = textureLod(pages, vec3(Uv, About.x), 0.0).a;
    float pixel = length(vec2(length(dFdx(Uv)), length(dFdy(Uv)))) * {:.1f};
    return Tint * clamp((distance - {:.5f} + About.w) / ({:.5f} * pixel) + 0.5, 0.0, 1.0);
}}
vec4 Common() {{
    vec4 color = About.y == 1.0 ? Letter() : Texel(Uv) * Tint;
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), About.z);
    if (About.y == 2.0) color.a = 0.0;
    return color;
}}
#line 1
{}
void main() {{
    {}
}}
)";
// A material's text has to define `Shade` in the same way, since both mains below call it.
constexpr const char* CommonCode = "vec4 Shade(vec4 color) { return color; }\n";
constexpr const char* DrawMain = "result = Shade(Common());";
// Discarded pixels leave no trace in the target. The limit is the vertex's width where that is
// above 0: a width of 0.2 keeps pixels from an alpha of 0.2 up, a width of 0 those from 0.5 up.
constexpr const char* MaskMain = "result = Shade(Common()); if (result.a < (About.w > 0.0 ? About.w : 0.5)) discard;";

// `Compile` ties the first two units to the same uniforms in every program; a material's own
// textures follow from unit 2.
constexpr int PagesUnit = 0, PictureUnit = 1, FirstFreeUnit = 2;

/// Returns why a shader did not compile; empty when it did.
std::string Failure(unsigned shader) {
    int isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) return {};
    char text[1024] = "";
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    std::string line = text;
    for (char& c : line)
        if (c == '\n') c = ' ';
    // The answer must not be empty here, even if the device explains nothing, because `Compile`
    // takes an empty text for success.
    return line.empty() ? "does not compile" : line;
}
}  // namespace

Programs::Programs() {
    _common = Compile("common", CommonCode, {}, false);
    _commonMask = Compile("common", CommonCode, {}, true);
    const std::uint32_t white = 0xffffffff;
    glGenTextures(1, &_white);
    glBindTexture(GL_TEXTURE_2D, _white);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

Programs::~Programs() {
    // `For` stores a copy of a common program under the key of each shader that failed, so the
    // same id can occur many times. Those are passed over and deleted once below.
    for (const auto& [key, program] : _programs)
        if (program.id != _common.id && program.id != _commonMask.id) glDeleteProgram(program.id);
    glDeleteProgram(_common.id);
    glDeleteProgram(_commonMask.id);
    glDeleteTextures(1, &_white);
}

// The reference stays valid while this object lives, because a `std::map` does not move its
// entries when others are added.
const ShaderProgram& Programs::For(const Material& material, bool isMask) {
    // Searches for the material's shader program without making a key, which would ask for memory in every frame.
    for (const auto& [key, program] : _programs)
        if (std::get<2>(key) == isMask && std::get<0>(key) == material.Shader() &&
            std::get<1>(key) == material.Keywords())
            return program;
    ShaderProgram program;
    const ShaderText* text = Materials::Exists() ? Materials::Get().FindShader(material.Shader()) : nullptr;
    if (text) program = Compile(text->name, text->code, material.Keywords(), isMask);
    // Covers a shader without a text as well as one that failed to compile.
    if (!program.id) program = Common(isMask);
    // Does nothing for a common program, whose text declares no parameters.
    for (ShaderProgram::Parameter& parameter : program.parameters)
        if (const auto* described = text ? text->Find(parameter.name) : nullptr) parameter.usual = described->usual;
    // Failures are stored too, which keeps a broken shader from being compiled again at each draw.
    // A shader whose text was not found at the first call likewise keeps the common program from
    // then on.
    return _programs.emplace(Key{material.Shader(), material.Keywords(), isMask}, std::move(program)).first->second;
}

// Answers a program with id 0 if a step fails, and leaves the choice of a replacement to the
// caller.
ShaderProgram Programs::Compile(const std::string& name, const std::string& code,
                                const std::vector<std::string>& keywords, bool isMask) {
    std::string switches;
    for (const std::string& keyword : keywords) switches += fmt::format("#define {}\n", keyword);
    // The arguments fill the gaps of `FragmentFrame` in order. `code` is an argument, so its
    // braces stay as they are, while those of the frame itself must be doubled. The factor 0.70711
    // is 1/√2: at one texel for each screen pixel, both derivatives in `Letter` have length
    // 1/2048, together √2/2048, and the product with 2048 * 0.70711 is 1, the number of texels per
    // pixel.
    const std::string fragmentCode =
        fmt::format(FragmentFrame, switches, float(Texture::PageSize) * 0.70711f, LetterField::Border,
                    LetterField::PerTexel, code, isMask ? MaskMain : DrawMain);
    const auto compile = [&](GLenum kind, const char* text) {
        const unsigned shader = glCreateShader(kind);
        glShaderSource(shader, 1, &text, nullptr);
        glCompileShader(shader);
        return shader;
    };
    const unsigned vertex = compile(GL_VERTEX_SHADER, VertexCode),
                   fragment = compile(GL_FRAGMENT_SHADER, fragmentCode.c_str());
    ShaderProgram program;
    std::string failure = Failure(vertex) + Failure(fragment);
    if (failure.empty()) {
        program.id = glCreateProgram();
        glAttachShader(program.id, vertex);
        glAttachShader(program.id, fragment);
        glLinkProgram(program.id);
        int isGood = 0;
        glGetProgramiv(program.id, GL_LINK_STATUS, &isGood);
        if (!isGood) failure = "does not link";
    }
    // An attached shader is only marked for deletion and goes together with its program, so the
    // linked program keeps working.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    if (!failure.empty()) {
        Log::Error("shader {}: {}", name, failure);
        // The id is still 0 if compiling failed already, which the device ignores.
        glDeleteProgram(program.id);
        program.id = 0;
        return program;
    }

    // Answers -1 for a uniform that the finished program does not use. Setting a uniform at -1 has
    // no effect, so a text need not use `time` or `pass`.
    const auto place = [&](const char* uniform) { return glGetUniformLocation(program.id, uniform); };
    program.axes = place("axes");
    program.origin = place("origin");
    program.time = place("time");
    program.pass = place("pass");
    program.source = place("source");
    program.texel = place("texelSize");
    // The units below are set on the program in use, so this has to come first. The program is
    // still in use when `Compile` returns.
    glUseProgram(program.id);
    glUniform1i(place("pages"), PagesUnit);
    glUniform1i(place("picture"), PictureUnit);
    int count = 0, unit = FirstFreeUnit;
    glGetProgramiv(program.id, GL_ACTIVE_UNIFORMS, &count);
    for (int i = 0; i < count; ++i) {
        char uniform[128];
        int size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.id, unsigned(i), sizeof uniform, nullptr, &size, &type, uniform);
        const int location = place(uniform);
        const std::string_view text = uniform;
        const bool isOurs = text == "axes" || text == "origin" || text == "time" || text == "pass" ||
                            text == "source" || text == "texelSize" || text == "pages" || text == "picture";
        // The table in the block `Pages` is listed among the active uniforms too, but members of a
        // block have no location.
        if (isOurs || location < 0) continue;
        const bool isTexture = type == GL_SAMPLER_2D;
        program.parameters.push_back({uniform, location, type, isTexture ? unit : 0, {}});
        // The first texture of a text gets unit 2, the next one 3. The program remembers the
        // number, so `Apply` only has to bind textures to the units.
        if (isTexture) glUniform1i(location, unit++);
    }
    return program;
}

// Writes every parameter on each call, also those the material does not set, so that no value of
// the material drawn before remains in a shared program.
void Programs::Apply(const ShaderProgram& program, const Material& material) const {
    for (const ShaderProgram::Parameter& parameter : program.parameters) {
        const Material::Value* value = material.Get(parameter.name);
        if (parameter.type == GL_SAMPLER_2D) {
            const auto* texture = value ? std::get_if<Ref<const Texture>>(value) : nullptr;
            // Chooses the unit before `Id` is called below: the first call of `Id` binds the new
            // texture to the active unit, and would otherwise displace the texture of another
            // parameter.
            glActiveTexture(GLenum(GL_TEXTURE0 + parameter.unit));
            glBindTexture(GL_TEXTURE_2D,
                          texture && *texture && (*texture)->UseOf() != Texture::Use::Page ? (*texture)->Id() : _white);
            continue;
        }
        // Filled in three layers: zeros, then the usual value, then the material's. A value with
        // fewer parts leaves the rest as they were: a usual value of 1, 1, 1, 1 and a single
        // number 0.5 give 0.5, 1, 1, 1.
        float parts[4] = {0, 0, 0, 0};
        for (std::size_t i = 0; i < parameter.usual.size(); ++i) parts[i] = parameter.usual[i];
        if (value) {
            if (const auto* number = std::get_if<float>(value)) parts[0] = *number;
            if (const auto* whole = std::get_if<int>(value)) parts[0] = float(*whole);
            if (const auto* two = std::get_if<Vec2>(value)) parts[0] = two->x, parts[1] = two->y;
            if (const auto* four = std::get_if<glm::vec4>(value))
                for (int i = 0; i < 4; ++i) parts[i] = (*four)[i];
            if (const auto* color = std::get_if<Color>(value))
                parts[0] = color->R, parts[1] = color->G, parts[2] = color->B, parts[3] = color->A;
        }
        switch (parameter.type) {
            case GL_FLOAT:
                glUniform1f(parameter.location, parts[0]);
                break;
            case GL_FLOAT_VEC2:
                glUniform2fv(parameter.location, 1, parts);
                break;
            case GL_FLOAT_VEC3:
                glUniform3fv(parameter.location, 1, parts);
                break;
            case GL_FLOAT_VEC4:
                glUniform4fv(parameter.location, 1, parts);
                break;
            case GL_INT:
            case GL_BOOL:
                // Fractions are cut off, so 1.9 becomes 1, and 0.5 becomes 0, which is false for a
                // switch.
                glUniform1i(parameter.location, int(parts[0]));
                break;
            default:
                break;
        }
    }
    // `Texture::Id` and `Texture::Write` bind to whichever unit is active. Back on unit 0, they
    // cannot displace a parameter's texture, as those begin at unit 2.
    glActiveTexture(GL_TEXTURE0);
}
