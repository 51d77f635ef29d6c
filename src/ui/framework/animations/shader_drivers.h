#pragma once
#include <memory>

#include "engine/render/gl/material.h"
#include "engine/ui/graphic.h"

/// Components that pass fields, which an animation clip changes, to the shader of their object's image.

class ShaderDriver : public Component {
protected:
    /// Gives the image a copy of its material, so that other images keep their look.
    void OnCreate() override;
    /// Sets a value of the image's shader; nothing happens to an image without a material.
    void SetParameter(std::string_view name, float value);

private:
    std::unique_ptr<Material> _material;
};

/// Squeezes a quest's icon.
class QuestIconAnimation : public ShaderDriver {
public:
    static void Describe(Fields<QuestIconAnimation>& f);

protected:
    void OnUpdate() override;

private:
    float _x = 1, _y = 1;
};

/// Dissolves the image of a puff of cloud, each in a pattern of its own.
class CloudPuffProperties : public ShaderDriver {
public:
    void Refresh() { SetParameter("_Progress", _progress); }
    static void Describe(Fields<CloudPuffProperties>& f);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    float _progress = 0;
    bool _isNeedUpdateInFrame = false;
};
