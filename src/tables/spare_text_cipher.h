// Texts that only the game can read, and bare deflate streams.
#pragma once
#include "core/cipher.h"
#include "core/text.h"
#include "core/zip.h"

// Turns text into ciphertext written as hex digits, and back. Both directions read the same static
// key and iv, so a text decrypts only under the pair that was set when it was encrypted.
struct _Crypto {
    static inline std::string key, iv; // settings: 32 and 16 letters or digits

    static std::string Encrypt(std::string_view szText) { return ByteArrayToHex(cipher::Encrypt(szText, key, iv)); }
    static std::string Decrypt(std::string_view szHex) {
        return std::string(ByteView(cipher::Decrypt(HexToByteArray(szHex), key, iv)).text());
    }
    // Upper case whatever Hex returns: the bytes 0x1f 0xa0 become "1FA0".
    static std::string ByteArrayToHex(ByteView bytes) {
        auto hex = cipher::Hex(bytes);
        for (auto& c : hex) c = static_cast<char>(std::toupper(c));
        return hex;
    }
    static Bytes HexToByteArray(std::string_view szHex) { return cipher::FromHex(szHex); }
};

struct _Zlib {
    static Bytes Zip(ByteView bytes) { return Deflate(bytes); }
    static Bytes Unzip(ByteView bytes) { return Inflate(bytes); }
};
