/*
 * Stores how far a list is scrolled from its top, and puts it back there after its content or
 * window has changed height.
 */
#include "game/ui/scroll/ScrollMemory.h"

#include "game/ui/scroll/FastScrollView.h"

#include <algorithm>

namespace korvan {

namespace {

// The scroll layer's y while the top of the list shows.
float getTop(const FastScrollView& view)
{
    return view.getContentSize().height - view.getScrollSize().height;
}

}

void ScrollMemory::keep(const FastScrollView& view)
{
    // A window of 300 on a list of 1000 has its top at -700, so a layer at -500 is kept as 200.
    own = ofKind = view.getScrollLayer()->getPositionY() - getTop(view);
}

void ScrollMemory::restore(FastScrollView& view) const
{
    // A list shorter than its window would give a top above 0 and turn the clamp's bounds round.
    float top = std::min(getTop(view), 0.f);
    view.scrollToPoint({ 0, std::clamp(top + own.value_or(ofKind), top, 0.f) }, false);
}

void keepPlace(FastScrollView& view, const std::function<void()>& change)
{
    float ofThisList = 0;
    ScrollMemory memory(ofThisList);
    memory.keep(view);
    change();
    memory.restore(view);
}

}
