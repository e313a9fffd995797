/*
 * Finds how long a sound lasts from the fields of its container, without decoding a sample. The
 * leading bytes choose between an Ogg and a WAVE walk. Each walk moves its own reader forward and
 * ends in one division of an amount by a rate. Loading keeps the bytes and that length.
 */
#include "engine/audio/SoundClip.h"

#include <cstdint>

namespace Engine {
namespace {

using namespace std::string_view_literals;

constexpr double LongestSeconds = 3600;

std::uint64_t ReadLittleEndian(ByteReader& reader, std::size_t size) {
    const std::string_view bytes = reader.Raw(size);
    std::uint64_t value = 0;
    // The last byte weighs most, so the loop runs backwards: 44 AC 00 00 (hex) becomes 0xAC44,
    // which is 44100.
    for (std::size_t i = size; i-- > 0;) value = value << 8 | static_cast<std::uint8_t>(bytes[i]);
    return value;
}

struct OggPage {
    bool isLast = false;
    std::uint64_t samplesSoFar = 0;
    std::string_view body;
};

OggPage ReadOggPage(ByteReader& file) {
    if (file.Raw(5) != "OggS\0"sv) throw FormatError("a page of the sound is broken");
    OggPage page;
    page.isLast = (ReadLittleEndian(file, 1) & 0x04) != 0;
    page.samplesSoFar = ReadLittleEndian(file, 8);
    file.Raw(12);  // stream, page number, checksum
    std::size_t size = 0;
    // The table holds one length per segment, and their sum is the size of the body: 255, 255 and
    // 10 make 520 bytes.
    for (const char segment : file.Raw(ReadLittleEndian(file, 1))) size += static_cast<std::uint8_t>(segment);
    page.body = file.Raw(size);
    return page;
}

double Ratio(std::uint64_t amount, std::uint64_t perSecond) {
    if (perSecond == 0) throw FormatError("the sound has no sample rate");
    return static_cast<double>(amount) / static_cast<double>(perSecond);
}

double MeasureOgg(ByteReader file) {
    OggPage page = ReadOggPage(file);
    ByteReader header(page.body);
    if (header.Raw(7) != "\x01vorbis") throw FormatError("the Ogg file holds no Vorbis sound");
    header.Raw(5);  // version, channels
    const std::uint64_t rate = ReadLittleEndian(header, 4);
    while (!page.isLast) page = ReadOggPage(file);
    // The count runs through the whole stream, so the last page's is the total: 441000 samples at
    // 44100 a second last 10 seconds.
    return Ratio(page.samplesSoFar, rate);
}

double MeasureWave(ByteReader file) {
    file.Raw(12);  // the mark and the size of the whole
    std::uint64_t bytesPerSecond = 0;
    for (;;) {
        const std::string_view name = file.Raw(4);
        const std::uint64_t size = ReadLittleEndian(file, 4);
        ByteReader chunk(file.Raw(size));
        // If no format chunk came before, the rate is still 0 and `Ratio` throws.
        if (name == "data") return Ratio(size, bytesPerSecond);
        if (name == "fmt ") {
            chunk.Raw(8);  // encoding, channels, sample rate
            bytesPerSecond = ReadLittleEndian(chunk, 4);
        }
        // Chunks start at even offsets, so one of 5 bytes is followed by a filler byte.
        file.Raw(size % 2);
    }
}

}  // namespace

double SoundClip::Measure(std::string_view bytes) {
    const bool isWave = bytes.size() >= 12 && bytes.starts_with("RIFF") && bytes.substr(8, 4) == "WAVE";
    if (!isWave && !bytes.starts_with("OggS")) throw FormatError("the sound is neither Ogg Vorbis nor WAVE");
    const double length = isWave ? MeasureWave(ByteReader(bytes)) : MeasureOgg(ByteReader(bytes));
    if (length <= 0 || length > LongestSeconds) throw FormatError("the sound is empty or longer than an hour");
    return length;
}

void SoundClip::Decode(const Blob& data) {
    // Measured first: when this throws, the clip keeps its former data and length.
    length_ = Measure(data.View());
    data_ = data;
}

void SoundClip::Empty() {
    data_ = {};
    length_ = 0;
}

}  // namespace Engine
