/*
 * Lays a dimmed layer over the battle, which takes the touches, and holds BikeState's pause
 * through a count of live menus. init builds the layout, the copied HUD and the lists; the HUD's
 * figures come separately, through setupHudCenter. All buttons but the rescue one pass through
 * beginProcessing, which admits one thing at a time: a dialog frees it when dismissed, the
 * count-down doesn't. Touches on faces go through pointAt and hideUnitStatus instead, which swap
 * the menu for a unit's page and back.
 */
#include "game/battle/hud/BikePauseMenuLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeRetireDialog.h"
#include "game/battle/hud/displays/MenuButton.h"
#include "game/battle/hud/pause/BikeAcquiredDialog.h"
#include "game/battle/hud/pause/RaidPauseLists.h"
#include "game/battle/hud/pause/StillHud.h"
#include "game/battle/hud/pause/UnitStatusView.h"
#include "game/battle/hud/pause/runSummary.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    HINT = 1,
    RETIRE = 7,
    MISSIONS = 10,
    ACQUIRED = 13,
    RESUME = 16,
    RAID_RETIRE = 87,
    RAID_RESCUE = 90,
    RAID_RESUME = 93
};
enum Z { TOP = 1, RIGHT = 3, COUNT_DOWN = 4 };
// An alpha of 191 out of 255 is about three quarters opaque.
constexpr Rgba DIM{ 0, 0, 0, 191 };
constexpr float COUNT_SECONDS = 0.5f;
// To clear the phone's own bar.
constexpr float HINT_LIFT = 16;
constexpr float HINT_LIFT_IN_A_RAID = 14;
constexpr float STATUS_LOCK_SECONDS = 0.3f;
constexpr char STATUS_LOCK[] = "statusLock";

// A menu that replaces another is made before that one has died.
int liveMenus = 0;

}

void BikePauseMenuLayer::getRequiredAssets(AssetNames& names)
{
    using enum Resources::Layout;
    BikeFaceNode::getRequiredAssets(names);
    BikeRetireDialog::getRequiredAssets(names);
    MissionCheckDialog::getRequiredAssets(names);
    BikeAcquiredDialog::getRequiredAssets(names);
    RaidPauseLists::getRequiredAssets(names);
    UnitStatusView::getRequiredAssets(names);
    addAssets(
        names, PauseTop, QuestBattleCenter, QuestBattleRight, Resources::Image::BattlePlay, Resources::Font::Num03);
}

Ref<BikePauseMenuLayer> BikePauseMenuLayer::create(const AssetToken& token, const std::string& riderKey)
{
    return engine::create<BikePauseMenuLayer>(token, riderKey);
}

BikePauseMenuLayer::BikePauseMenuLayer()
    : ColorLayer(DIM)
{
    BikeState::getInstance()->setPause(++liveMenus > 0);
}

BikePauseMenuLayer::~BikePauseMenuLayer()
{
    // When one menu replaces another the count goes 1, 2, 1, so the death of the older leaves the
    // run paused. Only the last one brings it to 0 and lifts the pause.
    BikeState::getInstance()->setPause(--liveMenus > 0);
}

bool BikePauseMenuLayer::init(const AssetToken& assetToken, const std::string& riderKey)
{
    token = assetToken;
    topNode = add(loadLayout(token, Resources::Layout::PauseTop), TOP);
    topNode->setPositionX((visibleSize().width - topNode->getContentSize().width) / 2);
    // The layout holds the buttons of both modes. They all start hidden, and setMenusVisible then
    // shows those that fit.
    for (const Ref<Node>& child : topNode->getChildren())
        child->setVisible(false);
    if (ScreenResolution::homeIndicatorAreaExists()) {
        const float lift = BikeState::getInstance()->isRaidQuest() ? HINT_LIFT_IN_A_RAID : HINT_LIFT;
        topNode->child(HINT)->setPositionY(topNode->child(HINT)->getPositionY() + lift);
    }

    rightNode = add(MenuButton::loadPanel(token, Resources::Image::BattlePlay), RIGHT);
    hud = std::make_unique<StillHud>(token, riderKey, *this);
    unitStatus = std::make_unique<UnitStatusView>(token, *topNode);

    // From here on `raidLists` also tells the mode. update uses it without a check, which holds
    // because only a raid schedules updates, and setMenusVisible picks its buttons by it, so it
    // must be set before that call.
    if (BikeState::getInstance()->isRaidQuest()) {
        raidLists = std::make_unique<RaidPauseLists>(token, *topNode);
        scheduleUpdate();
    } else {
        setupCounters(*topNode);
    }
    setupMenuButtons();
    setupTouchListener();
    setMenusVisible(true);
    DoubleTapCover::lay(*this); // the button that paused lies under the one that rides on
    return true;
}

void BikePauseMenuLayer::setupHudCenter(const HudValues& values)
{
    hud->show(values);
}

void BikePauseMenuLayer::update(float seconds)
{
    raidLists->update(seconds);
    hud->followRaid();
}

void BikePauseMenuLayer::setupMenuButtons()
{
    for (Button* button :
        { MenuButton::getButton(*rightNode), topNode->child<Button>(RESUME), topNode->child<Button>(RAID_RESUME) })
        button->addTapHandler([this] { startResuming(); });
    for (int tag : { RETIRE, RAID_RETIRE })
        topNode->onTap(tag, [this] { onRetirePressed(); });
    topNode->onTap(MISSIONS, [this] {
        if (beginProcessing())
            open(createMissionDialog(token, *BikeState::getInstance()->getQuest()));
    });
    topNode->onTap(ACQUIRED, [this] {
        if (beginProcessing())
            open(BikeAcquiredDialog::create(token));
    });

    updateRescueButton();
    // This leaves isProcessing alone, so the other buttons still work afterwards.
    topNode->onTap(RAID_RESCUE, [this] { callIfSet(rescueCallback); });
}

void BikePauseMenuLayer::updateRescueButton()
{
    const BikeState& state = *BikeState::getInstance();
    topNode->child<Button>(RAID_RESCUE)->setEnabled(state.getIsRaidHost() && !state.getIsRescueRaid());
}

void BikePauseMenuLayer::setMenusVisible(bool visible)
{
    topNode->child(HINT)->setVisible(visible);
    if (raidLists) {
        raidLists->setVisible(visible);
        topNode->setChildrenVisible({ RAID_RETIRE, 85, RAID_RESCUE, 88, RAID_RESUME, 91 }, visible);
        return;
    }

    // Each button is followed by its caption. The first tutorial can't be given up.
    const bool isFirstTutorial = isTeaching(TutorialType::BIKE);
    topNode->setChildrenVisible({ RETIRE, 5 }, visible && !isFirstTutorial);
    topNode->setChildrenVisible({ MISSIONS, 8, ACQUIRED, 11, RESUME, 14 }, visible);
    setCountersVisible(*topNode, visible);
}

void BikePauseMenuLayer::setupTouchListener()
{
    // Returning false lets a touch through to what lies below; the others are swallowed and don't
    // reach the battle.
    const auto onBegan = [this](const Touch& touch) {
        // During the count-down the HUD's own button, in the same place, pauses again.
        if (isResumingStarted && MenuButton::getButton(*rightNode)->getWorldBoundingBox().contains(touch.location))
            return false;
        pointAt(touch.location);
        if (raidLists && !isResumingStarted)
            raidLists->press(touch.location);
        return true;
    };
    const auto onEnded = [this](const Touch&) { hideUnitStatus(); };
    // A cancelled touch ends like a lifted finger; otherwise the unit's page would stay and the
    // buttons would remain hidden.
    addListener({ .swallows = true,
        .onBegan = onBegan,
        .onMoved = [this](const Touch& touch) { pointAt(touch.location); },
        .onEnded = onEnded,
        .onCancelled = onEnded });
}

// A finger that slides along the faces would otherwise build a page for each.
void BikePauseMenuLayer::pointAt(Point touch)
{
    const BikeFaceNode* face = isResumingStarted ? nullptr : hud->findFace(touch);
    if (!face)
        return hideUnitStatus();
    // The exchange stores the new face and yields the old one, so a finger that moves about on one
    // face doesn't build its page again.
    if (std::exchange(touchedFaceNode, face) == face || isScheduled(STATUS_LOCK))
        return;

    // The callback is empty on purpose: the entry only serves as a timer, for isScheduled to find
    // during the next 0.3 seconds.
    scheduleOnce(STATUS_LOCK, STATUS_LOCK_SECONDS, [] {});
    MenuSound::play(MenuSound::DECIDE01);
    setMenusVisible(false);
    unitStatus->show(*face);
}

void BikePauseMenuLayer::hideUnitStatus()
{
    // Called for touches off the faces too, so it leaves early when no face was held.
    if (!std::exchange(touchedFaceNode, nullptr))
        return;
    unitStatus->hide();
    setMenusVisible(true);
}

void BikePauseMenuLayer::startResuming()
{
    // Nothing sets isProcessing back after this, so no dialog and no second count-down can start
    // before the menu goes.
    if (!beginProcessing())
        return;
    DoubleTapCover::lay(*this);
    isResumingStarted = true;
    topNode->setVisible(false);
    rightNode->setVisible(false);
    hud->keepOnlyFaces();
    // Only the dimming goes. The layer itself lives on, and with it the pause, until the count is
    // through.
    setOpacity(0);

    using namespace actions;
    const auto label = Label::create();
    label->setBitmapFont(assetPath(token, Resources::Font::Num03));
    label->setPosition(visibleSize().center());
    addChild(label, COUNT_DOWN);
    std::vector<Ref<Action>> steps;
    for (const char* count : { "3", "2", "1" }) {
        // Each figure starts at normal size and grows to 1.5 in 0.5 seconds, so the three take 1.5
        // seconds. The raw pointer holds because the label itself runs these actions.
        steps.push_back(call([shown = label.get(), count] {
            shown->setString(count);
            shown->setScale(1);
        }));
        steps.push_back(scaleTo(COUNT_SECONDS, 1.5f));
    }
    steps.push_back(call(whileAlive(this, [this] { callIfSet(resumeCallback); })));
    label->runAction(sequence(std::move(steps)));
    callIfSet(startCountDownCallback);
}

bool BikePauseMenuLayer::beginProcessing()
{
    // The first caller finds false and may go on; later ones are turned away, without a sound,
    // until the flag is reset.
    if (std::exchange(isProcessing, true))
        return false;
    MenuSound::play(MenuSound::DECIDE01);
    return true;
}

void BikePauseMenuLayer::open(const Ref<AbsDialog>& dialog)
{
    dialog->getBgLayer()->setVisible(false);
    // The caller has already taken isProcessing, and the dismissal gives it back. The guard covers
    // a dialog that outlives the menu.
    dialog->setDismissedCallback(whileAlive(this, [this] { isProcessing = false; }));
    dialog->show();
}

void BikePauseMenuLayer::onRetirePressed()
{
    if (!beginProcessing())
        return;
    const auto dialog = BikeRetireDialog::create(token);
    dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [this] {
        // A raid's time runs on while the dialog is open, so it is checked when the answer comes,
        // not when the button was pressed.
        if (!isRaidTimeOver(*BikeState::getInstance()))
            callIfSet(retiredCallback);
    })));
    open(dialog);
}
}
