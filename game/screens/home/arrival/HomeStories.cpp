/*
 * Decides which story is due over the home and plays it. The find functions check what the player
 * has reached and return a Story that carries its own way of being marked as read, or nothing.
 * play() takes such a Story, marks it once it has ended and then tells the caller. Finding changes
 * nothing, so a caller may ask again, and gets the same kind of answer until the story has been
 * marked.
 */
#include "game/screens/home/arrival/HomeStories.h"

#include "game/base/callIfSet.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/home/HomeCampaignNovelMaster.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ZOrder.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyStatus.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

using Story = HomeStories::Story;
using Campaign = std::shared_ptr<HomeCampaignNovelMaster>;

// Holds a reference to the settings text, not a copy, so that text has to outlive the lesson.
struct Lesson {
    const settings::Text& readList;
    const char* novelId;
};

const Lesson RENEWAL{ settings::READ_RENEWAL_TUTORIAL_NOVEL, "t_home_second_00" };
const Lesson RENTAL_UNITS{ settings::READ_RENTAL_UNIT_TUTORIAL_NOVEL, "rental_unit_tutorial" };
const Lesson ARTIFACTS{ settings::READ_ARTIFACT_TUTORIAL_NOVEL, "artifact_tutorial" };
const Lesson RIDING_TOGETHER{ settings::READ_MULTI_PLAY_TUTORIAL_NOVEL, "t_multi_01" };

// An empty id counts as nothing to show, which lets callers pass on a failed lookup. The key and
// the id are copied into markRead, because it runs long after these arguments are gone.
std::optional<Story> unlessRead(const settings::Text& readList, const std::string& novelId)
{
    if (novelId.empty() || UserSettings::isReadNovel(readList.key, novelId))
        return {};
    return Story{ novelId, [key = readList.key, novelId] { UserSettings::setReadNovel(key, novelId); } };
}

std::optional<Story> unlessRead(const Lesson& lesson)
{
    return unlessRead(lesson.readList, lesson.novelId);
}

// Follows the player's status and current duel to the event and its table of grades. A missing
// link anywhere gives an empty id, which unlessRead() turns into no story.
std::string getNovelIdOfDuelGrade()
{
    const auto status = UserData::getInstance()->getDeathPartyStatus();
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto event = status && duel ? DeathPartyMaster::get(duel->getDeathPartyMasterId()) : nullptr;
    const auto table = event ? event->getDeathPartyGradeMaster() : nullptr;
    if (!table)
        return "";

    const auto grades = table->getGrades();
    const int grade = status->getGrade();
    // The grade is an index into the list. With three grades, 0 to 2 have a story, while -1 and 3
    // give an empty id instead of reading outside the list.
    return grade >= 0 && grade < std::ssize(grades) ? grades[grade]->getNovelId() : "";
}

// Reading is remembered by campaign, not by novel, so two campaigns with the same novel would each
// play it.
bool isDue(const Campaign& campaign)
{
    return QuestBook::hasPlayableQuestOrNull(campaign->getVisibleQuestMasterIdList())
        && Schedule::canPlay(campaign->getScheduleIds()) && !UserSettings::isReadCampaignNovel(campaign->getID());
}

// The priorities are swapped between the pairs and the ids are not, so the higher priority comes
// first and, among equals, the smaller id. Priority 5 against 3 compares 3 < 5, so the 5 wins
// whatever the ids are.
bool comesFirst(const Campaign& one, const Campaign& other)
{
    return std::pair(other->getPriority(), one->getID()) < std::pair(one->getPriority(), other->getID());
}

}

std::optional<Story> HomeStories::findRenewal()
{
    if (!UserData::getInstance()->isChapter1Cleared())
        return {};
    return unlessRead(RENEWAL);
}

std::optional<Story> HomeStories::findRentalUnitTutorial()
{
    if (!UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
        return {};
    return unlessRead(RENTAL_UNITS);
}

std::optional<Story> HomeStories::findArtifactTutorial()
{
    if (UserData::getInstance()->getNumberOfIdentifier(UserData::TYPE_ARTIFACT) == 0)
        return {};
    return unlessRead(ARTIFACTS);
}

std::optional<Story> HomeStories::findMultiplayTutorial()
{
    const UserData* player = UserData::getInstance();
    // Whoever has cleared the tutorial quest no longer needs the story, read or not.
    if (!player->isMultiPlayFeatureUnlocked() || player->isMultiPlayTutorialQuestCleared())
        return {};
    return unlessRead(RIDING_TOGETHER);
}

std::optional<Story> HomeStories::findDeathPartyGrade()
{
    return unlessRead(settings::READ_DEATH_PARTY_GRADE_NOVEL, getNovelIdOfDuelGrade());
}

std::optional<Story> HomeStories::findCampaign()
{
    if (!UserData::getInstance()->isTutorialEnd())
        return {};

    std::vector<Campaign> due;
    // Collected afresh at each call. A campaign that was read before the bonuses is thus left out
    // when the arrival asks again after them, and the next in line can follow.
    std::ranges::copy_if(HomeCampaignNovelMaster::getAll(), std::back_inserter(due), isDue);
    if (due.empty())
        return {};

    const Campaign first = std::ranges::min(due, comesFirst);
    return Story{ first->getNovelId(), [id = first->getID()] { UserSettings::setReadCampaignNovel(id); }, true };
}

// Leaves out the campaign and grade stories, which depend on what is running or on the player's
// duel.
void HomeStories::addFilesToFetchAhead(AssetNames& files)
{
    for (const Lesson& lesson : { RENEWAL, RENTAL_UNITS, ARTIFACTS, RIDING_TOGETHER }) {
        if (const auto story = unlessRead(lesson))
            NovelLayer::getRequiredContentAssets(files, story->novelId);
    }
}

void HomeStories::play(HomeScene& scene, const Story& story, Callback onEnd)
{
    play(scene, story, ZOrder::DIALOG, std::move(onEnd));
}

void HomeStories::play(HomeScene& scene, const Story& story, int zOrder, Callback onEnd)
{
    // The caller is told even so, or whatever waits for the end would wait for good.
    if (!NovelLayer::exists(story.novelId))
        return callIfSet(onEnd);

    // Marked first, so that anything started by onEnd already finds this story read.
    const auto end = [story, onEnd] {
        callIfSet(story.markRead);
        callIfSet(onEnd);
    };
    // Exactly one of the two callbacks given to playStory() carries end: the second for a story
    // that ends off screen, otherwise this one. The music comes back here in both cases. The scene
    // is held by reference and has to be alive when this runs.
    const auto onFinished = [&scene, end = story.endsWhenOffScreen ? Callback() : end] {
        scene.setMusic(true);
        callIfSet(end);
    };
    playStory(scene, zOrder, story.novelId, { onFinished, story.endsWhenOffScreen ? end : Callback() });
}

}
