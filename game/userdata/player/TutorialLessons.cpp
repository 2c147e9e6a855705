/*
 * Works out where the player stands in their tutorial: which lesson is next, which are behind, and
 * whether it is over. The constructor takes the steps and one progress index, and these stay fixed
 * for the object's life, while cleared quests and the put-off flag are asked of the player at each
 * call. A step leads to its content by ID, and a missing content counts as type NONE.
 */
#include "game/userdata/player/TutorialLessons.h"

#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/tutorial/TutorialSequenceMaster.h"
#include "game/platform/notifications/PushNotification.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int MOST_PUSH_CHANNELS = 14;

std::vector<std::shared_ptr<TutorialSequenceItem>> stepsOf(const std::string& sequenceId)
{
    auto sequence = getNamed<TutorialSequenceMaster>(sequenceId);
    return sequence ? sequence->getContents() : std::vector<std::shared_ptr<TutorialSequenceItem>>();
}

std::shared_ptr<TutorialContentMaster> contentOf(const TutorialSequenceItem& step)
{
    return getNamed<TutorialContentMaster>(step.getContentID());
}

TutorialType typeOf(const std::shared_ptr<TutorialContentMaster>& content)
{
    return content ? content->getType() : TutorialType::NONE;
}

TutorialType typeTaughtBy(const std::shared_ptr<TutorialSequenceItem>& step)
{
    return typeOf(contentOf(*step));
}

}

// A device progress of 0 or more wins; a negative one gives way to the server's.
TutorialLessons::TutorialLessons(const UserData& player)
    : player(player)
    , steps(stepsOf(player.getTutorialSequenceId()))
    , progress(
          player.getLocalTutorialProgress() >= 0 ? player.getLocalTutorialProgress() : player.getTutorialProgress())
{
}

// The index must be in range: getOpen and isReached both test has() first.
bool TutorialLessons::isOpen(int index) const
{
    const std::string quest = steps[index]->getUnlockQuest();
    return quest.empty() || player.isQuestCleared(quest);
}

std::shared_ptr<TutorialContentMaster> TutorialLessons::getOpen(int index) const
{
    return has(index) && isOpen(index) ? contentOf(*steps[index]) : nullptr;
}

std::shared_ptr<TutorialContentMaster> TutorialLessons::getCurrent() const
{
    return player.isLessonPutOff() ? nullptr : getOpen(progress);
}

TutorialType TutorialLessons::getCurrentType() const
{
    return typeOf(getCurrent());
}

// Steps are compared by the type of their content, and the first match wins.
int TutorialLessons::find(TutorialType type) const
{
    return static_cast<int>(std::ranges::find(steps, type, typeTaughtBy) - steps.begin());
}

bool TutorialLessons::isReached(int index) const
{
    if (player.getTutorialSequenceId().empty())
        return true;
    // With 8 steps and progress 5, step 3 isn't reached while its quest is uncleared. At progress
    // 8, past the end, it is reached regardless.
    return progress >= index && (!has(progress) || !has(index) || isOpen(index));
}

bool TutorialLessons::areOver() const
{
    // This asks for the server's progress, not the device's, which may already be past the end.
    return !has(player.getTutorialProgress());
}

void TutorialLessons::syncPushChannels() const
{
    if (steps.empty())
        return;

    std::set<TutorialType> done;
    std::set<TutorialType> open;
    // With a server progress of 3, steps 0 to 2 are done and 3 to 13 are open.
    for (int index = 0; index < MOST_PUSH_CHANNELS && has(index); ++index)
        (index < player.getTutorialProgress() ? done : open).insert(typeTaughtBy(steps[index]));
    PushNotification::updateTutorialSubscription(done, open);
}

}
