#pragma once

namespace KVR7 {
void IntroducePlatform(); // puts its managers among the `neighbours`
}
