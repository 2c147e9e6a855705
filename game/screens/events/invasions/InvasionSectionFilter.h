#pragma once

#include "game/master/elements/Element.h"
#include "game/screens/events/invasions/InvasionSectionMenuControlable.h"

#include <memory>
#include <string>

namespace korvan {

class SectionMaster;

// Narrows the sections down to those that the player wants to see. Of the chosen types of one group (kind, element,
// difficulty) a section must be any, and of the groups each. Unknown types change nothing.
class InvasionSectionFilter {
public:
    using Section = std::shared_ptr<SectionMaster>;
    using Types = std::vector<InvasionSectionFilterType>;

    static std::vector<Section> filter(const std::vector<Section>& sections, const Types& types);
    static bool isExclude(const Section& section, const Types& types);
};

}
