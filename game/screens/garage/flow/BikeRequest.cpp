/*
 * Turns a BikeRequest into the server call for its type, adding only the parameters which that
 * type needs.
 */
#include "game/screens/garage/flow/BikeRequest.h"

#include "game/net/GameServerRequest.h"

namespace korvan {

std::shared_ptr<GameServerRequest> BikeRequest::toGameServerRequest() const
{
    // Indexed by requestType, so the order must be that of BikeRequestType: SKIN is 1 and gives
    // "bike/skin".
    static constexpr const char* PATHS[] = { "bike/enhance", "bike/skin", "bike/name", "bike/overhaul",
        "bike/shop/list" };
    auto request = std::make_shared<GameServerRequest>(PATHS[requestType]);
    if (requestType != SHOP_LIST)
        request->addParam("bike_id", bikeId);
    if (requestType == SKIN)
        request->addParam("bike_skin_master_id", bikeSkinMasterId);
    if (requestType == NAME)
        request->addParam("name", bikeName);
    // What follows is for ENHANCE alone; OVERHAUL leaves here with nothing but bike_id.
    if (requestType != ENHANCE)
        return request;

    request->addParam("bike_parts_type", bikePartsType == MAIN ? "main" : "sub");
    if (bikePartsType == SUB) {
        request->addParam("slot", bikeSubPartsSlot);
        request->setNeedsShownData(); // whatever the slot holds is lost
    }
    request->addParam("bike_parts_master_id", bikePartsMasterId);
    return request;
}

}
