/*
 * Turns a ticket row's type text into a kind and picks the pictures for it. Both picture methods
 * ask getType first: a SPECIAL ticket takes the paths of its own row, the other kinds index a
 * fixed table.
 */
#include "game/master/gacha/GachaTicketMaster.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

using enum GachaTicketMaster::Type;

constexpr Word<GachaTicketMaster::Type> TYPES[] = {
    { "bronze", BRONZE },
    { "silver", SILVER },
    { "gold", GOLD },
    { "special", SPECIAL },
};

struct Pictures {
    const char* large;
    const char* small;
};

// By type, up to OTHER.
constexpr Pictures PICTURES[] = {
    { "common/image/common_0100_112_copper_ticket.png", "common/image/common_0100_38_copper_ticket.png" },
    { "common/image/common_0110_112_silver_ticket.png", "common/image/common_0110_38_silver_ticket.png" },
    { "common/image/common_0120_112_gold_ticket.png", "common/image/common_0120_38_gold_ticket.png" },
    { "common/image/common_0130_112_rainbow_ticket.png", "common/image/common_0130_38_rainbow_ticket.png" },
};

}

GachaTicketMaster::Type GachaTicketMaster::getType() const
{
    return valueOf(TYPES, getTypeString(), OTHER);
}

std::string GachaTicketMaster::getImagePath() const
{
    // SPECIAL is 4, one past the table's last entry, so it must be tested before indexing.
    return getType() == SPECIAL ? getLargeImagePath() : PICTURES[getType()].large;
}

std::string GachaTicketMaster::getSmallImagePath()
{
    // Reads the field directly, since a call to getSmallImagePath would pick this non-const
    // overload again and recurse without end.
    return getType() == SPECIAL ? text("small_image_path") : PICTURES[getType()].small;
}

}
