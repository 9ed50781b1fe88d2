// A layout text for a window that nobody has drawn yet: readable, everything in reach, as plain as it can be.
#pragma once
#include "window_classes.h"

std::string AutomaticLayout(const WindowClass&);
std::string AutomaticRest(const std::vector<std::string>& fields); // a part with nothing but these
