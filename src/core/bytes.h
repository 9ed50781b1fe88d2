// Bytes, and a view of bytes that belong to somebody else: a vector's, a text's or a part of them.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

template <class T>
concept ManyBytes = sizeof(typename T::value_type) == 1; // vectors, texts, arrays, spans

class ByteView {
public:
    ByteView() = default;
    ByteView(const void* p, size_t size) : m_p(static_cast<const uint8_t*>(p)), m_size(size) {}
    ByteView(const char* text) : ByteView(std::string_view(text)) {}
    template <ManyBytes T> ByteView(const T& all) : ByteView(all.data(), all.size()) {}

    const uint8_t* data() const { return m_p; }
    size_t size() const { return m_size; }
    bool empty() const { return !m_size; }
    const uint8_t* begin() const { return m_p; }
    const uint8_t* end() const { return m_p + m_size; }
    uint8_t operator[](size_t i) const { return m_p[i]; }
    std::string_view text() const { return {reinterpret_cast<const char*>(m_p), m_size}; }

    // Parts, which must lie within.
    ByteView first(size_t size) const { return {m_p, size}; }
    ByteView last(size_t size) const { return {end() - size, size}; }
    ByteView subspan(size_t from) const { return {m_p + from, m_size - from}; }
    ByteView subspan(size_t from, size_t size) const { return {m_p + from, size}; }

private:
    const uint8_t* m_p = nullptr;
    size_t m_size = 0;
};
