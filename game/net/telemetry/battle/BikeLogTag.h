#pragma once

#include <string_view>

namespace korvan {

// What a record of the battle log is about.
enum class BikeLogTag {
#define BIKE_LOG_TAG(number, constant, ...) constant = number,
#include "game/net/telemetry/battle/BikeLogTag.def"
#undef BIKE_LOG_TAG
};

enum class BikeLogType { PLAIN, DETAIL, ROOM_EVENT, DAMAGE_HISTORY };

// How a viewer shows the records of a tag: their comma-separated values fill the format's placeholders.
struct BikeLogTagInfo {
    std::string_view name;
    BikeLogType kind = BikeLogType::PLAIN;
    std::string_view format;
    int argumentCount = 0;

    // All empty for a number that is no tag.
    static BikeLogTagInfo of(BikeLogTag tag);
};

}
