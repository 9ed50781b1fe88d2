#include "exception_catcher.h"
#include "msg_mgr.h"

namespace KVR7 {

void ExceptionCatcher::Awake() {
    m_nListener = Log::Listen([this](auto... line) { Application_logMessageReceived(line...); });
}

// What reporting itself logs reaches no listener, so a report never causes another.
void ExceptionCatcher::Application_logMessageReceived(std::string_view condition, std::string_view stackTrace,
                                                      LogType type) {
    if ((type != LogType::Error && type != LogType::Exception) || !CheckIsNewMessage(condition)) return;
    // The fourth field stays empty: the login key opens the save.
    if (auto* p = _MsgMgr::Instance())
        _MsgMgr::ReqExceptionSave(Format("[] [{0}] [{1}] [] [{2}] [{3}] \n{4} \n{5}", p->m_szAppName,
                                         p->m_szChannelName, p->m_szNickName, p->m_szNatnion, condition, stackTrace));
}

bool ExceptionCatcher::CheckIsNewMessage(std::string_view szTheCondition) {
    const bool bIsNew = !std::erase(m_lstPreStackz, szTheCondition);
    if (m_lstPreStackz.size() == MAX_STACK) m_lstPreStackz.erase(m_lstPreStackz.begin());
    m_lstPreStackz.emplace_back(szTheCondition);
    return bIsNew;
}
}
