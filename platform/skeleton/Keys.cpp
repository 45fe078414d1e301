/*
 * Converts elapsed time between two keys into progress of the value; a stepped curve stays at the
 * first key.
 */
#include "skeleton/Keys.h"

#include "engine/actions/Tween.h"

namespace skeleton {

float Curve::at(float share) const {
    switch (kind) {
        case Kind::Stepped:
            return 0;
        case Kind::Cubic:
            return engine::tween::bezierByTime(share, x1, y1, x2, y2);
        default:
            return share;
    }
}

}  // namespace skeleton
