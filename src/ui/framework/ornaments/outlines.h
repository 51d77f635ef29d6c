#pragma once
#include "ui/framework/ornaments/shader_inputs.h"

/// A glow round everything that its object and those below it show. The glow is drawn once, when the pictures of these
/// objects are there, for their places on the screen at that moment.
class OutlineUI : public Component {
public:
    Ref<Object> OutlineImageGO;  // shows the glow, and is laid over the whole screen for that
    float OutlineSize = 5;
    Color OutlineColor{1, 0, 0};
    int BlurSteps = 5;
    bool IsRenderedManually = false;

    void FillTexture();
    static void Describe(Fields<OutlineUI>& f);

protected:
    void OnStart() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    bool _awaitsPictures = false;
    Ref<RawImage> _rawImage;
    RenderTarget _mainRT;
};

/// A glow in the shape of the sprite on its object, just behind the sprite. It may change its colour at any time.
class OutlineUIV2 : public Component {
public:
    float BlurSize = 2, SizeOffset = 0;  // `SizeOffset`: how much larger than the image the glow is
    float Offset = 0, Bluriness = 0.5f;
    Color GlowColor;

    void GameObjSetup(Object& target);
    void UpdateOutline();
    void Cleanup();
    static void Describe(Fields<OutlineUIV2>& f);

protected:
    void OnStart() override { GameObjSetup(GetObject()); }
    void OnUpdate() override { UpdateOutline(); }
    void OnDestroy() override { Cleanup(); }

private:
    Ref<Object> _outlineGo;
    RenderTarget _blurred;
    Material _outlineMat{"VFX/OutlineRenderer"};
};
