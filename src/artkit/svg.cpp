/*
 * Parses an SVG text with librsvg and renders it, scaled by the density, onto a surface that
 * becomes the returned picture; parse and render failures are thrown with librsvg's own message.
 */
#include "artkit/svg.h"

#include <librsvg/rsvg.h>

#include <cmath>
#include <memory>
#include <stdexcept>
#include <string>

#include "artkit/kit/canvas.h"

namespace artkit {

Picture DrawSvg(std::string_view text, double density) {
    GError* error = nullptr;
    auto check = [&](bool good) {
        if (good) return;
        // The message is copied here because g_clear_error frees it.
        std::string what = error ? error->message : "not a drawing";
        g_clear_error(&error);
        throw std::runtime_error(what);
    };
    std::unique_ptr<RsvgHandle, void (*)(gpointer)> svg(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error), g_object_unref);
    check(svg != nullptr);
    // Must come before the size is asked for, since physical units depend on it: a width of 1in
    // becomes 96 pixels.
    rsvg_handle_set_dpi(svg.get(), 96);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height) || width <= 0 || height <= 0) {
        throw std::runtime_error("the drawing needs a width and a height");
    }
    RsvgRectangle area{0, 0, width * density, height * density};
    // Rounds up so that a partial pixel at the edge is kept. The 1e-6 absorbs rounding noise: 100
    // wide at density 1.1 gives 110.00000000000001, which becomes 110 and not 111.
    Surface surface(int(std::ceil(area.width - 1e-6)), int(std::ceil(area.height - 1e-6)));
    check(rsvg_handle_render_document(svg.get(), surface.Context(), &area, &error));
    return surface.ToPicture();
}

}  // namespace artkit
