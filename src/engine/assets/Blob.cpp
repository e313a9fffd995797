/*
 * Holds shared bytes, from a string or a mapped file, and converts numbers and texts to and from a
 * compact form. The reader consumes its view from the front: every read ends in `Raw`, which
 * checks the length, and broken input ends in a `FormatError`.
 */
#include "engine/assets/Blob.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <bit>
#include <cmath>

namespace Engine {

// The view is taken from the string in its final place, since moving a short string may move its
// characters too.
Blob::Blob(std::string bytes) {
    const auto owner = std::make_shared<const std::string>(std::move(bytes));
    owner_ = owner;
    view_ = *owner;
}

std::optional<Blob> Blob::OfFile(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    struct stat status{};
    const bool isFile = fstat(file, &status) == 0 && S_ISREG(status.st_mode);
    const auto size = static_cast<std::size_t>(status.st_size);
    void* memory = isFile && size > 0 ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    // The mapping stays valid without the descriptor.
    close(file);
    // A length of 0 cannot be mapped, so an empty file gives an empty blob instead of none.
    if (isFile && size == 0) return Blob();
    if (memory == MAP_FAILED) return std::nullopt;
    return Blob(std::shared_ptr<void>(memory, [size](void* mapped) { munmap(mapped, size); }),
                {static_cast<const char*>(memory), size});
}

// Seven bits a byte, lowest first, with the top bit set on all but the last: 300 becomes 0xAC
// 0x02.
void ByteWriter::Number(std::uint64_t value) {
    for (; value >= 0x80; value >>= 7) bytes_ += static_cast<char>(value | 0x80);
    bytes_ += static_cast<char>(value);
}

void ByteWriter::Float(float value) {
    const auto bits = std::bit_cast<std::uint32_t>(value);
    for (int shift = 0; shift < 32; shift += 8) bytes_ += static_cast<char>(bits >> shift);
}

void ByteWriter::Text(std::string_view text) {
    Number(text.size());
    Raw(text);
}

// Accepts at most ten bytes, enough for 64 bits; if the tenth still announces another, it throws.
std::uint64_t ByteReader::Number() {
    std::uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
        const auto byte = static_cast<std::uint8_t>(Raw(1)[0]);
        value |= static_cast<std::uint64_t>(byte & 0x7F) << shift;
        if (byte < 0x80) return value;
    }
    throw FormatError("a number has no end");
}

int ByteReader::Int(int limit) {
    const std::uint64_t value = Number();
    if (value > static_cast<std::uint64_t>(limit)) throw FormatError("a number is out of range");
    return static_cast<int>(value);
}

// Divides instead of multiplying, so a huge count cannot overflow: with 10 bytes left and items of
// 4, at most 2 pass.
std::size_t ByteReader::Count(std::size_t itemSize) {
    const std::uint64_t count = Number();
    if (count > rest_.size() / itemSize) throw FormatError("the data is cut off");
    return count;
}

float ByteReader::Float() {
    std::uint32_t bits = 0;
    for (int shift = 0; const char byte : Raw(4)) {
        bits |= std::uint32_t{static_cast<std::uint8_t>(byte)} << shift;
        shift += 8;
    }
    const auto value = std::bit_cast<float>(bits);
    if (!std::isfinite(value)) throw FormatError("a number is not finite");
    return value;
}

// The result points into the source bytes and is valid only as long as they are.
std::string_view ByteReader::Raw(std::size_t size) {
    if (size > rest_.size()) throw FormatError("the data is cut off");
    const std::string_view bytes = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return bytes;
}

void ByteReader::ExpectEnd() const {
    if (!rest_.empty()) throw FormatError("there are bytes after the end");
}

void ByteWriter::Texts(const std::vector<std::string>& texts) {
    Number(texts.size());
    for (const std::string& text : texts) Text(text);
}

// Even an empty text takes one byte for its length, so the default item size of `Count` bounds the
// allocation.
std::vector<std::string> ByteReader::Texts() {
    std::vector<std::string> texts(Count());
    for (std::string& text : texts) text = Text();
    return texts;
}

}  // namespace Engine
