/*
 * Flips y: in a view 640 high, 600 becomes 40.
 */
#include "engine/input/Touch.h"

#include "engine/scene/View.h"

namespace engine {

Point Touch::getLocationInView() const
{
    return { location.x, visibleSize().height - location.y };
}

}
