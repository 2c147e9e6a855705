#pragma once

#include "engine/base/Geometry.h"

#include <flatbuffers/string.h>
#include <flatbuffers/vector.h>

#include <string>
#include <vector>

namespace korvan {

// Lists of raw rows as ordinary values. A null list is an empty one.
class MasterDataUtil {
public:
    using Texts = flatbuffers::Vector<flatbuffers::Offset<flatbuffers::String>>;

    static std::vector<std::string> convertToVectorString(const Texts* list);
    static std::vector<float> convertToVectorFloat(const flatbuffers::Vector<float>* list);

    // The first two numbers; 0 for one that is missing.
    static engine::Point convertToPoint(const flatbuffers::Vector<float>* list);
};

}
