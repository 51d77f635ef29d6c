/*
 * Packs many files into one bundle and reads them back one at a time. A bundle is a head of 16
 * bytes, a compressed JSON list of parts, and then the parts' bytes in the order of the list,
 * without gaps. `BundleWriter` gathers the parts in memory until `Save` writes them out.
 * `BundleFile` checks the list while it is constructed and works out where each part lies; after
 * that it does not change, so reading needs no lock. `Read` takes the bytes from `ReadPacked`,
 * which compares their digest, and unpacks them where needed.
 */
#include "engine/assets/bundle_file.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <openssl/evp.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <memory>

namespace {
constexpr std::string_view Mark = "bundle1\n";
constexpr std::int64_t HeadSize = 16;  // the mark, then the list's packed and unpacked size
// In bytes. These shifts are done in `int`, so a limit of 2048 << 20 would no longer fit.
constexpr std::int64_t LargestList = 64 << 20;
constexpr std::int64_t LargestPart = 512 << 20;
constexpr std::int64_t BestRatio = 1032;  // deflate cannot pack better: a part that claims to is a trap

struct List {
    std::vector<BundleFile::Part> Parts;
    static void Describe(Fields<List>& f) { f("parts", &List::Parts); }
};

/// The digest of a file inside a bundle: half of SHA-256, which is short enough for file names, and long enough that
/// nobody finds other content with the same digest.
class PartDigest {
public:
    PartDigest() { EVP_DigestInit(_state.get(), EVP_sha256()); }
    void Add(std::string_view bytes) { EVP_DigestUpdate(_state.get(), bytes.data(), bytes.size()); }
    // Ends the digest, so it must be called once, after the last `Add`. Each of the 16 bytes used
    // becomes two hex digits, which gives a text of 32 characters.
    std::string Finish() {
        unsigned char digest[EVP_MAX_MD_SIZE];
        EVP_DigestFinal(_state.get(), digest, nullptr);
        std::string text;
        for (int i = 0; i < 16; ++i) text += fmt::format("{:02x}", digest[i]);
        return text;
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> _state{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

std::string DigestOf(std::string_view bytes) {
    PartDigest digest;
    digest.Add(bytes);
    return digest.Finish();
}

std::string Pack(std::string_view bytes) {
    // `compressBound` gives the most room that the packed bytes can need. `compress2` then sets
    // `size` to what it really used, and the rest is cut off.
    uLongf size = compressBound(uLong(bytes.size()));
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
              uLong(bytes.size()), 9);
    packed.resize(size);
    return packed;
}

// `into` must already have the size that the content should have. Longer content makes
// `uncompress` fail for want of room, and comparing the sizes catches shorter content.
bool Unpack(std::string_view packed, std::string& into) {
    uLongf size = uLongf(into.size());
    const int code = uncompress(reinterpret_cast<Bytef*>(into.data()), &size,
                                reinterpret_cast<const Bytef*>(packed.data()), uLong(packed.size()));
    return code == Z_OK && size == into.size();
}

// Writes the lowest byte first, on every machine: 300 becomes 2C 01 00 00. `NumberAt` reads the
// same order.
void AppendNumber(std::string& to, std::uint32_t value) {
    for (int shift = 0; shift < 32; shift += 8) to += char(value >> shift);
}
std::int64_t NumberAt(std::string_view bytes, std::size_t at) {
    std::int64_t value = 0;
    // Goes through `unsigned char`, since a `char` from 0x80 on may be negative and would then set
    // all higher bits. In 64 bits the result is never negative.
    for (std::size_t i = 0; i < 4; ++i) value |= std::int64_t(static_cast<unsigned char>(bytes[at + i])) << (8 * i);
    return value;
}

bool IsGoodName(const std::string& name) {
    const std::filesystem::path path(name);
    // Compares whole steps of the path: "a/../b" is refused, but "a..b" is a good name.
    return !name.empty() && path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
}
}  // namespace

BundleFile::BundleFile(const std::filesystem::path& path)
    : _path(path.string()), _file(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
    if (_file < 0) throw BundleError(fmt::format("bundle {}: {}", _path, std::strerror(errno)));
    try {
        ReadList();
    } catch (const std::exception& error) {
        // The destructor does not run when the constructor throws, so the file must be closed
        // here.
        close(_file);
        throw BundleError(fmt::format("bundle {}: {}", _path, error.what()));
    }
}

BundleFile::~BundleFile() {
    close(_file);
}

void BundleFile::ReadList() {
    struct stat status {};
    fstat(_file, &status);
    // A file too short for a head counts as one without the mark, rather than as one that cannot
    // be read.
    const std::string head = status.st_size < HeadSize ? std::string() : ReadBytes(0, HeadSize);
    if (!head.starts_with(Mark)) throw BundleError("is no bundle");
    const std::int64_t packedSize = NumberAt(head, 8), size = NumberAt(head, 12);
    std::int64_t offset = HeadSize + packedSize;
    // Both sizes come from the file, so they are checked before memory is taken for them. A packed
    // list of 100 bytes may claim at most 103200 bytes of text.
    if (offset > status.st_size || size > LargestList || size > packedSize * BestRatio)
        throw BundleError("has a broken list");
    const std::string packed = ReadBytes(HeadSize, packedSize);
    std::string text(std::size_t(size), '\0');
    if (!Unpack(packed, text)) throw BundleError("has a broken list");
    List list;
    FromJson(text, list);
    // Taken from the packed bytes, as in `Save`, so that both give the same hash for a bundle.
    _hash = DigestOf(packed);
    _parts = std::move(list.Parts);
    for (Part& part : _parts) {
        // Lets each part of the bundle begin where the one before it ends, so that no part can lie outside of the file
        // or within another.
        const bool fits = part.Packed >= 0 && part.Packed <= status.st_size - offset && part.Size >= part.Packed &&
                          part.Size <= LargestPart && part.Size <= part.Packed * BestRatio;
        // `Packed` is limited to the rest of the file before it is multiplied, which keeps the
        // product in range. A part with 10 packed bytes may claim 10 to 10320 bytes of content,
        // and one with none only 0.
        if (!fits) throw BundleError(fmt::format("{} has an impossible size", part.Name));
        if (!IsGoodName(part.Name)) throw BundleError(fmt::format("\"{}\" is no name of a part", part.Name));
        // The keys are views of the names in `_parts`, and the values point to its elements, so
        // `_parts` must not change once this map is filled.
        if (!_byName.emplace(part.Name, &part).second) throw BundleError(fmt::format("{} is there twice", part.Name));
        part.offset = offset;
        offset += part.Packed;
    }
    // The parts must end exactly where the file does: a list of 100 bytes and parts of 30 and 50
    // need a file of 196 bytes.
    if (offset != status.st_size) throw BundleError("is not complete, or too long");
}

const BundleFile::Part* BundleFile::Find(std::string_view name) const {
    const auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : found->second;
}

// `pread` takes its own offset and leaves the file's position alone, so threads can share `_file`.
// It may give fewer bytes than asked for, hence the loop; 0 means that the file ended too early.
std::string BundleFile::ReadBytes(std::int64_t offset, std::int64_t size) const {
    std::string bytes(std::size_t(size), '\0');
    for (std::size_t done = 0; done < bytes.size();) {
        const ssize_t count = pread(_file, bytes.data() + done, bytes.size() - done, offset + std::int64_t(done));
        if (count <= 0) throw BundleError("cannot be read");
        done += std::size_t(count);
    }
    return bytes;
}

std::string BundleFile::ReadPacked(const Part& part) const {
    try {
        std::string packed = ReadBytes(part.offset, part.Packed);
        if (DigestOf(packed) != part.Digest) throw BundleError("is broken");
        return packed;
    } catch (const BundleError& error) {
        // Adds the bundle and the part to the short reasons thrown above and by `ReadBytes`.
        throw BundleError(fmt::format("bundle {}: {} {}", _path, part.Name, error.what()));
    }
}

std::string BundleFile::Read(const Part& part) const {
    std::string packed = ReadPacked(part);
    // Equal sizes mark a part that was stored as it is. `BundleWriter::Add` keeps packed bytes
    // only when they are fewer than the content, so the two cases cannot be confused.
    if (part.Packed == part.Size) return packed;
    std::string content(std::size_t(part.Size), '\0');
    if (!Unpack(packed, content)) throw BundleError(fmt::format("bundle {}: {} cannot be unpacked", _path, part.Name));
    return content;
}

void BundleFile::Check() const {
    // Compares the digests of all parts without unpacking them: a part with the right digest can be unpacked, too.
    // Reads them in pieces, since fresh memory for whole pictures costs more time than reading.
    std::string piece(64 << 10, '\0');
    for (const Part& part : _parts) {
        PartDigest digest;
        for (std::int64_t done = 0; done < part.Packed;) {
            const std::size_t wanted = std::min(piece.size(), std::size_t(part.Packed - done));
            const ssize_t count = pread(_file, piece.data(), wanted, part.offset + done);
            // Needs no error of its own: the digest then lacks bytes and differs from the part's.
            if (count <= 0) break;
            digest.Add({piece.data(), std::size_t(count)});
            done += count;
        }
        if (digest.Finish() != part.Digest) throw BundleError(fmt::format("bundle {}: {} is broken", _path, part.Name));
    }
}

// ---- writing

void BundleWriter::Add(std::string name, std::string_view content) {
    std::string kind = KindOfFile(name);
    Add(std::move(name), content, std::move(kind));
}

void BundleWriter::Add(std::string name, std::string_view content, std::string kind) {
    if (!IsGoodName(name)) throw BundleError(fmt::format("\"{}\" is no name of a part", name));
    BundleFile::Part part;
    part.Name = std::move(name);
    part.Kind = std::move(kind);
    part.Size = std::int64_t(content.size());
    // Does not compress pictures and music, which are compressed already, nor plain sounds, which would gain too little
    // to be worth unpacking them on a phone.
    const bool isWorthTrying =
        !part.Name.ends_with(".png") && !part.Name.ends_with(".ogg") && !part.Name.ends_with(".wav");
    std::string packed = isWorthTrying ? Pack(content) : std::string(content);
    // Packing must save at least a tenth: of 100 bytes, 90 packed ones are kept, but 91 are
    // dropped for the content itself. Empty content is stored as no bytes, since its packed form
    // would be longer.
    if (packed.size() > content.size() * 9 / 10) packed = content;
    part.Packed = std::int64_t(packed.size());
    part.Digest = DigestOf(packed);
    _parts.push_back(std::move(part));
    // Must grow in the same order as `_parts`, because the list holds no offsets and `ReadList`
    // adds up the sizes instead.
    _packed += packed;
}

std::string BundleWriter::Save(const std::filesystem::path& path) const {
    List list;
    list.Parts = _parts;
    const std::string text = ToJson(list), packed = Pack(text);
    std::string head(Mark);
    AppendNumber(head, std::uint32_t(packed.size()));
    AppendNumber(head, std::uint32_t(text.size()));
    std::filesystem::path unfinished = path;
    unfinished += ".new";
    std::ofstream file(unfinished, std::ios::binary);
    file << head << packed << _packed;
    // Closing writes what is still buffered and can fail, so the stream is tested only afterwards.
    // The rename then puts the finished file in place of an old one in a single step.
    file.close();
    std::error_code error;
    if (file) std::filesystem::rename(unfinished, path, error);
    if (!file || error) throw BundleError(fmt::format("bundle {} cannot be written", path.string()));
    return DigestOf(packed);
}

// ---- names

std::string KindOfFile(std::string_view file) {
    if (!file.ends_with(".json")) return {};
    file.remove_suffix(5);
    // Without a dot or slash, `find_last_of` gives `npos`, and adding 1 makes it 0: the whole name
    // is the kind.
    return std::string(file.substr(file.find_last_of("./") + 1));
}

std::string AssetNameOfFile(std::string_view file) {
    file.remove_prefix(file.rfind('/') + 1);
    // Must be found out before the ending is cut off. Only JSON names lose a second ending, the
    // kind: "coins.big.png" gives "coins.big", but "Main.Model.json" gives "Main".
    const bool isJson = file.ends_with(".json");
    file = file.substr(0, file.rfind('.'));
    if (isJson) file = file.substr(0, file.rfind('.'));
    return std::string(file);
}
