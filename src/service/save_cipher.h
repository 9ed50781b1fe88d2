// The form in which a save leaves the game's memory: enciphered with a password made from the login key, and sealed, so
// that a save of somebody else, a cut or a changed one is refused instead of read.
#pragma once
#include "core/bytes.h"
#include "settings.h"
#include <string>

namespace Link {

class SaveCipher {
public:
    SaveCipher(const ServiceSettings&, std::string_view loginKey); // takes some 20 ms, and so does reading another's
    Bytes Encipher(ByteView save) const;
    Bytes Decipher(ByteView image) const; // std::runtime_error if it is no whole save of this login key

    // The same as text, for the cloud.
    std::string ToText(ByteView save) const;
    Bytes FromText(std::string_view image) const;

private:
    struct Keys {
        Bytes cipher, seal;
    };
    Keys MakeKeys(ByteView salt) const;
    std::string m_password;
    Bytes m_salt;
    Keys m_keys;
};
}
