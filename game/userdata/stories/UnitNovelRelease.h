#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace korvan {

class UnitNovelMaster;
class UnitNovelResolveReleaseConditionMaster;
class UserData;

// Which of the units' stories the player has released. It is worked out on the device, and kept in its settings.
class UnitNovelRelease {
public:
    using Stories = std::vector<std::shared_ptr<UnitNovelMaster>>;
    using Resolver = UnitNovelResolveReleaseConditionMaster;
    using StoryIdsById = std::map<std::string, std::vector<std::string>>;

    explicit UnitNovelRelease(const UserData& player)
        : player(player)
    {
    }

    void update(const Stories& stories) const;

    // The stories that ask for this unit, artifact, quest or other story, by the map of its kind.
    void updateThoseAskingFor(const StoryIdsById Resolver::* kind, const std::string& id) const;

    // Those asking for anything that has come since the last time.
    void updateFromQueue() const;

    // The stories released since the last time. From now on they count as announced.
    static Stories announceNew();

private:
    const UserData& player;
};

}
