/*
 * Shows the rewards of the running point campaign and the sections where points can be earned, as
 * two tabs over one list. open loads the files and creates the dialog, setupContent fills the
 * layout, and setUpList builds the rows of both tabs once, so that switchTab only has to hand one
 * set or the other to the list. A tap is read through openTab, since the same index means a reward
 * on one tab and a section on the other. A weak reference to the shown dialog keeps a second one
 * from opening and lets dismissShown reach it.
 */
#include "game/screens/events/EventPointRewardListDialog.h"

#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/invasions/showInvasionMarks.h"
#include "game/screens/events/points/recommendSections.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/rows/MenuItemSpecialQuestImageNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/RewardLineNode.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    TOTAL = 1,
    LIST = 4,
    NEWS_BUTTON = 7,
    PICTURE_HOLDER = 8,
    REWARD_TAB = 15,
    TO_REWARDS = 16,
    SECTION_TAB = 17,
    TO_SECTIONS = 18,
    SECTION_NOTE = 19,
};
constexpr std::initializer_list<int> UNUSED = { 9, 11, 12, 14 };
enum ListTag { SCROLL_VIEW = 1, SCROLL_BAR = 2 };

constexpr int POINT_CAPTION = 3; // of a row
constexpr RewardLineNode::Look REWARD_ROW{
    .layout = Resources::Layout::Modal75Parts, .countKey = "loginbonus_label", .keepsPictureSize = true
};
constexpr MenuListLayer::Margins REWARD_MARGINS{ .top = 5, .bottom = 5, .between = 0 };

// Weak, so that it doesn't keep a closed dialog alive. Once the dialog is gone, lock gives null
// and open can create another.
WeakRef<EventPointRewardListDialog> shownDialog;

std::shared_ptr<EventPointMaster> getCampaign()
{
    const auto& data = EventPointManager::getInstance()->getEventPointData();
    return data ? data->getCurrentEventPointMaster() : nullptr;
}

int getTotal()
{
    const auto& data = EventPointManager::getInstance()->getEventPointData();
    return data ? data->getCurrentTotalPoint() : 0;
}

// As far as the player has got: quests that are still locked don't count.
bool isCleared(const SectionMaster& section)
{
    auto unlocked = section.getQuestMasterIds();
    std::erase_if(unlocked, [](const std::string& id) { return !QuestBook::get(id); });
    // A section with nothing unlocked isn't cleared. The test for an empty list settles that
    // before hasClearedAllQuests is asked.
    return !unlocked.empty() && QuestBook::hasClearedAllQuests(unlocked);
}

void showSpecialMarks(MenuItemQuestImageNode& banner, const SectionMaster& section)
{
    const auto read = UserSettings::getReadSpecialQuestMap();
    const auto mark = read.find(section.getID());
    // Only an entry that says false makes a section new; one that is missing from the map doesn't.
    // The clear mark gives way to the new mark, so the two don't show together.
    const bool isNew = mark != read.end() && !mark->second;
    banner.getNewSprite()->setVisible(isNew);
    banner.getClearSprite()->setVisible(!isNew && isCleared(section));
}

Ref<MenuItemQuestImageNode> createBanner(const AssetToken& token, const std::shared_ptr<SectionMaster>& section)
{
    Ref<MenuItemQuestImageNode> banner;
    if (InvasionSectionMaster::isInvasion(*section))
        banner = MenuItemInvasionQuestImageNode::create(token, section);
    else
        banner = MenuItemSpecialQuestImageNode::create(token, section);
    banner->show(QuestCampaign::getValidCampaigns(section->getID()));
    (InvasionSectionMaster::isInvasion(*section) ? showInvasionMarks : showSpecialMarks)(*banner, *section);
    banner->showPointMissionLabel();
    return banner;
}

}

void EventPointRewardListDialog::open(Callback onClosed)
{
    // With a dialog already up, the callback runs at once and nothing is loaded.
    if (shownDialog.lock())
        return callIfSet(onClosed);
    const Asker asker(onClosed);
    openScreen(asker, filesOf<EventPointRewardListDialog>(), [onClosed](const AssetToken& token) {
        // Both conditions are tested again when the files are there, because another dialog may
        // have opened or the campaign may have ended since the call. The methods that use
        // getCampaign without a test depend on this check.
        const auto dialog = shownDialog.lock() || !getCampaign() ? nullptr : create(token);
        if (dialog) {
            shownDialog = dialog;
            dialog->setDismissedCallback(onClosed);
        }
        return dialog;
    });
}

void EventPointRewardListDialog::dismissShown()
{
    const auto dialog = shownDialog.lock();
    if (!dialog)
        return;
    // The callback is taken away before the dialog is dismissed, so what was passed to open isn't
    // called when the dialog is closed from here.
    dialog->setDismissedCallback({});
    dialog->dismiss();
}

void EventPointRewardListDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    WebViewLayer::getRequiredContentAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    MenuItemSpecialQuestImageNode::getRequiredAssets(files);
    MenuItemInvasionQuestImageNode::getRequiredAssets(files);
    RewardLineNode::getRequiredAssets(files, REWARD_ROW);
    addAssets(files, Resources::Layout::Modal75);
}

void EventPointRewardListDialog::getRequiredContentAssets(AssetNames& files)
{
    // These come from the same sources as the picture and the rows, so a new source for either has
    // to be added here too.
    if (const auto campaign = getCampaign())
        files.insert(campaign->getModalImagePath());
    for (const auto& reward : EventPointManager::getInstance()->getEventPointRewardDataList())
        files.insert(reward.imagePath);
    for (const Section& section : recommendSectionsForPoints())
        files.insert(section->getImagePath());
}

bool EventPointRewardListDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    setAndroidBackButtonEnabled(false);
    return true;
}

Ref<Node> EventPointRewardListDialog::setupContent(LayoutLoader*)
{
    // Held in a local variable as well, as it is the node to return.
    const auto loaded = loadLayout(token, Resources::Layout::Modal75);
    layout = loaded;
    layout->hideChildren(UNUSED);
    layout->write(TOTAL, tableText("common_total_point", getTotal()));
    layout->onTap(NEWS_BUTTON, [this] { openNews(); });
    layout->onTap(TO_REWARDS, [this] { switchTab(Tab::REWARDS); });
    layout->onTap(TO_SECTIONS, [this] { switchTab(Tab::SECTIONS); });
    // A picture that can't be created leaves its holder empty, and the rest of the dialog is set
    // up all the same.
    if (const auto picture = Sprite::create(assetPath(token, getCampaign()->getModalImagePath()))) {
        picture->setAnchorPoint({});
        layout->child(PICTURE_HOLDER)->addChild(picture);
    }
    setUpList();
    return loaded;
}

void EventPointRewardListDialog::setUpList()
{
    list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW));
    list->setOnSelectedCallback([this](int index, Node*, Point) { onSelected(index); });
    // Both sets of rows have to exist before the first switchTab, which hands one to the list and
    // scrolls by it.
    listRewards();
    listSections();
    switchTab(Tab::REWARDS);
}

void EventPointRewardListDialog::listRewards()
{
    for (const auto& reward : EventPointManager::getInstance()->getEventPointRewardDataList()) {
        const auto row = RewardLineNode::create(token, REWARD_ROW, reward);
        // The row counts as reached when the total is at least its points: with a total of 300,
        // the row for 300 is reached and the one for 301 isn't.
        row->setCondition(std::to_string(reward.point), getTotal() >= reward.point);
        row->getLayout()->write(POINT_CAPTION, translated("ポイント"));
        rewards.push_back(row);
    }
}

void EventPointRewardListDialog::listSections()
{
    sections = recommendSectionsForPoints();
    // Banners are added in the order of sections, so an index tapped in the list finds its section
    // in onSelected.
    for (const Section& section : sections)
        banners.push_back(createBanner(token, section));
}

void EventPointRewardListDialog::switchTab(Tab tab)
{
    MenuSound::play(MenuSound::DECIDE01);
    openTab = tab;
    const bool showsRewards = tab == Tab::REWARDS;
    // Each tab shows the button that leads to the other one.
    layout->setChildrenVisible({ REWARD_TAB, TO_SECTIONS }, showsRewards);
    layout->setChildrenVisible({ SECTION_TAB, TO_REWARDS }, !showsRewards);
    layout->child(SECTION_NOTE)->setVisible(!showsRewards && !EventPointManager::getInstance()->getIsAccomplished());

    list->setMargins(showsRewards ? REWARD_MARGINS : MenuListLayer::Margins());
    // The list has to be filled before its height is read below, and its position is put back to
    // zero because centerBanners may have moved it.
    list->setupList(showsRewards ? rewards : banners, true);
    list->setPosition({});
    const float height = list->getScrollContentSize().height;
    auto* bar = childOf<VerticalScrollBar>(layout->child(LIST), SCROLL_BAR);
    // The bar appears only when the rows are taller than the view. Its visibility also tells the
    // next step whether the banners fit and can be centered.
    bar->setVisible(height > bar->getScrollView()->getContentSize().height);
    if (showsRewards)
        scrollToReached();
    else if (!bar->isVisible() && !banners.empty())
        centerBanners();
}

void EventPointRewardListDialog::centerBanners()
{
    const float top = banners.front()->getBoundingBox().maxY();
    const float bottom = banners.back()->getBoundingBox().minY();
    // Moves the middle of the banners to the middle of the content. With a height of 600, a top of
    // 590 and a bottom of 390, their middle is 490, and the shift of (600 - 590 - 390) / 2 = -190
    // brings it to 300.
    list->setPositionY((list->getScrollContentSize().height - top - bottom) / 2);
}

// The last reward that the player has stands at the lower edge, with those to come above it. Of several that this very
// total has earned, it is the lowest.
void EventPointRewardListDialog::scrollToReached()
{
    const auto all = EventPointManager::getInstance()->getEventPointRewardDataList();
    // The search with greater needs the rewards sorted from most points to fewest. For 500, 300,
    // 300, 100 and a total of 300, the range covers indexes 1 and 2, and 2 is taken. For a total
    // of 350 it is empty and begins at 1, the highest reward already passed.
    const auto justEarned = std::ranges::equal_range(all, getTotal(), std::greater(), &EventPointRewardData::point);
    const auto last = justEarned.empty() ? justEarned.begin() : justEarned.end() - 1;
    list->scrollToIndex(static_cast<int>(last - all.begin()), false);
}

void EventPointRewardListDialog::onSelected(int index)
{
    MenuSound::play(MenuSound::DECIDE01);
    if (openTab == Tab::REWARDS) {
        const auto& reward = static_cast<RewardLineNode&>(*rewards[index]);
        // The detail is remembered so that dismiss can close it with this dialog.
        if (reward.hasDescription())
            detail = reward.showDetail();
        return;
    }

    // Taken by value before dismiss, because the section is still needed after the dialog has been
    // told to close.
    const Section section = sections[index];
    const std::string scenarioId = InvasionSectionMaster::isInvasion(*section) ? ScenarioMaster::INVASION_SCENARIO_ID
                                                                               : ScenarioMaster::SPECIAL_SCENARIO_ID;
    const auto chapter = ChapterMaster::getChapterBy(ScenarioMaster::get(scenarioId));
    dismiss();
    // Outside the home scene, a tap on a section only closes the dialog.
    if (auto* home = runningSceneAs<HomeScene>()) {
        home->setIsShowQuestSection(true);
        home->showLimitedQuestMenuWithoutAnimation(scenarioId, chapter ? chapter->getID() : "", section->getID());
    }
}

void EventPointRewardListDialog::openNews()
{
    MenuSound::play(MenuSound::DECIDE01);
    news = WebViewLayer::showNews(token, getCampaign()->getNewsID());
}

// What it has opened goes with it.
void EventPointRewardListDialog::dismiss()
{
    // Both references are weak: a detail or page that is already gone gives null and is skipped.
    if (const auto dialog = detail.lock())
        dialog->dismiss();
    if (const auto page = news.lock())
        static_cast<WebViewLayer&>(*page).dismiss();
    AbsDialog::dismiss();
}

}
