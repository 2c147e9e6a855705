/*
 * Builds a scratch card from the player's row, or a fully covered one where there is no row, and
 * works out when its chance time runs. Both kinds of card go through the same constructor, which
 * fills the cells from "scratch_card". The chance time combines the start in the row with the
 * length in ScratchMaster.
 */
#include "game/userdata/gacha/Scratch.h"

#include "game/master/gacha/ScratchMaster.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

Scratch::Scratch(json_t* row)
    : UserRow(row)
{
    // The cells are separate objects, so changing one later leaves the row as it was.
    for (const JsonFields& cell : objects("scratch_card"))
        cells.push_back(std::make_shared<ScratchCardAttr>(cell.integer("index"), cell.text("scratch_item_master_id")));
}

std::shared_ptr<Scratch> Scratch::get(const std::string& scratchMasterId)
{
    const auto known = UserRow::get(scratchMasterId);
    return known ? known : createEmpty(scratchMasterId);
}

std::shared_ptr<Scratch> Scratch::createEmpty(const std::string& scratchMasterId)
{
    const JsonPtr cells = json::array();
    // Indexes run from 0: a count of 9 gives cells 0 to 8.
    for (int index = 0; index < ScratchMaster::get(scratchMasterId)->getIndexCount(); ++index)
        json::append(cells, json::object({ { "index", index }, { "scratch_item_master_id", "" } }));
    return create(json::object({ { "scratch_master_id", scratchMasterId }, { "scratch_card", cells } }).get());
}

ScratchCardResetType Scratch::getScratchCardReset() const
{
    using enum ScratchCardResetType;
    const auto type = static_cast<ScratchCardResetType>(integer("scratch_card_reset"));
    // Numbers outside the enum become NONE: 2 stays ALL_OPEN, while 7 gives NONE.
    return type == ALL_WON || type == ALL_OPEN ? type : NONE;
}

std::shared_ptr<ScratchCardAttr> Scratch::getScratchCardAttrByIndex(int index) const
{
    // This is the position in the list; the index stored in the cell isn't compared.
    return index >= 0 && index < getIndexCount() ? cells[static_cast<size_t>(index)] : nullptr;
}

long Scratch::getChanceTimeCloseAt() const
{
    return getChanceTimeStartedAt() + ScratchMaster::get(getScratchMasterId())->getChanceTime() * Time::MINUTE;
}

bool Scratch::isDuringChanceTime(long now) const
{
    const long start = getChanceTimeStartedAt();
    // A start of 0 or less means no chance time. The end is asked for last, so the master is read
    // only once a start has been reached.
    return start > 0 && now >= start && now < getChanceTimeCloseAt();
}

}
