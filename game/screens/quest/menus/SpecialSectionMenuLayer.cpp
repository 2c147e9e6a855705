/*
 * Lists the special chapter's sections that are open now, duels among them, or only those with
 * multiplayer quests when a room is being made. Each build of the items drops what has closed and
 * moves the recommended sections to the top before the banner menu makes its rows. A tap on a duel
 * section first asks the server for a result; other sections go the usual way to their quests,
 * where the multiplayer tutorial may start a lesson.
 */
#include "game/screens/quest/SpecialSectionMenuLayer.h"

#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/quest/QuestMenuBaseLayer.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

namespace {

using Section = SpecialSectionMenuLayer::Section;

constexpr auto TITLE = Resources::Image::ListHeaderBtfSpecial;
constexpr int MOST_RECOMMENDED = 2;

// A duel section depends on the unlocking of duels and its schedule, not on quests in QuestBook.
// The tutorial section disappears once its quest is cleared; the rest need a playable quest.
bool isAvailable(const Section& section)
{
    const auto* player = UserData::getInstance();
    if (section->getDeathPartyMaster())
        return player->isDeathPartyUnlocked() && Schedule::canPlay(section->getScheduleIds());
    if (section->getID() == UserData::MULTIPLAY_TUTORIAL_SECTION_ID && player->isMultiPlayTutorialQuestCleared())
        return false;
    return SpecialSectionMenuLayer::checkSectionHasQuest(section);
}

bool isForRooms(const Section& section)
{
    return !section->getDeathPartyMaster() && section->isExistMultiplayQuest();
}

// Moves the recommended sections that have opened last to the top, and says how many they are. Among themselves they
// keep the chapter's order.
int moveRecommendedUp(SpecialSectionMenuLayer::Sections& sections)
{
    std::vector<Section> recommended;
    std::ranges::copy_if(sections, std::back_inserter(recommended), &SectionMaster::isRecommendation);
    // Newest opening first, and the stable sort keeps the chapter's order where times are equal.
    // The time is read once, so that the sections are compared against the same moment.
    std::ranges::stable_sort(recommended, std::greater(),
        [now = Time::now()](auto& section) { return Schedule::getOpenAt(section->getScheduleIds(), now); });
    if (recommended.size() > MOST_RECOMMENDED)
        recommended.resize(MOST_RECOMMENDED);
    // Say A to E are in chapter order and B, D and E are recommended, opened at times 1, 3 and 2.
    // Sorting gives D, E, B and the cut leaves D and E, so the list becomes D, E, A, B, C and the
    // result is 2.
    std::ranges::stable_partition(
        sections, [&](const Section& section) { return std::ranges::count(recommended, section) > 0; });
    return static_cast<int>(recommended.size());
}

}

void SpecialSectionMenuLayer::getRequiredAssets(AssetNames& files)
{
    SectionBannerMenuLayer::getRequiredAssets(files);
    // Pictures are asked for the whole available list, not just for a room's sections, because
    // this static method does not know which menu will be made.
    addPictures(files, getAvailableSections());
    HomeMusic::getRequiredContentAssets(files);
    files.insert(Resources::getPath(TITLE));
}

std::vector<std::string> SpecialSectionMenuLayer::getOpenQuestIds()
{
    std::vector<std::string> ids;
    for (const auto& section : getAvailableSections()) {
        for (const std::string& id : section->getQuestMasterIds()) {
            if (QuestBook::get(id))
                ids.push_back(id);
        }
    }
    return ids;
}

SpecialSectionMenuLayer::Sections SpecialSectionMenuLayer::getAvailableSections()
{
    const auto chapter = ChapterMaster::getSpecialQuestChapter();
    // The special chapter may be absent, and then the menu is simply empty.
    Sections available = chapter ? chapter->getSections() : Sections();
    std::erase_if(available, std::not_fn(isAvailable));
    return available;
}

bool SpecialSectionMenuLayer::init(const AssetToken& newToken, bool forRoom)
{
    isForRoom = forRoom;
    Sections shown = getAvailableSections();
    // Duel sections are dropped too, as isForRooms rejects them whatever quests they have.
    if (isForRoom)
        std::erase_if(shown, std::not_fn(isForRooms));
    const auto specials = ScenarioMaster::get(ScenarioMaster::SPECIAL_SCENARIO_ID);
    return SectionBannerMenuLayer::init(
        newToken, specials, ChapterMaster::getSpecialQuestChapter(), std::move(shown), TITLE);
}

// The banners

// What has begun since the menu opened waits for the next visit: its picture may not be here yet.
void SpecialSectionMenuLayer::initItems()
{
    // Runs at each build, so sections can only shrink while the menu is open. The count must be
    // taken afterwards, since a recommended section may just have closed.
    std::erase_if(sections, std::not_fn(isAvailable));
    recommendationCount = moveRecommendedUp(sections);
    SectionBannerMenuLayer::initItems();
}

void SpecialSectionMenuLayer::fillBanner(Banner& banner, const Section& section)
{
    // The base fills the banner first; the badge and the emptied schedule then override what it
    // has shown.
    SectionBannerMenuLayer::fillBanner(banner, section);
    const auto duel = section->getDeathPartyMaster() ? UserData::getInstance()->getDeathPartyCurrent() : nullptr;
    if (duel && duel->isVisibleResultBadge()) {
        banner.setBadgeCount(1);
        banner.setScheduleString("");
    }
}

bool SpecialSectionMenuLayer::isCleared(const Section& section) const
{
    const auto duel = section->getDeathPartyMaster();
    // A duel's banner is clear only when each section of the duel itself is cleared, not by the
    // quests of the section that stands for it here.
    return duel ? std::ranges::all_of(duel->getSections(), [this](const auto& each) { return isAllQuestCleared(each); })
                : isAllQuestCleared(section);
}

// What a tap leads to

void SpecialSectionMenuLayer::openQuests(const Section& section)
{
    if (section->getDeathPartyMaster())
        askForDuelResult(section);
    else
        SectionBannerMenuLayer::openQuests(section);
}

void SpecialSectionMenuLayer::prepareQuests(AbsMenuLayer& menu, const Section& section)
{
    auto* quests = dynamic_cast<QuestMenuBaseLayer*>(&menu);
    // A menu of another kind has no choice of multiplayer and no lesson, so it is left as it is.
    if (!quests)
        return;
    quests->setIsSelectedMultiplay(isForRoom);
    // The lesson needs the quest rows in place, so it waits until the quest menu has finished
    // showing.
    if (section->getID() == UserData::MULTIPLAY_TUTORIAL_SECTION_ID)
        quests->setOnDidFinishedShowCallback(whileAlive(this, [this, quests] { teachToRideTogether(*quests); }));
}

}
