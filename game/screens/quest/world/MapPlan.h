#pragma once

#include <vector>

namespace korvan {

// Where things stand on a chapter's map, in points from its left end: an arrow to the chapter before, the sections that
// can be played, and an arrow to the next.
struct MapPlan {
    static constexpr float SECTION_WIDTH = 280;
    static constexpr float ARROW_WIDTH = 85;

    std::vector<float> sections; // their left edges
    float width = 0;

    // The map is never narrower than so many sections.
    static MapPlan make(float start, int sectionCount, bool hasPrevious, bool hasNext, int leastSections);

    // How far left the map must lie for `reached` sections and the next one to show in a window.
    float getScrollTo(int reached, float windowWidth) const;
};

}
