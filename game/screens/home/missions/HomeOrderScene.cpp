/*
 * Runs the mission screen, with one HomeOrderLayer per category of which only that of
 * currentCategory is open. The tabs, the gain-all button, the backdrop, the character and her
 * voice all follow that layer's group and its selected row. Touches on a tab change the category
 * or turn the page, and taps on a row come back from the layer to selectOrder. A change must
 * update the state first and the display after it, because the display methods read
 * currentCategory and the selection afresh.
 */
#include "game/screens/home/missions/HomeOrderScene.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/HomeOrderVoiceEngine.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/home/missions/HomeOrderChara.h"
#include "game/screens/home/missions/HomeOrderLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/orders/HomeOrderGroup.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum HomeOrderGroupCategory;

namespace {

enum Tag { GAIN_ALL = 1, SPEECH = 2, LISTS = 5, CHARA = 6, GAIN_ALL_LABEL = 7 };

// Both are layout tags, of the number and of the picture behind it, and not amounts.
struct Badge {
    int count;
    int backing;
};

// A tab has a badge for its open look and another for its closed look, and updateRewardBadge shows
// at most one of them.
struct CategoryTab : TabTags {
    HomeOrderGroupCategory category;
    Badge openBadge;
    Badge closedBadge;
};

// The first that lists anything is open at the start.
constexpr CategoryTab TABS[] = {
    { { 9, { 9 }, { 8 } }, DAILY, { 23, 25 }, { 32, 34 } },
    { { 14, { 14 }, { 10 } }, NORMAL, { 20, 22 }, { 29, 31 } },
    { { 16, { 16 }, { 15 } }, LIMITED, { 17, 19 }, { 26, 28 } },
};

constexpr auto DEFAULT_BACKGROUND = Resources::Background::Bg0061;
constexpr auto TITLE = Resources::Image::HeaderLabel0220;

// The sheet behind a group; "" for the default.
std::string getBackgroundOf(const std::shared_ptr<HomeOrderGroupMaster>& group)
{
    // A group that isn't found and a group without a picture both give "".
    bool hasOne = group && !group->getBgImagePath().empty();
    return hasOne ? AssetFileUtils::resolveCompressedTexturePath(group->getBgImagePath()) : "";
}

}

void HomeOrderScene::open()
{
    Scene* asker = runningScene();
    // The screen opens from the answer, so its lists are built after the refresh. The scene that
    // asked may be gone by then, hence the whileAlive around the callback.
    const auto onAnswer = [asker](GameServerRequest&) { openScreen(asker, getAllAssets(), create); };
    LoadingLayer::send(std::make_shared<GameServerRequest>("home_order/refresh"), whileAlive(asker, onAnswer));
}

Ref<HomeOrderScene> HomeOrderScene::create(const AssetToken& token)
{
    return engine::create<HomeOrderScene>(token);
}

void HomeOrderScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    HomeOrderLayer::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    files.insert(Resources::getPath(DEFAULT_BACKGROUND));
    files.insert(Resources::getPath(TITLE));
    files.insert(Resources::getPath(Resources::Layout::OrderHomeVer2));
    files.insert(Resources::getPath(Resources::Sound::Success01));
}

void HomeOrderScene::getRequiredContentAssets(AssetNames& files)
{
    NovelLayer::getRequiredContentAssets(files, TutorialNovelId);
    HomeOrderLayer::getRequiredContentAssets(files);
    HomeMusic::getChosenMusicAssets(files);
    // This covers also the groups that getPages holds back because the one before isn't finished;
    // they may become pages later.
    for (const auto& group : HomeOrderGroup::getMastersUnderWay()) {
        files.insert(getBackgroundOf(group));
        for (const Order& order : HomeOrderScrollLayer::generateItemList(group->getId()))
            files.insert(order->getCharaImagePath());
    }
}

AssetNames HomeOrderScene::getAllAssets()
{
    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files);
    return files;
}

HomeOrderScene::HomeOrderScene()
    : currentCategory(DAILY)
{
}

// Defined here, where HomeOrderChara is a complete type, as the unique_ptr needs to delete it.
HomeOrderScene::~HomeOrderScene() = default;

bool HomeOrderScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    openedAt = Time::now();

    auto header = HeaderNode::create(token);
    header->setTitleImage(TITLE);
    addChild(header, HEADER_Z);

    background = add(UIBackgroundNode::create(token, HeaderType::Normal), BACKGROUND_Z);

    layout = addScreenLayout(*this, token, Resources::Layout::OrderHomeVer2, LAYOUT_Z);
    layout->write(GAIN_ALL_LABEL, tableText("order_order_home.7"));
    layout->onTap(GAIN_ALL, [this] { onGainAllRewardsPressed(); });
    chara = std::make_unique<HomeOrderChara>(layout->child<Sprite>(CHARA), layout->child<Label>(SPEECH));

    // The order matters from here on: the layers must exist before the tabs are set, and the tabs
    // before the badges, which ask whether their tab is shown. The character and the backdrop then
    // read the selection and group of the open layer.
    setUpLayers();
    setVisibleCategoryTab();
    showWhatCanBeGained();
    setBackgroundImage();
    showChara();
    listenForTouches();
    startTutorialNovel();
    followRefetches(*this, [this] {
        // A refetch during a gain is left alone, so the lists don't change under it.
        if (!isGainProcess)
            readAgain();
    });
    // The greeting waits until init is over. If the tutorial has started by then, say() keeps
    // silent.
    scheduleOnce("greeting", 0, [this] { say(); });
    return true;
}

void HomeOrderScene::onEnter()
{
    SceneBase::onEnter();
    HomeMusic::play(token, true);
}

HomeOrderScene::Ids HomeOrderScene::getPages(Category category)
{
    Ids pages;
    for (const auto& group : HomeOrderGroup::getMastersUnderWay()) {
        auto previous = HomeOrderGroup::get(group->getPreviousHomeOrderGroupMasterId());
        // Groups can form a chain: while the previous one isn't finished, its successor is no page
        // yet. A group whose previous one isn't found is open from the start.
        if (group->getCategory() == category && (!previous || previous->getState() == HomeOrderGroup::FINISHED))
            pages.push_back(group->getId());
    }
    return pages;
}

std::string HomeOrderScene::getFirstHomeOrderGroupMasterId(Category category)
{
    const Ids pages = getPages(category);
    // A page with something to receive goes first: if the first page has nothing waiting and the
    // second has two rewards, the second opens. Otherwise it is the first page, or "" for a
    // category without any.
    const auto toCollect = std::ranges::find_if(pages, [](const std::string& id) {
        return HomeOrderScrollLayer::countAchieved(HomeOrderScrollLayer::generateItemList(id)) > 0;
    });
    if (toCollect != pages.end())
        return *toCollect;
    return pages.empty() ? "" : pages.front();
}

void HomeOrderScene::setUpLayers()
{
    for (const CategoryTab& tab : TABS) {
        auto layer = HomeOrderLayer::create(token, getFirstHomeOrderGroupMasterId(tab.category));
        layer->onRowTapped = [this](Order order) { selectOrder(order); };
        layer->onGainClicked = [this](Order order) { onGainClicked(order); };
        layout->child(LISTS)->addChild(layer);
        layers[static_cast<size_t>(tab.category)] = layer;
        // On the first pass getCurrentLayer() needs the layer of DAILY, so that tab must stay
        // first in TABS. If DAILY is empty and NORMAL has rows, NORMAL opens, and LIMITED no
        // longer changes that.
        if (getCurrentLayer()->getItemList().empty() && !layer->getItemList().empty())
            currentCategory = tab.category;
    }
}

void HomeOrderScene::listenForTouches()
{
    addListener({
        .onBegan =
            [this](const Touch& touch) {
                // Tabs react as soon as the finger goes down, while the character waits for it to
                // lift.
                if (!isTutorialPlaying)
                    switchToTabAt(touch.location);
                // During the tutorial the touch is refused here.
                return !isTutorialPlaying;
            },
        .onEnded = [this](const Touch& touch) { greetIfCharaAt(touch.startLocation); },
    });
}

void HomeOrderScene::startTutorialNovel()
{
    if (UserSettings::isReadHomeOrderTutorialNovel(TutorialNovelId) || !NovelLayer::exists(TutorialNovelId))
        return;
    // Set before the story starts, so that touches and the greeting are held back at once. The
    // tutorial is marked as read only when it finishes, so one that was broken off plays again
    // next time.
    isTutorialPlaying = true;
    const auto onFinished = [this] {
        isTutorialPlaying = false;
        UserSettings::setReadHomeOrderTutorialNovel(TutorialNovelId);
    };
    playStory(*this, NOVEL_Z, TutorialNovelId, { .onFinished = onFinished });
}

// A category without missions has no tab.
void HomeOrderScene::setVisibleCategoryTab()
{
    for (const CategoryTab& tab : TABS) {
        const bool isCurrent = tab.category == currentCategory;
        // Every layer is told, so that the one left behind is hidden and stops taking touches.
        getLayer(tab.category)->setIsVisible(isCurrent);
        if (getLayer(tab.category)->getItemList().empty())
            tab.hide(*layout);
        else
            tab.show(*layout, isCurrent);
    }
}

// Also what waits on the pages that aren't listed now.
void HomeOrderScene::updateRewardBadge()
{
    for (const CategoryTab& tab : TABS) {
        int waiting = 0;
        // Pages with 2 and 1 achieved rows give a badge of 3.
        for (const std::string& id : getPages(tab.category))
            waiting += HomeOrderScrollLayer::countAchieved(HomeOrderScrollLayer::generateItemList(id));
        // A hidden tab gets no badge, so setVisibleCategoryTab must have run before this.
        const bool hasBadge = waiting >= 1 && tab.isShown(*layout);
        const bool isCurrent = tab.category == currentCategory;
        for (const auto& [badge, isInUse] : { std::pair(tab.openBadge, isCurrent), { tab.closedBadge, !isCurrent } }) {
            layout->write(badge.count, std::to_string(waiting));
            layout->setChildrenVisible({ badge.count, badge.backing }, hasBadge && isInUse);
        }
    }
}

void HomeOrderScene::updateVisibleGainAllReward()
{
    // The button looks at the listed page alone, unlike the badges, which add up all pages of a
    // category.
    layout->setChildrenVisible({ GAIN_ALL, GAIN_ALL_LABEL }, getCurrentLayer()->countAchieved() >= 1);
}

void HomeOrderScene::showWhatCanBeGained()
{
    updateVisibleGainAllReward();
    updateRewardBadge();
}

void HomeOrderScene::switchToTabAt(Point place)
{
    // The result is an index into TABS, or empty if no tab was touched. A touch on the open tab
    // turns its page.
    if (const auto touched = findTabAt(*layout, TABS, place)) {
        const Category category = TABS[*touched].category;
        if (category == currentCategory)
            turnPage();
        else
            switchCategory(category);
    }
}

// Each event has a page, and several may be on at once.
void HomeOrderScene::turnPage()
{
    const Ids pages = getPages(currentCategory);
    const auto shown = std::ranges::find(pages, getCurrentLayer()->getHomeOrderGroupMasterId());
    // A single page has nothing to turn to. The listed group may also have left the pages, and
    // then there is no place to go on from; the lines below rely on `shown` being a real element.
    if (pages.size() < 2 || shown == pages.end())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Goes round: with pages a, b and c, a leads to b, and c back to a.
    listGroup(shown + 1 == pages.end() ? pages.front() : shown[1]);
}

void HomeOrderScene::switchCategory(Category category)
{
    if (category == currentCategory)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Must come first, since the calls below find their layer through it.
    currentCategory = category;
    setVisibleCategoryTab();
    showWhatCanBeGained();
    presentSelection(true);
    turnFinishedPage();
}

HomeOrderScene::Order HomeOrderScene::getSelectedOrder() const
{
    return getCurrentLayer()->getScrollLayer()->getSelected();
}

void HomeOrderScene::selectOrder(const Order& order)
{
    // While she slides, taps on rows are ignored, so a selection can't change halfway through the
    // slide.
    if (chara->isChanging())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // say() and presentSelection() both read the selection, so it must be set before them.
    getCurrentLayer()->getScrollLayer()->select(order);
    say();
    presentSelection(false);
}

// The character steps out for another, and for another category, whose backdrop she brings along.
void HomeOrderScene::presentSelection(bool isOtherCategory)
{
    Order order = getSelectedOrder();
    // With the same picture in the same category only the speech changes, and no slide is needed.
    // Without a selection the comparison is with "", which stands for the layout's picture.
    if (!isOtherCategory && chara->shows(order ? order->getCharaImagePath() : ""))
        return showChara();

    auto whileAway = [this, isOtherCategory] {
        if (isOtherCategory)
            setBackgroundImage();
        // Runs while she is out of sight, and reads the selection as it is then.
        showChara();
    };
    chara->change(whileAway, [this, isOtherCategory] {
        // After a tap on a row, selectOrder has already let her speak, so only a change of
        // category speaks here.
        if (isOtherCategory)
            say();
    });
}

void HomeOrderScene::showChara()
{
    Order order = getSelectedOrder();
    chara->setCharaImage(token, order ? order->getCharaImagePath() : "");
    chara->setCharaMessage(order ? order->getCharaMessage() : "");
}

void HomeOrderScene::setBackgroundImage()
{
    std::string sheet = getBackgroundOf(HomeOrderGroupMaster::get(getCurrentLayer()->getHomeOrderGroupMasterId()));
    background->setHomeBackground(sheet.empty() ? Resources::getPath(DEFAULT_BACKGROUND) : sheet, token);
}

void HomeOrderScene::say() const
{
    Order order = getSelectedOrder();
    // A complete order belongs to a group and has no voice of its own, so it stops here before its
    // mission master is asked for.
    if (isTutorialPlaying || !order || order->getIsCompleteOrder())
        return;
    if (std::string voice = order->getHomeOrderMaster()->getVoicePath(); !voice.empty())
        HomeOrderVoiceEngine::getInstance()->say(token, voice);
}

void HomeOrderScene::greetIfCharaAt(Point place) const
{
    // The list window and the header lie over her, so a touch there isn't meant for her. The y
    // axis points up: on a screen 1000 high, a header of 100 would cover y from 900.
    bool isCovered = getCurrentLayer()->getWorldBoundingBox().contains(place)
        || place.y >= getContentSize().height - HeaderNode::HEIGHT;
    if (chara->covers(place) && !isCovered && !chara->isChanging() && !isGainProcess)
        say();
}

}
