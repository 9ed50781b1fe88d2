/*
 * Turns a save into a sealed image and back. The constructor draws one salt and derives both keys
 * from it, so each Encipher reuses them and draws only a fresh IV. Decipher checks length and
 * magic, then the seal, and deciphers last, so changed bytes never reach the decryption.
 */
#include "save_cipher.h"
#include "core/cipher.h"
#include <stdexcept>

namespace Link {
namespace {

// An image: these five bytes, salt, IV, the enciphered save, and the seal over all of it.
constexpr std::string_view kMagic = "LSAV\x01";
constexpr size_t kSalt = 16, kIV = 16, kSeal = 32;
constexpr int kIterations = 100'000;

void Append(Bytes& out, ByteView more) { out.insert(out.end(), more.begin(), more.end()); }
}

SaveCipher::SaveCipher(const ServiceSettings& settings, std::string_view loginKey)
    : m_password(settings.saveKeyStart + std::string(loginKey) + settings.saveKeyEnd), m_salt(cipher::Random(kSalt)),
      m_keys(MakeKeys(m_salt)) {}

// The slow derivation runs once. Two labels then split its result into different keys for
// enciphering and sealing.
SaveCipher::Keys SaveCipher::MakeKeys(ByteView salt) const {
    auto key = cipher::Pbkdf2(cipher::Hash::Sha256, m_password, salt, kIterations, 32);
    return {cipher::HmacSha256(key, "cipher"), cipher::HmacSha256(key, "seal")};
}

Bytes SaveCipher::Encipher(ByteView save) const {
    auto iv = cipher::Random(kIV);
    Bytes image;
    Append(image, kMagic);
    Append(image, m_salt);
    Append(image, iv);
    Append(image, cipher::Encrypt(save, m_keys.cipher, iv));
    // The seal is computed before Append lengthens the image, so it covers everything up to here.
    Append(image, cipher::HmacSha256(m_keys.seal, image));
    return image;
}

Bytes SaveCipher::Decipher(ByteView image) const {
    // 5 + 16 + 16 = 37 bytes; with the seal an image has at least 69, which keeps the cuts below
    // in range.
    constexpr size_t head = kMagic.size() + kSalt + kIV;
    if (image.size() < head + kSeal || ByteView(image.first(kMagic.size())).text() != kMagic)
        throw std::runtime_error("this is no save");
    ByteView salt = image.subspan(kMagic.size(), kSalt), iv = image.subspan(kMagic.size() + kSalt, kIV);
    ByteView sealed = image.first(image.size() - kSeal), seal = image.last(kSeal);
    // Only a foreign salt costs a new derivation.
    auto keys = std::ranges::equal(salt, m_salt) ? m_keys : MakeKeys(salt);
    if (!std::ranges::equal(cipher::HmacSha256(keys.seal, sealed), seal))
        throw std::runtime_error("this save is damaged or belongs to another login");
    return cipher::Decrypt(sealed.subspan(head), keys.cipher, iv);
}

std::string SaveCipher::ToText(ByteView save) const { return cipher::Base64(Encipher(save)); }
Bytes SaveCipher::FromText(std::string_view image) const { return Decipher(cipher::FromBase64(image)); }
}
