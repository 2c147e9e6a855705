#include "engine/input/Touch.h"

#include "engine/scene/View.h"

namespace engine {

namespace {
Point inView(Point world)
{
    return { world.x, visibleSize().height - world.y };
}
}

Point Touch::getLocationInView() const
{
    return inView(location);
}

Point Touch::getPreviousLocationInView() const
{
    return inView(previousLocation);
}

Point Touch::getStartLocationInView() const
{
    return inView(startLocation);
}

}
