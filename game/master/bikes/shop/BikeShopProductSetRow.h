/*
 * Hands out the texts, image paths and colours of a set straight from its row, and looks its
 * prices up in another table. The colours stay text, so whoever draws with them has to parse them
 * first.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/bikes_rows.h"

namespace korvan {

// How the shop presents a set, and its prices. Colours are written "#rrggbb".
class BikeShopProductSetRow : public PackedRow<BikeShopProductSetRow, rows::BikeShopProductSetItem> {
public:
    using PackedRow::PackedRow;

    std::string getBgImageUpperPath() const { return row.bg_image_upper_path(); }
    std::string getBgImageLowerPath() const { return row.bg_image_lower_path(); }
    std::string getBgImageBikePath() const { return row.bg_image_bike_path(); }
    std::string getSkinTitleFontColor() const { return row.skin_title_font_color(); }
    std::string getSkinDescriptionFontColor() const { return row.skin_description_font_color(); }
    std::string getPartsTitleFontColor() const { return row.parts_title_font_color(); }
    std::string getPartsDescriptionFontColor() const { return row.parts_description_font_color(); }
    std::string getCautionDescription() const { return row.caution_description(); }
    std::string getIconPath() const { return row.icon_path(); }
    // The row holds only the id of a price row, and the list comes from there, so several products
    // can share one.
    std::vector<int> getPriceList() const
    {
        return rows::BikeShopPrice::find(row.bike_shop_price_master_id()).price_list();
    }
};

}
