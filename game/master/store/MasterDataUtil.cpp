/*
 * Copies flatbuffers lists into standard containers, so the results outlive the table they came
 * from.
 */
#include "game/master/store/MasterDataUtil.h"

#include "game/master/row/Point.h"

namespace korvan {

std::vector<std::string> MasterDataUtil::convertToVectorString(const Texts* list)
{
    if (!list)
        return {};

    std::vector<std::string> texts;
    texts.reserve(list->size());
    // Reading through c_str() ends a text at its first zero byte.
    for (const flatbuffers::String* text : *list)
        texts.emplace_back(text->c_str());
    return texts;
}

std::vector<float> MasterDataUtil::convertToVectorFloat(const flatbuffers::Vector<float>* list)
{
    return list ? std::vector<float>(list->begin(), list->end()) : std::vector<float>();
}

engine::Point MasterDataUtil::convertToPoint(const flatbuffers::Vector<float>* list)
{
    // A null list passes through as an empty one and gives the point 0, 0.
    return pointOf(convertToVectorFloat(list));
}

}
