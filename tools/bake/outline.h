#pragma once
#include "engine/drawing/picture.h"

namespace Tillory {

// The contours of what is solid in a picture, counter-clockwise, in its pixels: one for each island, without holes and
// without specks. No point of them is further than `tolerance` pixels from the picture's real edge.
std::vector<std::vector<Vector2>> TraceOutlines(const BakedPage& image, float tolerance);

// A convex shape of at most eight corners around everything that can be seen, `margin` pixels away from it: the
// picture's box with empty corners cut off. It is as wide and as high as the picture, and a fan of triangles fills it.
std::vector<Vector2> WrapPicture(const BakedPage& image, float margin);

}
