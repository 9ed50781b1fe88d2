// Flying without the joystick on the screen: the tilt of the device as two axes. And buttons that scripts press for each
// other.
#pragma once
#include "app/messages/tests.h"
#include "singleton.h"

namespace KVR7 {

class InputMgr : public SingletonClass<InputMgr> {
public:
    float Vertical = 0, Horizontal = 0; // they stay as they are while the joystick is in use
    bool m_Button00 = false, m_Button01 = false, m_Button02 = false, m_Button03 = false, m_Button04 = false,
         m_Button05 = false, m_Button06 = false, m_Button07 = false, m_Button08 = false, m_Button09 = false,
         m_Button10 = false;
    std::vector<Ptr<_Msg4Client_UI_Logger_Update>> m_pLoggerMsgz; // ready to be posted, one for each line of the logger
    void Start() override;
    void LateUpdate() override;
};
}
