/*
 * Looks up how a tag is shown, in a table expanded from BikeLogTag.def.
 */
#include "game/net/telemetry/battle/BikeLogTag.h"

#include <iterator>

namespace korvan {

namespace {

// The tag's number is the index here, so the .def entries must run from 0 in order and without
// gaps.
constexpr BikeLogTagInfo TAGS[] = {
#define BIKE_LOG_TAG(number, constant, name, kind, format, count) { name, BikeLogType::kind, format, count },
#include "game/net/telemetry/battle/BikeLogTag.def"
#undef BIKE_LOG_TAG
};

}

BikeLogTagInfo BikeLogTagInfo::of(BikeLogTag tag)
{
    auto index = static_cast<size_t>(tag);
    return index < std::size(TAGS) ? TAGS[index] : BikeLogTagInfo();
}

}
