// The module "yurbel-video.so": the only code of the game that knows FFmpeg.

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <stdexcept>

#include "engine/render/Pixels.h"
#include "engine/video/VideoDecoder.h"

namespace Engine {
namespace {

// FFmpeg's free functions take the address of a pointer in order to null it, so the deleter passes
// the address of its own copy.
template <class T, void (*Free)(T**)>
using Held = std::unique_ptr<T, decltype([](T* held) { Free(&held); })>;

// FFmpeg reports errors as negative numbers. Other results pass through, so a call can be checked
// and its answer used in one expression, as with the stream's index.
int Check(int result) {
    if (result >= 0) return result;
    char reason[AV_ERROR_MAX_STRING_SIZE];
    throw std::runtime_error(av_make_error_string(reason, sizeof reason, result));
}

void Require(bool holds, const char* otherwise) {
    if (!holds) throw std::runtime_error(otherwise);
}

// Takes packets from the file, decodes them into `frame_` and converts that to RGBA. Pictures are
// known only by counting from the start, so `next_` must grow by one with each decoded picture and
// return to 0 with each seek.
class Mp4Decoder final : public VideoDecoder {
public:
    explicit Mp4Decoder(const std::string& path) {
        av_log_set_level(AV_LOG_QUIET);
        // Protocol and format are fixed: no name or content makes it fetch anything else.
        AVFormatContext* opened = nullptr;
        // On failure FFmpeg frees the context itself, so `file_` takes it over only after the
        // check.
        Check(avformat_open_input(&opened, ("file:" + path).c_str(), av_find_input_format("mp4"), nullptr));
        file_.reset(opened);
        const AVCodec* codec = nullptr;
        stream_ = file_->streams[Check(av_find_best_stream(file_.get(), AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0))];
        ReadFacts();

        codec_.reset(avcodec_alloc_context3(codec));
        // The packet and the frame were allocated by their member initialisers and are tested here
        // for the first time.
        Require(codec_ && packet_ && frame_, "there is no memory left");
        Check(avcodec_parameters_to_context(codec_.get(), stream_->codecpar));
        Check(avcodec_open2(codec_.get(), codec, nullptr));
    }

    Facts GetFacts() const override { return facts_; }

    // With `next_` at 5, asking for 7 decodes 5, 6 and 7 but converts only 7. Asking for 4 starts
    // again from the beginning, although it was the last one decoded.
    void Read(int picture, std::uint8_t* pixels) override {
        if (picture < next_) {
            Check(av_seek_frame(file_.get(), stream_->index, 0, AVSEEK_FLAG_BACKWARD));
            // Without the flush the decoder could still give out pictures from before the seek,
            // and after the end of the file it would take no more packets.
            avcodec_flush_buffers(codec_.get());
            next_ = 0;
        }
        for (; next_ <= picture; ++next_) DecodeNext();
        Convert(pixels);
    }

private:
    /// The file's index tells all of it.
    void ReadFacts() {
        facts_ = {stream_->codecpar->width, stream_->codecpar->height, avformat_index_get_entries_count(stream_),
                  av_q2d(stream_->avg_frame_rate)};
        const auto fits = [](int side) { return side > 0 && side <= Pixels::MaxSide; };
        Require(fits(facts_.width) && fits(facts_.height), "its pictures are too large or empty");
        // A rate of 0/0 becomes NaN, which fails this comparison as well. The count must be above
        // zero before the last index entry is fetched.
        Require(facts_.pictures > 0 && facts_.picturesPerSecond >= 1, "it has no pictures");
        const AVIndexEntry* last = avformat_index_get_entry(stream_, facts_.pictures - 1);
        // An entry at byte 900 with 150 bytes needs a file of at least 1050.
        Require(last->pos + last->size <= avio_size(file_->pb), "it is cut off");
    }

    // One packet need not yield one picture, so packets are fed until the decoder has one to give.
    // Once it is drained it answers with an end-of-file error, which is thrown and so ends the
    // loop.
    void DecodeNext() {
        int result = 0;
        while ((result = avcodec_receive_frame(codec_.get(), frame_.get())) == AVERROR(EAGAIN)) {
            // Reading does not release what the packet held before, and the decoder keeps its own
            // reference to what it still needs.
            av_packet_unref(packet_.get());
            if (av_read_frame(file_.get(), packet_.get()) < 0) {
                Check(avcodec_send_packet(codec_.get(), nullptr));  // gives up the pictures that it has held back
            } else if (packet_->stream_index == stream_->index) {
                Check(avcodec_send_packet(codec_.get(), packet_.get()));
            }
        }
        Check(result);
    }

    void Convert(std::uint8_t* pixels) {
        // The call below returns the old context or frees it and makes another. `converter_` must
        // let go first, or `reset` would free it a second time.
        SwsContext* before = converter_.release();
        converter_.reset(sws_getCachedContext(before, frame_->width, frame_->height,
                                              static_cast<AVPixelFormat>(frame_->format), facts_.width, facts_.height,
                                              AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
        Require(converter_ != nullptr, "its colours are of an unknown kind");
        const int* matrix = sws_getCoefficients(frame_->colorspace);
        constexpr int Unchanged = 1 << 16;
        // This is set for every picture because the cached context is chosen by sizes and formats,
        // not by colour matrix or range. The output has full range; 1 << 16 is 1.0 in fixed point.
        sws_setColorspaceDetails(converter_.get(), matrix, frame_->color_range == AVCOL_RANGE_JPEG, matrix, 1, 0,
                                 Unchanged, Unchanged);
        std::uint8_t* const planes[4] = {pixels};
        // RGBA lies in one plane, so the other entries stay empty. At a width of 1920 a row takes
        // 7680 bytes, and the caller's buffer must hold that times the height.
        const int strides[4] = {facts_.width * 4};
        Check(sws_scale(converter_.get(), frame_->data, frame_->linesize, 0, frame_->height, planes, strides));
    }

    Held<AVFormatContext, avformat_close_input> file_;
    Held<AVCodecContext, avcodec_free_context> codec_;
    Held<AVPacket, av_packet_free> packet_{av_packet_alloc()};
    Held<AVFrame, av_frame_free> frame_{av_frame_alloc()};
    std::unique_ptr<SwsContext, void (*)(SwsContext*)> converter_{nullptr, sws_freeContext};
    // It belongs to `file_` and is never freed by itself.
    AVStream* stream_ = nullptr;
    Facts facts_;
    int next_ = 0;
};

}  // namespace

// The header's declaration gives it C linkage, so it can be looked up by its plain name. If the
// constructor throws, the memory is released and the exception goes on to the caller.
VideoDecoder* YurbelOpenVideo(const char* file) {
    return new Mp4Decoder(file);
}

}  // namespace Engine
