/*
 * Turns a scratch item into the pictures, text and voice lines that present it as a prize. The
 * constructor looks up the item and, if it is a unit, the unit too; the getters then choose by
 * type between a fixed entry in KINDS and the data of the unit or ticket. Without a unit,
 * getPicture and, failing a small picture, getMiniPicture fall back on getCellPicture.
 */
#include "game/screens/gacha/scratching/ScratchPrize.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

using Image = Resources::Image;
using Item = ScratchItemMaster;

// A kind without pictures of its own has those of its unit or ticket.
struct ScratchPrize::Kind {
    const char* textKey;
    std::optional<Image> picture{};
    std::optional<Image> miniPicture{};
};

// The item's type is used as the index without a check, so the entries must keep the order of
// ScratchItemMaster::Type, and a new type needs an entry here.
const ScratchPrize::Kind ScratchPrize::KINDS[] = {
    { "" },
    { "bike_bike_result_04.31.2", Image::Sizuku112, Image::Sizuku38 },
    { "bike_bike_result_04.31.5", Image::Chip112, Image::Chip38 },
    { "bike_bike_result_04.31.4", Image::Brenholt112, Image::Brenholt38 },
    { "bike_bike_result_01.14.3" },
    { "bike_bike_result_04.31.6" },
};

namespace {

std::shared_ptr<GachaTicketMaster> getTicket(const Item& item)
{
    return GachaTicketMaster::get(item.getGachaTicketMasterId());
}

// From rarity 1 and below up to 5 and above.
Image getSoul(int rarity)
{
    using enum Resources::Image;
    constexpr Image SOULS[] = { Tamashii38, TamashiiCopper38, TamashiiSilver38, TamashiiGold38, TamashiiRainbow38 };
    // Rarity 0 is raised to 1 and gives index 0, rarity 7 is lowered to 5 and gives index 4, so no
    // rarity reads outside the array.
    return SOULS[std::clamp(rarity, 1, 5) - 1];
}

}

ScratchPrize::ScratchPrize(const std::string& scratchItemId)
    : item(Item::get(scratchItemId))
    , unit(item->getType() == Item::UNIT ? UnitMaster::get(item->getUnitMasterId()) : nullptr)
{
}

std::string ScratchPrize::getPicture() const
{
    return unit ? unit->getImagePath() : getCellPicture();
}

std::string ScratchPrize::getCellPicture() const
{
    if (const auto picture = KINDS[item->getType()].picture)
        return Resources::getPath(*picture);
    if (item->getType() == Item::GACHA_TICKET)
        return getTicket(*item)->getImagePath();
    // On the card a unit appears in its frame, unlike in getPicture. A type with no picture,
    // ticket or unit gives an empty path, which callers have to expect.
    return unit ? unit->getFrameImagePath() : "";
}

std::string ScratchPrize::getMiniPicture() const
{
    if (const auto picture = KINDS[item->getType()].miniPicture)
        return Resources::getPath(*picture);
    // On the small card a unit is reduced to a soul that tells its rarity, while a ticket keeps
    // the picture it has on the full card.
    return unit ? Resources::getPath(getSoul(unit->getRarity())) : getCellPicture();
}

std::string ScratchPrize::getText() const
{
    const std::string key = KINDS[item->getType()].textKey;
    const int count = item->getItemCount();
    // A unit's count is joined to its name, as in "Name×2", so its text takes one argument where a
    // ticket's takes name and count.
    if (unit)
        return tableText(key, unit->getName() + "×" + std::to_string(count));
    if (item->getType() == Item::GACHA_TICKET)
        return tableText(key, getTicket(*item)->getName(), count);
    return tableText(key, count);
}

VoiceLines ScratchPrize::getVoiceLines() const
{
    const auto voices = unit ? unit->getUnitVoiceMaster() : nullptr;
    return voices ? voices->getGachaAcquirements() : VoiceLines();
}

}
