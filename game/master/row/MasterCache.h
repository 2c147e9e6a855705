#pragma once

#include "game/master/store/MasterGeneration.h"

#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

namespace korvan {

// Objects that are costly to build from master rows, shared by id for as long as the tables stay the same. A typed
// row gets one by standing on SharedRow.
template <class Object>
class MasterCache {
public:
    // `build(id)` runs unlocked, so it may use this cache for other ids. A null result isn't kept.
    template <class Build>
    std::shared_ptr<Object> get(const std::string& id, Build build)
    {
        const MasterGeneration asked = MasterGeneration::current();
        if (auto known = find(id, asked))
            return known;

        std::shared_ptr<Object> built = build(id);
        std::lock_guard lock(mutex);
        return built && generation == asked ? objects.try_emplace(id, built).first->second : built;
    }

    void clear()
    {
        std::lock_guard lock(mutex);
        objects.clear();
    }

private:
    std::shared_ptr<Object> find(const std::string& id, MasterGeneration asked)
    {
        std::lock_guard lock(mutex);
        if (generation != asked) {
            objects.clear();
            generation = asked;
        }
        auto found = objects.find(id);
        return found == objects.end() ? nullptr : found->second;
    }

    std::mutex mutex;
    MasterGeneration generation;
    std::unordered_map<std::string, std::shared_ptr<Object>> objects;
};

}
