// Ciphers, digests and the text forms of bytes. Damaged input and wrong keys are std::runtime_error.
#pragma once
#include "bytes.h"
#include <string>

namespace cipher {

// AES-256 in CBC mode: a key of 32 and an IV of 16 bytes.
enum class Padding { Pkcs7, Iso10126 };
Bytes Encrypt(ByteView plain, ByteView key, ByteView iv, Padding = Padding::Pkcs7);
Bytes Decrypt(ByteView secret, ByteView key, ByteView iv, Padding = Padding::Pkcs7);

enum class Hash { Sha1, Sha256 };
Bytes Pbkdf2(Hash, ByteView password, ByteView salt, int iterations, size_t size);

Bytes Md5(ByteView);
Bytes Sha256(ByteView);
Bytes HmacSha256(ByteView key, ByteView);
Bytes Random(size_t size); // nobody can guess them

std::string Hex(ByteView); // lower case
Bytes FromHex(std::string_view);
std::string Base64(ByteView);
Bytes FromBase64(std::string_view);
}
