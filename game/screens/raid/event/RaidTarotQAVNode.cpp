/*
 * Shows one boss as a card that moves along a circle, and keeps its picture in step with the
 * battle in the user data. init() loads the card and leaves it hidden; start() shows it and brings
 * it to its place. Dealing and dragging both move it through placeAt(), which also turns it and
 * picks its shadow. followBattle() turns or resets the card when its battle has begun or ended.
 */
#include "game/screens/raid/event/RaidTarotQAVNode.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidSpotMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/ui/ZOrder.h"
#include "game/ui/animation/movies.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/raids/RaidEvent.h"

#include <numbers>

namespace korvan {

using namespace engine;

namespace {

constexpr char CARD[] = "mc_Tarot";
constexpr char SHADOW[] = "mc_TarotShadow";

constexpr float DEPTH = 148; // of the top card's position below the middle of the screen
constexpr float HALF_HEIGHT = 150;
constexpr float DEAL_SECONDS = 1;
constexpr float REST_SECONDS = 0.1f;

constexpr float toRadians(float degrees)
{
    return degrees * std::numbers::pi_v<float> / 180;
}

}

void RaidTarotQAVNode::getRequiredContentsAssets(AssetNames& files, const std::string& eventMasterId)
{
    const auto event = RaidEventMaster::get(eventMasterId);
    for (const std::string& id : event ? event->getSpotMasterIdList() : std::vector<std::string>()) {
        if (const auto spot = RaidSpotMaster::get(id))
            files.insert(spot->getTarotCardQavPath());
    }
}

bool RaidTarotQAVNode::init(const AssetToken& token, const std::string& eventMasterId, const std::string& spotMasterId)
{
    const auto spot = RaidSpotMaster::get(spotMasterId);
    eventId = eventMasterId;
    spotId = spotMasterId;
    // readBattle() looks up both ids, so they are set before it. If one part is missing, there is
    // no card.
    if (!spot || !readBattle() || !RaidEnemyMaster::get(spot->getRaidEnemyId())
        || !initWithQAVFile(assetPath(token, spot->getTarotCardQavPath())))
        return false;
    setButtonsEnabled(false);
    setVisible(false);
    return true;
}

bool RaidTarotQAVNode::readBattle()
{
    const auto event = RaidEvent::get(eventId);
    const auto place = event ? event->getSpot(spotId) : nullptr;
    if (!place)
        return false;
    isStarted = place->getIsStarted();
    appearanceExpiredAt = place->getAppearanceExpiredAt();
    return true;
}

void RaidTarotQAVNode::start(float startRotation, float goalRotation, bool isAnimated, Callback onDealt)
{
    reset();
    placeAt(isAnimated ? startRotation : goalRotation);
    setVisible(true);
    // Without animation onDealt runs before start() returns; otherwise it comes after 1.1 seconds,
    // 1 for the flight and 0.1 of rest.
    if (!isAnimated)
        return callIfSet(onDealt);

    const auto fly = actions::tween(
        DEAL_SECONDS, [=, this](Node&, float progress) { placeAt(std::lerp(startRotation, goalRotation, progress)); });
    runAction(actions::sequence({ actions::easeInOut(fly, 2), actions::after(REST_SECONDS, std::move(onDealt)) }));
}

void RaidTarotQAVNode::placeAt(float rotation)
{
    degree = rotation;
    // The circle's centre lies RADIUS + 148 below the middle of the screen. At degree 0 the cosine
    // is 0 and the sine 1, so the card is at half the width and 148 below half the height. Higher
    // degrees lie further left.
    const float angle = toRadians(degree + 90);
    const Size screen = visibleSize();
    setPosition({ RADIUS * std::cos(angle) + 0.5f * screen.width,
        RADIUS * std::sin(angle) + 0.5f * screen.height - RADIUS - DEPTH });
    setRotation(-degree);
    updateShadow();
}

void RaidTarotQAVNode::addCircumference(float distance)
{
    // A distance as long as RADIUS is 180 / pi, about 57.3 degrees. The minus takes the card to
    // the right for a positive distance.
    placeAt(degree - distance / RADIUS * 180 / std::numbers::pi_v<float>);
}

// The light hangs above the middle of the screen.
void RaidTarotQAVNode::updateShadow()
{
    // On a width of 960 a third is 320: an x of 319 gives left, 320 center and 640 right. The
    // label is played only when the side changes, since this runs at each small move.
    const float third = visibleSize().width / 3;
    const char* side = getPosition().x < third ? "_left" : getPosition().x < 2 * third ? "_center" : "_right";
    if (QAV::Movie* shadow = findMovie(SHADOW); shadow && shadow->GetLabel() != side)
        shadow->GotoAndPlay(side);
}

Point RaidTarotQAVNode::getColliderPosition() const
{
    return getPosition() + Point(0, HALF_HEIGHT);
}

bool RaidTarotQAVNode::isInternal(Point place) const
{
    return place.distanceTo(getColliderPosition()) < COLLIDER_RADIUS;
}

void RaidTarotQAVNode::open(Callback onOpened)
{
    if (!playLabel(this, CARD, "_open"))
        return callIfSet(onOpened);
    // Takes the touches while the card opens. It is removed before onOpened runs, so it does not
    // lie over what that shows.
    const auto blocker = make<Node>();
    swallowTouches(blocker);
    getParent()->addChild(blocker, ZOrder::TOP);
    getAnimation().AddEventHandler("end_open", [blocker, onOpened] {
        blocker->removeFromParent();
        callIfSet(onOpened);
    });
}

bool RaidTarotQAVNode::playTurnOver(bool isAnimated, Callback onTurned)
{
    getAnimation().AddEventHandler("end_front_open", [onTurned] { callIfSet(onTurned); });
    return playLabel(this, CARD, isAnimated ? "_front_open" : "_front_stop");
}

bool RaidTarotQAVNode::followBattle()
{
    const bool wasStarted = isStarted;
    // Without a change nothing is played, so this can be called again and again.
    if (!readBattle() || isStarted == wasStarted)
        return false;
    if (isStarted)
        playTurnOver(true);
    else
        reset();
    return true;
}

void RaidTarotQAVNode::reset()
{
    // Only the picture goes back; isStarted and the place on the circle stay as they are.
    if (auto* card = findMovie(CARD))
        card->Restart();
    playLabel(this, CARD, "_stop");
    updateShadow(); // which has started anew with the card
}

}
