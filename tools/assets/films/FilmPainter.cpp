/*
 * Paints single pictures of a film with cairo. The constructor turns each drawing into pixels
 * once, and Paint then places those for one moment by walking the layers from the root. After
 * construction the shared state is just read, and each call has its own target and Canvas, which
 * is why several threads can paint at once.
 */
#include "assets/films/FilmPainter.h"

#include <cairo.h>

#include <algorithm>
#include <bit>
#include <memory>
#include <numbers>

#include "assets/Parallel.h"

namespace ContentBuild {
namespace {

using namespace Engine;
using Pose = Film::Pose;
using Surface = std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)>;

/// Cairo takes our red for its blue and the other way round, which no blending that is used here can tell.
Surface SurfaceOn(const Pixels& pixels) {
    static_assert(std::endian::native == std::endian::little, "cairo must find alpha in the last byte");
    // The surface borrows the bytes, so the pixels must outlive it. The const is cast away because
    // cairo asks for a writable pointer; the cels serve as sources and are not drawn on.
    return {cairo_image_surface_create_for_data(const_cast<std::uint8_t*>(pixels.bytes.data()), CAIRO_FORMAT_ARGB32,
                                                pixels.width, pixels.height, pixels.width * 4),
            cairo_surface_destroy};
}

// Works on a copy, as the cel is shared between threads and layers.
Pixels Tinted(Pixels pixels, const Pose& pose) {
    // Factors in 256ths: 0.5 becomes 128, and 200 * 128 >> 8 is 100. A factor of 1 becomes 256 and
    // leaves the byte as it is. The fourth byte, alpha, isn't touched.
    const auto fixed = [](float factor) { return static_cast<std::uint32_t>(std::clamp(factor, 0.0f, 1.0f) * 256); };
    const std::uint32_t red = fixed(pose.red), green = fixed(pose.green), blue = fixed(pose.blue);
    for (std::uint8_t *pixel = pixels.bytes.data(), *end = pixel + pixels.bytes.size(); pixel != end; pixel += 4) {
        pixel[0] = pixel[0] * red >> 8;
        pixel[1] = pixel[1] * green >> 8;
        pixel[2] = pixel[2] * blue >> 8;
    }
    return pixels;
}

}  // namespace

class FilmPainter::Canvas {
public:
    // The cairo context holds its own reference to the surface, so the temporary may go at once.
    // The target's bytes must stay until the Canvas is gone.
    Canvas(Pixels& target, const std::map<std::string, Cel>& cels, float seconds)
        : cairo_(cairo_create(SurfaceOn(target).get()), cairo_destroy), cels_(cels), seconds_(seconds) {}

    void Paint(const Film::Layer& layer, const Pose& carrier) {
        Pose pose = layer.PoseAt(seconds_);
        // Alpha and tint are handed down by multiplying, so 0.5 within 0.5 shows at 0.25.
        // Position, rotation and scale come down through cairo's matrix instead, and multiplying
        // them here would apply them twice.
        for (const auto factor : {&Pose::alpha, &Pose::red, &Pose::green, &Pose::blue}) pose.*factor *= carrier.*factor;
        const Vec2 scale = Vec2{pose.scaleX, pose.scaleY} * pose.scale;
        // A scale of 0 would put cairo out of order for the rest of the picture.
        if (pose.alpha < 1.0f / 255 || std::abs(scale.x * scale.y) < 1e-6f) return;

        cairo_t* cairo = cairo_.get();
        // Saves the operator along with the matrix, so layers carried by a light also add light,
        // and its siblings don't.
        cairo_save(cairo);
        // Cairo applies the last call to a point first: a picture is scaled, then turned about its
        // pivot, then moved.
        cairo_translate(cairo, pose.x, pose.y);
        cairo_rotate(cairo, pose.rotation * std::numbers::pi / 180);
        cairo_scale(cairo, scale.x, scale.y);
        if (layer.addsLight) cairo_set_operator(cairo, CAIRO_OPERATOR_ADD);
        // The own picture comes before the carried layers, which puts those in front.
        if (!layer.picture.empty()) PaintCel(cels_.at(layer.picture), pose);
        for (const Film::Layer& carried : layer.layers) Paint(carried, pose);
        cairo_restore(cairo);
    }

private:
    void PaintCel(const Cel& cel, const Pose& pose) {
        const bool isTinted = std::min({pose.red, pose.green, pose.blue}) < 1;
        // Declared before the surface that borrows its bytes, so it is destroyed after it. A layer
        // without a tint skips the copy.
        const Pixels tinted = isTinted ? Tinted(cel.pixels, pose) : Pixels();
        const Surface surface = SurfaceOn(isTinted ? tinted : cel.pixels);
        cairo_t* cairo = cairo_.get();
        cairo_save(cairo);
        // Puts the pivot at the layer's origin. It comes before the scale because the pivot is
        // measured in the record's units, not in pixels.
        cairo_translate(cairo, -cel.record.pivot.x, -cel.record.pivot.y);
        // A drawing of size 100 that was drawn 200 pixels wide is scaled by 0.5.
        cairo_scale(cairo, cel.record.size.x / cel.pixels.width, cel.record.size.y / cel.pixels.height);
        cairo_set_source_surface(cairo, surface.get(), 0, 0);
        // The filter belongs to the source's pattern, so it must be set after the source.
        cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_BILINEAR);
        cairo_paint_with_alpha(cairo, pose.alpha);
        cairo_restore(cairo);
    }

    std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo_;
    const std::map<std::string, Cel>& cels_;
    float seconds_;
};

FilmPainter::FilmPainter(const Film& film, const std::vector<const Drawing*>& drawings) : film_(film) {
    // Makes all entries before the threads start. They then just look up their own entry and fill
    // it, as inserting into the map from several threads would be a race.
    for (const Drawing* drawing : drawings) cels_[drawing->path].record = drawing->record;
    ForEachInParallel("Drawing a film's pictures", drawings.size(),
                      [&](std::size_t i) { cels_.at(drawings[i]->path).pixels = drawings[i]->Draw(); });
}

Pixels FilmPainter::Paint(int picture) const {
    Pixels pixels = Pixels::Blank(Film::Width, Film::Height);
    // Picture 45 is at 1.5 seconds. The empty pose has factors of 1, so the root starts without a
    // fade or tint.
    Canvas(pixels, cels_, static_cast<float>(picture) / Film::PicturesPerSecond).Paint(film_.root, {});
    return pixels;
}

}  // namespace ContentBuild
