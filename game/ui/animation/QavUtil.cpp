/*
 * Gathers lines such as "[qav label]=start:3" for labels that at least one part has; a timeline
 * without parts adds none.
 */
#include "game/ui/animation/QavUtil.h"

#include <fmt/core.h>

namespace korvan {

using engine::QAV::Part;

bool QavUtil::searchLabel(const engine::QAV::Timeline& timeline, const std::string& label, int number)
{
    if (std::ranges::all_of(timeline.parts, [&](const Part& part) { return part.findLabel(label) == Part::NONE; }))
        return false;
    lines.push_back(fmt::format("[qav label]={}:{}", label, number));
    return true;
}

}
