/*
 * Stacks one sprite for each drawn item on the desk, lets the finger pull the first, and sends
 * them all off once it has been pulled far enough. The layout's own envelopes stay hidden and only
 * lend their textures, place and depth. Touches do nothing until setEnvelopes has filled the
 * stack. hasSlid is never cleared, so a desk serves a single draw.
 */
#include "game/screens/gacha/drawing/EnvelopeDesk.h"

#include "engine/actions/Actions.h"
#include "game/screens/gacha/drawing/playGachaSound.h"
#include "game/screens/gacha/drawing/rarityLooks.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/gacha/Envelope.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Sound = Resources::Sound;

namespace {

enum Tag { HINT = 3, ARROW = 13 };

constexpr float SLOPE = 0.37f; // how far up an envelope goes for each point to the right
constexpr float DISTANCE_TO_SLIDE = 95;
// Keeps to SLOPE, as 1200 * 0.37 is 444, so the flight goes on in the direction of the drag.
constexpr Point FLIGHT{ 1200, 444 };
constexpr float FLIGHT_SECONDS = 0.3f;
constexpr float SECONDS_BETWEEN_ENVELOPES = 0.15f;
constexpr float RETURN_SECONDS = 0.5f;
constexpr float SWING_SECONDS = 0.3f;
constexpr float SWING_RATE = 2.5f;
// In widths of the arrow: one 100 points wide swings 20 to the right and 7.4 up.
constexpr float SWING_WIDTHS = 0.2f;

}

void EnvelopeDesk::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::LotteryDirection, Sound::Gacha, Sound::EnvelopeSlide);
}

EnvelopeDesk::EnvelopeDesk(AssetToken granted, std::function<void()> onCleared)
    : token(std::move(granted))
    , onCleared(std::move(onCleared))
    , layout(addScreenLayout(*this, token, Resources::Layout::LotteryDirection))
{
    for (const RarityLook& look : RARITY_LOOKS)
        layout->child(look.envelopeTag)->setVisible(false);
    home = layout->child(RARITY_LOOKS[0].envelopeTag)->getPosition();
    swingArrow();
    listenForSlide();
}

void EnvelopeDesk::swingArrow()
{
    Node* arrow = layout->child(ARROW);
    const float width = SWING_WIDTHS * arrow->getContentSize().width;
    const Point distance{ width, SLOPE * width };
    // Each round ends by placing the arrow exactly where it began, so that small errors of the two
    // moves can't add up.
    arrow->runAction(forever(sequence({ easeOut(moveBy(SWING_SECONDS, distance), SWING_RATE),
        easeIn(moveBy(SWING_SECONDS, distance * -1), SWING_RATE), place(arrow->getPosition()) })));
}

void EnvelopeDesk::setEnvelopes(const Items& items)
{
    for (const auto& item : items) {
        auto* looksLike = layout->child<Sprite>(getRarityLook(item->getRarity()).envelopeTag);
        const auto envelope = Sprite::create();
        envelope->showWholeTexture(looksLike->getTexture());
        envelope->setPosition(home);
        envelopes.push_back(envelope);
    }
    const int z = layout->child(RARITY_LOOKS[0].envelopeTag)->getLocalZOrder();
    // All share one depth, so the one added last lies on top. Three are added as 2, 1, 0. The test
    // comes before the decrement, so an empty list ends the loop at once.
    for (size_t next = envelopes.size(); next-- > 0;)
        layout->addChild(envelopes[next], z);
}

void EnvelopeDesk::listenForSlide()
{
    addListener({
        .onBegan = [this](const Touch&) { return !hasSlid && !envelopes.empty(); },
        .onMoved = [this](const Touch& touch) { onDragged(touch.location.x - touch.startLocation.x); },
        .onEnded = [this](const Touch&) { putBack(); },
        .onCancelled = [this](const Touch&) { putBack(); },
    });
}

// The distance counts from where the touch began, so each move sets the place afresh from home: 50
// points put the envelope 50 to the right and 18.5 up, and 95 send off the stack. The same touch
// may still move after that, hence the first check.
void EnvelopeDesk::onDragged(float distance)
{
    if (hasSlid)
        return;
    if (distance >= DISTANCE_TO_SLIDE)
        slideAway();
    else if (distance > 0)
        envelopes.front()->setPosition(home + Point(distance, SLOPE * distance));
}

void EnvelopeDesk::slideAway()
{
    hasSlid = true;
    layout->hideChildren({ HINT, ARROW });
    const bool isSingle = envelopes.size() == 1;
    // A single envelope has its sound here; several sound one by one as they start.
    if (isSingle)
        playGachaSound(token, Sound::Gacha);

    float wait = 0;
    for (const auto& envelope : envelopes) {
        auto start = call([=, this] {
            if (!isSingle)
                playGachaSound(token, Sound::EnvelopeSlide);
        });
        envelope->runAction(sequence({ delay(wait), start, moveBy(FLIGHT_SECONDS, FLIGHT) }));
        wait += SECONDS_BETWEEN_ENVELOPES;
    }
    // The loop adds one gap too many, which is taken off here. With three envelopes wait is 0.45,
    // the last starts at 0.3, and the callback comes at 0.6.
    runAction(after(wait - SECONDS_BETWEEN_ENVELOPES + FLIGHT_SECONDS, onCleared));
}

// The scene takes no touches while it bounces.
void EnvelopeDesk::putBack()
{
    if (hasSlid || !isOnStage())
        return;
    // Without the pause, a new drag and the bounce would both move the envelope.
    getParent()->setListenersPausedInSubtree(true);
    envelopes.front()->runAction(easeBounceOut(moveTo(RETURN_SECONDS, home)));
    runAction(after(RETURN_SECONDS, [this] { getParent()->setListenersPausedInSubtree(false); }));
}

}
