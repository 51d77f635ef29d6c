#pragma once
#include "ui/framework/windows/window.h"

class Image;
class Label;

struct SpoilerPopupWindowParams : IWindowParams {
    enum class WindowType { Friends, Navigation };
    explicit SpoilerPopupWindowParams(WindowType type) : Type(type) {}
    WindowType Type;
};

/// Opened by a locked button of the main screen: a picture of its feature, and a text that promises it for later.
class SpoilerPopupWindow : public Window<SpoilerPopupWindowParams> {
public:
    using WindowType = Params::WindowType;
    static void Describe(Fields<SpoilerPopupWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    std::string AssetKey() const override { return "SpoilerPopup"; }

private:
    Ref<Image> _image;
    Ref<Label> _title, _text;
};
