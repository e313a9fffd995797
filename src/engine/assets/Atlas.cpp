/*
 * Packs texture pages with zstd, unpacks them on demand, and finds atlases by name. Decoding a
 * page checks its header and leaves the pixels packed behind a deferred texture, whose reader
 * takes them out part by part. An atlas decodes to page paths alone; linking it then looks up the
 * pages in the open bundles and registers it in the per-run map. A request tries that map first,
 * then the handler.
 */
#include "engine/assets/Atlas.h"

#include <zstd.h>

#include <map>

#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"
#include "engine/render/Texture.h"

namespace Engine {
namespace {

struct Atlases {
    Atlas::RequestHandler handler;
    std::map<std::string, std::weak_ptr<Atlas>> loaded;
};

// Widens the factors before multiplying, so the product is not computed in `int`: 2048 by 2048
// pixels give 16777216 bytes.
std::size_t ByteCount(int width, int height) {
    return static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
}

/// Unpacks a page part after part. Its workspace serves the next one on the same thread, as fresh memory from the
/// system takes longer than the unpacking itself.
class Unpacking {
public:
    Unpacking(Blob packed, std::size_t size) : packed_(std::move(packed)), left_(size) {
        context_ = spare_ ? std::move(spare_) : Context(ZSTD_createDCtx());
        // A spare context may have stopped in the middle of a frame, so its session must start
        // afresh.
        ZSTD_DCtx_reset(context_.get(), ZSTD_reset_session_only);
    }
    Unpacking(const Unpacking&) = delete;
    Unpacking& operator=(const Unpacking&) = delete;
    // The context becomes the spare of the thread that destroys the object, which need not be the
    // one that created it.
    ~Unpacking() { spare_ = std::move(context_); }

    // Fills `bytes` completely or fails. With 16 bytes read in two halves, the first call stops
    // once its 8 are out; the second brings `left_` to 0 and goes on until zstd has nothing to
    // come, which verifies the checksum. A round that moves neither input nor output means cut-off
    // data and would otherwise repeat forever.
    bool Read(std::span<std::uint8_t> bytes) {
        if (bytes.size() > left_) return false;
        left_ -= bytes.size();
        ZSTD_outBuffer out{bytes.data(), bytes.size(), 0};
        // The last byte is followed by a checksum.
        for (std::size_t toCome = 1; out.pos < out.size || (left_ == 0 && toCome > 0);) {
            const std::size_t before = out.pos + in_.pos;
            toCome = ZSTD_decompressStream(context_.get(), &out, &in_);
            if (ZSTD_isError(toCome) || out.pos + in_.pos == before) return false;
        }
        return true;
    }

private:
    using Context = std::unique_ptr<ZSTD_DCtx, decltype([](ZSTD_DCtx* context) { ZSTD_freeDCtx(context); })>;
    static thread_local Context spare_;

    Blob packed_;
    // Points into `packed_`, so it must be declared after it.
    ZSTD_inBuffer in_{packed_.View().data(), packed_.View().size(), 0};
    std::size_t left_;
    Context context_;
};

thread_local Unpacking::Context Unpacking::spare_;

}  // namespace

// Raw pixels packed by zstd unpack several times as fast as a PNG, and that decides how soon the first picture stands.
std::string TexturePage::Encode(const Pixels& pixels) {
    const std::unique_ptr<ZSTD_CCtx, decltype(&ZSTD_freeCCtx)> context(ZSTD_createCCtx(), ZSTD_freeCCtx);
    ZSTD_CCtx_setParameter(context.get(), ZSTD_c_compressionLevel, 6);
    ZSTD_CCtx_setParameter(context.get(), ZSTD_c_checksumFlag, 1);
    std::string packed(ZSTD_compressBound(pixels.bytes.size()), '\0');
    const std::size_t size =
        ZSTD_compress2(context.get(), packed.data(), packed.size(), pixels.bytes.data(), pixels.bytes.size());
    if (ZSTD_isError(size)) throw std::runtime_error(ZSTD_getErrorName(size));

    ByteWriter writer;
    writer.Number(static_cast<std::uint64_t>(pixels.width));
    writer.Number(static_cast<std::uint64_t>(pixels.height));
    writer.Text({packed.data(), size});
    return writer.Take();
}

void TexturePage::Decode(const Blob& data) {
    ByteReader reader(data.View());
    const int width = reader.Int(Pixels::MaxSide);
    const int height = reader.Int(Pixels::MaxSide);
    const Blob packed = data.Part(reader.Text());
    reader.ExpectEnd();
    // For an unknown size or a broken header zstd answers with huge values that match no page, so
    // those are refused here too.
    if (width == 0 || height == 0 ||
        ZSTD_getFrameContentSize(packed.View().data(), packed.View().size()) != ByteCount(width, height)) {
        throw FormatError("the pixels don't match the size");
    }

    // Captures copies and not the page, so it does not depend on the page's lifetime. Each call
    // starts a new unpacking at the first byte, and copies of the reader it returns share that one
    // position.
    texture_ = Texture::CreateDeferred(width, height, [=, path = Path()]() -> Texture::Reader {
        const auto unpacking = std::make_shared<Unpacking>(packed, ByteCount(width, height));
        return [=](std::span<std::uint8_t> bytes) {
            if (unpacking->Read(bytes)) return true;
            Console::Error("The pixels of {} are broken", path);
            return false;
        };
    });
}

void TexturePage::Prepare() {
    texture_->Read();
}

void Atlas::SetRequestHandler(RequestHandler handler) {
    PerRun<Atlases>().handler = std::move(handler);
}

std::shared_ptr<Atlas> Atlas::Request(const std::string& name) {
    Atlases& atlases = PerRun<Atlases>();
    std::shared_ptr<Atlas> atlas = atlases.loaded[name].lock();
    if (atlas && !atlas->IsEmptied()) return atlas;

    // Without an answer the caller must get none, not the emptied atlas.
    atlas = nullptr;
    const Scope call;  // an answer that comes later finds nobody
    Guard(
        [&] { atlases.handler(name, Bind(call, [&](std::shared_ptr<Atlas> answer) { atlas = std::move(answer); })); });
    if (atlas) atlases.loaded[name] = atlas;  // the handler may count the copies of its answer
    return atlas;
}

std::string Atlas::Encode(const std::vector<std::string>& pagePaths) {
    ByteWriter writer;
    writer.Texts(pagePaths);
    return writer.Take();
}

std::shared_ptr<TexturePage> Atlas::Page(std::string_view path) const {
    for (const auto& page : pages_) {
        if (page && page->Path() == path) return page;
    }
    return nullptr;
}

void Atlas::Decode(const Blob& data) {
    ByteReader reader(data.View());
    pagePaths_ = reader.Texts();
    reader.ExpectEnd();
}

// A page that is not found leaves a null entry, which `Page` skips. The map refers to the atlas
// weakly and so does not keep it loaded.
void Atlas::Link() {
    for (const std::string& path : pagePaths_) pages_.push_back(Bundle::Find<TexturePage>(path));
    PerRun<Atlases>().loaded[Name()] = std::static_pointer_cast<Atlas>(shared_from_this());
}

}  // namespace Engine
