/*
 * Shows a duel in two side panels and keeps them in step with the player's data. The panels draw
 * from a snapshot of the duel, which is replaced only once the assets for the newer state are
 * granted; then everything is drawn again from it. A tick each second compares the snapshot with
 * the player's data and watches the time limit. A change or a passed limit leads either to a
 * request for the result or to the latest state, and from there to a redraw, the result scene or
 * home. One flag allows the tick a single attempt until the duel has been shown anew.
 */
#include "game/screens/duel/standing/SimpleDeathPartyLayer.h"

#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/duel/standing/DeathPartyGradeRemunerationScene.h"
#include "game/screens/duel/widgets/DeathPartyGradeNode.h"
#include "game/screens/duel/widgets/DeathPartyWindowSetNode.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/requestDuelResult.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/askToAgree.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/slideSidePanel.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

using namespace engine;

namespace {

enum LeftTag {
    HELP = 1,
    GRADE = 2,
    REVERSE_CHANCE = 3,
    VERSUS = 4,
    RIVAL = 5,
    PLAYER = 7,
    REWARDS = 12,
    TOUCHABLE = 23
};
// The numbers are tags in the layout, and for the two times also the end of a text key:
// updateTimeLabel makes death_Quest_Death02.13 out of DUEL_TIME. A changed number has to fit both.
enum RightTag {
    LAST_SEEN_CAPTION = 1,
    LAST_SEEN = 3,
    DUEL_TIME = 13,
    INVITATION_TIME = 15,
    RIVAL_IS_RIDING = 17,
    GIVE_UP_FRAME = 20,
    GIVE_UP = 22,
};

// Until somebody is engaged the leader comes from the current deck and follows its changes. After
// that it comes from the units that the duel itself holds.
std::shared_ptr<Unit2> findOwnLeader(const DeathPartyCurrent& duel)
{
    return duel.getMatchingStatus() == DeathPartyCurrent::NOBODY_ENGAGED
        ? UserData::getInstance()->getCurrentDeck().getUnit(Deck::LEADER)
        : createDuelLeader(duel.getMyUnits());
}

}

// What shows at each state of a duel. In every other the player is alone.
struct SimpleDeathPartyLayer::Look {
    bool isHost;
    int status;
    int rightLabel; // 0 hides the right panel
    bool showsRival = false;
    bool mayGiveUp = false;
};

// Side and status must both match, since host and guest see the same status differently: while the
// duel runs both see the rival and the time, but only the guest may give up. A host at HOST_RIDING
// matches no row and gets ALONE, whose label 0 hides the right panel.
const SimpleDeathPartyLayer::Look& SimpleDeathPartyLayer::getLook(const DeathPartyCurrent& duel)
{
    // Both are static because the caller gets a reference that must outlive the call.
    static constexpr Look ALONE{};
    static constexpr Look LOOKS[] = {
        { true, DeathPartyCurrent::INVITATION_PENDING, INVITATION_TIME, true },
        { true, DeathPartyCurrent::RUNNING, DUEL_TIME, true },
        { false, DeathPartyCurrent::HOST_RIDING, RIVAL_IS_RIDING },
        { false, DeathPartyCurrent::RUNNING, DUEL_TIME, true, true },
    };
    for (const Look& look : LOOKS) {
        if (look.isHost == duel.isHost() && look.status == duel.getMatchingStatus())
            return look;
    }
    return ALONE;
}

void SimpleDeathPartyLayer::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    DeathPartyGradeNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    DeathPartyWindowSetNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::QuestDeath01, Resources::Layout::QuestDeath02);
}

void SimpleDeathPartyLayer::getRequiredContentAssets(AssetNames& files, const Duel& duel)
{
    if (!duel)
        return;
    // The rival's leader is collected even in states that hide the rival. A null leader needs no
    // check here, as the window's method skips it.
    for (const auto& leader : { findOwnLeader(*duel), createDuelLeader(duel->getOtherUnits()) })
        DeathPartyWindowSetNode::getRequiredContentAssets(files, leader);
    WebViewLayer::getRequiredContentAssets(files);
}

bool SimpleDeathPartyLayer::init(const AssetToken& granted, const Duel& newDuel)
{
    // Nearly everything below dereferences the duel, so a panel without one is refused.
    if (!newDuel)
        return false;
    token = granted;
    duel = newDuel;
    left = loadLayout(token, Resources::Layout::QuestDeath01);
    right = loadLayout(token, Resources::Layout::QuestDeath02);
    addChild(left);
    addChild(right);
    right->write(LAST_SEEN_CAPTION, tableText("death_Quest_Death02.1"));
    right->write(RIVAL_IS_RIDING, tableText("death_Quest_Death02.17"));

    left->onTap(REWARDS, [this] { onGradeConfirmClicked(); });
    // The help gets a hold on this lock. As long as it is held, updateTimeLabel neither follows
    // the duel nor asks for the result, so the reader is not torn away.
    left->onTap(HELP, [this] { showDuelHelp(token, duel->getDeathPartyMasterId(), reading.hold()); });
    right->onTap(GIVE_UP, [this] { onGiveUpClicked(); });
    addListener({ .onBegan = [this](const Touch& touch) { return beginTouch(touch.location); },
        .onEnded = [this](const Touch& touch) { endTouch(touch.location); } });
    schedule("updateTimeLabel", 1, [this] { updateTimeLabel(); });
    followRefetches(*this, [this] { followDuel(); });
    showDuel();
    return true;
}

// The duel's present state

void SimpleDeathPartyLayer::showDuel()
{
    const Look& look = getLook(*duel);
    right->setVisible(look.rightLabel != 0);
    // At most one of the three shows. With INVITATION_TIME as the label, the other two are hidden.
    for (const int label : { DUEL_TIME, INVITATION_TIME, RIVAL_IS_RIDING })
        right->child(label)->setVisible(label == look.rightLabel);
    right->setChildrenVisible({ GIVE_UP_FRAME, GIVE_UP }, look.mayGiveUp);
    right->setChildrenVisible({ LAST_SEEN_CAPTION, LAST_SEEN }, look.showsRival);
    const auto rival = duel->getOtherUserInfo();
    right->write(LAST_SEEN, rival ? LayoutLoader::getTimestampAgo(rival->getLastAccessedAt()) : "");

    // The windows and the badge are created anew each time, so the old ones must go first or they
    // would pile up in their places.
    for (const int place : { GRADE, RIVAL, PLAYER })
        left->child(place)->removeAllChildren();
    // Goes together with the removed window. The touch methods take a set pointer as the sign that
    // a rival is on display.
    rivalWindow = nullptr;
    showOwnWindow();
    // Hidden by default; showRivalWindow brings them back through showReverseChance.
    left->setChildrenVisible({ VERSUS, REVERSE_CHANCE }, false);
    // The look alone is not enough, because showRivalWindow reads the rival's user info without a
    // check.
    if (look.showsRival && rival)
        showRivalWindow();
    // Fills in the time at once; otherwise the label would keep its old text until the next tick.
    updateTimeLabel();
}

void SimpleDeathPartyLayer::showOwnWindow()
{
    const auto standing = UserData::getInstance()->getDeathPartyStatus();
    // A missing status counts as grade 0, which the badge shows as a beginner's.
    const int grade = standing ? standing->getGrade() : 0;
    DeathPartyWindowSetNode::Side own{ .name = UserData::getInstance()->getName(),
        .leader = findOwnLeader(*duel),
        .grade = findDuelGrade(duel->getDeathPartyMasterId(), grade) };
    if (standing) {
        own.medals = { standing->getSilverMedal(), standing->getGoldMedal() };
        own.wins = standing->getContinuousWinCount();
    }
    left->child(PLAYER)->addChild(DeathPartyWindowSetNode::create(token, own));
    // The badge belongs to the looks without a rival.
    if (!getLook(*duel).showsRival)
        UIUtil::fitAddChild(left->child(GRADE), DeathPartyGradeNode::create(token, grade));
}

// Both have the places for medals of the player's own grade.
void SimpleDeathPartyLayer::showRivalWindow()
{
    const std::string event = duel->getDeathPartyMasterId();
    const auto standing = UserData::getInstance()->getDeathPartyStatus();
    DeathPartyWindowSetNode::Side rival{ .name = shownName(duel->getOtherUserInfo()->getName()),
        .leader = createDuelLeader(duel->getOtherUnits()),
        .grade = findDuelGrade(event, standing ? standing->getGrade() : 0),
        .medals = { duel->getOtherSilverMedal(), duel->getOtherGoldMedal() },
        .wins = duel->getOtherContinuousWinCount(),
        .showsDavozi = areBothInDavozi(*duel) };
    // Only the mark of the highest grade follows the rival's own grade. If the player is at grade
    // 3 and the rival at the top, the rival's window has the places of grade 3 and still bears the
    // mark.
    rival.grade.isHighest = findDuelGrade(event, duel->getOtherGrade()).isHighest;
    rivalWindow = DeathPartyWindowSetNode::create(token, rival);
    left->child(RIVAL)->addChild(rivalWindow);
    showReverseChance(wouldExchangeSilver(standing ? standing->getSilverMedal() : 0, duel->getOtherSilverMedal()));
}

// The mark of a chance to exchange all silver takes turns with the usual one.
void SimpleDeathPartyLayer::showReverseChance(bool isShown)
{
    using namespace actions;
    Node* versus = left->child(VERSUS);
    Node* chance = left->child(REVERSE_CHANCE);
    // An earlier call may have left an endless fade running. It has to stop before the opacity is
    // reset, or it would go on changing it and run against the new one.
    for (Node* mark : { versus, chance })
        mark->stopAllActions();
    versus->setVisible(true);
    versus->setOpacity(255);
    chance->setVisible(isShown);
    if (!isShown)
        return;
    // One round takes 0.6 + 0.2 + 1 + 0.2 = 2 seconds, with the usual mark gone for the 1 in the
    // middle. A new length here has to suit the blinking of the other mark.
    versus->runAction(forever(sequence({ delay(0.6f), fadeOut(0.2f), delay(1), fadeIn(0.2f) })));
    blinkReverseChance(*chance);
}

void SimpleDeathPartyLayer::updateTimeLabel()
{
    // The exchange stands last so that the one attempt is spent only when the other conditions
    // hold. While the rules are open it is kept for later.
    if (hasRivalMoved() && !reading.isHeld() && std::exchange(mayAskForResult, false))
        return followDuel();
    const int label = getLook(*duel).rightLabel;
    if (label != INVITATION_TIME && label != DUEL_TIME)
        return;
    const long remaining = duel->getMatchingTimeout() - Time::now();
    // Once the limit has passed the label stays at zero and does not count into the negative.
    right->write(label,
        tableText(fmt::format("death_Quest_Death02.{}", label), UIUtil::delimitColonTime(std::max(remaining, 0l))));
    // Strictly below zero: with a limit of 100 the panel shows zero at 100 and asks at 101.
    if (remaining < 0 && !reading.isHeld() && std::exchange(mayAskForResult, false))
        sendRequestResult();
}

// Any answer may tell whoever waits that the rival has accepted, has ridden or has given up.
bool SimpleDeathPartyLayer::hasRivalMoved() const
{
    // From the question about giving up until a refusal or a failed request, changes are not
    // followed, so the panel is not redrawn under the dialog.
    const bool isWaiting = getLook(*duel).rightLabel != 0 && !isGivingUp;
    const Duel latest = isWaiting ? UserData::getInstance()->getDeathPartyCurrent() : nullptr;
    return latest && latest->getMatchingStatus() != duel->getMatchingStatus();
}

// Coming and going. On a very wide display both panels stay together at the left edge.

void SimpleDeathPartyLayer::show()
{
    const float way = getContentSize().width + BEYOND_THE_EDGE;
    const float offset = ScreenResolution::getOffsetXForSuperWideScreen()
        - static_cast<float>(ScreenResolution::getSuperWideScreenMarginLeft());
    // Each panel starts one way outside and ends at its own place plus the offset. With a way of
    // 1000 and an offset of -20, the left goes from -1000 by 980 and the right from 1000 by -1020,
    // and both end at -20.
    left->setPosition(getPosition() + Point(-way, 0));
    right->setPosition(getPosition() + Point(way, 0));
    slideSidePanel(*left, way + offset, true);
    slideSidePanel(*right, offset - way, true);
}

void SimpleDeathPartyLayer::dismiss()
{
    // The slide starts where the panels stand, so the offset needs no undoing; show sets the
    // starting places anew.
    const float way = getContentSize().width + BEYOND_THE_EDGE;
    slideSidePanel(*left, -way, false);
    slideSidePanel(*right, way, false);
}

Rect SimpleDeathPartyLayer::getTouchableRect() const
{
    return left->child(TOUCHABLE)->getWorldBoundingBox();
}

// What the player can press

bool SimpleDeathPartyLayer::beginTouch(Point location)
{
    pressedNode = nullptr;
    for (const int window : { RIVAL, PLAYER }) {
        // The rival's place is in the layout even when it is empty, so it counts only with a
        // window in it.
        if ((window == PLAYER || rivalWindow) && UIUtil::containLocation(left->child(window), location))
            pressedNode = left->child(window);
    }
    isDavoziPressed = rivalWindow && rivalWindow->containsPointInDavoziNode(location);
    return pressedNode != nullptr;
}

void SimpleDeathPartyLayer::endTouch(Point location)
{
    const Node* pressed = std::exchange(pressedNode, nullptr);
    // A finger that leaves the window before it lifts cancels the press.
    if (!pressed || !UIUtil::containLocation(pressed, location))
        return;
    // Without a rival's window the profile is that of the current deck, otherwise that of the deck
    // in the duel.
    if (pressed == left->child(PLAYER))
        return DeathPartyProfileScene::open({ .isOwn = true, .isCurrentDeck = !rivalWindow });
    // Where the press began decides. One that began on the mark and ends elsewhere in the window
    // opens nothing, not even the profile.
    if (!isDavoziPressed)
        return DeathPartyProfileScene::open({});
    if (rivalWindow->containsPointInDavoziNode(location))
        DavoziUtil::openDavoziProfileScheme(duel->getOtherUserInfo()->getId());
}

void SimpleDeathPartyLayer::onGradeConfirmClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    openScreen<DeathPartyGradeRemunerationScene>();
}

void SimpleDeathPartyLayer::onGiveUpClicked()
{
    // Further taps do nothing until a refusal or a failed request clears the flag.
    if (std::exchange(isGivingUp, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto question = CommonDialog::createYesNo(token, tableText("dialog_give_up_death_party"));
    // Leaves only the two answers as ways out, so one of the callbacks runs. Were the dialog just
    // closed, the flag would stay set and block both the button and hasRivalMoved.
    question->setCancelable(false);
    askToAgree(*question, whileAlive(this, [this] { giveUp(); }), whileAlive(this, [this] { isGivingUp = false; }));
}

void SimpleDeathPartyLayer::giveUp()
{
    DeathPartyResult::getInstance()->setDeathPartyResultData();
    LoadingLayer::send(
        std::make_shared<GameServerRequest>("death_party/give_up"),
        [](GameServerRequest&) { HomeScene::returnToHome(); }, whileAlive(this, [this](GameServerRequest& failed) {
            // Not needed on success, where the way leads home. After a failure the player must be
            // able to try again.
            isGivingUp = false;
            failed.handleErrors(nullptr);
        }));
}

// Fetching the player's data anew may bring the news that is being asked for.
void SimpleDeathPartyLayer::sendRequestResult()
{
    // Both the tick and a refetch can lead here. The callback carries the hold, so no second
    // request starts while one is pending.
    if (!asking.isHeld())
        requestDuelResult(whileAlive(this, [this, hold = asking.hold()] { showLatestDuel(); }));
}

// After a lost answer the duel may have moved on, or may even be over.
void SimpleDeathPartyLayer::followDuel()
{
    const Duel latest = UserData::getInstance()->getDeathPartyCurrent();
    // Relies on the statuses being numbered in the order of a duel's progress. No duel at all goes
    // to showLatestDuel, which returns home.
    if (latest && latest->getMatchingStatus() >= DeathPartyCurrent::RESULT_READY)
        sendRequestResult();
    else
        showLatestDuel();
}

// The server tells a result once, so the panel's own question for it has to show it. From there the way leads home.
void SimpleDeathPartyLayer::showLatestDuel()
{
    const Duel latest = UserData::getInstance()->getDeathPartyCurrent();
    if (!latest)
        return HomeScene::returnToHome();
    if (latest->getMatchingStatus() == DeathPartyCurrent::RESULT_FETCHED)
        return openScreen<BikeDeathPartyResultScene>(std::function<void()>());

    // The newer duel may bring a leader whose images are not there yet. Until they are granted the
    // old snapshot stays, so ticks in between still draw from a matching pair of duel and token.
    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files, latest);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this, latest](const AssetToken& granted) {
        token = granted;
        // The very duel whose assets were prepared, even if the player's data has moved on
        // meanwhile; the next tick will notice that.
        duel = latest;
        showDuel();
        // Must follow showDuel, which calls updateTimeLabel itself. Set earlier, a passed limit
        // would ask again at once, and each answer would lead back here without a pause.
        mayAskForResult = true; // at the next tick
        callIfSet(onDuelShown);
    }));
}

}
