// Pictures painted from a few words, one layer a line (assets/pictures). Places and lengths are shares of the picture,
// from its top left corner.
//     {"size": 64, "repeat": true, "paint": ["fill #203040 #102030",         one colour, or from above to below
//                                            "disc #ffffff 0.5 0.5 0.4",     where, how large
//                                            "ring #ffffff 0.5 0.5 0.4 0.1", and how wide
//                                            "box #ffffff 0.5 0.5 0.8 0.4",  its middle, width and height
//                                            "star #ffffff 0.5 0.5 0.4 5 0.4"]}  points, and how far in it is between them
// "soft 0.5": it fades towards its edge, over this share of the picture. "round 0.1": corners of a box.
// "noise 0.3": the layer is that uneven. "turn 45": clockwise. "line 0.1": only its outline, that wide.
#pragma once
#include "engine/image.h"
#include "text.h"

engine::Image PaintPicture(const Json&);
engine::Image LayOver(engine::Image back, const engine::Image& front); // of the same size
