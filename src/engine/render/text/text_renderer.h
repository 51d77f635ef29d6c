#pragma once
#include <memory>
#include <string>

#include "engine/render/components/renderable.h"
#include "engine/render/text.h"

/// A text in the world: signs, names over houses, numbers that rise. Its alignment says which side of it stands at the
/// object's place. After any change, the text is laid out anew when next seen.
class TextRenderer : public Renderable, public TextStyle {
public:
    std::string Text;
    Vec2 Box{0, 0};            // 0: as large as the text
    Color Tint;                // over everything, outlines and pictures too; for fading
    int FirstCharacters = -1;  // lets the text appear letter by letter

    const TextLayout& Layout() const;
    Rect Bounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(Fields<TextRenderer>& f);

private:
    Rect LocalBox() const;

    mutable std::shared_ptr<const TextLayout> _layout;
    mutable std::string _shownText;
    mutable TextStyle _shownStyle;
    mutable Vec2 _shownBox{0, 0};
};
