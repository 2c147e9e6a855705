/*
 * Shows sections as picture banners and opens the quests of the one that is tapped. initItems
 * builds the rows, with the first recommendationCount banners framed as recommendations, and a
 * banner's details are filled in only when it first scrolls into view. A tap looks up the section
 * by the banner's id, marks it as read and goes through openQuests and showQuests to the quest
 * menu. Derived menus can change the steps on the way, such as fillBanner, openQuests and
 * prepareQuests.
 */
#include "game/screens/quest/SectionBannerMenuLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/ui/menu/rows/MenuItemSpecialQuestImageNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using engine::Ref;
using Image = Resources::Image;

namespace {
constexpr auto RECOMMENDATION_HEAD = Image::WindowOsusume01;
constexpr auto RECOMMENDATION_FRAME = Image::WindowOsusume02;
constexpr auto RECOMMENDATION_FOOT = Image::WindowOsusume03;
}

void SectionBannerMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestSectionMenuBaseLayer::getRequiredAssets(files);
    MenuItemSpecialQuestImageNode::getRequiredAssets(files);
    addAssets(files, RECOMMENDATION_HEAD, RECOMMENDATION_FRAME, RECOMMENDATION_FOOT);
}

// Picture paths depend on the sections, so a derived menu passes in the ones it is going to show
// when it asks for its files.
void SectionBannerMenuLayer::addPictures(AssetNames& files, const Sections& sections)
{
    for (const auto& section : sections)
        files.insert(section->getImagePath());
}

bool SectionBannerMenuLayer::init(const AssetToken& newToken, const std::shared_ptr<ScenarioMaster>& newScenario,
    const std::shared_ptr<ChapterMaster>& newChapter, Sections newSections, Resources::Image title)
{
    // The members are set before the base init, so that whatever runs from there already finds the
    // sections. The title waits until the base has succeeded.
    scenario = newScenario;
    chapter = newChapter;
    sections = std::move(newSections);
    if (!QuestSectionMenuBaseLayer::init(newToken))
        return false;
    setTitleImage(title);
    return true;
}

// The banners

Ref<SectionBannerMenuLayer::Banner> SectionBannerMenuLayer::createBanner(const Section& section)
{
    return MenuItemSpecialQuestImageNode::create(token, section);
}

std::string SectionBannerMenuLayer::getEmptyText() const
{
    return tableText("menu_no_quest_message_01");
}

void SectionBannerMenuLayer::initItems()
{
    // The empty string clears the label of an earlier build, when the list was empty and now is
    // not.
    setNoItemLabel(sections.empty() ? getEmptyText() : "");
    const auto addSprite = [this](Image image) {
        items.push_back(AssetFileUtils::getSprite(token, Resources::getPath(image)));
    };
    // The head and foot are items too, so a position in items is not an index into sections. With
    // five sections and a recommendationCount of 2 the items are head, banner 0, banner 1, foot,
    // then banners 2, 3 and 4.
    if (recommendationCount > 0)
        addSprite(RECOMMENDATION_HEAD);
    for (int index = 0; index < std::ssize(sections); ++index) {
        const auto banner = createBanner(sections[index]);
        items.push_back(banner);
        if (index < recommendationCount)
            banner->setBackgroundImage(assetPath(token, RECOMMENDATION_FRAME));
        // The foot follows the last recommended banner. With a count of 0 this never holds, as
        // index + 1 starts at 1, so neither head nor foot appears.
        if (index + 1 == recommendationCount)
            addSprite(RECOMMENDATION_FOOT);
    }
}

void SectionBannerMenuLayer::onEnter()
{
    QuestSectionMenuBaseLayer::onEnter();
    fillBanners();
}

// Starts the filling over with the items as they are now. The list holds plain pointers, so it has
// to be rebuilt whenever the banners are replaced.
void SectionBannerMenuLayer::fillBanners()
{
    bannersToFill.clear();
    for (const auto& item : getItems()) {
        // The cast passes over the head and foot sprites, which have nothing to fill.
        if (auto* banner = dynamic_cast<Banner*>(item.get()))
            bannersToFill.push_back(banner);
    }
    // One pass right away fills the banners already in view, without waiting for the next frame.
    // The scheduled passes take care of those scrolled to later.
    update(0);
    scheduleUpdate();
}

// The base goes first, so that the banners gathered afterwards are the ones that remain once it
// has dealt with the time that ran out.
void SectionBannerMenuLayer::onTimeOver()
{
    QuestSectionMenuBaseLayer::onTimeOver();
    fillBanners();
}

void SectionBannerMenuLayer::update(float)
{
    const engine::Rect window = getGlobalBoundingRect(getScroll());
    // The predicate does the work as well: a banner in view is filled and then leaves the list, so
    // it is filled once per call of fillBanners. With ten banners waiting and three in view, seven
    // stay for later frames.
    std::erase_if(bannersToFill, [&](Banner* banner) {
        const bool isInView = window.intersects(getGlobalBoundingRect(banner));
        if (isInView)
            fillBanner(*banner, findSection(banner->getSectionId()));
        return isInView;
    });
    // Once nothing waits there is no need to compare rectangles each frame. fillBanners schedules
    // the updates again.
    if (bannersToFill.empty())
        unscheduleUpdate();
}

void SectionBannerMenuLayer::fillBanner(Banner& banner, const Section& section)
{
    banner.show(QuestCampaign::getValidCampaigns(section->getID(), campaigns));
    showMarks(banner, section);
}

// Only the first section looks whether another event has begun.
void SectionBannerMenuLayer::showMarks(Banner& banner, const Section& section) const
{
    const bool isFirst = section == sections.front();
    if (std::ranges::any_of(section->getQuests(), [&](const auto& quest) {
            return EventPointManager::getInstance()->isEventPointQuest(quest->getID(), section->getID(), isFirst);
        }))
        banner.showPointMissionLabel();

    const auto read = UserSettings::getReadSpecialQuestMap();
    const auto mark = read.find(section->getID());
    // A section is new only if the map has an entry for it that is still false; one without an
    // entry is not. The new mark wins over the clear mark, so the two are never seen together.
    const bool isNew = mark != read.end() && !mark->second;
    banner.getNewSprite()->setVisible(isNew);
    banner.getClearSprite()->setVisible(!isNew && isCleared(section));
}

// As in the quests' own rows, one that is meant to be lost is done with once it has been.
bool SectionBannerMenuLayer::isAllQuestCleared(const Section& section) const
{
    // A section without quests counts as cleared, since all_of is true on an empty list. In the
    // world of memories a quest opened by losing does not help; there it must have been cleared in
    // that scenario.
    return std::ranges::all_of(section->getQuests(), [this](const auto& quest) {
        return QuestBook::isClearedIn(scenario->getID(), quest->getID())
            || (!scenario->isQuestMemory() && SpecificQuestTriggerHelper::hasOpenedByLosing(quest->getID()));
    });
}

// Opening a section

void SectionBannerMenuLayer::onSelectedImageItem(int, MenuItemImageNode* item)
{
    playSelectSound();
    if (const auto* banner = dynamic_cast<Banner*>(item))
        openSection(banner->getSectionId());
}

// An id that is not among the sections shown, such as one that has since been removed from them,
// does nothing.
void SectionBannerMenuLayer::openSection(const std::string& sectionId)
{
    const Section section = findSection(sectionId);
    if (!section)
        return;
    markAsRead(sectionId);
    openQuests(section);
}

// For a quest menu that the caller has already made. It skips openQuests and whatever a derived
// menu does there, and opens without animation.
void SectionBannerMenuLayer::openAtOnce(AbsMenuLayer& quests, const Section& section)
{
    markAsRead(section->getID());
    showQuests(quests, section, false);
}

void SectionBannerMenuLayer::markAsRead(const std::string& sectionId)
{
    if (Banner* banner = findBanner(sectionId))
        banner->getNewSprite()->setVisible(false);

    auto read = UserSettings::getReadSpecialQuestMap();
    // exchange stores true and returns the old value, so a section already read ends here without
    // another write. An id missing from the map starts as false and is therefore stored as read.
    if (std::exchange(read[sectionId], true))
        return;
    UserSettings::replaceReadSpecialQuestMap(read);
    // Reached only when a mark has just changed, so opening a read section again does not report a
    // second time. With A read and B unread, opening B makes the whole map true and calls back.
    if (std::ranges::all_of(read, [](const auto& mark) { return mark.second; }))
        callIfSet(onAllSectionsReadCallback);
}

void SectionBannerMenuLayer::openQuests(const Section& section)
{
    // The section is captured by value, since the menu may be made only after its files have
    // arrived.
    createNextQuestMenuLayer(section, [this, section](AbsMenuLayer& quests) { showQuests(quests, section, true); });
}

void SectionBannerMenuLayer::showQuests(AbsMenuLayer& quests, const Section& section, bool isAnimated)
{
    // The order matters to derived menus: prepareQuests sets up the quest menu before it is opened
    // over this one. dismissQuestCallback goes along with the opening.
    callIfSet(showQuestCallback);
    prepareQuests(quests, section);
    openOver(quests, isAnimated, dismissQuestCallback);
}

// Gives null where the id is not found, so callers that take ids from outside have to check.
SectionBannerMenuLayer::Section SectionBannerMenuLayer::findSection(const std::string& id) const
{
    const auto found = std::ranges::find(sections, id, &SectionMaster::getID);
    return found == sections.end() ? nullptr : *found;
}

SectionBannerMenuLayer::Banner* SectionBannerMenuLayer::findBanner(const std::string& sectionId) const
{
    for (const auto& item : getItems()) {
        if (auto* banner = dynamic_cast<Banner*>(item.get()); banner && banner->getSectionId() == sectionId)
            return banner;
    }
    return nullptr;
}

}
