/*
 * Stores batches of rows and then tells other parts of the game what the new rows mean. The book
 * functions compare each incoming row with the stored one, so that only a change of state counts
 * as news, and this comparison has to come before the store overwrites the old rows. A failed
 * store ends the function before any news is passed on. Work for the screens goes to the main
 * queue.
 */
#include "game/userdata/sections/SideEffects.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/userdata/UserData.h"
#include "game/userdata/stories/UnitNovelReleaseConditionQueue.h"
#include "game/userdata/units/Books.h"

namespace korvan::sections {

namespace {
using Queue = UnitNovelReleaseConditionQueue;

// Queues the ids of the rows that have just reached the state which may release a story.
bool storeBook(const char* type, const RowChanges& batch, bool (*releases)(const JsonPtr&),
    void (Queue::*enqueue)(const std::string&))
{
    UserData* userData = UserData::getInstance();
    // While the user data counts as deleted, the rows are still stored but no story is queued.
    if (userData->getDeleted())
        return userData->apply(type, batch);

    std::vector<std::string> reached;
    for (const auto& [id, row] : batch.changes) {
        // A quest stored as cleared and sent as cleared again is not queued a second time; one
        // stored as not cleared is.
        if (releases(row) && !releases(userData->findByIdentifier(type, id)))
            reached.push_back(id);
    }
    if (!userData->apply(type, batch))
        return false;

    for (const std::string& id : reached)
        (Queue::getInstance()->*enqueue)(id);
    return true;
}
}

bool storeUnitBook(const RowChanges& changes)
{
    return storeBook(UserData::TYPE_UNIT_BOOK, changes, books::isUnitGained, &Queue::enqueueConditionUnitMasterId);
}

bool storeQuestBook(const RowChanges& batch)
{
    const UserData* userData = UserData::getInstance();
    // Gathered before storeBook runs, because afterwards the stored rows equal the new ones and
    // none would look newly opened.
    std::vector<JsonPtr> opened;
    for (const auto& [id, row] : batch.changes) {
        if (books::isQuestNew(row) && !books::isQuestNew(userData->findByIdentifier(UserData::TYPE_QUEST_BOOK, id)))
            opened.push_back(row);
    }
    if (!storeBook(UserData::TYPE_QUEST_BOOK, batch, books::isQuestCleared, &Queue::enqueueConditionQuestMasterId))
        return false;

    // One task takes all opened rows. They are captured by value, since the task may run after
    // this function has returned.
    if (!opened.empty() && !userData->getDeleted())
        engine::mainQueue().async([opened] { openers::setNextMainStory(opened); });
    return true;
}

bool storeArtifactBook(const RowChanges& changes)
{
    return storeBook(
        UserData::TYPE_ARTIFACT_BOOK, changes, books::isComplete, &Queue::enqueueConditionArtifactMasterId);
}

bool storeUnitNovelBook(const RowChanges& changes)
{
    return storeBook(
        UserData::TYPE_UNIT_NOVEL_BOOK, changes, books::isComplete, &Queue::enqueueConditionUnitNovelMasterId);
}

bool storeMail(const RowChanges& changes)
{
    if (!UserData::getInstance()->apply(UserData::TYPE_MAIL, changes))
        return false;
    UserData::getInstance()->updateMailCount();
    return true;
}

bool storeFriends(const RowChanges& changes)
{
    if (!UserData::getInstance()->apply(UserData::TYPE_FRIENDS, changes))
        return false;
    // Posted after each batch that was stored, without looking at which rows it holds.
    engine::mainQueue().async([] { openers::markRentalUnitsForRefresh(); });
    return true;
}

}
