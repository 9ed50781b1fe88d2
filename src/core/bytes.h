// Bytes, and a view of bytes that belong to somebody else: a vector's, a text's or a part of them.
#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

class ByteView : public std::span<const uint8_t> {
public:
    using span::span;
    ByteView(std::span<const uint8_t> s) : span(s) {}
    template <std::convertible_to<std::string_view> T>
    ByteView(const T& text) : ByteView(std::string_view(text).data(), std::string_view(text).size()) {}
    std::string_view text() const { return {reinterpret_cast<const char*>(data()), size()}; }

private:
    ByteView(const char* p, size_t size) : span(reinterpret_cast<const uint8_t*>(p), size) {}
};
