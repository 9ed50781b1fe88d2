/*
 * Wraps OpenSSL's ciphers, digests and encodings in functions that take views and return new
 * buffers. Encrypt and Decrypt share Aes and differ from it only in handling the random padding
 * themselves; Md5 and Sha256 share Digest. Failures go through Check, which turns them into
 * exceptions, so callers have no result codes to look at. No state is kept between calls.
 */
#include "cipher.h"
#include <climits>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace cipher {
namespace {

void Check(bool ok, const char* what) {
    if (!ok) throw std::runtime_error(what);
}
// The library takes many lengths as int; a larger size would turn into a wrong or negative one.
int Size(ByteView b) {
    Check(b.size() <= INT_MAX, "too much to encipher at once");
    return static_cast<int>(b.size());
}

// With padding off, the input has to be whole blocks of 16 bytes, or the final step fails.
Bytes Aes(ByteView in, ByteView key, ByteView iv, bool encrypt, bool padding) {
    Check(key.size() == 32 && iv.size() == 16, "the cipher needs a key of 32 and an IV of 16 bytes");
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds up to one block: 16 bytes of plain text become 32. The real size is known only
    // after the final step, hence the resize below.
    Bytes out(in.size() + 16);
    int size = 0, rest = 0;
    bool ok = EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key.data(), iv.data(), encrypt)
              && EVP_CIPHER_CTX_set_padding(context.get(), padding)
              && EVP_CipherUpdate(context.get(), out.data(), &size, in.data(), Size(in))
              && EVP_CipherFinal_ex(context.get(), out.data() + size, &rest);
    Check(ok, "damaged data or a wrong key");
    out.resize(static_cast<size_t>(size + rest));
    return out;
}

Bytes Digest(const char* name, ByteView data) {
    Bytes out(EVP_MAX_MD_SIZE);
    size_t size = 0;
    Check(EVP_Q_digest(nullptr, name, nullptr, data.data(), data.size(), out.data(), &size), "no digest");
    out.resize(size);
    return out;
}
}

Bytes Encrypt(ByteView plain, ByteView key, ByteView iv, Padding padding) {
    if (padding == Padding::Pkcs7) return Aes(plain, key, iv, true, true);
    // Random bytes up to the end of the block, the last one their number.
    Bytes padded(plain.begin(), plain.end()), tail = Random(16 - plain.size() % 16);
    // There is at least one byte of tail, so Decrypt can rely on the count: 20 bytes get a tail of
    // 12, and 32 bytes get a full 16.
    tail.back() = static_cast<uint8_t>(tail.size());
    padded.insert(padded.end(), tail.begin(), tail.end());
    return Aes(padded, key, iv, true, false);
}

Bytes Decrypt(ByteView secret, ByteView key, ByteView iv, Padding padding) {
    if (padding == Padding::Pkcs7) return Aes(secret, key, iv, false, true);
    auto plain = Aes(secret, key, iv, false, false);
    // The count must be 1 to 16. The data is whole blocks by now, so cutting off that many can't
    // go below zero. The other padding bytes are random and there is nothing to compare them with.
    Check(!plain.empty() && plain.back() && plain.back() <= 16, "damaged data or a wrong key");
    plain.resize(plain.size() - plain.back());
    return plain;
}

Bytes Pbkdf2(Hash hash, ByteView password, ByteView salt, int iterations, size_t size) {
    Bytes out(size);
    Check(PKCS5_PBKDF2_HMAC(reinterpret_cast<const char*>(password.data()), Size(password), salt.data(), Size(salt),
                            iterations, hash == Hash::Sha1 ? EVP_sha1() : EVP_sha256(), static_cast<int>(size),
                            out.data()),
          "no key");
    return out;
}

Bytes Md5(ByteView data) { return Digest("MD5", data); }
Bytes Sha256(ByteView data) { return Digest("SHA256", data); }
Bytes HmacSha256(ByteView key, ByteView data) {
    Bytes out(32);
    size_t size = 0;
    Check(EVP_Q_mac(nullptr, "HMAC", nullptr, "SHA256", nullptr, key.data(), key.size(), data.data(), data.size(),
                    out.data(), out.size(), &size),
          "no digest");
    return out;
}
Bytes Random(size_t size) {
    Bytes out(size);
    // RAND_bytes can also report failure as a negative number, so only 1 counts as success.
    Check(RAND_bytes(out.data(), Size(out)) == 1, "no random bytes");
    return out;
}

std::string Hex(ByteView data) {
    std::string out;
    for (auto b : data) {
        out += "0123456789abcdef"[b >> 4];
        out += "0123456789abcdef"[b & 15];
    }
    return out;
}
Bytes FromHex(std::string_view text) {
    auto digit = [](char c) {
        // Setting bit 0x20 makes capital letters small, so both cases are read: "4F" gives 4 and
        // 15, joined to 79.
        int n = c >= '0' && c <= '9' ? c - '0' : (c | 0x20) >= 'a' && (c | 0x20) <= 'f' ? (c | 0x20) - 'a' + 10 : -1;
        Check(n >= 0, "not a hexadecimal text");
        return n;
    };
    Check(text.size() % 2 == 0, "not a hexadecimal text");
    Bytes out;
    for (size_t i = 0; i < text.size(); i += 2)
        out.push_back(static_cast<uint8_t>(digit(text[i]) << 4 | digit(text[i + 1])));
    return out;
}

std::string Base64(ByteView data) {
    // Four characters for every three bytes begun, and one more for the zero that the library puts
    // at the end, which pop_back removes. Four bytes need 8 + 1.
    std::string out((data.size() + 2) / 3 * 4 + 1, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(out.data()), data.data(), Size(data));
    out.pop_back();
    return out;
}
Bytes FromBase64(std::string_view text) {
    // If there is nothing but '=', or no text at all, npos + 1 wraps to 0, which is the right end.
    auto end = text.find_last_not_of('=') + 1, fill = text.size() - end;
    Check(text.size() % 4 == 0 && fill <= 2, "not a base64 text");
    Bytes out(text.size() / 4 * 3);
    // The library takes white space at the ends and '=' anywhere.
    bool plain = text.substr(0, end).find_first_of("= \t\r\n-") == text.npos;
    int size = EVP_DecodeBlock(out.data(), reinterpret_cast<const uint8_t*>(text.data()), Size(text));
    Check(plain && size == static_cast<int>(out.size()), "not a base64 text");
    // The library decodes each '=' as zero bits and counts it in the size. "TQ==" comes out as 3
    // bytes, of which 1 is kept.
    out.resize(out.size() - fill);
    return out;
}
}
