#pragma once
#include <string>

#include "engine/assets/assets.h"
#include "engine/motion/animation.h"
#include "engine/render/pictures/sprite.h"

// What content bundles bring besides records and sounds.

/// An atlas with its pages. It outlives its bundle for as long as something shows a picture of it.
class SpriteAtlas final : public Asset {
public:
    ~SpriteAtlas() override;
    const Atlas& Get() const { return *_atlas; }

protected:
    void OnLoad() override;

private:
    Ref<const Atlas> _atlas;
};

/// The animation clips of one kind of thing, and the controller that plays them.
class AnimatorAsset final : public Asset {
public:
    explicit AnimatorAsset(std::string text) : _text(std::move(text)) {}
    ~AnimatorAsset() override;
    const AnimatorController& Controller() const { return *_controller; }

protected:
    void OnLoad() override;

private:
    std::string _text;
    Ref<const AnimatorController> _controller;
};

/// A template that can be created by its name from now on: `Templates::Get().Create(asset.TemplateName())`.
class SceneTemplate final : public Asset {
public:
    explicit SceneTemplate(std::string name) : _name(std::move(name)) {}
    const std::string& TemplateName() const { return _name; }

protected:
    void OnLoad() override;

private:
    std::string _name;
};

/// Registers all kinds of assets in bundles: atlases, animations, templates, sounds, and the lists that the content
/// build makes.
void RegisterContentAssets(Assets& assets);
