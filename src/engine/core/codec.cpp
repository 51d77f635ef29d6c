/*
 * Turns bytes into an MD5 digest through OpenSSL, into raw Deflate and back through zlib, and into
 * Base64 and back by hand. The functions share no state, and each returns a new string. The two
 * decoders answer broken input with no value, while a library call that fails to start ends in an
 * exception.
 */
#include "engine/core/codec.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace {
constexpr std::string_view Base64Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr int RawWindow = -15;  // negative: without header and check sum

z_stream StreamOver(std::string_view data) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    stream.avail_in = uInt(data.size());
    return stream;
}
}  // namespace

std::string Md5(std::string_view data) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(data.data(), data.size(), bytes, &length, EVP_md5(), nullptr))
        throw std::runtime_error("the digest is not available");
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}

std::string Deflate(std::string_view data) {
    z_stream stream = StreamOver(data);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RawWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("no memory to compress");
    // deflateBound gives the largest size the output can reach, so one call with Z_FINISH
    // completes the stream without a loop.
    std::string result(deflateBound(&stream, uLong(data.size())), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(result.data());
    stream.avail_out = uInt(result.size());
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

std::optional<std::string> Inflate(std::string_view data, std::size_t mostBytes) {
    z_stream stream = StreamOver(data);
    if (inflateInit2(&stream, RawWindow) != Z_OK) throw std::runtime_error("no memory to uncompress");
    std::string result;
    int state = Z_OK;
    while (state == Z_OK) {
        // Makes room for one byte more than the uncompressed data may have, to tell a result that just fits from one
        // that is too long.
        const std::size_t had = result.size(),
                          room = std::min(std::max(had, data.size() * 4 + 64), mostBytes + 1 - had);
        // With 10 bytes of data and a limit of 150, the buffer grows to 104 and then to 151 bytes;
        // a stream that has not ended by then finds no room and is refused.
        if (room == 0) break;
        result.resize(had + room);
        stream.next_out = reinterpret_cast<Bytef*>(result.data() + had);
        stream.avail_out = uInt(room);
        // Data that is cut off also ends the loop: with no input left, inflate makes no progress
        // and returns Z_BUF_ERROR.
        state = inflate(&stream, Z_NO_FLUSH);
        result.erase(result.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || result.size() > mostBytes) return std::nullopt;
    return result;
}

std::string ToBase64(std::string_view data) {
    std::string text;
    text.reserve((data.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < data.size(); i += 3) {
        const auto byte = [&](std::size_t n) {
            return i + n < data.size() ? unsigned(static_cast<unsigned char>(data[i + n])) : 0u;
        };
        const unsigned bits = byte(0) << 16 | byte(1) << 8 | byte(2);
        // One byte gives 2 letters, two give 3 and three give 4; "=" fills the rest. The single
        // byte "M" (77) yields the values 19 and 16, so "TQ==".
        const std::size_t letters = std::min<std::size_t>(data.size() - i, 3) + 1;
        for (std::size_t n = 0; n < 4; ++n) text += n < letters ? Base64Letters[bits >> (18 - 6 * n) & 63] : '=';
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string data;
    unsigned bits = 0;
    int held = 0, letters = 0;
    bool hasEnded = false;
    for (char c : text) {
        if (c == '\r' || c == '\n') continue;
        if (c == '=') {
            hasEnded = true;
            continue;
        }
        const std::size_t value = Base64Letters.find(c);
        if (value == std::string_view::npos || hasEnded) return std::nullopt;
        bits = bits << 6 | unsigned(value);
        held += 6;
        ++letters;
        // At most 6 bits wait for the next letter; the mask drops those above the byte, which are
        // already written.
        if (held >= 8) data += char(bits >> (held -= 8) & 255);
    }
    // One letter left over holds only 6 bits, too few for a byte; two or three still give one or
    // two bytes.
    if (letters % 4 == 1) return std::nullopt;
    return data;
}
