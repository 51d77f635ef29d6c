#pragma once
#include "ui/framework/ornaments/shader_inputs.h"

/// A glow round everything that its object and those below it show. The picture is taken once, where they stand on the
/// screen at that moment.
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
    void OnDisable() override;

private:
    void DrawBranch(const Texture& target) const;

    Ref<RawImage> _rawImage;
    RenderTarget _mainRT;
};
