/*
 * Lists the invasion sections as banners under two tabs, playable and not, with sorting, filtering
 * and a side panel of the player's keys and progress. listSections is the centre: from the tab,
 * the filter and the order it computes sections and recommendationCount, which the drawing then
 * uses. The tabs and noticeChange lead back to it. Choosing a section fetches its decks if they
 * are lacking and opens the quest menu; prepareQuests connects that menu so that an opened quest
 * leads back to the playable tab.
 */
#include "game/screens/events/InvasionSectionMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/invasions/InvasionSectionFilter.h"
#include "game/screens/events/invasions/InvasionSectionMenuControlDialog.h"
#include "game/screens/events/invasions/InvasionSectionSort.h"
#include "game/screens/events/invasions/showInvasionMarks.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/followUserData.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/ClearTimeRanking.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestDeckList.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr auto TITLE = Resources::Image::ListHeaderBtfTenseiKorin;
constexpr auto MEMORY_ICON = Resources::Image::WorldMemory112;
constexpr char FIRST_STORY[] = "t_kourin_00";
constexpr float TAB_HEIGHT = 46; // the list begins below the tabs

// Of the menu's frame
enum Tag { UNPLAYABLE_TAB = 7, PLAYABLE_TAB = 10, ORDER = 43, FILTER = 45, CONTROL_BUTTON = 47 };

// Of the panel
enum PanelTag { KEYS = 1, MEMORIES = 8, MEMORY_CAPTION = 10, MEMORY_HOLDER = 12, COMPLETED_BASE = 15, COMPLETED = 16 };

// In the order of the enumeration.
constexpr const char* ORDER_KEYS[] = { "dialog_sort_button_difficulty", "dialog_sort_button_date",
    "dialog_sort_button_element" };

// The order of the tests matters: the quests are known to be there before front() is taken.
// openQuests and fillBanner take front() unchecked and rely on this test having passed.
bool isAvailable(const std::shared_ptr<SectionMaster>& section)
{
    const auto invasion = InvasionSectionMaster::of(*section);
    return invasion && invasion->getType() == InvasionSectionMaster::TYPE_INVASION
        && Schedule::canPlay(invasion->getDisplayScheduleIds()) && !section->getQuests().empty()
        && InvasionUtil::isClearedPrevQuests(section->getQuests().front());
}

// Of the quests with several difficulties, how many are cleared at each one.
struct Progress {
    int completed = 0;
    int total = 0;
};

// Counts quests, not difficulties: of three quests, one without difficulties and one of the other
// two complete, the result is 1 of 2.
Progress measureProgress()
{
    Progress progress;
    for (const auto& section : InvasionSectionMenuLayer::getAvailableSections()) {
        for (const auto& quest : section->getQuests()) {
            if (!quest->getQuestDifficultyMaster())
                continue;
            const auto achievement = UserData::getInstance()->getQuestDifficultyAchievement(quest->getID());
            ++progress.total;
            progress.completed += achievement && achievement->isComplete(quest->getID()) ? 1 : 0;
        }
    }
    return progress;
}

bool hasDecks(const QuestMaster& quest)
{
    const UserData* player = UserData::getInstance();
    const std::string id = quest.getID();
    const bool isForSeveral = quest.getPlayType() != QuestMaster::PlayType::SINGLE;
    // A single-player quest has no need of the multi list, so its absence there doesn't cause a
    // request.
    return player->getClearTimeRanking(id) && player->getQuestDeckList(id)
        && (!isForSeveral || player->getQuestDeckMultiList(id));
}

}

void InvasionSectionMenuLayer::getRequiredAssets(AssetNames& files)
{
    SectionBannerMenuLayer::getRequiredAssets(files);
    MenuItemInvasionQuestImageNode::getRequiredAssets(files);
    InvasionSectionMenuControlDialog::getRequiredAssets(files);
    // The quest menu opens from here, so its files are loaded along with this menu's.
    InvasionQuestMenuLayer::getRequiredAssets(files);
    addPictures(files, getAvailableSections());
    addAssets(files, TITLE, MEMORY_ICON, Resources::Layout::ListRightMenuQuestkey);
}

void InvasionSectionMenuLayer::open()
{
    openScreen(filesOf<InvasionSectionMenuLayer>(), [](const AssetToken& token) { create(token)->showWithBlack(); });
}

InvasionSectionMenuLayer::Sections InvasionSectionMenuLayer::getAvailableSections()
{
    const auto chapter = ChapterMaster::getInvasionQuestChapter();
    Sections available = chapter ? chapter->getSections() : Sections();
    std::erase_if(available, [](const Section& section) { return !isAvailable(section); });
    return available;
}

InvasionSectionMenuLayer::Section InvasionSectionMenuLayer::findRecommendedSection(Sections among)
{
    // The list is taken by value, so this sorting leaves the caller's order alone.
    InvasionUtil::sortSection(among, true);
    const auto recommended = InvasionUtil::getRecommendationSections(among, 1);
    return recommended.empty() ? nullptr : recommended.front();
}

// The stored choice is read first, and listSections runs last, since it needs that choice and
// writes into the menu frame.
bool InvasionSectionMenuLayer::init(const AssetToken& newToken, bool forRoom)
{
    isForRoom = forRoom;
    sortType = UserSettings::getDefaultInvasionSectionSortType();
    isInReverse = UserSettings::isDefaultInvasionSectionSortInReverse();
    filterTypes = UserSettings::getDefaultInvasionSectionFilterTypes();
    if (!SectionBannerMenuLayer::init(newToken, ScenarioMaster::get(ScenarioMaster::INVASION_SCENARIO_ID),
            ChapterMaster::getInvasionQuestChapter(), {}, TITLE))
        return false;
    setUpTabs();
    setUpPanel();
    listSections();
    return true;
}

void InvasionSectionMenuLayer::setUpTabs()
{
    menuFrame->setChildrenVisible({ UNPLAYABLE_TAB, PLAYABLE_TAB, ORDER, FILTER, CONTROL_BUTTON }, true);
    const auto onTap = [this](int tag, auto action) {
        // tag and action are copied, as the tap comes after this method has returned.
        menuFrame->onTap(tag, [=] {
            MenuSound::play(MenuSound::DECIDE01);
            action();
        });
        swallowTouchesBehind(menuFrame->child(tag)); // the list scrolls below it
    };
    onTap(PLAYABLE_TAB, [this] { switchTab(Tab::PLAYABLE); });
    onTap(UNPLAYABLE_TAB, [this] { switchTab(Tab::UNPLAYABLE); });
    onTap(CONTROL_BUTTON, [this] { openControlDialog(); });
    for (const int tag : { PLAYABLE_TAB, UNPLAYABLE_TAB })
        menuFrame->child<Button>(tag)->setZoomOnTouchDown(false);

    const auto room = Node::create();
    room->setContentSize({ 0, TAB_HEIGHT });
    menuList->setTopMargin(room);
}

void InvasionSectionMenuLayer::setUpPanel()
{
    panel = add(loadLayout(token, Resources::Layout::ListRightMenuQuestkey));
    fitPictureIn(panel->child(MEMORY_HOLDER), token, Resources::getPath(MEMORY_ICON));
    panel->write(MEMORY_CAPTION, tableText("dialog_modal45.5") + ":");
    panel->setPositionX(
        ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft());
    setLeftMenuNode(panel);
    followUserData(*panel, [this] { updatePanel(); });
}

void InvasionSectionMenuLayer::updatePanel()
{
    const UserData* player = UserData::getInstance();
    panel->write(
        KEYS, CurrencyUtil::getFormatedKey(player->getQuestOpenKey()) + "/" + tableText("quest_quest_key_limit"));
    panel->write(MEMORIES, std::to_string(player->getKioku()));
    const Progress progress = measureProgress();
    panel->write(COMPLETED, fmt::format("{}/{}", progress.completed, progress.total));
    // Without available sections the count would read 0/0, so it is hidden.
    panel->setChildrenVisible({ COMPLETED, COMPLETED_BASE }, !getAvailableSections().empty());
}

// The list

// The player comes back to the place that they have left.
void InvasionSectionMenuLayer::onEnter()
{
    const auto enter = [this] { SectionBannerMenuLayer::onEnter(); };
    // On the first visit there are no items whose place could be kept.
    if (getItems().empty())
        enter();
    else
        stayInPlace(enter);
}

void InvasionSectionMenuLayer::switchTab(Tab next)
{
    tab = next;
    showChoice();
}

void InvasionSectionMenuLayer::openControlDialog()
{
    const auto dialog = InvasionSectionMenuControlDialog::create(token);
    dialog->setScrollView(this);
    dialog->show();
}

void InvasionSectionMenuLayer::showChoice()
{
    // listSections must come first, since fillBanner compares with the first of the sections that
    // it sets.
    listSections();
    refreshItemNode();
    fillBanners();
}

void InvasionSectionMenuLayer::listSections()
{
    const bool isPlayable = tab == Tab::PLAYABLE;
    menuFrame->child<Button>(PLAYABLE_TAB)->setEnabled(!isPlayable);
    menuFrame->child<Button>(UNPLAYABLE_TAB)->setEnabled(isPlayable);
    // The sort type comes from the settings, so its number is checked before it is used as an
    // index; beyond the table the caption stays as it was.
    if (const auto index = static_cast<size_t>(sortType); index < std::size(ORDER_KEYS))
        menuFrame->write(ORDER, tableText("dialog_modal54.3") + tableText(ORDER_KEYS[index]));
    menuFrame->write(FILTER, tableText(filterTypes.empty() ? "dialog_filter_off" : "dialog_filter_on"));

    // First the tab picks its sections, then the filter removes some, then the player's order is
    // applied. Sorting would undo an earlier arrangement, so the recommendation is moved to the
    // front only after it.
    sections = InvasionUtil::sortInvasionSections(getAvailableSections(), isPlayable, isForRoom);
    sections = InvasionSectionSort::sort(InvasionSectionFilter::filter(sections, filterTypes), sortType, isInReverse);
    // A recommendation is made only for the whole playable list; with a filter set, or on the
    // other tab, the count is 0.
    const Sections recommended =
        isPlayable && filterTypes.empty() ? InvasionUtil::getRecommendationSections(sections, 1) : Sections();
    // The partition is stable, so the rest keeps its order: A, B, C with C recommended becomes C,
    // A, B.
    std::ranges::stable_partition(
        sections, [&](const Section& section) { return std::ranges::count(recommended, section) > 0; });
    recommendationCount = static_cast<int>(recommended.size());
}

// An invasion may begin while either tab is open. A new day lets keys open what they couldn't any more.
bool InvasionSectionMenuLayer::noticeChange()
{
    // listSections replaces sections, so the old list is copied first. The comparison covers the
    // order as well as the members, so a section that moves counts as a change.
    const Sections listed = sections;
    listSections();
    return day.noticeChange() || sections != listed;
}

std::string InvasionSectionMenuLayer::getEmptyText() const
{
    // With a filter set, the filter may be the reason for an empty list, so the text about missing
    // quests is left out.
    if (!filterTypes.empty())
        return "";
    return tableText(tab == Tab::PLAYABLE ? "menu_no_quest_message_01" : "menu_no_quest_message_02");
}

Ref<InvasionSectionMenuLayer::Banner> InvasionSectionMenuLayer::createBanner(const Section& section)
{
    return MenuItemInvasionQuestImageNode::create(token, section);
}

void InvasionSectionMenuLayer::fillBanner(Banner& banner, const Section& section)
{
    banner.show(QuestCampaign::getValidCampaigns(section->getID(), campaigns));
    showInvasionMarks(banner, *section);
    const std::string& questId = section->getQuests().front()->getID();
    if (EventPointManager::getInstance()->isEventPointQuest(questId, section->getID(), section == sections.front()))
        banner.showPointMissionLabel();

    const std::string nextTime = InvasionUtil::displayScheduledDateString(section);
    // An empty text means that there is no time to wait for. Otherwise that time becomes the
    // banner's message and the new mark is hidden.
    if (nextTime.empty())
        return;
    banner.setCampaignMessage(nextTime);
    banner.getNewSprite()->setVisible(false);
}

// The way on

// The quest menu shows the decks of others, so they are fetched first; without them it opens all the same.
void InvasionSectionMenuLayer::openQuests(const Section& section)
{
    const auto& quest = section->getQuests().front();
    // Both answers may come after the menu is gone, hence whileAlive. The base class is named
    // outright, as a plain call would come back to this method.
    const auto open = whileAlive(this, [this, section] { SectionBannerMenuLayer::openQuests(section); });
    if (hasDecks(*quest))
        return open();
    // After a failure the menu opens once the error has been handled, whatever the handler
    // reports.
    LoadingLayer::send(
        InvasionQuestMenuLayer::createDeckRequest(*section), [open](GameServerRequest&) { open(); },
        [open](GameServerRequest& failed) { failed.handleErrors([open](bool) { open(); }); });
}

void InvasionSectionMenuLayer::prepareQuests(AbsMenuLayer& menu, const Section&)
{
    auto* quests = dynamic_cast<InvasionQuestMenuLayer*>(&menu);
    if (!quests)
        return;
    quests->setIsSelectedMultiplay(isForRoom);
    // InvasionQuestMenuLayer calls this from its dismiss after a quest has been opened, so the
    // player returns to the playable tab with a fresh list.
    quests->setOnQuestOpened(whileAlive(this, [this] { switchTab(Tab::PLAYABLE); }));
}

void InvasionSectionMenuLayer::show()
{
    SectionBannerMenuLayer::show();
    // The setting is asked first, so the quests aren't counted any more once the story has been
    // read.
    if (!UserSettings::isReadInvasionTutorialNovel(FIRST_STORY) && measureProgress().completed == 0
        && NovelLayer::exists(FIRST_STORY))
        tellOfInvasions();
}

void InvasionSectionMenuLayer::tellOfInvasions()
{
    // The story is marked as read only when this callback runs, so one that is broken off before
    // that can be told again.
    const auto onFinished = [] { UserSettings::setReadInvasionTutorialNovel(FIRST_STORY); };
    playStory(*this, ZOrder::LOADING, FIRST_STORY, { .onFinished = onFinished });
}

}
