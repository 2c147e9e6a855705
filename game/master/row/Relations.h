#pragma once

#include <memory>
#include <string>
#include <vector>

// The ways from the ids in one row to the typed rows that they name.
namespace korvan {

// Null for an id without a row, whatever the class's own `get` answers then.
template <class Master>
std::shared_ptr<Master> getNamed(const std::string& id)
{
    if (id.empty())
        return nullptr;
    const auto row = Master::get(id);
    if constexpr (requires { row.orNull(); })
        return row.orNull();
    else
        return row;
}

// One entry an id, with whatever `get` answers for those without a row.
template <class Master>
std::vector<std::shared_ptr<Master>> getEach(const std::vector<std::string>& ids)
{
    std::vector<std::shared_ptr<Master>> masters;
    masters.reserve(ids.size());
    for (const auto& id : ids)
        masters.push_back(Master::get(id));
    return masters;
}

// Only those that have a row.
template <class Master>
std::vector<std::shared_ptr<Master>> getExisting(const std::vector<std::string>& ids)
{
    std::vector<std::shared_ptr<Master>> masters;
    for (const auto& id : ids) {
        if (auto master = getNamed<Master>(id))
            masters.push_back(std::move(master));
    }
    return masters;
}

}
