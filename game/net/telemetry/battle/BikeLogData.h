#pragma once

#include "game/net/telemetry/battle/BikeLogTag.h"

#include <memory>
#include <string>

namespace korvan {

// One record of the battle log.
class BikeLogData {
public:
    // A number that is no tag makes an empty UNDEFINED record.
    static std::shared_ptr<BikeLogData> create(int num, BikeLogTag tag, std::string data)
    {
        if (static_cast<unsigned>(tag) > static_cast<unsigned>(BikeLogTag::LAST))
            return std::make_shared<BikeLogData>(num, BikeLogTag::UNDEFINED, "");
        return std::make_shared<BikeLogData>(num, tag, std::move(data));
    }

    BikeLogData(int num, BikeLogTag tag, std::string data)
        : num(num)
        , tag(tag)
        , data(std::move(data))
    {
    }

    // Appends one more value.
    void addData(const std::string& value) { data += data.empty() ? value : "," + value; }

    int getNum() const { return num; }
    BikeLogTag getTag() const { return tag; }
    const std::string& getData() const { return data; }

private:
    int num; // the running number; 0 while the record is pending
    BikeLogTag tag;
    std::string data;
};

}
