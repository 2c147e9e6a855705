/*
 * Pairs a gacha ticket's id with the number given; a fresh object has an empty id and a count of
 * 0.
 */
#pragma once

#include <string>

namespace korvan {

// Gacha tickets given as a reward.
class RewardGachaTicket {
public:
    const std::string& getGachaTicketMasterId() const { return gachaTicketMasterId; }
    void setGachaTicketMasterId(std::string value) { gachaTicketMasterId = std::move(value); }
    int getCount() const { return count; }
    void setCount(int value) { count = value; }

private:
    std::string gachaTicketMasterId;
    int count = 0;
};

}
