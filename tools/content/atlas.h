// The pictures that widgets are made of, all in one (assets/pictures/widgets.json):
//     "button": {"size": 64, "border": 24, "paint": [...]}     made as pictures.h tells. Its border keeps its width
//                                                              however large the widget is
#pragma once
#include "pictures.h"

struct Atlas {
    engine::Image image;
    Json sprites; // where each lies in it: a list of szSpriteName, nX, nY ...
};
Atlas MakeAtlas(Pictures&);
