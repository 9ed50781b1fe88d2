// The words that the console knows beside its own three. Most say a developer's word to the service
// (service/developer_words.cpp) or post a message; some are left of earlier tests, and nobody hears them.
#pragma once
#include "app/singleton.h"

namespace KVR7 {

class _TestConsoleCmd : public SingletonClass<_TestConsoleCmd> {
public:
    // The first word names the command, in any letter case; an unknown one does nothing. Throws when it can't be done.
    void DoCmdMain(std::vector<std::string> words);
};
}
