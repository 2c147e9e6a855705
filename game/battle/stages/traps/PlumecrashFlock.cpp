/*
 * Handles the birds that fly at the bike, from waiting unseen on a cell to being taken back into a
 * pool. place adds a bird, launch flings it once it is on the screen, update applies gravity, and
 * meet either lets it strike the bike or has it knocked down. slide scrolls them all and returns
 * those that have left on the left. The state of each bird decides which of these steps touch it.
 */
#include "game/battle/stages/traps/PlumecrashFlock.h"

#include "game/battle/stages/field/FieldGeometry.h"
#include "game/battle/stages/field/OneShotEffects.h"
#include "game/battle/stages/traps/TrapKinds.h"
#include "game/ui/animation/loadTexture.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

namespace {

using Type = TrapMaster::Type;
using enum PlumecrashTrapNode::BirdState;

constexpr float GRAVITY = 1000;
constexpr float STOMP_VELOCITY = -1200;
constexpr float KNOCKED_DEGREES_PER_SECOND = 10;

struct BirdKind {
    Type type;
    Rect picture;
    float speed;
    float apex; // above its cell
    BikeSoundController::BankSoundType sound;
    std::string_view feather;
};

// clang-format off
constexpr BirdKind BIRDS[] = {
    { Type::PLUMECRASH_RED,    { 0, 0, 80, 80 },  275, 100, BikeSoundController::FLYING_1, "red" },
    { Type::PLUMECRASH_YELLOW, { 80, 0, 80, 80 }, 500, 30,  BikeSoundController::FLYING_2, "yellow" },
    { Type::PLUMECRASH_BLUE,   { 0, 80, 80, 80 }, 275, 200, BikeSoundController::FLYING_5, "blue" },
};
// clang-format on

// A stomped blue bird bursts into these: the first flies on, and the last goes straight down.
constexpr Rect BLUE_PARTS[] = { { 80, 80, 40, 40 }, { 120, 80, 40, 40 }, { 80, 120, 40, 40 } };

const BirdKind* findKind(Type type)
{
    // Gives the end of the table for a type that isn't a bird. Callers that use the result
    // directly rely on the type having passed isBird.
    return std::ranges::find(BIRDS, type, &BirdKind::type);
}

void fling(PlumecrashTrapNode& bird, const BirdKind& kind, float speed)
{
    // Solves the flight backwards from the landing. The fall from the apex takes sqrt(2 * apex /
    // GRAVITY), and what is left of the time is spent rising; if that is negative, the bird starts
    // on its way down. For a red bird 500 points away at a speed of 500 there is 1 second, with
    // 0.447 of it falling and 0.553 rising. It starts 275 points ahead and 53 below, with an
    // upward velocity of 553, and is back over its cell after that second.
    const float seconds = (bird.getPositionX() - road::BIKE_X) / speed;
    const float rising = seconds - std::sqrt(2 * kind.apex / GRAVITY);
    const Point headStart{ seconds * kind.speed, kind.apex - GRAVITY * rising * rising / 2 };
    bird.setPosition(bird.getPosition() + headStart + bird.getContentSize().center());
    bird.velocity = { kind.speed, GRAVITY * rising };
    bird.state = FLYING;
    bird.setVisible(true);
}

}

bool PlumecrashFlock::isBird(Type type)
{
    return findKind(type) != std::end(BIRDS);
}

PlumecrashFlock::PlumecrashFlock(const AssetToken& token, OneShotEffects& effects)
    : effects(effects)
{
    setTexture(loadTexture(token, Resources::Image::Plumecrash));
}

void PlumecrashFlock::place(Type type, Point cell)
{
    if (getTexture())
        add(type, findKind(type)->picture, cell).setVisible(false);
}

PlumecrashTrapNode& PlumecrashFlock::add(Type type, const Rect& picture, Point position)
{
    // The bird may have been used before, so its look and state are set anew. The velocity isn't,
    // so whoever takes the bird out of WAITING has to set it.
    const auto bird = spareBirds.take();
    bird->type = type;
    bird->state = WAITING;
    bird->setTexture(getTexture());
    bird->setTextureRect(picture);
    bird->setPosition(position);
    bird->setRotation(0);
    bird->setVisible(true);
    addChild(bird);
    return *bird;
}

void PlumecrashFlock::launch(const TrapApproach& approach)
{
    for (size_t index = 0; index < getChildren().size(); ++index) {
        PlumecrashTrapNode& bird = getBird(index);
        if (bird.state == WAITING && bird.getPositionX() <= visibleSize().width) {
            fling(bird, *findKind(bird.type), approach.speed);
            playTrapSound(approach.sounds, findKind(bird.type)->sound);
        }
    }
}

void PlumecrashFlock::update(float dt)
{
    for (size_t index = 0; index < getChildren().size(); ++index) {
        PlumecrashTrapNode& bird = getBird(index);
        if (bird.state == WAITING)
            continue;
        // A struck bird flies on like the others and merely can't hit again.
        bird.velocity.y -= GRAVITY * dt;
        bird.setPosition(bird.getPosition() + Point(-bird.velocity.x, bird.velocity.y) * dt);
        if (bird.state == KNOCKED)
            bird.setRotation(bird.getRotation() + KNOCKED_DEGREES_PER_SECOND * dt);
    }
}

void PlumecrashFlock::slide(float dx)
{
    const float leftEdge = field::leftEdge();
    // The test also does the scrolling, so it has to run once for each bird, the waiting ones
    // included.
    spareBirds.putBackIf(*this, [&](Node& bird) {
        bird.setPositionX(bird.getPositionX() - dx);
        return bird.getPositionX() + bird.getContentSize().width < leftEdge;
    });
}

void PlumecrashFlock::meet(TrapContact& contact)
{
    // knock can add children during this loop, which is why it goes by index and reads the size
    // each time. The new parts are already KNOCKED when the loop comes to them, so they are passed
    // over.
    for (size_t index = 0; index < getChildren().size(); ++index) {
        PlumecrashTrapNode& bird = getBird(index);
        if (bird.state != FLYING || contact.passesAbove(bird) || !touchesBike(bird.getBoundingBox(), contact.bike))
            continue;

        if (contact.stomping) {
            knock(bird);
            contact.merge(BikeTrapLayer::Collision::BOUNCE, bird.type);
        } else if (!contact.bounceUnderWay) {
            bird.state = STRUCK;
            contact.merge(BikeTrapLayer::Collision::HIT, bird.type);
        }
    }
}

void PlumecrashFlock::knock(PlumecrashTrapNode& bird)
{
    stopAtLabel(effects.play(Resources::QAV::Feather, bird.getPosition()), "Feather", findKind(bird.type)->feather);
    bird.state = KNOCKED;
    if (bird.type != Type::PLUMECRASH_BLUE) {
        bird.velocity.y = STOMP_VELOCITY;
        return;
    }

    // The whole bird is only hidden, and goes back to the pool when it has slid off the screen.
    bird.setVisible(false);
    for (size_t index = 0; index < std::size(BLUE_PARTS); ++index) {
        // Runs through 0, 0.5 and 1. From a bird flying at 275, the parts get 275 to the left and
        // 0 down, 137.5 and 600, and 0 and 1200.
        const float down = static_cast<float>(index) / 2;
        PlumecrashTrapNode& part = add(bird.type, BLUE_PARTS[index], bird.getPosition());
        part.state = KNOCKED;
        part.velocity = { bird.velocity.x * (1 - down), STOMP_VELOCITY * down };
    }
}

}
