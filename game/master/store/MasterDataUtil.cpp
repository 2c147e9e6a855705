#include "game/master/store/MasterDataUtil.h"

namespace korvan {

std::vector<std::string> MasterDataUtil::convertToVectorString(const Texts* list)
{
    if (!list)
        return {};

    std::vector<std::string> texts;
    texts.reserve(list->size());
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
    auto numberAt = [list](unsigned index) { return list && index < list->size() ? list->Get(index) : 0.0f; };
    return { numberAt(0), numberAt(1) };
}

}
