/*
 * Builds a menu frame from a layout, fills its list with rows and moves it in and out of the
 * running scene. Entering the stage runs refreshItemNode, which collects the rows in `items`,
 * hands them to menuList and fills them in. Taps and long presses come back from the list through
 * callbacks, pass the `selectable` check and are sent on by row type. The one-second timer and
 * refetched data rebuild the rows through stayInPlace, which corrects the scroll position. dismiss
 * wraps the slide out in its callbacks and pauses the scene's listeners until the menu's parent
 * changes.
 */
#include "game/ui/menu/AbsMenuLayer.h"

#include "engine/actions/Actions.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layers/lastAction.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/slideSidePanel.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag {
    SUB_TITLE = 1,
    SUB_TITLE_BASE = 5,
    TITLE_FRAME = 6,
    SCROLL_CONTAINER = 9,
    HEADER_BG = 12,
    DEATH_PARTY_HEADER_BG = 13,
    TICKET_USER_EXP = 14,
    TICKET_SPRITE = 18,
    TICKET_UNIT_EXP = 19,
    NO_ITEM = 28,
    HEADER_LINE = 42,
    RAID_STORY_TITLE = 50,
    RAID_STORY_CHAPTER_TITLE = 52,
};
// Looked up inside SCROLL_CONTAINER and not in the frame, so it does not clash with SUB_TITLE,
// which is 1 as well.
constexpr int SCROLL_VIEW = 1;
constexpr std::initializer_list<int> RAID_STORY_HEADER = { 58, 59, 60 };
// Nodes of the shared layout that setUpFrame hides and nothing here shows again.
constexpr std::initializer_list<int> UNUSED = { 7, 10, 16, 21, 22, 24, 43, 45, 47 };

constexpr float EASE_RATE = 3;
constexpr float SUPPORTER_TUTORIAL_DELAY = 0.16f;
// Out of 255, so the scene behind stays about a quarter visible.
constexpr int BLACK_OPACITY = 192;
// How far to the right of the list a touch still counts as one on the list.
constexpr float SCROLL_BAR_REACH = 45;

// Fast at first and slow at the end, so that what arrives settles into place. goOut is the
// reverse.
Ref<Action> comeIn(Ref<Action> action)
{
    return easeOut(std::move(action), EASE_RATE);
}

Ref<Action> goOut(Ref<Action> action)
{
    return easeIn(std::move(action), EASE_RATE);
}

}

void AbsMenuLayer::getRequiredAssets(AssetNames& files)
{
    MenuItemSimpleNode::getRequiredAssets(files);
    MenuItemImageNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::ListRightMenu));
}

bool AbsMenuLayer::init(const AssetToken& grant)
{
    token = grant;

    blackLayer = ColorLayer::create(withAlpha(Color::BLACK, 255));
    blackLayer->setScale(visibleSize().width / ScreenResolution::WIDE_SCREEN_WIDTH);
    blackLayer->setVisible(false);
    addChild(blackLayer);

    // The order matters: setUpList looks for the scroll view inside menuFrame, and
    // listenBesideList measures that scroll view.
    setUpFrame();
    setUpList();
    listenBesideList();
    followRefetches(*this, [this] { stayInPlace([this] { onTimeOver(); }); });
    return true;
}

void AbsMenuLayer::setUpFrame()
{
    menuFrame = add(loadLayout(token, Resources::Layout::ListRightMenu));
    menuFrame->setPosition(
        { ScreenResolution::getOffsetXForSuperWideScreen() + ScreenResolution::getSuperWideScreenMarginRight(), 0 });

    menuFrame->hideChildren({ SUB_TITLE, SUB_TITLE_BASE, DEATH_PARTY_HEADER_BG, TICKET_USER_EXP, TICKET_SPRITE,
        TICKET_UNIT_EXP, RAID_STORY_TITLE, RAID_STORY_CHAPTER_TITLE });
    menuFrame->hideChildren(RAID_STORY_HEADER);
    menuFrame->hideChildren(UNUSED);
    for (int tag : { SUB_TITLE, NO_ITEM })
        menuFrame->child(tag)->setColor(Color::WHITE);
    setNoItemLabel("");
}

void AbsMenuLayer::setUpList()
{
    // The scroll view belongs to the node tree under menuFrame, so a plain pointer is kept to it.
    scroll = childOf<FastScrollView>(menuFrame->child(SCROLL_CONTAINER), SCROLL_VIEW);

    menuList = MenuListLayer::create(token);
    // `selectable` is read at the moment of the tap, so switching it off also works for rows that
    // are already listed.
    menuList->setOnSelectedCallback(whileAlive(this, [this](int index, Node* item, const Point&) {
        if (selectable)
            onSelectedItem(index, dynamic_cast<MenuItemNode*>(item));
    }));
    menuList->setOnLongPressedCallback([this](int index, Node* item) {
        return selectable && onLongPressedItem(index, dynamic_cast<MenuItemNode*>(item));
    });
    menuList->setupScroll(scroll);
    schedule("followTime", 1, [this] { followTime(); });
}

void AbsMenuLayer::followTime()
{
    // noticeChange is asked first, but its answer does not cut the loop short: the rows still get
    // their time updated.
    bool isOutdated = noticeChange();
    for (int index = 0; index < std::ssize(items); ++index) {
        // With `|=` the call on the right runs even when isOutdated is already true. A
        // short-circuiting `||` would leave the later rows with an old time.
        if (MenuItemNode* item = getItemByIndex(index))
            isOutdated |= item->updateTimeLeft();
    }
    // The rebuild waits for the end of the loop because it replaces `items`, which the loop walks
    // through.
    if (isOutdated)
        stayInPlace([this] { onTimeOver(); });
}

// Measures the list, lets `refresh` rebuild it, then scrolls by as much as the rows in view have
// moved. Position and height have to be read before the refresh, which resets both.
void AbsMenuLayer::stayInPlace(const Callback& refresh)
{
    const float place = scroll->getScrollLayer()->getPositionY();
    const float height = scroll->getScrollSize().height;
    // These references keep the old rows, and with them their old positions, until findWayOf has
    // compared them.
    const Nodes shown = getRowsInScrolledWindow();
    refresh();
    const float newHeight = scroll->getScrollSize().height;
    // Without a row to go by, the distance from the top is kept. If the list grows from 1000 to
    // 1100 at place -300, the way is -100 and the new place -400: in a view of 400, both lie 300
    // below the top.
    const float way = findWayOf(shown).value_or(height - newHeight);
    // The place runs from this value, the top of the list, up to 0, its bottom. A view of 400 and
    // a list of 1000 give -600. The cap at 0 keeps the lower bound from passing the upper one,
    // which std::clamp does not allow.
    const float lowest = std::min(scroll->getContentSize().height - newHeight, 0.f);
    scroll->scrollToPoint({ 0, std::clamp(place + way, lowest, 0.f) }, false);
}

// None while the first one shows: the player then sees what comes before it.
AbsMenuLayer::Nodes AbsMenuLayer::getRowsInScrolledWindow() const
{
    const Rect window = getGlobalBoundingRect(scroll);
    // A row counts as shown when its centre is in the window, so one that is mostly cut off does
    // not steer the scrolling.
    const auto isShown = [&](const Ref<Node>& row) { return window.contains(getGlobalBoundingRect(row).center()); };
    Nodes shown;
    if (!items.empty() && !isShown(items.front()))
        std::ranges::copy_if(items, std::back_inserter(shown), isShown);
    return shown;
}

// How far down earlier rows have gone in the list. The one that has moved least counts, since the others may have been
// sorted anew.
std::optional<float> AbsMenuLayer::findWayOf(const Nodes& earlier) const
{
    std::optional<float> least;
    for (const auto& row : earlier) {
        const auto* item = dynamic_cast<MenuItemNode*>(row.get());
        const auto isSame = [item](const Ref<Node>& each) {
            const auto* other = dynamic_cast<MenuItemNode*>(each.get());
            return other && other->getSubject() == item->getSubject();
        };
        // Rows without a subject are passed over, since an empty subject would match any other row
        // that lacks one.
        const auto now = item && !item->getSubject().empty() ? std::ranges::find_if(items, isSame) : items.end();
        if (now == items.end())
            continue;
        // Positions grow upwards. A row that was at 500 and is now at 600 gives -100, and adding
        // that to the scroll position leaves the row at the same height on the screen.
        const float way = row->getPositionY() - (*now)->getPositionY();
        // Compared by size without the sign: of 120 and -40, -40 is kept.
        if (!least || std::abs(way) < std::abs(*least))
            least = way;
    }
    return least;
}

void AbsMenuLayer::listenBesideList()
{
    // The rectangle is taken once, while the frame is at its resting place. Touches during a slide
    // are therefore measured against where the list belongs, not where it is just then.
    auto onBegan = [this, list = getGlobalBoundingRect(scroll)](const Touch& touch) {
        if (!isVisible())
            return false;
        // With a right edge at 600, touches up to 645 still belong to the list, and only those
        // beyond close the menu.
        bool isBeside = touch.location.x < list.minX() || touch.location.x > list.maxX() + SCROLL_BAR_REACH;
        if (isBeside && dissmissEnabled && !getTouchableRect().contains(touch.location))
            dismiss();
        return true;
    };
    addListener({ .swallows = true, .onBegan = onBegan });
}

void AbsMenuLayer::show()
{
    // Without a running scene nothing is shown, and the callback for the finished show is not
    // called either.
    if (!joinRunningScene())
        return;

    // The list takes no touches or scrolling while it slides; `finish` gives them back.
    setListEnabled(false);
    bool teachesSupporters = isTeaching(TutorialType::SUPPORTER);
    auto finish = [this] {
        // Enabled before the callback, so that a callback which switches the list off again has
        // the last word.
        setListEnabled(true);
        callIfSet(onDidFinishedShowCallback);
    };
    // The frame starts one slide distance to the right and moves back by the same distance, so it
    // ends exactly where setUpFrame has put it.
    menuFrame->setPositionX(menuFrame->getPositionX() + getSlideDistance());
    menuFrame->runAction(sequence({ comeIn(moveBy(FADE_IN_DURATION, { -getSlideDistance(), 0 })),
        after(teachesSupporters ? SUPPORTER_TUTORIAL_DELAY : 0, whileAlive(this, finish)) }));
    if (leftMenuNode)
        slideLeftMenuIn();
}

void AbsMenuLayer::showWithBlack()
{
    fadeInBlack();
    show();
}

// Nothing slides here, so the list is not disabled in between, and leftMenuNode stays where its
// owner has placed it.
void AbsMenuLayer::showWithoutAnimation(bool withBlack)
{
    if (withBlack) {
        blackLayer->setOpacity(BLACK_OPACITY);
        blackLayer->setVisible(true);
    }
    if (joinRunningScene())
        callIfSet(onDidFinishedShowCallback);
}

void AbsMenuLayer::fadeInBlack()
{
    // The layer is created fully opaque, so without this the fade would start from solid black.
    blackLayer->setOpacity(0);
    blackLayer->setVisible(true);
    blackLayer->runAction(comeIn(fadeTo(FADE_IN_DURATION, BLACK_OPACITY)));
}

void AbsMenuLayer::openOver(AbsMenuLayer& next, bool isAnimated, Callback onWillDismiss)
{
    // This takes the place of a callback that `next` already had, so a caller hands its own over
    // as `onWillDismiss`. The guard covers the case that this menu is gone before the other one
    // closes.
    next.setOnWillDismissCallback(whileAlive(this, [=, this] {
        callIfSet(onWillDismiss);
        moveRight();
    }));
    if (isAnimated) {
        moveLeft();
        next.show();
    } else {
        // The jump covers the same distance as moveLeft, so the moveRight that follows later fits
        // both cases.
        setPositionX(getPositionX() - getStepAside());
        next.showWithoutAnimation(false);
    }
}

void AbsMenuLayer::moveLeft()
{
    // The move is relative. Each step to the left needs one moveRight, with the same getStepAside,
    // or the menu ends up off its place.
    runAction(goOut(moveBy(FADE_IN_DURATION, { -getStepAside(), 0 })));
}

void AbsMenuLayer::moveRight()
{
    runAction(goOut(moveBy(FADE_OUT_DURATION, { getStepAside(), 0 })));
}

bool AbsMenuLayer::joinRunningScene()
{
    Scene* scene = runningScene();
    if (!scene)
        return false;
    // Clears a step aside that is left over from an earlier showing.
    setPosition({});
    SceneBase::present(*scene, this, ZOrder::MODAL);
    return true;
}

void AbsMenuLayer::setListEnabled(bool enable)
{
    menuList->setTouchEnabledForWhile(enable);
    scroll->setEnableScroll(enable);
}

float AbsMenuLayer::getSlideDistance() const
{
    return menuList->getContentSize().width + BEYOND_THE_EDGE;
}

// Starts the side node its own width and the extra margin to the left of its resting place, then
// slides it in by that same distance.
void AbsMenuLayer::slideLeftMenuIn()
{
    float way = leftMenuNode->getContentSize().width + BEYOND_THE_EDGE;
    float left = ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft();
    leftMenuNode->setPositionX(left - way);
    slideSidePanel(*leftMenuNode, way, true);
}

void AbsMenuLayer::dismissSilently()
{
    // dismiss is virtual and takes no argument, so the wish travels in a member. It is not set
    // back afterwards.
    isSilent = true;
    dismiss();
}

void AbsMenuLayer::dismiss()
{
    if (!isSilent)
        MenuSound::play(MenuSound::CANCEL);
    // A second call during the slide out ends here, so the closing callbacks do not run twice.
    if (isOnLastAction(*this))
        return;

    pauseScene();
    auto finish = [this] {
        // The callback runs while the menu is still in the scene. The removal comes last, as it
        // may release the menu.
        callIfSet(onDismissedCallback);
        removeFromParent();
    };
    // The order is onWillDismiss, slide, onDismissed, removal. A menu underneath thus starts to
    // move back as this one starts to leave.
    runLastAction(*this,
        sequence({ call(whileAlive(this, [this] { callIfSet(onWillDismissCallback); })),
            on(menuFrame, goOut(moveBy(FADE_OUT_DURATION, { getSlideDistance(), 0 }))),
            call(whileAlive(this, finish)) }));
    if (blackLayer->isVisible())
        blackLayer->runAction(goOut(fadeOut(FADE_OUT_DURATION)));
    if (leftMenuNode)
        slideSidePanel(*leftMenuNode, -leftMenuNode->getContentSize().width - BEYOND_THE_EDGE, false);
    SceneBase::leaveBackKeyStack(this);
}

// Climbs to the topmost node, so the pause also covers this menu and whatever lies beside it.
// Without a parent, the menu itself is that node.
void AbsMenuLayer::pauseScene()
{
    Node* scene = this;
    while (scene->getParent())
        scene = scene->getParent();
    scene->setListenersPausedInSubtree(true);
    // Kept as a weak reference, since the scene may go away before the menu does.
    pausedScene = scene;
}

// The scene gets its touches back however the menu leaves it, even in the middle of the slide.
void AbsMenuLayer::setParent(Node* newParent)
{
    ColorLayer::setParent(newParent);
    // The exchange empties pausedScene, so listeners are resumed once per pause, and not at all
    // when the scene no longer exists.
    if (Ref<Node> scene = std::exchange(pausedScene, {}).lock())
        scene->setListenersPausedInSubtree(false);
}

void AbsMenuLayer::onEnter()
{
    ColorLayer::onEnter();
    refreshItemNode();
}

void AbsMenuLayer::refreshItemNode()
{
    setupItems();
    // If the completion callback answers at once, `items` already holds its rows and those are
    // filled in. If it answers later, the loop fills the rows from initItems, and the ones listed
    // afterwards do not come through here.
    for (int index = 0, count = getItemCount(); index < count; ++index) {
        if (MenuItemNode* item = getItemByIndex(index))
            updateItemNode(index, item);
    }
    selectable = true;
}

void AbsMenuLayer::setupItems()
{
    // initItems appends, so the old rows have to go first. The list holds references of its own
    // and keeps showing them until it gets new ones.
    items.clear();
    initItems();
    // Numbers each refresh. If the second starts while the answer to the first is out, that answer
    // carries 1, finds 2 and is ignored.
    int refresh = ++refreshCount;
    if (!setupItemsCompletionCallback)
        return listItems(items);

    // While the answer is out, nothing is listed; and one that a later refresh has overtaken is dropped.
    menuList->updateList({}, true);
    callIfSet(setupItemsCompletionCallback, items, whileAlive(this, [this, refresh](Nodes nodes) {
        if (refresh == refreshCount)
            listItems(std::move(nodes));
    }));
}

void AbsMenuLayer::listItems(Nodes nodes)
{
    items = std::move(nodes);
    menuList->setupList(items, true);
}

void AbsMenuLayer::initItems()
{
    for (int index = 0, count = getItemCount(); index < count; ++index)
        items.push_back(MenuItemSimpleNode::create(token));
}

// A null item, or a row that is neither kind, falls through both casts and is left alone. A
// subclass with other rows overrides this.
void AbsMenuLayer::updateItemNode(int index, MenuItemNode* item)
{
    if (auto* simple = dynamic_cast<MenuItemSimpleNode*>(item))
        updateSimpleItemNode(index, simple);
    else if (auto* image = dynamic_cast<MenuItemImageNode*>(item))
        updateImageItemNode(index, image);
}

void AbsMenuLayer::onSelectedItem(int index, MenuItemNode* item)
{
    if (auto* simple = dynamic_cast<MenuItemSimpleNode*>(item))
        onSelectedSimpleItem(index, simple);
    else if (auto* image = dynamic_cast<MenuItemImageNode*>(item))
        onSelectedImageItem(index, image);
}

// Gives false for null and for other kinds of rows, so that a slow press on them can still count
// as a tap.
bool AbsMenuLayer::onLongPressedItem(int index, MenuItemNode* item)
{
    if (auto* simple = dynamic_cast<MenuItemSimpleNode*>(item))
        return onLongPressedSimpleItem(index, simple);
    auto* image = dynamic_cast<MenuItemImageNode*>(item);
    return image && onLongPressedImageItem(index, image);
}

void AbsMenuLayer::playSelectSound()
{
    MenuSound::play(MenuSound::DECIDE01);
}

MenuItemNode* AbsMenuLayer::getItemByIndex(int index) const
{
    // std::ssize is signed, so a negative index is compared as such and gives null like one past
    // the end.
    return index >= 0 && index < std::ssize(items) ? dynamic_cast<MenuItemNode*>(items[index].get()) : nullptr;
}

// Works for any listed node, also one that getItemByIndex gives null for. An index out of range
// gives an empty rectangle.
Rect AbsMenuLayer::getBoundingBoxByIndex(int index) const
{
    return index >= 0 && index < std::ssize(items) ? getGlobalBoundingRect(items[index]) : Rect();
}

Rect AbsMenuLayer::getGlobalBoundingRect(const Node* node)
{
    return UIUtil::getGlobalBoundingRect(node);
}

void AbsMenuLayer::setTitleSprite(Ref<Node> sprite)
{
    if (!sprite)
        return;
    // The sprite becomes a child of the title frame, so its position is counted from that frame's
    // corner.
    Node* frame = menuFrame->child(TITLE_FRAME);
    sprite->setAnchorPoint(ANCHOR_CENTER);
    sprite->setPosition(frame->getContentSize().center());
    frame->addChild(sprite);
}

void AbsMenuLayer::setTitleImage(Resources::Image image)
{
    setTitleSprite(AssetFileUtils::getSprite(token, Resources::getPath(image)));
}

void AbsMenuLayer::setSubTitle(const std::string& text)
{
    menuFrame->write(SUB_TITLE, text);
}

void AbsMenuLayer::setSubTitleVisible(bool visible)
{
    menuFrame->setChildrenVisible({ SUB_TITLE, SUB_TITLE_BASE }, visible);
}

void AbsMenuLayer::setHelpMessage(const std::string& text)
{
    menuList->setHelpMessage(text);
}

void AbsMenuLayer::setNoItemLabel(const std::string& text)
{
    showTextUnlessEmpty(menuFrame->child<Label>(NO_ITEM), text);
}

void AbsMenuLayer::setHeaderBgDeathParty()
{
    menuFrame->child(HEADER_BG)->setVisible(false);
    menuFrame->child(DEATH_PARTY_HEADER_BG)->setVisible(true);
}

void AbsMenuLayer::visibleRaidStory(bool isOfChapter, const std::string& title)
{
    // The raid heading takes the place of the normal one, whose line and background are hidden
    // below.
    menuFrame->setChildrenVisible(RAID_STORY_HEADER, true);
    showText(menuFrame->child<Label>(isOfChapter ? RAID_STORY_CHAPTER_TITLE : RAID_STORY_TITLE), title);
    menuFrame->hideChildren({ HEADER_LINE, HEADER_BG });
}

void AbsMenuLayer::setMonthlyTicketSprite(bool visible)
{
    menuFrame->child(TICKET_SPRITE)->setVisible(visible);
}

void AbsMenuLayer::setMonthlyTicketUserExpLabel(const std::string& text)
{
    showText(menuFrame->child<Label>(TICKET_USER_EXP), text);
}

void AbsMenuLayer::setMonthlyTicketUnitExpLabel(const std::string& text)
{
    showText(menuFrame->child<Label>(TICKET_UNIT_EXP), text);
}

void AbsMenuLayer::setMonthlyTicketAnimation()
{
    // The two labels get different turns, so both calls are needed for them to alternate.
    UIUtil::runTakingTurns(menuFrame->child(TICKET_USER_EXP), UIUtil::Turn::First);
    UIUtil::runTakingTurns(menuFrame->child(TICKET_UNIT_EXP), UIUtil::Turn::Second);
}

}
