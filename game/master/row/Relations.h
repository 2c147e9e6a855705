#pragma once

#include <memory>
#include <string>
#include <vector>

// The ways from the ids in one row to the typed rows that they name.
namespace korvan {

// Null for an empty id, even where the class answers unknown ids with a blank object.
template <class Master>
std::shared_ptr<Master> getNamed(const std::string& id)
{
    return id.empty() ? nullptr : Master::get(id);
}

// One entry an id, nulls included.
template <class Master>
std::vector<std::shared_ptr<Master>> getEach(const std::vector<std::string>& ids)
{
    std::vector<std::shared_ptr<Master>> masters;
    masters.reserve(ids.size());
    for (const auto& id : ids)
        masters.push_back(Master::get(id));
    return masters;
}

// The same without the nulls.
template <class Master>
std::vector<std::shared_ptr<Master>> getExisting(const std::vector<std::string>& ids)
{
    auto masters = getEach<Master>(ids);
    std::erase(masters, nullptr);
    return masters;
}

}
