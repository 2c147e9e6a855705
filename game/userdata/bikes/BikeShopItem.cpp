/*
 * Collects the shop's offers from the user data rows of their type.
 */
#include "game/userdata/bikes/BikeShopItem.h"

namespace korvan {

UserData::List<BikeShopItem> UserData::getBikeShopItemList() const
{
    return toRecords<BikeShopItem>(findRows(TYPE_BIKE_SHOP_ITEM));
}

}
