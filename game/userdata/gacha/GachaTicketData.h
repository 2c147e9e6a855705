/*
 * A plain pair of ticket kind and count, fixed once it is made and with no tie to the row it came
 * from.
 */
#pragma once

#include <memory>
#include <string>

namespace korvan {

// How many tickets of a kind the player holds.
class GachaTicketData {
public:
    GachaTicketData(std::string masterId, int count)
        : masterId(std::move(masterId))
        , count(count)
    {
    }
    static std::shared_ptr<GachaTicketData> create(std::string masterId, int count)
    {
        // The id is taken by value and moved on into the member.
        return std::make_shared<GachaTicketData>(std::move(masterId), count);
    }

    std::string getMasterId() const { return masterId; }
    int getCount() const { return count; }

private:
    std::string masterId;
    int count;
};

}
