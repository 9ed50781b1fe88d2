// How a request to the game's web services is signed. The game signs with it, the server checks with it.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace web {

using Query = std::vector<std::pair<std::string, std::string>>; // names and values as they are meant, not escaped

std::string Escape(std::string_view text); // for a piece of a path or a query (RFC 3986)
std::string Unescape(std::string_view text);
std::string ToText(const Query&);         // "name=value&name=value", escaped
Query ReadQuery(std::string_view target); // "/path?name=value&name=value"

// What goes with the request as "hmac". It covers everything: a changed byte of method, path, query or body changes it.
std::string SignQuery(std::string_view method, std::string_view path, Query, std::string_view body,
                      std::string_view key);
}
