// Flying without the joystick on the screen: the tilt of the device as two axes. And buttons that scripts press for each
// other.
#pragma once
#include "singleton.h"

namespace KVR7 {

class InputMgr : public SingletonClass<InputMgr> {
public:
    float Vertical = 0, Horizontal = 0; // they stay as they are while the joystick is in use
    bool m_Button00 = false, m_Button03 = false;
    void LateUpdate() override;
};
}
