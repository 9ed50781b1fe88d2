/*
 * Turns queries into text and back, and derives a request's signature from its parts. SignQuery
 * escapes the names and values afresh, so both sides get the same text from the same values,
 * however these were escaped on the way.
 */
#include "signature.h"
#include "core/cipher.h"
#include "core/text.h"
#include <algorithm>
#include <charconv>

namespace web {

std::string Escape(std::string_view text) {
    std::string out;
    for (char c : text) {
        bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9')
                     || std::string_view("-._~").find(c) != std::string_view::npos;
        // The bytes of a character outside ASCII are escaped one by one. A slash becomes "%2F";
        // the percent sign lies below 'a' and passes the change to capitals untouched.
        if (plain)
            out += c;
        else
            for (char hex : "%" + cipher::Hex(std::string_view(&c, 1))) out += hex >= 'a' ? char(hex - 'a' + 'A') : hex;
    }
    return out;
}

std::string Unescape(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned char c = 0;
        auto* digits = text.data() + i + 1;
        // "%4g" stays as it is, because the number ends after one digit. The size is checked
        // first, so that no digit is read beyond the end.
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, c, 16).ptr == digits + 2) {
            out += char(c);
            i += 2;
        } else
            out += text[i];
    }
    return out;
}

std::string ToText(const Query& query) {
    std::string out;
    for (auto& [name, value] : query) {
        if (!out.empty()) out += '&';
        out.append(Escape(name)).append("=").append(Escape(value));
    }
    return out;
}

Query ReadQuery(std::string_view target) {
    Query query;
    if (auto mark = target.find('?'); mark != target.npos)
        for (std::string_view pair : Split(target.substr(mark + 1), '&')) {
            // Without an equals sign the whole pair is the name and the value is empty; "a=b=c"
            // gives "a" and "b=c".
            auto equals = std::min(pair.find('='), pair.size());
            query.emplace_back(Unescape(pair.substr(0, equals)),
                               Unescape(pair.substr(std::min(equals + 1, pair.size()))));
        }
    return query;
}

std::string SignQuery(std::string_view method, std::string_view path, Query query, std::string_view body,
                      std::string_view key) {
    // By name, then by value, so the order of sending doesn't count.
    std::sort(query.begin(), query.end());
    std::string text(method);
    text.append("\n").append(path).append("\n").append(ToText(query)).append("\n").append(body);
    return cipher::Hex(cipher::HmacSha256(key, text));
}
}
