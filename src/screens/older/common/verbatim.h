// For what a player wrote where it stands among markup, as a name in a message box. Alone in a label: SetPlainText.
#pragma once
#include <string>

namespace KVR7 {

// Reads as it stands: behind each opening bracket comes a pair of tags that changes nothing, and spoils any other.
inline std::string Verbatim(std::string_view szText) {
    std::string szSafe;
    for (char c : szText)
        if (c == '[')
            szSafe += "[[+][-]";
        else
            szSafe += c;
    return szSafe;
}
}
