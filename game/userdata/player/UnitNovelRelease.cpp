// Which of the units' stories the player has released.
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/profiles/UnitNovelResolveReleaseConditionMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/UnitNovelReleaseConditionQueue.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/units/Books.h"

#include <algorithm>

namespace korvan {

namespace {
using Status = UnitNovelReleaseStatusType;
using Resolver = UnitNovelResolveReleaseConditionMaster;

// A story counts as read when its row in the novel book is complete.
bool hasRead(const UserData& player, const std::string& storyId)
{
    return books::isComplete(player.findByIdentifier(UserData::TYPE_UNIT_NOVEL_BOOK, storyId));
}

// One owned unit or artifact from either list is enough. With units A and B and artifact C, owning
// C alone passes. When both lists are empty, nothing is asked and the condition holds.
bool ownsWhatItAsks(const UserData& player, const UnitNovelMaster::ReleaseCondition& condition)
{
    auto hasUnit = [&](const std::string& id) {
        return books::isUnitGained(player.findByIdentifier(UserData::TYPE_UNIT_BOOK, id));
    };
    auto hasArtifact = [&](const std::string& id) {
        return books::isComplete(player.findByIdentifier(UserData::TYPE_ARTIFACT_BOOK, id));
    };
    return (condition.unitMasterIds.empty() && condition.artifactMasterIds.empty())
        || std::ranges::any_of(condition.unitMasterIds, hasUnit)
        || std::ranges::any_of(condition.artifactMasterIds, hasArtifact);
}

// Unlike the units and artifacts, the quests and stories are needed in full: one uncleared quest
// or unread story fails the condition. Empty lists pass.
bool meets(const UserData& player, const UnitNovelMaster::ReleaseCondition& condition)
{
    return ownsWhatItAsks(player, condition)
        && std::ranges::all_of(condition.questMasterIds, [&](auto& id) { return player.isQuestCleared(id); })
        && std::ranges::all_of(condition.unitNovelMasterIds, [&](auto& id) { return hasRead(player, id); });
}

// Relies on the order of the enum's values, since it compares them with max and <. A story that
// was read stays at READ or above, even if its condition no longer holds. An unread one whose
// condition fails drops to NOT_RELEASED, whatever was stored, so meeting the condition later makes
// it RELEASED and announces it anew.
Status computeStatus(const UserData& player, const UnitNovelMaster& story, Status stored)
{
    if (hasRead(player, story.getId()))
        return std::max(stored, Status::READ);
    if (!meets(player, *story.getReleaseCondition()))
        return Status::NOT_RELEASED;
    // Keeps ANNOUNCED from falling back to RELEASED, which would queue the story for announcement
    // again.
    return stored < Status::ANNOUNCED ? Status::RELEASED : stored;
}

// The member pointer chooses which of the resolver's maps is searched, so the four setters below
// share this code. Only the stories listed under the id are computed again; an empty or unknown id
// changes nothing.
void recompute(UserData& player, const Resolver::StoryIdsById Resolver::* map, const std::string& id)
{
    auto resolver = Resolver::get();
    if (!resolver || id.empty())
        return;

    const Resolver::StoryIdsById& stories = *resolver.*map;
    if (auto found = stories.find(id); found != stories.end())
        player.calcUnitNovelReleaseStatus(UnitNovelMaster::getByUnitNovelMasterIds(found->second));
}
}

void UserData::setupUnitNovelReleaseStatus()
{
    if (isUnitProfileUnlocked())
        calcUnitNovelReleaseStatus(UnitNovelMaster::getAll());
}

// Brings the stored status of each given story up to date and queues those that are to be
// announced.
void UserData::calcUnitNovelReleaseStatus(const List<UnitNovelMaster>& stories)
{
    for (const auto& story : stories) {
        Status stored = UserSettings::getUnitNovelReleaseStatus(story->getId());
        Status status = computeStatus(*this, *story, stored);
        if (status != stored)
            UserSettings::setUnitNovelReleaseStatus(story->getId(), status);
        // Tests the status itself, not whether it changed: a story stored as RELEASED is queued on
        // each pass until processNewReleaseUnitNovelMasters marks it ANNOUNCED.
        if (status == Status::RELEASED)
            UnitNovelReleaseConditionQueue::getInstance()->enqueueNewReleaseUnitNovelMasterId(story->getId());
    }
}

void UserData::setUnitNovelReleaseStatusByUnitMasterId(const std::string& id)
{
    recompute(*this, &Resolver::unitMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByArtifactMasterId(const std::string& id)
{
    recompute(*this, &Resolver::artifactMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByUnitNovelMasterId(const std::string& id)
{
    recompute(*this, &Resolver::unitNovelMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByQuestMasterId(const std::string& id)
{
    recompute(*this, &Resolver::questMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByReleaseConditionQueue()
{
    // Must come before the queue is touched, so that ids gathered while profiles are locked stay
    // in it.
    if (!isUnitProfileUnlocked())
        return;

    auto* queue = UnitNovelReleaseConditionQueue::getInstance();
    for (const std::string& id : queue->dequeueConditionUnitMasterIdAll())
        setUnitNovelReleaseStatusByUnitMasterId(id);
    for (const std::string& id : queue->dequeueConditionArtifactMasterIdAll())
        setUnitNovelReleaseStatusByArtifactMasterId(id);
    for (const std::string& id : queue->dequeueConditionQuestMasterIdAll())
        setUnitNovelReleaseStatusByQuestMasterId(id);
    for (const std::string& id : queue->dequeueConditionUnitNovelMasterIdAll())
        setUnitNovelReleaseStatusByUnitNovelMasterId(id);
}

// Turns the queued ids into the list that is announced, and replaces the list of the previous
// call. The list also stays in the member for popNewReleaseUnitNovelMasters, so the callback may
// be empty.
void UserData::processNewReleaseUnitNovelMasters(const std::function<void(List<UnitNovelMaster>)>& announce)
{
    newReleaseUnitNovelMasters.clear();
    for (const std::string& id :
        UnitNovelReleaseConditionQueue::getInstance()->dequeueNewReleaseUnitNovelMasterIdAll()) {
        if (auto story = UnitNovelMaster::get(id))
            newReleaseUnitNovelMasters.push_back(story);
        // Done even for an id without a master, and before the callback runs. From here on
        // computeStatus no longer returns RELEASED for the story while its condition holds.
        UserSettings::setUnitNovelReleaseStatus(id, Status::ANNOUNCED);
    }
    if (announce)
        announce(newReleaseUnitNovelMasters);
}

// Hands the list over and leaves an empty one, so a second call returns nothing until new stories
// are processed.
UserData::List<UnitNovelMaster> UserData::popNewReleaseUnitNovelMasters()
{
    return std::exchange(newReleaseUnitNovelMasters, {});
}

}
