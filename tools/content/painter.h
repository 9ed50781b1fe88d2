// Paints from a few words, one layer a line. Places, widths and heights are shares of the picture, from its top left
// corner; all other lengths are shares of its height.
//     fill #203040 #102030                  one colour, or from the picture's top to its bottom
//     disc #ffffff 0.5 0.5 0.4              where, how large
//     ring #ffffff 0.5 0.5 0.4 0.1          and how wide
//     box #ffffff 0.5 0.5 0.8 0.4           its middle, width and height
//     star #ffffff 0.5 0.5 0.4 5 0.4        where, how large, its points, and how far in it is between them
//     shape #ffffff 0.1 0.9 0.5 0.1 ...     its corners
//     stroke #ffffff 0.1 0.9 ... line 0.1   the points that it passes
//     digit #ffffff 0.5 0.5 0.6 3 line 0.1  where, how high, which
//     specks #ffffff 0.1 0.004              stars all over it: how far apart, how large at most
// After each may stand:
//     soft 0.5     it fades towards its edge, over so much      round 0.1    corners of a box or a shape
//     noise 0.3    it is that uneven                            turn 45      clockwise
//     line 0.1     only its outline, that wide                  outside      all but it
//     twin         and once more, mirrored left to right
#pragma once
#include "engine/drawing/image.h"
#include "text.h"

void PaintLayers(engine::Image&, const Json& layers);
void LayOver(engine::Image& back, const engine::Image& front); // of the same size
// Makes what is cut out stand out on any ground: light on its upper edges, a dark line around it, a shadow below.
engine::Image Outlined(const engine::Image&, float pixels);
