// Where the player stands in the tutorial, and which features that has opened.
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/tutorial/TutorialSequenceMaster.h"
#include "game/platform/notifications/PushNotification.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {
using Steps = std::vector<std::shared_ptr<TutorialSequenceItem>>;

// Steps from this index on are left out of the push subscription.
constexpr int MOST_PUSH_CHANNELS = 14;

// None without a sequence.
Steps stepsOf(const UserData& player)
{
    auto sequence = getNamed<TutorialSequenceMaster>(player.getTutorialSequenceId());
    return sequence ? sequence->getContents() : Steps();
}

// False for a negative index as well, so an unknown progress of -1 never reaches the vector.
bool hasStep(const Steps& steps, int index)
{
    return index >= 0 && index < std::ssize(steps);
}

// A local progress of 0 or more wins over the stored one; a negative one means that none is set.
int effectiveProgressOf(const UserData& player)
{
    int local = player.getLocalTutorialProgress();
    return local >= 0 ? local : player.getTutorialProgress();
}

// A step that names no quest is open from the start.
bool isOpen(const UserData& player, const TutorialSequenceItem& step)
{
    std::string quest = step.getUnlockQuest();
    return quest.empty() || player.isQuestCleared(quest);
}

std::shared_ptr<TutorialContentMaster> contentOf(const TutorialSequenceItem& step)
{
    return getNamed<TutorialContentMaster>(step.getContentID());
}

std::shared_ptr<TutorialContentMaster> openContentAt(const UserData& player, int index)
{
    Steps steps = stepsOf(player);
    // The index is tested first, since the step is read right after. A missing sequence, an index
    // out of range and a quest not yet cleared all give null.
    return hasStep(steps, index) && isOpen(player, *steps[index]) ? contentOf(*steps[index]) : nullptr;
}

TutorialType typeOf(const std::shared_ptr<TutorialContentMaster>& content)
{
    return content ? content->getType() : TutorialType::NONE;
}

bool hasReached(const UserData& player, TutorialType type)
{
    return player.isProgressUnlocked(player.getTargetProgressByTutorialType(type));
}
}

std::shared_ptr<TutorialContentMaster> UserData::getFirstTutorialContent() const
{
    return openContentAt(*this, 0);
}

std::shared_ptr<TutorialContentMaster> UserData::getCurrentTutorialContent() const
{
    return openContentAt(*this, effectiveProgressOf(*this));
}

TutorialType UserData::getCurrentTutorialType() const
{
    return typeOf(getCurrentTutorialContent());
}

// The index of the first step that teaches this. If none does, it is the number of steps, a target
// that is reached only when the whole sequence is done; without a sequence it is 0.
int UserData::getTargetProgressByTutorialType(TutorialType type) const
{
    Steps steps = stepsOf(*this);
    auto teaching = std::ranges::find_if(steps, [type](const auto& step) { return typeOf(contentOf(*step)) == type; });
    return static_cast<int>(teaching - steps.begin());
}

// Decides whether the step at this index has been reached and its quest cleared. With five steps
// and a target of 2, a progress of 1 is too early, from 2 to 4 the quest of step 2 decides, and at
// 5 the tutorial is over and the quest no longer matters.
bool UserData::isProgressUnlocked(int target) const
{
    // A player without a sequence has no tutorial to wait for, so everything is open.
    if (getTutorialSequenceId().empty())
        return true;

    int progress = effectiveProgressOf(*this);
    if (progress < target)
        return false;

    Steps steps = stepsOf(*this);
    return !hasStep(steps, progress) || !hasStep(steps, target) || isOpen(*this, *steps[target]);
}

// Goes by the stored progress alone, not the local one. It is also true when there is no sequence
// or no stored progress, as neither leads to a step.
bool UserData::isTutorialEnd() const
{
    return !hasStep(stepsOf(*this), getTutorialProgress());
}

// Sorts the types of the first steps into those behind the stored progress and those from it on. A
// type that is taught on both sides is in both sets, and a step without content counts as NONE.
// With no steps, the subscription stays as it is.
void UserData::syncPushTutorailChannel() const
{
    Steps steps = stepsOf(*this);
    if (steps.empty())
        return;

    std::set<TutorialType> done;
    std::set<TutorialType> open;
    for (int index = 0; index < MOST_PUSH_CHANNELS && hasStep(steps, index); ++index)
        (index < getTutorialProgress() ? done : open).insert(typeOf(contentOf(*steps[index])));
    PushNotification::updateTutorialSubscription(done, open);
}

void UserData::syncPushQuestChannel() const
{
    if (isQuestCleared(MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID))
        PushNotification::subscribeClearedChannel();
}

// This and the getters below differ only in the type they ask for: it is turned into a step's
// index, which isProgressUnlocked then judges.
bool UserData::isDeckUnlocked() const
{
    return hasReached(*this, TutorialType::DECK);
}

bool UserData::isGachaUnlocked() const
{
    return hasReached(*this, TutorialType::GACHA);
}

bool UserData::isEnhanceUnlocked() const
{
    return hasReached(*this, TutorialType::ENHANCE);
}

bool UserData::isEvolveUnlocked() const
{
    return hasReached(*this, TutorialType::EVOLVE);
}

bool UserData::isSupporterAndSpecialQuestUnlocked() const
{
    return hasReached(*this, TutorialType::SUPPORTER);
}

bool UserData::isFriendUnlocked() const
{
    return hasReached(*this, TutorialType::FRIEND);
}

}
