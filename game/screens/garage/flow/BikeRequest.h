#pragma once

#include <functional>
#include <memory>
#include <string>

namespace korvan {

class GameServerRequest;

// One of the garage's calls to the server. Each type reads only the fields that it needs.
struct BikeRequest {
    enum BikeRequestType { ENHANCE, SKIN, NAME, OVERHAUL, SHOP_LIST };
    enum BikePartsType { MAIN, SUB };

    std::shared_ptr<GameServerRequest> toGameServerRequest() const;

    BikeRequestType requestType = ENHANCE;
    std::string bikeId;
    std::string bikeName;
    BikePartsType bikePartsType = MAIN;
    int bikeSubPartsSlot = 0; // 1 or 2
    std::string bikePartsMasterId;
    std::string bikeSkinMasterId;

    // Either may be empty. A failure has been shown to the player by then.
    std::function<void()> successCallback;
    std::function<void()> failureCallback;
};

}
