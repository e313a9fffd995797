/*
 * Turns a batch's runs into OpenGL ES 2 draw calls, and touches the window only where its picture
 * changed. `Prepare` cuts the runs into stretches that a single shader can draw and gives the
 * quads a digest and a box. `DrawToWindow` has the digests compared with those of earlier pictures
 * to find the places to redraw, while `DrawAside` draws the whole picture into a texture. Either
 * way `Draw` clears the places, uploads the quads that touch them and issues the calls. `Prepare`
 * has to run before `Draw`, and the batch must stay unchanged between them, because the stretches
 * point into its runs. The buffers, blending and scissor test set up by the constructor are relied
 * on from then on.
 */
#include "engine/render/BatchRenderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>
#include <numbers>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/base/Console.h"
#include "engine/render/Boxes.h"
#include "engine/render/Shaders.h"

namespace Engine {
namespace {

/// As many as 16-bit indices reach.
constexpr int QuadsPerChunk = 16384;

/// So many texels to a pixel need no more than one sample. A little above 2, so that rounding never decides.
constexpr float OneSampleTexels = 2.02f;
/// How many texels a sample may stray from its pixel's centre, along each of the pixel's axes.
constexpr float WidestSpread = 2.5f;
// The spread holds along both axes, so the farthest sample lies on the diagonal: 2.5 * 1.414 is
// about 3.54 texels.
static_assert(WidestSpread * std::numbers::sqrt2 < Texture::SampleReach);
/// A quad of fewer pixels each way has no outline to be jagged.
constexpr float SpeckSide = 6;
/// Between shrunk quads, a quad of this side that needs one sample is worth a draw call of its own.
constexpr float OwnCallSide = 128;
/// Where more of the window changes, it is drawn whole.
constexpr float MostKeptShare = 0.5f;

struct Attribute {
    const char* name;
    GLint count;
    GLenum type;
    std::size_t offset;
};

// The index in this table is the attribute's location: `Link` binds the names to it, and
// `DrawQuads` sets the pointers by it. The names must match those in the vertex shader.
constexpr Attribute Attributes[] = {
    {"position", 2, GL_FLOAT, offsetof(Batch::Vertex, position)},
    {"textureAt", 2, GL_FLOAT, offsetof(Batch::Vertex, uv)},
    {"tint", 4, GL_UNSIGNED_BYTE, offsetof(Batch::Vertex, tint)},
    {"effects", 4, GL_UNSIGNED_BYTE, offsetof(Batch::Vertex, effects)},
};

// A failed compilation is not noticed here; it makes the link fail, which `Link` reports. The
// driver joins the two strings with nothing between them, so the line break after a last `#define`
// has to come from `source`.
void AttachShader(GLuint program, GLenum kind, const char* definitions, const char* source) {
    const GLuint shader = glCreateShader(kind);
    const char* parts[] = {definitions, source};
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);  // it goes with the program
}

void SetClip(const Rect& clip, float pictureHeight, bool upsideDown) {
    const auto whole = [](float value) { return static_cast<GLint>(std::lround(value)); };
    // Edges are rounded, not sizes, so rectangles that share an edge neither overlap nor leave a
    // gap. With x 10.4 and width 10.2 the edges are 10 and 21, and a neighbour that begins at 20.6
    // begins at 21 too.
    const GLint left = whole(clip.x), top = whole(clip.y), bottom = whole(clip.y + clip.height);
    // The scissor counts rows from the bottom: in a picture 600 high, a clip from 100 to 150
    // starts at row 450. Upside down, the top can be used as it is.
    glScissor(left, upsideDown ? top : whole(pictureHeight) - bottom, whole(clip.x + clip.width) - left, bottom - top);
}

// Hands the C++ limits to the shader, so that both decide by the same numbers. `{:f}` writes a
// decimal point in any case, which matters because GLSL ES does not turn integers into floats by
// itself.
std::string ShrunkDefinitions() {
    return fmt::format(
        "#define GREY\n#define SHRUNK\n"
        "#define ONE_SAMPLE_TEXELS {:f}\n#define WIDEST_SPREAD {:f}",
        OneSampleTexels, WidestSpread);
}

/// Whether a quad is to be drawn by the shader for shrunk pictures; none when either will do.
std::optional<bool> WantsFourSamples(const Batch::Vertex* quad, Vec2 textureSize) {
    const auto squared = [](Vec2 way) { return way.x * way.x + way.y * way.y; };
    bool isShrunk = false;
    float longest = 0;
    // The two sides that meet in the first corner; one that is shrunk is enough. 512 texels over
    // 200 pixels are 2.56 to a pixel and count as shrunk, over 256 pixels they are 2 and do not.
    // Lengths stay squared, hence the squared limit.
    for (const Batch::Vertex* next : {quad + 1, quad + 3}) {
        const float pixels = squared(next->position - quad->position);
        isShrunk |= squared((next->uv - quad->uv) * textureSize) > pixels * OneSampleTexels * OneSampleTexels;
        longest = std::max(longest, pixels);
    }
    // The limit applies to the longer side. An unshrunk quad of 100 by 40 pixels answers none and
    // may go along with shrunk neighbours; a shrunk one of that size insists on its shader.
    const float side = isShrunk ? SpeckSide : OwnCallSide;
    return longest < side * side ? std::nullopt : std::optional(isShrunk);
}

/// How many of these quads one shader draws, and whether it is the one for shrunk pictures.
std::pair<int, bool> FirstStretch(std::span<const Batch::Vertex> vertices, Vec2 textureSize) {
    // Stays empty while the quads have no preference, so the first one that has decides for those
    // before it too. Answers of none, shrunk, none, unshrunk give a stretch of three shrunk quads.
    // The first quad cannot end the loop, so a run that has quads yields at least one, and the
    // loop in `Prepare` moves on.
    std::optional<bool> chosen;
    int count = 0;
    for (; count * 4 < std::ssize(vertices); ++count) {
        const std::optional<bool> wanted = WantsFourSamples(&vertices[count * 4], textureSize);
        if (!chosen) chosen = wanted;
        if (wanted && wanted != chosen) break;
    }
    return {count, chosen.value_or(false)};
}

/// Makes one number of any values.
class Digest {
public:
    template <class T>
    void Add(const T& value) {
        // The bytes are taken as they lie in memory. Padding would count as well, and 0 and -0
        // differ, which at worst causes a needless redraw.
        static_assert(std::is_trivially_copyable_v<T>);
        Add(std::as_bytes(std::span(&value, 1)));
    }
    void Add(std::span<const std::byte> bytes) {
        // Takes eight bytes at a time. A shorter rest overwrites only part of `word` and leaves
        // the other bytes from the step before, which still gives equal input an equal result.
        for (std::uint64_t word = 0; !bytes.empty(); bytes = bytes.subspan(std::min(bytes.size(), sizeof word))) {
            std::memcpy(&word, bytes.data(), std::min(bytes.size(), sizeof word));
            value_ = (value_ ^ word) * 0x9E3779B97F4A7C15;
            // Multiplying carries differences only towards the higher bits; this brings them back
            // down to the lower ones.
            value_ ^= value_ >> 32;
        }
    }
    std::uint64_t Value() const { return value_; }

private:
    std::uint64_t value_ = 0;
};

// Places that overlapped would be counted twice.
float AreaOf(std::span<const Rect> places) {
    float area = 0;
    for (const Rect& place : places) area += place.width * place.height;
    return area;
}

}  // namespace

BatchRenderer::BatchRenderer()
    : plain_(Link("")),
      grey_(Link("#define GREY")),
      shrunk_(Link(ShrunkDefinitions())),
      masked_(Link(ShrunkDefinitions() + "\n#define MASKED")),
      white_(Texture::Create({1, 1, {255, 255, 255, 255}})) {
    std::vector<GLushort> indices;
    for (int quad = 0; quad < QuadsPerChunk; ++quad) {
        // Two triangles that share the diagonal from corner 0 to corner 2. The last index is 16383
        // * 4 + 3 = 65535, the highest that a `GLushort` holds.
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<GLushort>(quad * 4 + corner));
    }
    glGenBuffers(1, &indexBuffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::span(indices).size_bytes(), indices.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &vertexBuffer_);
    // Both buffers stay bound: later uploads and draw calls go to whatever is bound, without
    // naming them.
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    for (GLuint i = 0; i < std::size(Attributes); ++i) glEnableVertexAttribArray(i);

    glDisable(GL_DITHER);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    // This is blending for premultiplied colours. The tints in the vertices are not premultiplied,
    // so the shaders have to see to that.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

BatchRenderer::~BatchRenderer() {
    glDeleteTextures(1, &kept_);
    glDeleteBuffers(1, &vertexBuffer_);
    glDeleteBuffers(1, &indexBuffer_);
    for (const Program& program : {plain_, grey_, shrunk_, masked_}) glDeleteProgram(program.id);
}

BatchRenderer::Program BatchRenderer::Link(const std::string& definitions) {
    const GLuint id = glCreateProgram();
    // An `#extension` line has to come before any other code of the shader, so it goes ahead of
    // the definitions.
    const std::string derivatives = "#extension GL_OES_standard_derivatives : enable\n";
    AttachShader(id, GL_VERTEX_SHADER, definitions.c_str(), VertexShader);
    AttachShader(id, GL_FRAGMENT_SHADER, (derivatives + definitions).c_str(), FragmentShader);
    // Locations take effect only when the program is linked. As they are the same in all four
    // programs, the attribute pointers stay valid when `Draw` changes programs.
    for (GLuint i = 0; i < std::size(Attributes); ++i) glBindAttribLocation(id, i, Attributes[i].name);
    glLinkProgram(id);

    GLint linked = GL_FALSE;
    glGetProgramiv(id, GL_LINK_STATUS, &linked);
    if (!linked) {
        char reason[256] = "";
        glGetProgramInfoLog(id, sizeof reason, nullptr, reason);
        throw std::runtime_error(fmt::format("the graphics driver refuses our shaders ({})", reason));
    }
    return {id, glGetUniformLocation(id, "toClip"), glGetUniformLocation(id, "pictureSize")};
}

void BatchRenderer::DrawToWindow(const Batch& batch, std::optional<int> bufferAge) {
    textures_.FreeUnused();
    Prepare(batch);
    const Vec2 size = batch.Size();
    // Only pictures for the window are counted here. `DrawAside` leaves `changes_` alone, so
    // drawing to pixels or a texture does not upset the ages.
    changes_.Next(quads_, size);
    if (size != std::exchange(keptSize_, size)) {
        glDeleteTextures(1, &kept_);
        kept_ = 0;
        keptAge_ = 0;
    }
    // While something large moves, the copies would cost more than is spared.
    const bool keeps = !bufferAge && AreaOf(changes_.Since(2)) <= MostKeptShare * size.x * size.y;
    redrawn_ = changes_.Since(keeps ? keptAge_ : bufferAge.value_or(0));
    // Has to come before `Draw`, as it covers the whole window; the changed places are then drawn
    // over it.
    if (keeps && keptAge_ > 0) ShowKept();
    Draw(batch, false, redrawn_);
    // The kept picture grows older even when it is not renewed. If it was kept at picture 5 and
    // pictures 6 and 7 moved too much, its age is 3 at picture 8, and the changes since then are
    // drawn over it.
    if (keptAge_ > 0) ++keptAge_;
    if (keeps) Keep(redrawn_);
    // Without a display a swap does nothing, and the driver would pile up picture after picture in memory.
    glFlush();
}

void BatchRenderer::Keep(std::span<const Rect> places) {
    const int width = static_cast<int>(keptSize_.x), height = static_cast<int>(keptSize_.y);
    // Without alpha, as the window may have none to copy.
    if (kept_ == 0) kept_ = TextureCopies::Make(width, height, nullptr, false);
    glBindTexture(GL_TEXTURE_2D, kept_);
    for (const Rect& place : places) {
        // Window and texture both count rows from the bottom, so a place has the same position in
        // both. The copy reads the framebuffer that is bound, so it must follow `Draw` and precede
        // the swap.
        const int left = static_cast<int>(place.x), bottom = height - static_cast<int>(place.y + place.height);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, left, bottom, left, bottom, static_cast<int>(place.width),
                            static_cast<int>(place.height));
    }
    // With an age of 0 the next picture skips `ShowKept` and does not build on this texture.
    keptAge_ = glGetError() == GL_NO_ERROR ? 1 : 0;  // the driver may have no room for it
}

void BatchRenderer::ShowKept() {
    const auto corner = [this](float x, float y) {
        // The texture's first row is the bottom of the picture, hence `1 - y`. The effects are no
        // flash, a brightness of 1 and no grey.
        return Batch::Vertex{{x * keptSize_.x, y * keptSize_.y}, {x, 1 - y}, Batch::Pack({}), {0, 64, 0, 0}};
    };
    const Batch::Vertex corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STREAM_DRAW);
    boundChunk_ = -1;
    glViewport(0, 0, static_cast<GLsizei>(keptSize_.x), static_cast<GLsizei>(keptSize_.y));
    SetClip({0, 0, keptSize_.x, keptSize_.y}, keptSize_.y, false);
    glUseProgram(plain_.id);
    glUniform4f(plain_.toClip, 2 / keptSize_.x, -2 / keptSize_.y, -1, 1);
    glBindTexture(GL_TEXTURE_2D, kept_);
    // The copy is to replace what is there, not mix with it. `Draw` counts on blending being on
    // again.
    glDisable(GL_BLEND);
    DrawQuads(0, 1);
    glEnable(GL_BLEND);
}

Pixels BatchRenderer::DrawToPixels(const Batch& batch) {
    textures_.FreeUnused();
    Pixels pixels;
    const GLuint target = DrawAside(batch, &pixels);
    glDeleteTextures(1, &target);
    // Rounding while blending may leave an alpha just below 255.
    for (std::size_t alpha = 3; alpha < pixels.bytes.size(); alpha += 4) pixels.bytes[alpha] = 255;
    return pixels;
}

std::shared_ptr<Texture> BatchRenderer::DrawToTexture(const Batch& batch) {
    // Unlike the other two ways to draw, this does not call `FreeUnused` first, so that copies of
    // textures cleared since the last picture can still be used.
    const GLuint target = DrawAside(batch, nullptr);
    if (target == 0) return nullptr;
    glFinish();  // or the driver holds on to that picture's textures while those of the next one come
    return textures_.Adopt(target, static_cast<int>(batch.Size().x), static_cast<int>(batch.Size().y));
}

unsigned BatchRenderer::DrawAside(const Batch& batch, Pixels* pixels) {
    const int width = static_cast<int>(batch.Size().x), height = static_cast<int>(batch.Size().y);
    // Remembered so that the window's framebuffer can be bound again at the end, whether drawing
    // worked or not.
    GLint window = 0;  // not 0 on every platform
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &window);
    GLuint target = TextureCopies::Make(width, height, nullptr);
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target, 0);

    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) {
        const Rect all{0, 0, batch.Size().x, batch.Size().y};
        Prepare(batch);
        // Upside down, the picture's top row becomes the framebuffer's first, so `glReadPixels`
        // delivers the rows from the top.
        Draw(batch, true, {&all, 1});
        if (pixels) {
            *pixels = Pixels::Blank(width, height);
            glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels->bytes.data());
        }
    } else {
        Console::Error("The graphics driver cannot draw a picture of {}x{}", width, height);
        glDeleteTextures(1, &target);
        target = 0;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(window));
    glDeleteFramebuffers(1, &framebuffer);
    return target;
}

void BatchRenderer::Prepare(const Batch& batch) {
    textures_.BeginPicture(batch);
    // A view of either the batch's own vertices or `rearranged_`, so it holds only as long as
    // neither changes.
    prepared_ = batch.VerticesByRun(rearranged_);
    stretches_.clear();
    int end = 0;
    for (const Batch::Run& run : batch.Runs()) {
        // Counted before a run can be skipped, or the quads of later runs would be looked for in
        // the wrong place.
        end += run.quadCount;
        const std::shared_ptr<Texture>& texture = run.texture ? run.texture : white_;
        const TextureCopies::Copy* copy = textures_.CopyOf(texture);
        if (!copy) continue;
        // None here can also mean that the mask's texture has no copy. `Draw` therefore asks the
        // run whether there is a mask, and `SetMask` deals with the absent copy.
        const TextureCopies::Copy* mask =
            run.mask ? textures_.CopyOf(run.mask->shape.texture ? run.mask->shape.texture : white_) : nullptr;
        const Vec2 textureSize{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
        for (int first = end - run.quadCount; first < end; first += stretches_.back().count) {
            const auto [count, isShrunk] = FirstStretch(prepared_.subspan(first * 4, (end - first) * 4), textureSize);
            stretches_.push_back({&run, copy, mask, textureSize, isShrunk, first, count});
        }
    }

    // Has the same order as `prepared_`. Quads of skipped runs keep an empty entry, so that the
    // indices still agree.
    quads_.assign(batch.QuadCount(), {});
    for (const Stretch& stretch : stretches_) {
        const Batch::Run& run = *stretch.run;
        Digest common;
        // The lowest bit tells which shader is used, as that changes the pixels too: version 5
        // gives 11 when shrunk and 10 otherwise. Nothing else of the texture goes in, so an
        // exchange of textures shows only if their versions differ.
        common.Add(stretch.texture->version << 1 | (stretch.isShrunk ? 1 : 0));
        if (run.clip) common.Add(*run.clip);
        if (run.mask) {
            const PictureGrid& shape = run.mask->shape;
            common.Add(stretch.mask ? stretch.mask->version : 0);
            common.Add(run.mask->reversed);
            common.Add(std::array{shape.xs, shape.ys, shape.us, shape.vs});
            common.Add(run.mask->windowToShape);
        }
        for (int quad = stretch.first; quad < stretch.first + stretch.count; ++quad) {
            const auto v = prepared_.subspan(quad * 4, 4);
            Digest value = common;
            value.Add(std::as_bytes(v));
            const Rect box = BoxAround({v[0].position, v[1].position, v[2].position, v[3].position});
            // Cut to the clip, so that a change redraws no more than what can be seen of the quad.
            quads_[quad] = {value.Value(), run.clip ? Intersect(box, *run.clip) : box};
        }
    }
    // What lies below everything is like a quad over the whole picture.
    Digest background;
    background.Add(batch.Background());
    // Comes after the real quads, so their indices stay as they are, and no stretch reaches it. A
    // new background colour thus marks the whole picture as changed.
    quads_.push_back({background.Value(), {0, 0, batch.Size().x, batch.Size().y}});
}

void BatchRenderer::Draw(const Batch& batch, bool upsideDown, std::span<const Rect> places) {
    const Vec2 size = batch.Size();
    // As whole bytes: the driver would round other colours differently for a part than for the whole.
    const Batch::Bytes background = Batch::Pack(batch.Background());
    const auto share = [&](int channel) { return static_cast<float>(background[channel]) / 255; };
    glViewport(0, 0, static_cast<GLsizei>(size.x), static_cast<GLsizei>(size.y));
    glClearColor(share(0), share(1), share(2), 1);
    for (const Rect& place : places) {
        SetClip(place, size.y, upsideDown);
        // Clearing obeys the scissor, so the rest of the window keeps its picture.
        glClear(GL_COLOR_BUFFER_BIT);
    }

    // A quad goes to the driver once for each place that it touches.
    struct Call {
        const Stretch* stretch;
        Rect clip;
        // Counted in quads of `chosen_`. A call begins where the one before it ends.
        int end;
    };
    std::vector<Call> calls;
    chosen_.clear();
    for (const Stretch& stretch : stretches_) {
        // The stretches form the outer loop to keep the order from back to front. A quad in two
        // places is sent twice, but each call is clipped to its place, and as places do not
        // overlap no pixel is blended twice.
        for (const Rect& place : places) {
            const Rect clip = stretch.run->clip ? Intersect(place, *stretch.run->clip) : place;
            if (!Overlap(clip, stretch.run->bounds)) continue;
            const std::size_t before = chosen_.size();
            for (int quad = stretch.first; quad < stretch.first + stretch.count; ++quad) {
                if (!Overlap(quads_[quad].box, clip)) continue;
                const auto vertices = prepared_.subspan(quad * 4, 4);
                chosen_.insert(chosen_.end(), vertices.begin(), vertices.end());
            }
            if (chosen_.size() > before) calls.push_back({&stretch, clip, static_cast<int>(chosen_.size() / 4)});
        }
    }
    glBufferData(GL_ARRAY_BUFFER, std::span(chosen_).size_bytes(), chosen_.data(), GL_STREAM_DRAW);
    boundChunk_ = -1;

    // Normally y 0 maps to 1, the top of clip space, and the full height to -1. Upside down the
    // signs swap, and y 0 lands on the first row.
    const float down = upsideDown ? 1 : -1;
    const Program* inUse = nullptr;
    const Stretch* last = nullptr;
    int first = 0;
    for (const auto& [stretch, clip, end] : calls) {
        const Batch::Run& run = *stretch->run;
        if (stretch != std::exchange(last, stretch)) {
            glBindTexture(GL_TEXTURE_2D, stretch->texture->id);
            // The order matters: the program for masks also handles shrunk and grey quads, and the
            // one for shrunk quads handles grey, but not the other way round.
            const Program* program = run.mask            ? &masked_
                                     : stretch->isShrunk ? &shrunk_
                                     : run.hasGrey       ? &grey_
                                                         : &plain_;
            if (program != inUse) {
                inUse = program;
                glUseProgram(program->id);
                glUniform4f(program->toClip, 2 / size.x, down * 2 / size.y, -1, -down);
            }
            // The program for masks is built with the definitions for shrunk pictures, so it needs
            // the size even when the stretch is not shrunk.
            if (stretch->isShrunk || run.mask)
                glUniform2f(program->pictureSize, stretch->textureSize.x, stretch->textureSize.y);
            if (run.mask) SetMask(*stretch);
        }
        SetClip(clip, size.y, upsideDown);
        DrawQuads(first, end - first);
        first = end;
    }
}

void BatchRenderer::SetMask(const Stretch& stretch) {
    const Mask& mask = *stretch.run->mask;
    const auto uniform = [&](const char* name) { return glGetUniformLocation(masked_.id, name); };
    if (stretch.mask) {
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, stretch.mask->id);
        // The other code binds its textures without choosing a unit, and so relies on unit 0 being
        // active.
        glActiveTexture(GL_TEXTURE0);
    }
    const PictureGrid shape = stretch.mask ? mask.shape : PictureGrid();
    const Affine& map = mask.windowToShape;
    glUniform1i(uniform("maskPicture"), 1);
    // One row of the map for each result: the shape's x is `xAxis.x * x + yAxis.x * y + origin.x`.
    // With 0.5, 0 and 10, a window x of 40 becomes 30.
    glUniform3f(uniform("toMaskX"), map.xAxis.x, map.yAxis.x, map.origin.x);
    glUniform3f(uniform("toMaskY"), map.xAxis.y, map.yAxis.y, map.origin.y);
    glUniform4fv(uniform("maskXs"), 1, shape.xs.data());
    glUniform4fv(uniform("maskYs"), 1, shape.ys.data());
    glUniform4fv(uniform("maskUs"), 1, shape.us.data());
    glUniform4fv(uniform("maskVs"), 1, shape.vs.data());
    glUniform1f(uniform("maskReversed"), mask.reversed ? 1 : 0);
}

void BatchRenderer::DrawQuads(int first, int count) {
    const auto offset = [](std::size_t bytes) { return reinterpret_cast<const void*>(bytes); };
    while (count > 0) {
        // Indices reach only one chunk, so the attribute pointers move on by whole chunks. Ten
        // quads from 16380 on become four at the end of chunk 0 and six at the start of chunk 1.
        const int chunk = first / QuadsPerChunk, inChunk = first % QuadsPerChunk;
        if (chunk != boundChunk_) {
            boundChunk_ = chunk;
            const std::size_t start = sizeof(Batch::Vertex) * 4 * QuadsPerChunk * chunk;
            for (GLuint i = 0; i < std::size(Attributes); ++i) {
                const Attribute& attribute = Attributes[i];
                // Bytes are normalised, so 255 reaches the shader as 1, and a brightness of 64 as
                // about 0.25; floats pass unchanged.
                glVertexAttribPointer(i, attribute.count, attribute.type, attribute.type != GL_FLOAT,
                                      sizeof(Batch::Vertex), offset(start + attribute.offset));
            }
        }
        const int quads = std::min(count, QuadsPerChunk - inChunk);
        glDrawElements(GL_TRIANGLES, quads * 6, GL_UNSIGNED_SHORT, offset(sizeof(GLushort) * 6 * inChunk));
        first += quads;
        count -= quads;
    }
}

}  // namespace Engine
