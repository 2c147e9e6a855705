/*
 * Works out which unit stories are released to a player and passes the new ones on to be
 * announced. updateFromQueue() takes ids out of the condition queue, finds the stories that ask
 * for them and has update() settle their status from the player's data and the stored status.
 * update() also queues released stories, which announceNew() later returns and marks. The
 * comparisons rest on the order of the status enum.
 */
#include "game/userdata/stories/UnitNovelRelease.h"

#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/profiles/UnitNovelResolveReleaseConditionMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/stories/UnitNovelReleaseConditionQueue.h"
#include "game/userdata/units/Books.h"

#include <algorithm>

namespace korvan {

namespace {
using Status = UnitNovelReleaseStatusType;

bool hasRead(const UserData& player, const std::string& storyId)
{
    return books::isComplete(player.findByIdentifier(UserData::TYPE_UNIT_NOVEL_BOOK, storyId));
}

bool ownsWhatItAsks(const UserData& player, const UnitNovelMaster::ReleaseCondition& condition)
{
    auto hasUnit = [&](const std::string& id) {
        return books::isUnitGained(player.findByIdentifier(UserData::TYPE_UNIT_BOOK, id));
    };
    auto hasArtifact = [&](const std::string& id) {
        return books::isComplete(player.findByIdentifier(UserData::TYPE_ARTIFACT_BOOK, id));
    };
    // One unit or one artifact is enough, whereas meets() wants all quests and all stories. The
    // first test is needed because any_of over two empty lists is false, which would lock a story
    // that asks for neither.
    return (condition.unitMasterIds.empty() && condition.artifactMasterIds.empty())
        || std::ranges::any_of(condition.unitMasterIds, hasUnit)
        || std::ranges::any_of(condition.artifactMasterIds, hasArtifact);
}

bool meets(const UserData& player, const UnitNovelMaster::ReleaseCondition& condition)
{
    return ownsWhatItAsks(player, condition)
        && std::ranges::all_of(condition.questMasterIds, [&](auto& id) { return player.isQuestCleared(id); })
        && std::ranges::all_of(condition.unitNovelMasterIds, [&](auto& id) { return hasRead(player, id); });
}

Status computeStatus(const UserData& player, const UnitNovelMaster& story, Status stored)
{
    // Reading is checked before the condition, so a story once read stays so even if its condition
    // isn't met. A stored status above READ is kept.
    if (hasRead(player, story.getId()))
        return std::max(stored, Status::READ);
    if (!meets(player, *story.getReleaseCondition()))
        return Status::NOT_RELEASED;
    // From ANNOUNCED on the stored status stays, so that the story isn't announced a second time.
    return stored < Status::ANNOUNCED ? Status::RELEASED : stored;
}
}

void UnitNovelRelease::update(const Stories& stories) const
{
    for (const auto& story : stories) {
        Status stored = UserSettings::getUnitNovelReleaseStatus(story->getId());
        Status status = computeStatus(player, *story, stored);
        if (status != stored)
            UserSettings::setUnitNovelReleaseStatus(story->getId(), status);
        // This also holds when the status hasn't changed, so a story that was released but not yet
        // announced is queued again.
        if (status == Status::RELEASED)
            UnitNovelReleaseConditionQueue::getInstance()->enqueueNewReleaseUnitNovelMasterId(story->getId());
    }
}

void UnitNovelRelease::updateThoseAskingFor(const StoryIdsById Resolver::* kind, const std::string& id) const
{
    auto resolver = Resolver::get();
    if (!resolver || id.empty())
        return;

    // `kind` picks one of the resolver's maps, so that the kinds of condition share this look-up.
    // An id that no story asks for changes nothing.
    const StoryIdsById& stories = *resolver.*kind;
    if (auto found = stories.find(id); found != stories.end())
        update(UnitNovelMaster::getByUnitNovelMasterIds(found->second));
}

void UnitNovelRelease::updateFromQueue() const
{
    auto* queue = UnitNovelReleaseConditionQueue::getInstance();
    for (const std::string& id : queue->dequeueConditionUnitMasterIdAll())
        updateThoseAskingFor(&Resolver::unitMasterIdMap, id);
    for (const std::string& id : queue->dequeueConditionArtifactMasterIdAll())
        updateThoseAskingFor(&Resolver::artifactMasterIdMap, id);
    for (const std::string& id : queue->dequeueConditionQuestMasterIdAll()) {
        // The first stories may ask for what was there at the last start, and so was never queued.
        if (id == UserData::UNIT_PROFILE_UNLOCK_QUEST_ID)
            update(UnitNovelMaster::getAll());
        updateThoseAskingFor(&Resolver::questMasterIdMap, id);
    }
    for (const std::string& id : queue->dequeueConditionUnitNovelMasterIdAll())
        updateThoseAskingFor(&Resolver::unitNovelMasterIdMap, id);
}

UnitNovelRelease::Stories UnitNovelRelease::announceNew()
{
    Stories stories;
    auto* queue = UnitNovelReleaseConditionQueue::getInstance();
    for (const std::string& id : queue->dequeueNewReleaseUnitNovelMasterIdAll()) {
        if (UserSettings::getUnitNovelReleaseStatus(id) >= Status::ANNOUNCED)
            continue; // it was queued twice
        if (auto story = UnitNovelMaster::get(id))
            stories.push_back(story);
        // Marked at once, so that a second copy of the id in this same round is skipped and a
        // later update() doesn't queue it. An id without a master row is marked too.
        UserSettings::setUnitNovelReleaseStatus(id, Status::ANNOUNCED);
    }
    return stories;
}

}
