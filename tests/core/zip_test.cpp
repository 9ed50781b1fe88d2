/*
 * Packs archives and bare deflate streams and reads them back, then cuts, alters or limits them
 * and expects std::runtime_error.
 */
#include "core/zip.h"
#include <gtest/gtest.h>

static Bytes Large() {
    Bytes out(300'000);
    uint32_t n = 1;
    // Keeps the top 4 bits, so the bytes run from 0 to 15. Such noise has little to repeat but
    // still packs to about half.
    for (auto& b : out) b = static_cast<uint8_t>((n = n * 1664525 + 1013904223) >> 28);
    return out;
}

TEST(Zip, MakeAndRead) {
    auto archive = MakeZip({{"infoz4client.txt", Large()}, {"dir/Empty", {}}});
    EXPECT_LT(archive.size(), Large().size());
    Zip zip(archive);
    EXPECT_EQ(zip.Names().size(), 2);
    // Names match regardless of case, but only as a whole.
    EXPECT_EQ(zip.Read("INFOZ4client.TXT"), Large());
    EXPECT_EQ(zip.Read("dir/empty"), Bytes{});
    EXPECT_EQ(zip.Read("infoz4client"), std::nullopt);
    // The second argument limits the unpacked size, here one byte too low.
    EXPECT_THROW(zip.Read("infoz4client.txt", 299'999), std::runtime_error);
}

TEST(Zip, DamagedArchive) {
    auto archive = MakeZip({{"a", Large()}});
    // The cut takes the closing record of the archive, so opening fails already.
    EXPECT_THROW(Zip(Bytes(archive.begin(), archive.end() - 30)), std::runtime_error);
    archive[1000] ^= 0xff;
    EXPECT_THROW(Zip(archive).Read("a"), std::runtime_error);
}

TEST(Zip, DeflateStreams) {
    for (auto& plain : {Bytes{}, Bytes{1}, Large(), Bytes(1 << 20)}) {
        auto packed = Deflate(plain);
        EXPECT_EQ(Inflate(packed), plain);
        // A stream without its last byte must throw, not return what came so far.
        packed.pop_back();
        EXPECT_THROW(Inflate(packed), std::runtime_error);
    }
    EXPECT_EQ(Inflate(Bytes{0x4b, 0x04, 0x00}), Bytes{'a'}); // made elsewhere
    EXPECT_THROW(Inflate(Bytes{0xff, 0xff}), std::runtime_error);
    EXPECT_THROW(Inflate(Deflate(Bytes(1 << 20)), 1 << 19), std::runtime_error);
}
