// All of the widget kit.
#pragma once
#include "button.h"
#include "label.h"
#include "panel.h"
#include "screen.h"
#include "scroll.h"
#include "sprite.h"
#include "tween.h"
#include "wayglide.h"
