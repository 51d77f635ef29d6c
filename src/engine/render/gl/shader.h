#pragma once
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "engine/core/geometry.h"

class Material;

struct ShaderProgram {
    struct Parameter {
        std::string name;
        int location;
        unsigned type;
        int unit;                  // for textures: the device's unit
        std::vector<float> usual;  // the value that the shader's text gives it
    };
    unsigned id = 0;
    int axes = -1, origin = -1, time = -1, pass = -1, source = -1, texel = -1;
    std::vector<Parameter> parameters;
};

/// Compiles the shaders that materials name, when they are first drawn. A shader that does not compile is logged once,
/// and the common one takes its place.
class Programs {
public:
    Programs();
    ~Programs();
    const ShaderProgram& Common(bool isMask) const { return isMask ? _commonMask : _common; }
    const ShaderProgram& For(const Material& material, bool isMask);
    /// Sets the parameters of the shader in use to the material's values.
    void Apply(const ShaderProgram& program, const Material& material) const;

private:
    ShaderProgram Compile(const std::string& name, const std::string& code, const std::vector<std::string>& keywords,
                          bool isMask);

    using Key = std::tuple<std::string, std::vector<std::string>, bool>;
    std::map<Key, ShaderProgram> _programs;
    ShaderProgram _common, _commonMask;
    unsigned _white = 0;  // a white pixel, for textures that are not set
};
