/*
 * Lays out the month's days as a grid in a scroll view and tells taps, long presses and drags
 * apart. The grid takes its days from DailySignBonusMgr and fills new or pooled cells through
 * getItem, which tags each with its index; a tap hands that tag to the callback. The listener that
 * sees a touch begin notes the state that the short and long press callbacks check later. The
 * reward assets have to be covered by the token beforehand, as the details open with it.
 */
#include "game/screens/home/signin/DailySignUnitBoxLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/fingers.h"
#include "game/assets/AutoAsset.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/dialogs/RewardDetailDialog.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SIDE_MARGIN = 5;
constexpr float END_MARGIN = 10;
constexpr float CROSS_FADE_SECONDS = 0.2f;

// Builds the unit that a reward stands for. Asset collection and the status scene both use it, so
// the assets asked for match the unit shown.
std::shared_ptr<Unit2> makeUnit(const DailySignBonusMaster& reward)
{
    return std::make_shared<Unit2>(std::to_string(reward.getID()), reward.getlevel(), reward.getskilllevel(), 0);
}

void addRewardAssets(AssetNames& files, const DailySignBonusMgr::Rewards& rewards)
{
    for (const auto& reward : rewards) {
        if (reward->gettype() == DailySignBonusMaster::UNIT)
            UnitStatusScene::getRequiredContentAssets(files, makeUnit(*reward));
        // Units need these too, because showDetailUI falls back to the dialog when their status
        // scene can't be created.
        RewardDetailDialog::getRequiredContentAssets(files, reward->geticonPath());
    }
}

}

void DailySignUnitBoxLayer::getRequiredAssets(AssetNames& files)
{
    UnitStatusScene::getRequiredAssets(files);
    RewardDetailDialog::getRequiredAssets(files);
    DailySignUnitNode::getRequiredAssets(files);
}

void DailySignUnitBoxLayer::getRequiredContentAssets(AssetNames& files)
{
    addRewardAssets(files, DailySignBonusMgr::getInstance()->getBonusList());
    addRewardAssets(files, DailySignBonusMgr::getInstance()->getAdditionalBonusList());
}

bool DailySignUnitBoxLayer::init(const AssetToken& granted, FastScrollView* view)
{
    // Has to be set before the grid builds a cell, since getItem passes it on.
    token = granted;
    setCascadeOpacityEnabled(true);
    setScroll(view);
    setOffsetX(SIDE_MARGIN);
    setOffsetTop(END_MARGIN);
    setOffsetBottom(END_MARGIN);
    setData(DailySignBonusMgr::getInstance()->getBonusList());
    prepare();
    setupListener();

    view->getScrollLayer()->addChild(this);
    view->setScrollSize({ view->getContentSize().width, getContentSize().height });
    view->scrollToTop();
    // Read after scrollToTop, so that it is the layer's position with the first row in view.
    // highlightTodaySignNode measures from here.
    scrollStartY = view->getScrollLayer()->getPositionY();
    return true;
}

Ref<Node> DailySignUnitBoxLayer::getItem(Node* reused, int index)
{
    // The cast holds because this method creates nothing but DailySignUnitNode. A pooled cell gets
    // a new tag and new data, or it would report its former day.
    Ref<DailySignUnitNode> cell =
        reused ? Ref(static_cast<DailySignUnitNode*>(reused)) : DailySignUnitNode::create(token);
    cell->setTag(index);
    cell->setData(items[index]);
    return cell;
}

void DailySignUnitBoxLayer::setupListener()
{
    addListener({ .onBegan = [this](const Touch&) {
        // The switch is read once, when the touch begins: turning touches on midway doesn't revive
        // a touch that began while they were off. Returning false leaves the touch to others.
        isTouchLive = touchEnabledForWhile;
        touchBeganScrollY = scroll->getScrollLayer()->getPositionY();
        return false;
    } });
    setOnTouchCallback([this](Node* cell, Point location, const auto&) {
        // Measures how far the list has moved, not the finger, so a touch that scrolled the days
        // by SHORTEST_DRAG or more doesn't sign one.
        const float scrolled = std::abs(scroll->getScrollLayer()->getPositionY() - touchBeganScrollY);
        if (isPressOnPicture(cell, location) && scrolled < SHORTEST_DRAG)
            callIfSet(onShortPressed, cell->getTag());
    });
    setOnLongTouchCallback([this](Node* cell, Point location, const auto& reward) {
        if (!isPressOnPicture(cell, location))
            return;
        // Lifting the finger after a long press must not count as a short one as well.
        isTouchLive = false;
        showDetailUI(*reward);
    });
}

bool DailySignUnitBoxLayer::isPressOnPicture(Node* cell, Point location) const
{
    return isTouchLive
        && static_cast<DailySignUnitNode*>(cell)->getSpriteNode()->getWorldBoundingBox().contains(location);
}

// Day 15 is in row (15 - 1) / 6 = 2, so the layer moves up by 10 + 2 * 140 = 290 from its start.
// The target is capped at 0 to keep late rows from scrolling past the end: from a start of -400,
// day 15 gives -110, while day 31 in row 5 would give 310 and gets 0.
void DailySignUnitBoxLayer::highlightTodaySignNode()
{
    const int row = (DailySignBonusMgr::getInstance()->getday() - 1) / getColumnCount();
    const float rowAtTop = scrollStartY + END_MARGIN + static_cast<float>(row) * getItemHeight();
    scroll->scrollToPoint({ 0, std::min(rowAtTop, 0.f) }, true, SCROLL_SECONDS);
}

void DailySignUnitBoxLayer::showDetailUI(const DailySignBonusMaster& reward)
{
    MenuSound::play(MenuSound::DECIDE01);
    // If the status scene can't be made, the unit is shown in the plain dialog below.
    if (reward.gettype() == DailySignBonusMaster::UNIT && showUnitStatus(reward))
        return;

    auto dialog = RewardDetailDialog::create(token);
    dialog->setReward(reward.getdisplayName(), reward.getdetail(),
        autoasset::AutoAsset::getInstance()->getAssetPath(token, reward.geticonPath()));
    dialog->show();
}

bool DailySignUnitBoxLayer::showUnitStatus(const DailySignBonusMaster& reward)
{
    const auto status = UnitStatusScene::create(token, makeUnit(reward), false, false, false);
    if (!status)
        return false;
    status->setCallback(UnitStatusScene::popRunningScene);
    Director::getInstance().pushScene(status, Transition::crossFade(CROSS_FADE_SECONDS));
    return true;
}

}
