/*
 * Turns the body of a game request into a checked `GameRequest`. `ReadForm` splits the body into
 * fields, and `ReadEnvelope` takes the JSON from them, packed or plain, and compares its
 * signature. Whatever fails on the way ends in a `RefusedRequest` whose code tells the reason.
 */
#include "localserver/envelope.h"

#include <algorithm>
#include <charconv>

#include "engine/core/codec.h"
#include "engine/core/text/strings.h"

namespace {

constexpr int MostFields = 32;

// Decodes "%41+b%" to "A b%": a percent sign without two hexadecimal digits behind it stays as it
// is.
std::string Unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        const char* digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            plain += char(code);
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

std::string Unpack(const std::string& compressed) {
    const auto packed = FromBase64(compressed);
    if (!packed || packed->size() < 4) throw RefusedRequest(Refusal::CorruptedRequest);
    std::size_t length = 0;
    // The first four bytes hold the unpacked length, lowest byte first, so the loop starts at the
    // last: 10 27 00 00 in hexadecimal is 10,000.
    for (int i = 3; i >= 0; --i) length = length << 8 | static_cast<unsigned char>((*packed)[std::size_t(i)]);
    auto text = Inflate(std::string_view(*packed).substr(4), LargestRequest);
    if (!text || text->size() != length) throw RefusedRequest(Refusal::CorruptedRequest);
    return std::move(*text);
}

}  // namespace

FormFields ReadForm(std::string_view body) {
    // Counts before anything is split or stored. 31 separators make 32 fields, the most that are
    // accepted.
    if (std::ranges::count(body, '&') >= MostFields) throw RefusedRequest(Refusal::CorruptedRequest);
    FormFields fields;
    for (const std::string_view field : Split(body, "&")) {
        // A field without "=" is all name and has an empty value. Both limits keep `substr` from
        // starting behind the end, where it would throw.
        const std::size_t equals = std::min(field.find('='), field.size());
        fields[Unescape(field.substr(0, equals))] = Unescape(field.substr(std::min(equals + 1, field.size())));
    }
    return fields;
}

GameRequest ReadEnvelope(const FormFields& form, const std::string& salt) {
    const auto field = [&](const char* name) {
        const auto found = form.find(name);
        return found == form.end() ? std::string() : found->second;
    };
    const std::string packed = field("compressedData"), plain = field("data"), pid = field("pid");
    if (packed.empty() && plain.empty()) throw RefusedRequest(Refusal::EmptyRequest);
    if (pid.empty()) throw RefusedRequest(Refusal::UndefinedPid);
    GameRequest request;
    try {
        FromJson(packed.empty() ? plain : Unpack(packed), request);
    } catch (const JsonError& e) {
        throw RefusedRequest(Refusal::UnreadableJson, e.what());
    }
    // The signature covers the unpacked data, so it can be checked only after the JSON is read.
    if (field("crc") != Md5(salt + request.uID + request.ctr + request.act + request.data + pid))
        throw RefusedRequest(Refusal::HackerDetected);
    return request;
}
