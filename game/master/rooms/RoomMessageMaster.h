/*
 * Reads a fixed room message from its packed row and turns the row's colour word into an
 * ImageType.
 */
#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/social_rows.h"

namespace korvan {

// One of the fixed messages that a host can attach to a room.
class RoomMessageMaster : public PackedRow<RoomMessageMaster, rows::RoomMessage> {
public:
    enum ImageType { WHITE, BLUE, YELLOW };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getRoomMessage() const { return row.room_message(); }
    ImageType getImageType() const { return convertToRoomMessageImageType(row.image_type()); }

    static ImageType convertToRoomMessageImageType(std::string_view text)
    {
        // WHITE has no entry because it is the fallback: "blue" gives BLUE, while a word that the
        // table lacks gives WHITE.
        constexpr Word<ImageType> COLOURS[] = { { "blue", BLUE }, { "yellow", YELLOW } };
        return valueOf(COLOURS, text, WHITE);
    }
};

}
