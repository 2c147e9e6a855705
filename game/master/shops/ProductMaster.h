#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// What the game adds to a product of the store. Its id is the identifier that the payment service reports.
class ProductMaster : public JsonRow<ProductMaster, MasterTypes::TYPE_PRODUCT> {
public:
    using JsonRow::JsonRow;

    std::string getAmenityLabel() const { return text("amenity_label"); } // for a monthly ticket, the id of its row
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", UP_TO_NULL); }
    std::string getHomeMessage() const { return text("home_message"); }
    std::string getBannerPath() const { return text("banner_path"); }
    std::string getNewsId() const { return text("news_id"); }
    std::vector<std::string> getOs() const { return texts("os", UP_TO_NULL); }

    // The products on sale on this platform at `time`.
    static std::vector<std::shared_ptr<ProductMaster>> getOnSale(long time);
};

}
