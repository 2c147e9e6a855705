/*
 * Deals the cards of a raid's spots in a fan, turns them over and lets the player swipe through
 * them or tap one. The way in runs from deal through onDealt and turnStarted to finishArranging,
 * and touches are refused until then. A drag moves the cards together, its release lets them coast
 * with friction, and springBack pulls them in when an end of the row has passed the centre.
 */
#include "game/screens/raid/event/CardCarousel.h"

#include "engine/actions/Actions.h"
#include "engine/frame/Scheduler.h"
#include "engine/input/Input.h"
#include "engine/input/fingers.h"
#include "engine/scene/View.h"
#include "game/base/callIfSet.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float STEP = 6; // degrees from card to card
constexpr float MIDDLE_ROTATION = 1;
constexpr float FRICTION = 2; // points a frame
constexpr float SNAP_SECONDS = 0.2f;

}

bool CardCarousel::init(float middlePlace, Ties ends)
{
    middle = middlePlace;
    ties = std::move(ends);
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onMoved = [this](const Touch& touch) { drag(touch); },
        .onEnded = [this](const Touch& touch) { endTouch(touch); },
        .onCancelled = [this](const Touch&) { coast(); },
    });
    return true;
}

void CardCarousel::deal(const AssetToken& granted, const std::string& eventMasterId, bool isAnimated)
{
    token = granted;
    for (const std::string& spotId : RaidEventMaster::get(eventMasterId)->getSpotMasterIdList()) {
        if (auto card = RaidTarotQAVNode::create(token, eventMasterId, spotId)) {
            addChild(card, -static_cast<int>(cards.size())); // the first lies on top of the pile
            cards.push_back(std::move(card));
        }
    }
    // Without cards no callback would ever come, so the arranging ends here and onArranged still
    // runs.
    if (cards.empty())
        return finishArranging();

    // With three cards the start is 1 - 6 * 3 / 1.5 = -11 and the first goal -11 + 18 = 7. The
    // goals are then 7, 1 and -5, which puts the second card at MIDDLE_ROTATION.
    const float start = MIDDLE_ROTATION - STEP * static_cast<float>(cards.size()) / 1.5f;
    float goal = start + STEP * static_cast<float>(cards.size());
    for (const auto& card : cards) {
        card->start(start, goal, isAnimated, [=, this] { onDealt(isAnimated); });
        goal -= STEP;
    }
    if (isAnimated)
        playEffect(token, Resources::Sound::RaidDealCard);
}

void CardCarousel::onDealt(bool isAnimated)
{
    // Turning waits for the last card. As deal fills the list before it starts the first one, the
    // count can't match too early.
    if (++dealtCount == cards.size())
        turnStarted(isAnimated);
}

void CardCarousel::turnStarted(bool isAnimated)
{
    bool isTurning = false;
    for (const auto& card : cards) {
        // The call stands left of && and |= doesn't cut short, so each started card is told to
        // turn, animated or not.
        if (card->getIsStarted())
            isTurning |= card->playTurnOver(isAnimated, [this] { finishArranging(); }) && isAnimated;
    }
    if (isTurning)
        playEffect(token, Resources::Sound::RaidTurnCard);
    else
        finishArranging();
}

void CardCarousel::finishArranging()
{
    // Both turnStarted and the cards that finish turning may come here; the exchange lets
    // onArranged run once.
    if (!std::exchange(isArranged, true))
        callIfSet(ties.onArranged);
}

void CardCarousel::followBattles()
{
    bool isTurning = false;
    for (const auto& card : cards)
        isTurning |= card->followBattle();
    if (isTurning)
        playEffect(token, Resources::Sound::RaidTurnCard);
}

bool CardCarousel::beginTouch(const Touch& touch)
{
    if (!isArranged || isSnapping || !ties.mayTouch())
        return false;
    // Also refuses the touch when there are no cards, so drag and coast can rely on a first and a
    // last one.
    if (std::ranges::none_of(cards, [&](const auto& card) { return card->isInternal(touch.location); }))
        return false;
    isTap = !isScheduled("coast"); // else it only stops them
    unschedule("coast");
    velocity = 0;
    return true;
}

void CardCarousel::drag(const Touch& touch)
{
    const float width = visibleSize().width;
    const float first = cards.front()->getPosition().x;
    const float last = cards.back()->getPosition().x;
    const float distance = touch.getDelta().x;
    // The row may be pulled a quarter of the width past the middle. With a width of 640 and the
    // middle at 320, a drag to the left stops once the last card is at 160, one to the right once
    // the first is at 480.
    if (distance < 0 ? last <= middle - 0.25f * width : first >= middle + 0.25f * width) {
        isTap = false;
        return;
    }
    move(distance * getGive());
    // Once lost, the tap doesn't come back, even if the finger returns to where it started.
    isTap = isTap && std::abs(touch.location.x - touch.startLocation.x) < SHORTEST_DRAG;
}

void CardCarousel::endTouch(const Touch& touch)
{
    if (!isTap) {
        velocity = Input::getInstance().getLastWay().x * getGive();
        return coast();
    }
    // Cards overlap, and the search runs from the first, which lies on top, so the one seen under
    // the finger wins.
    const auto touched =
        std::ranges::find_if(cards, [&](const auto& card) { return card->isInternal(touch.location); });
    if (touched != cards.end() && ties.mayTouch())
        ties.onTapped(**touched);
}

void CardCarousel::move(float distance)
{
    for (const auto& card : cards)
        card->addCircumference(distance);
}

void CardCarousel::coast()
{
    scheduleEveryFrame("coast", [this](float) {
        // A frame may stand for several steps. The check in the loop ends them as soon as one step
        // has stopped the coasting.
        for (int left = Scheduler::getInstance().getSteps(); left > 0 && isScheduled("coast"); --left)
            coastOneStep();
    });
}

void CardCarousel::coastOneStep()
{
    // A velocity of 5 moves the cards by 3, then by 1, and the third step stops. As it is above
    // FRICTION when reduced, its sign can't flip.
    if (std::abs(velocity) <= FRICTION)
        unschedule("coast");
    else {
        velocity -= std::copysign(FRICTION, velocity);
        move(velocity);
    }
    springBack();
}

// The first card right of the centre, or the last one left of it, leaves the centre bare;
// otherwise null.
const RaidTarotQAVNode* CardCarousel::findStrayEnd() const
{
    const float centre = 0.5f * visibleSize().width;
    if (cards.front()->getPosition().x > centre)
        return cards.front().get();
    return cards.back()->getPosition().x < centre ? cards.back().get() : nullptr;
}

void CardCarousel::springBack()
{
    const RaidTarotQAVNode* stray = findStrayEnd();
    if (!stray)
        return;
    unschedule("coast");
    // Keeps new touches out until the pull is over, since a drag would move the cards at the same
    // time.
    isSnapping = true;
    const float way = 0.5f * visibleSize().width - stray->getPosition().x;
    // The tween reports total progress while move takes a distance, so done remembers the last
    // value: after 0.25, a progress of 0.6 moves the cards by 0.35 of the way.
    const auto pull = actions::tween(SNAP_SECONDS, [this, way, done = 0.f](Node&, float progress) mutable {
        move(way * (progress - std::exchange(done, progress)));
    });
    runAction(actions::sequence({ pull, actions::call([this] { isSnapping = false; }) }));
}

}
