#pragma once

#include "game/userdata/player/OfPlayer.h"

#include <deque>
#include <mutex>
#include <string>
#include <vector>

namespace korvan {

// The ids of what has newly happened that may release a unit's story, and of the stories that it did release. Sections
// fill the first four queues from worker threads; the user data drains them on the engine thread.
class UnitNovelReleaseConditionQueue {
public:
    using Ids = std::vector<std::string>;

    static UnitNovelReleaseConditionQueue* getInstance();

    // `dequeue...` takes the oldest id, or "". `dequeue...All` takes all, with equal neighbours merged.
    void enqueueConditionUnitMasterId(const std::string& id) { units.push(id); }
    std::string dequeueConditionUnitMasterId() { return units.take(); }
    Ids dequeueConditionUnitMasterIdAll() { return units.takeAll(); }

    void enqueueConditionArtifactMasterId(const std::string& id) { artifacts.push(id); }
    std::string dequeueConditionArtifactMasterId() { return artifacts.take(); }
    Ids dequeueConditionArtifactMasterIdAll() { return artifacts.takeAll(); }

    void enqueueConditionQuestMasterId(const std::string& id) { quests.push(id); }
    std::string dequeueConditionQuestMasterId() { return quests.take(); }
    Ids dequeueConditionQuestMasterIdAll() { return quests.takeAll(); }

    void enqueueConditionUnitNovelMasterId(const std::string& id) { readStories.push(id); }
    std::string dequeueConditionUnitNovelMasterId() { return readStories.take(); }
    Ids dequeueConditionUnitNovelMasterIdAll() { return readStories.takeAll(); }

    void enqueueNewReleaseUnitNovelMasterId(const std::string& id) { newStories.push(id); }
    std::string dequeueNewReleaseUnitNovelMasterId() { return newStories.take(); }
    Ids dequeueNewReleaseUnitNovelMasterIdAll() { return newStories.takeAll(); }

private:
    class IdQueue {
    public:
        void push(const std::string& id);
        std::string take();
        Ids takeAll();

    private:
        std::mutex mutex;
        OfPlayer<std::deque<std::string>> ids;
    };

    IdQueue units;
    IdQueue artifacts;
    IdQueue quests;
    IdQueue readStories;
    IdQueue newStories;
};

}
