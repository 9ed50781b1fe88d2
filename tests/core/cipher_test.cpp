/*
 * Checks digests, key derivation, encryption and the two text forms of bytes against fixed
 * results, so that a change to any stored or exchanged format is noticed. Pattern and Count make
 * the input, Pbkdf2 turns a password and a salt into key and start vector, and Encrypt and Decrypt
 * have to undo each other. Malformed input has to end in a std::runtime_error rather than in wrong
 * bytes.
 */
#include "core/cipher.h"
#include <gtest/gtest.h>

using namespace cipher;

// Fills 512 bytes that wrap at 256. With factor 7 and start 3 they run 3, 10, 17 up to 255 at
// place 36, then go on with 6.
static Bytes Pattern(int factor, int start) {
    Bytes out(512);
    for (size_t i = 0; i < out.size(); ++i) out[i] = static_cast<uint8_t>(static_cast<int>(i) * factor + start);
    return out;
}
static Bytes Count(size_t size) {
    Bytes out(size);
    for (size_t i = 0; i < size; ++i) out[i] = static_cast<uint8_t>(i + 1);
    return out;
}

TEST(Cipher, KeyAndHeadOfAPack) {
    EXPECT_EQ(Hex(Md5("abcdefg")).substr(0, 8), "7ac66c0f");
    auto derived = Pbkdf2(Hash::Sha1, "6c5b0fdb14098da7", Count(15), 1000, 48);
    // One derivation of 48 bytes serves both: the first 32 are the key, the last 16 the start
    // vector. The views point into derived, which has to outlive them.
    ByteView key(derived.data(), 32), iv(derived.data() + 32, 16);
    EXPECT_EQ(Hex(key), "85ce0133679d06ac7ca398fe291dc4947871484a5e15dfb2a97fd2e3a36f1505");
    EXPECT_EQ(Hex(iv), "9f23e1fcc64fb664c917193be8e6997b");

    auto head = Pattern(7, 3), secret = Encrypt(head, key, iv, Padding::Iso10126);
    // 512 bytes are already 32 whole blocks of 16. The padding still has to be there for Decrypt
    // to remove, so it takes a block of its own: 528.
    ASSERT_EQ(secret.size(), 528);
    EXPECT_EQ(Hex({secret.data(), 16}), "a59385c1ee66bd977bef203ca44fa3ed");
    EXPECT_EQ(Hex({secret.data() + 496, 16}), "afd5dcb675beef55a7e797d56561b0a7");
    // The last block is left out because ISO 10126 fills it with random bytes. It differs from run
    // to run and has no fixed digest.
    EXPECT_EQ(Hex(Sha256({secret.data(), 512})), "809cce6094ec69fd1f54e3c50fb73f15c5bacb04685ad3065aa333b7ea84c7a4");
    EXPECT_EQ(Decrypt(secret, key, iv, Padding::Iso10126), head);
    // 500 is no multiple of 16.
    EXPECT_THROW(Decrypt({secret.data(), 500}, key, iv, Padding::Iso10126), std::runtime_error);
    // Whole blocks, but cut off before the padding. The last byte is then data, 31 * 7 + 3 = 220,
    // which cannot be a padding length of at most 16.
    EXPECT_THROW(Decrypt({secret.data(), 32}, key, iv, Padding::Iso10126), std::runtime_error);
}

// A head whose padding another program chose: 15 zeros and the number 16.
TEST(Cipher, AnotherWritersPadding) {
    auto key = FromHex("7176afbbaea46cbe421337e2097b9ecd430a26b6a49cae293ed016133c02f424");
    auto iv = FromHex("51ffc793be2aadfd7d581b366148a168");
    auto derived = Pbkdf2(Hash::Sha1, "6cde0f1514108d7f", "0123456789abcde", 1000, 48);
    EXPECT_EQ(Hex(derived), Hex(key) + Hex(iv));
    auto head = Pattern(1, 0), secret = Encrypt(head, key, iv, Padding::Iso10126);
    EXPECT_EQ(Hex({secret.data(), 16}), "e51304b352cd60dd82a69ae89f0fdd46");
    auto last = FromHex("154ff95baa510a87ed09d288d8232612");
    // Puts the foreign last block in place of our own. It fits because key, vector and the 512
    // bytes before it are the same, and Decrypt may go by the final count alone, not by the
    // filler.
    std::copy(last.begin(), last.end(), secret.end() - 16);
    EXPECT_EQ(Decrypt(secret, key, iv, Padding::Iso10126), head);
}

TEST(Cipher, Text) {
    const char *key = "0123456789abcdef0123456789abcdef", *iv = "fedcba9876543210";
    EXPECT_EQ(Hex(Encrypt("", key, iv)), "04989748156efd600d9acee2267dccc3");
    EXPECT_EQ(Hex(Encrypt("hello", key, iv)), "4369f252d11fc8b9354b69708387bd81");
    // The same bytes as above in capitals, which FromHex has to accept.
    EXPECT_EQ(ByteView(Decrypt(FromHex("4369F252D11FC8B9354B69708387BD81"), key, iv)).text(), "hello");
    EXPECT_THROW(Decrypt(Bytes(16), key, iv), std::runtime_error);
    EXPECT_THROW(Encrypt("", "short", iv), std::runtime_error);
}

TEST(Cipher, DigestsAndKeys) { // RFC 1321, FIPS 180, RFC 4231, RFC 7914
    EXPECT_EQ(Hex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Hex(Sha256("")), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(Hex(HmacSha256("Jefe", "what do ya want for nothing?")),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    EXPECT_EQ(Hex(Pbkdf2(Hash::Sha256, "passwd", "salt", 1, 16)), "554dd37fe6a9693b2cee02541a3cf978");
    // Two equal draws of 16 bytes would be a chance of one in 2^128, so equality means a generator
    // that repeats itself.
    EXPECT_NE(Random(16), Random(16));
}

TEST(Cipher, TextForms) {
    EXPECT_EQ(FromHex("00fFa0"), (Bytes{0, 255, 160}));
    for (auto* text : {"0", "0g", "0x"}) EXPECT_THROW(FromHex(text), std::runtime_error) << text;

    for (auto [plain, text] :
         {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}}) {
        EXPECT_EQ(Base64(plain), text);
        EXPECT_EQ(ByteView(FromBase64(text)).text(), plain);
    }
    // Refused are missing or misplaced equals signs, blanks, line breaks and foreign characters.
    // Nothing is skipped or completed silently.
    for (auto* text : {"Zg=", "Zg", "Z===", "====", "Z=g=", "Zm9v ", " Zm9v   ", "Zm9\n", "Zm9*"})
        EXPECT_THROW(FromBase64(text), std::runtime_error) << text;
}
