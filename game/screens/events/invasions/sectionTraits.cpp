/*
 * Reads a section's category, difficulty number and boss element from its first quest, with an
 * empty or zero result where there is none.
 */
#include "game/screens/events/invasions/sectionTraits.h"

#include "game/base/leadingNumber.h"
#include "game/master/story/SectionMaster.h"
#include "game/userdata/events/invasions/InvasionUtil.h"

namespace korvan {

std::string getCategory(const SectionMaster& section)
{
    return section.getQuests().empty() ? "" : section.getQuests().front()->getCategoryValue();
}

int getDifficultyNumber(const std::string& category)
{
    // Without an underscore, npos + 1 wraps round to 0. In "kourin_10" it stands at 6, so the text
    // from 7 on, "10", is read.
    const size_t number = category.find('_') + 1;
    return number == 0 ? 0 : leadingNumber(category.substr(number));
}

std::optional<Element> getBossElement(const SectionMaster& section)
{
    if (section.getQuests().empty())
        return std::nullopt;
    for (const Element element : InvasionUtil::getBossElements(*section.getQuests().front())) {
        if (element <= Element::DARK)
            return element;
    }
    return std::nullopt;
}

}
