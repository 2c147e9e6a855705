#pragma once

#include "game/master/row/JsonRow.h"

#include <functional>

namespace korvan {

class ProductListCache;
class UserData;

// The mark on a shop entry of the home while a sale runs.
class SaleIconMaster : public JsonRow<SaleIconMaster, MasterTypes::TYPE_HOME_SALE_ICON> {
public:
    using Filter = std::function<bool(const SaleIconMaster*)>;

    static constexpr char MENU_TYPE_GEM[] = "gem";
    static constexpr char MENU_TYPE_TICKET[] = "ticket";

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", UP_TO_NULL); }
    std::string getImagePath() const { return text("image_path"); }
    std::vector<std::string> getProductIds() const { return texts("product_ids", UP_TO_NULL); }
    int getPriority() const { return integer("priority"); }
    std::string getMenuType() const { return text("menu_type"); }

    // `offered` is what the store listed when it was last asked, or null when it never was.
    bool isActive(long time, const ProductListCache* offered, UserData* player) const;

    // The active icon of the highest priority above 0, or null. Of equals the first wins.
    static std::shared_ptr<SaleIconMaster> getPriorActiveIcon(
        long time, const ProductListCache* offered, UserData* player);
    static std::shared_ptr<SaleIconMaster> getPriorActiveIcon(
        long time, const ProductListCache* offered, UserData* player, const std::string& menuType);
    static std::shared_ptr<SaleIconMaster> getPriorActiveIcon(
        long time, const ProductListCache* offered, UserData* player, const Filter& isCandidate);
};

}
