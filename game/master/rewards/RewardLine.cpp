/*
 * Turns a kind, an id and a count into a line that can be shown. The append method drops counts
 * below 1 before any lookup, then findFace supplies name and picture: fixed texts and icons for
 * currencies and the quest key, a master row for the rest.
 */
#include "game/master/rewards/RewardLine.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/units/UnitMaster.h"

#include <algorithm>
#include <climits>

namespace korvan {

namespace {

struct Face {
    std::string name;
    std::string imagePath;
};

// Blank for an unknown id.
Face findFace(RewardLine::Kind kind, const std::string& id)
{
    using Image = Resources::Image;
    const auto ofCoin = [](const char* key, Image icon) { return Face{ tableText(key), Resources::getPath(icon) }; };
    switch (kind) {
    case RewardLine::SC1: return ofCoin("common_sc1", Image::Sizuku112);
    case RewardLine::SC2: return ofCoin("common_sc2", Image::Chip112);
    case RewardLine::HC: return ofCoin("common_hc", Image::Brenholt112);
    case RewardLine::QUEST_KEY: return ofCoin("common_key", Image::Questkey112);
    case RewardLine::UNIT:
        if (const auto unit = UnitMaster::get(id))
            return { unit->getName(), unit->getFrameImagePath() };
        break;
    case RewardLine::GACHA_TICKET:
        // getNamed gives null for an empty id or one without a row, so the result can be tested
        // whatever the class's own get answers.
        if (const auto ticket = getNamed<GachaTicketMaster>(id))
            return { ticket->getName(), ticket->getImagePath() };
        break;
    case RewardLine::BIKE_SKIN:
        if (const auto skin = BikeSkinMaster::get(id))
            return { skin->getName(), skin->getThumbImagePath() };
        break;
    }
    return {};
}

}

void RewardLine::append(
    std::vector<RewardLine>& lines, Kind kind, long long count, std::string description, const std::string& id)
{
    if (count < 1)
        return;
    auto [name, imagePath] = findFace(kind, id);
    // The path decides, so a row with a name but no image path gets no line either. The count is
    // capped before it is narrowed: 3000000000 becomes 2147483647.
    if (!imagePath.empty())
        lines.push_back({ kind, static_cast<int>(std::min<long long>(count, INT_MAX)), std::move(name),
            std::move(imagePath), std::move(description) });
}

}
