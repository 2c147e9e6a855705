/*
 * Loads the detail record of a draw under the draw's own id, as a simple or a combination gacha by
 * its type, and passes questions about pools and bags on to it.
 */
#include "game/master/gacha/GachaContent.h"

namespace korvan {

GachaContent::GachaContent(Source source)
    : PackedRow(std::move(source))
{
    if (getType() == GachaType::SIMPLE)
        simple = SimpleGacha::get(getID());
    else
        combination = CombinationGacha::get(getID());
}

std::shared_ptr<GachaDetail> GachaContent::getGachaDetail() const
{
    return simple ? std::shared_ptr<GachaDetail>(simple) : combination;
}

std::string GachaContent::getNormalSpotGachaContentId() const
{
    return simple ? simple->getGachaId() : combination->getNormalSpotGachaContentId();
}

std::string GachaContent::getDecidedSpotGachaContentId() const
{
    return combination ? combination->getDecidedSpotGachaContentId() : "";
}

std::vector<int> GachaContent::getBagsAcquisitions() const
{
    return combination ? combination->getBagsAcquisitions() : std::vector<int>();
}

}
