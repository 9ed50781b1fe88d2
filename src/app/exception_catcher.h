// Reports errors and exceptions of the log to the developers, if the player has agreed to that (ServiceSettings).
#pragma once
#include "client.h"
#include "engine/scene/scene.h"

namespace KVR7 {

class ExceptionCatcher : public Component {
public:
    void Awake() override;
    void OnDestroy() override { Log::Unlisten(m_nListener); }

private:
    void Application_logMessageReceived(std::string_view condition, std::string_view stackTrace, LogType);
    bool CheckIsNewMessage(std::string_view szTheCondition);

    static constexpr size_t MAX_STACK = 5;
    std::vector<std::string> m_lstPreStackz; // the latest last
    int m_nListener = 0;
};
}
