/*
 * Lists, reads and builds zip archives with libzip, and packs and unpacks bare deflate streams
 * with zlib. An archive entry, a finished archive and a zlib stream are all callbacks that Collect
 * asks for bytes until they give none, so the growing buffer and the size limit live in one place.
 * Failures that stop the work leave as exceptions, while smart pointers holding the libraries' own
 * closing functions release what is open.
 */
#include "zip.h"
#include <fcntl.h>
#include <stdexcept>
#include <unistd.h>
#include <zip.h>
#include <zlib.h>

namespace {

[[noreturn]] void Fail(zip_error_t* error) {
    // The text is copied first, since zip_error_fini frees the string it may come from.
    std::string text = std::string("zip archive: ") + zip_error_strerror(error);
    zip_error_fini(error);
    throw std::runtime_error(text);
}

constexpr size_t kStep = 1 << 16;

// Appends what `more` puts into the room it is given, until that is nothing. Sizes told by the input are not trusted.
template <class Out = Bytes, class F> Out Collect(size_t most, F more, size_t expected = kStep) {
    Out out;
    // The spare byte leaves room for the call that reports the end: with 100 expected, 100 of 101
    // bytes fill up, the next call returns 0, and the buffer never grows.
    out.resize(expected + 1);
    for (size_t size = 0;;) {
        // A callback given no room would return 0 and look finished. A full 65537 bytes grow to
        // 131074.
        if (size == out.size()) out.resize(std::max(size + kStep, size * 2));
        auto n = more(reinterpret_cast<uint8_t*>(out.data()) + size, out.size() - size);
        size += n;
        // Checked after each piece, so the buffer may pass the limit by one piece; exactly `most`
        // bytes are still allowed.
        if (size > most) throw std::runtime_error("unpacks to more than is allowed");
        if (!n) {
            out.resize(size);
            return out;
        }
    }
}

struct Stream : z_stream {
    explicit Stream(ByteView in) : z_stream{} {
        next_in = const_cast<uint8_t*>(in.data());
        avail_in = static_cast<uInt>(in.size());
        // zlib counts input in an unsigned int, so a longer input would silently lose its upper
        // bits.
        if (avail_in != in.size()) throw std::runtime_error("too much to pack at once");
    }
    size_t Step(int (*step)(z_stream*, int), uint8_t* to, size_t room) {
        next_out = to;
        avail_out = static_cast<uInt>(room);
        auto state = step(this, Z_FINISH);
        // Z_BUF_ERROR with the output full just means that more room is needed. With room left it
        // means that the input ended too early. After the end of the stream zlib keeps answering
        // Z_STREAM_END and writes nothing, which ends Collect.
        if (state != Z_OK && state != Z_STREAM_END && !(state == Z_BUF_ERROR && !avail_out))
            throw std::runtime_error("damaged deflate stream");
        return room - avail_out;
    }
};
}

template <class F> static std::shared_ptr<zip_t> Open(F makeSource) {
    zip_error_t error;
    zip_error_init(&error);
    auto* source = makeSource(&error);
    if (!source) Fail(&error);
    auto* opened = zip_open_from_source(source, ZIP_RDONLY, &error);
    if (!opened) {
        // libzip takes over the source only when opening succeeds.
        zip_source_free(source);
        Fail(&error);
    }
    return {opened, zip_discard};
}

// libzip neither copies nor frees this buffer, so m_bytes must be filled before the archive opens,
// which the order of the members ensures, and must outlive it.
Zip::Zip(Bytes archive)
    : m_bytes(std::move(archive)), m_size(m_bytes.size()),
      m_archive(
          Open([this](zip_error_t* error) { return zip_source_buffer_create(m_bytes.data(), m_size, 0, error); })) {}
Zip::Zip(const std::filesystem::path& file)
    : m_size(std::filesystem::file_size(file)),
      m_archive(Open([&](zip_error_t* error) { return zip_source_file_create(file.c_str(), 0, -1, error); })) {
    const int fd = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    // Only the read-ahead is lost here; the archive is already open.
    if (fd < 0) return;
    posix_fadvise(fd, 0, 0, POSIX_FADV_WILLNEED); // the system fetches it now: entries are wanted in the middle of play
    close(fd);
}

std::vector<std::string> Zip::Names() const {
    std::vector<std::string> names;
    for (zip_int64_t i = 0; i < zip_get_num_entries(m_archive.get(), 0); ++i)
        if (auto* name = zip_get_name(m_archive.get(), static_cast<zip_uint64_t>(i), 0)) names.emplace_back(name);
    return names;
}

template <class Out> std::optional<Out> Zip::ReadAs(const std::string& name, size_t most) const {
    auto i = zip_name_locate(m_archive.get(), name.c_str(), ZIP_FL_NOCASE);
    // A missing entry is an empty result, but one that is there and cannot be opened throws.
    if (i < 0) return std::nullopt;
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
        zip_fopen_index(m_archive.get(), static_cast<zip_uint64_t>(i), 0), zip_fclose);
    if (!file) Fail(zip_get_error(m_archive.get()));
    zip_stat_t told{};
    zip_stat_index(m_archive.get(), static_cast<zip_uint64_t>(i), 0, &told);
    auto more = [&](uint8_t* to, size_t room) {
        auto n = zip_fread(file.get(), to, room);
        if (n < 0) Fail(zip_file_get_error(file.get()));
        return static_cast<size_t>(n);
    };
    // The stated size is only a first guess, capped by the size of the archive: an entry claiming
    // 4 GB in a 1 MB archive starts with about 1 MB and grows as real data arrives.
    return Collect<Out>(most, more, std::min<size_t>(told.size, m_size));
}
std::optional<Bytes> Zip::Read(const std::string& name, size_t most) const { return ReadAs<Bytes>(name, most); }
std::optional<std::string> Zip::ReadText(const std::string& name) const {
    return ReadAs<std::string>(name, kMostUnpackedBytes);
}

Bytes MakeZip(const std::map<std::string, Bytes>& files) {
    zip_error_t error;
    zip_error_init(&error);
    auto* target = zip_source_buffer_create(nullptr, 0, 0, &error);
    if (!target) Fail(&error);
    std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> owner(target, zip_source_free);
    zip_source_keep(target); // the archive takes one
    std::unique_ptr<zip_t, void (*)(zip_t*)> archive(zip_open_from_source(target, ZIP_TRUNCATE, &error), zip_discard);
    if (!archive) Fail(&error);
    for (auto& [name, content] : files) {
        // The content is not copied: zip_close reads it, so `files` must stay unchanged until
        // then.
        auto* source = zip_source_buffer(archive.get(), content.data(), content.size(), 0);
        auto i = source ? zip_file_add(archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        if (i < 0) {
            // A source that was not added still belongs to the caller; null is fine here.
            zip_source_free(source);
            Fail(zip_get_error(archive.get()));
        }
        // Sounds and pictures gain little, and are wanted quickly.
        for (auto* head : {"OggS", "RIFF", "\x89PNG", "\xFF\xD8"})
            if (ByteView(content).text().starts_with(head))
                zip_set_file_compression(archive.get(), static_cast<zip_uint64_t>(i), ZIP_CM_STORE, 0);
        zip_file_set_mtime(archive.get(), static_cast<zip_uint64_t>(i), 0, 0); // equal files make equal archives
    }
    if (zip_close(archive.get())) Fail(zip_get_error(archive.get()));
    // A successful zip_close has freed the archive, so the pointer must not discard it again.
    // After a failure it still has to.
    archive.release();

    // `owner` kept the target alive through zip_close, so the written archive can now be read back
    // from it.
    if (zip_source_open(target)) Fail(zip_source_error(target));
    auto out = Collect(SIZE_MAX, [&](uint8_t* to, size_t room) {
        auto n = zip_source_read(target, to, room);
        if (n < 0) Fail(zip_source_error(target));
        return static_cast<size_t>(n);
    });
    zip_source_close(target);
    return out;
}

Bytes Deflate(ByteView in) {
    Stream stream(in);
    // Negative window bits mean no zlib header and no checksum; Inflate must use the same sign.
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    return Collect(SIZE_MAX, [&](uint8_t* to, size_t room) { return stream.Step(deflate, to, room); });
}

Bytes Inflate(ByteView in, size_t most) {
    Stream stream(in);
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) throw std::bad_alloc();
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    // Bytes behind the end of the stream are ignored, while an empty input throws because no
    // stream ever ends in it.
    return Collect(most, [&](uint8_t* to, size_t room) { return stream.Step(inflate, to, room); });
}
