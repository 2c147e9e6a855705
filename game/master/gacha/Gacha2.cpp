/*
 * Sorts a gacha's contents into a single and a multiple draw when the object is built, and answers
 * questions about payment, pools and bags from these two. Either may be null, so those lookups try
 * the other draw or return a neutral value. Colour, limits, loop position and plan are worked out
 * from the row on each call.
 */
#include "game/master/gacha/Gacha2.h"

#include "game/base/colorFromHex.h"
#include "game/master/gacha/GachaPlan.h"
#include "game/master/gacha/GachaRateTableRow.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/userdata/gacha/DrewLotteryCount.h"

namespace korvan {

Gacha2::Gacha2(Source source)
    : PackedRow(std::move(source))
{
    // If two contents are of the same kind, the later one replaces the earlier.
    for (auto& content : children<GachaContent>(row.gacha_details()))
        (content->getUiType() == GachaUiType::MULTIPLE ? multiple : single) = content;
}

engine::Color Gacha2::getFontColor() const
{
    constexpr size_t LENGTH = std::string_view("#rrggbb").size();
    const std::string color = row.font_color();
    return color.size() == LENGTH ? colorFromHex(color) : engine::Color::BLACK;
}

std::vector<std::shared_ptr<GachaRateTableRow>> Gacha2::getRateTable() const
{
    return children<GachaRateTableRow>(row.rate_table());
}

Gacha2::LimitType Gacha2::getLimitType() const
{
    return GachaUtil::getLimitType(row);
}

bool Gacha2::isCurrentLoopGacha(const std::shared_ptr<DrewLotteryCount>& draws) const
{
    const std::vector<std::string> steps = getLoopGachaMasterIds();
    // Without a record the count is 0, which makes the first step of the loop the current one.
    const int drawn = draws ? draws->getLoopGachaCount(getID()) : 0;
    // With steps A, B and C, a count of 4 gives 4 % 3 = 1, so B is current. The test for an empty
    // list has to come first, or the modulo would divide by zero.
    return !steps.empty() && steps[static_cast<size_t>(drawn) % steps.size()] == getID();
}

const std::shared_ptr<GachaContent>& Gacha2::getContent(GachaUiType type) const
{
    return type == GachaUiType::SINGLE ? single : multiple;
}

GachaSpendUnit Gacha2::getSpendUnit() const
{
    const auto& content = single ? single : multiple;
    return content ? content->getSpendUnit() : GachaSpendUnit::OTHER;
}

std::string Gacha2::getSpendTicketMasterId() const
{
    // Both draws are checked, so a gacha whose single draw costs another unit still gives the
    // ticket of its multiple draw. If both take tickets, the single draw's ticket wins.
    for (const auto& content : { single, multiple }) {
        if (content && content->getSpendUnit() == GachaSpendUnit::TICKET)
            return content->getSpendTicketMasterId();
    }
    return "";
}

std::string Gacha2::getNormalSpotGachaContentId() const
{
    const auto& content = multiple ? multiple : single;
    return content ? content->getNormalSpotGachaContentId() : "";
}

std::string Gacha2::getDecidedSpotGachaContentId() const
{
    return multiple ? multiple->getDecidedSpotGachaContentId() : "";
}

std::vector<int> Gacha2::getBagsAcquisitions() const
{
    return multiple ? multiple->getBagsAcquisitions() : std::vector<int>();
}

std::shared_ptr<GachaPlan> Gacha2::getBelongedGachaPlan() const
{
    const std::vector<std::string> plans = row.gacha_plan_ids();
    return plans.size() == 1 ? GachaPlan::get(plans.front()) : nullptr;
}

}
