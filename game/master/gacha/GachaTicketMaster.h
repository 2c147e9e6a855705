#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// An item that pays for a draw. An unknown id gives a blank ticket of kind OTHER.
class GachaTicketMaster : public JsonRow<GachaTicketMaster, MasterTypes::TYPE_GACHA_TICKET> {
public:
    enum Type { BRONZE, SILVER, GOLD, OTHER, SPECIAL };
    enum DisplayType { WHEN_OWNED, ALWAYS };

    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getTypeString() const { return text("type"); }
    std::string getName() const { return text("name"); }
    std::string getLargeImagePath() const { return text("large_image_path"); }
    std::string getSmallImagePath() const { return text("small_image_path"); }
    DisplayType getDisplayType() const { return text("display_type") == "always" ? ALWAYS : WHEN_OWNED; }
    Type getType() const;

    // The pictures to show: the row's own for a special ticket, else those of its kind. Mind that a const ticket
    // answers `getSmallImagePath` with the row's field, whatever its kind.
    std::string getImagePath() const;
    std::string getSmallImagePath();
};

}
