/*
 * Checks when traps appear, how they move, what a touch by the bike does and what is heard of
 * them. A test lays traps a known distance ahead, lets the road run for a time and then asks the
 * trap layer for a collision at a chosen point. Asking changes state: a trap that has hit or been
 * stomped is spent, whereas a laser goes on hitting. For that reason misses are tried before hits,
 * and most cases start with a new ride.
 */
#include "engine/timeline/QAVNode.h"
#include "game/battle/ride/BikeMapPartsInstance.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/stages/StageMaster.h"
#include "game/platform/sound/BikeSoundController.h"
#include "tests/support/Ears.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

using namespace korvan;
using namespace engine;
using support::StageRide;
using Type = TrapMaster::Type;
using enum BikeTrapLayer::Collision;

namespace {

// Points per second. Together with the laying distance it fixes where a trap is at a given time.
constexpr float SPEED = 900;

// Traps in one cell, 185 high, which passes the bike after two seconds at SPEED.
struct TrapRide : StageRide {
    // Each trap gets a push of its own, because one slot of a block holds a single trap. All of
    // them land in the same cell, in the given order, which is also how the tests index them.
    explicit TrapRide(std::vector<Type> types, int parameter = 0)
        : StageRide(17)
    {
        BikeReadMapData block;
        for (size_t column = 0; column < types.size(); ++column) {
            block.traps[0].slots[2] = { types[column], parameter };
            traps().pushNewSprites(block, road::BIKE_X + 2 * SPEED);
        }
    }

    BikeTrapLayer& traps() const { return *field->getTrapLayer(); }

    std::vector<const Node*> all() const
    {
        std::vector<const Node*> nodes;
        traps().forEachTrap([&](Type, const Node& node) { nodes.push_back(&node); });
        return nodes;
    }

    // Where the first trap is for the present place of the road.
    Point settle()
    {
        // A step without time leaves the road where it is but places the traps for it. There has
        // to be at least one trap, or at() throws.
        step(SPEED, 0);
        return all().at(0)->getPosition();
    }

    BikeTrapLayer::Collision touch(Point bike, bool stomping = false, bool airborne = false, bool bounced = false)
    {
        // hitType is an output and isn't reset here, so a value read after several touches may
        // stem from an earlier one.
        return traps().checkTrapsCollision(bike, stomping, airborne, bounced, parts, &hitType);
    }

    Type hitType = Type::EMPTY;
};

// Prints the actual point when it fails, which a plain comparison of distances wouldn't. It also
// serves for other pairs of numbers, such as volume and pitch.
testing::AssertionResult isNear(Point actual, Point expected, float tolerance = 1.5f)
{
    if (actual.distanceTo(expected) <= tolerance)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "at " << actual.x << ", " << actual.y;
}

}

TEST(Traps, EveryTypeArmsMovesHitsAndMissesInItsOwnWay)
{
    // One row for each type, in the order of the enum, ending before EMPTY. The cell itself is at
    // x 450 for early and 225 for onTime. FIRE stands at 512.5 early, so it gains 62.5 points on
    // the road in a quarter of a second, while WATER keeps its 50 points ahead of the cell.
    const struct {
        Type type;
        float showsAt; // seconds; 0 for at once
        Point early; // a quarter of a second before the cell passes
        Point onTime;
        Point grazing; // from the trap, a bike that just touches it; a point further out doesn't
        BikeTrapLayer::Collision collision = HIT;
        // clang-format off
    } CASES[] = {
        { Type::FIRE,              0,     { 512.5, 210 },   { 225, 210 },   { -79, 0 } },
        { Type::FIRE_ALT,          0,     { 504.1, 241.3 }, { 225, 210 },   { -79, 0 } },
        { Type::WATER,             1.17f, { 500, 335 },     { 275, 335 },   { -124, 0 } },
        { Type::WATER_ALT,         1.5f,  { 500, 305.2 },   { 275, 335 },   { 0, -179 } },
        { Type::FOREST,            1.17f, { 450, 185 },     { 225, 185 },   { 0, 169 } },
        { Type::FOREST_ALT,        1.45f, { 450, 185 },     { 225, 185 },   { 0, 169 } },
        { Type::LIGHT,             1.17f, { 475, 235 },     { 250, 235 },   { 0, 84 } },
        { Type::LIGHT_ALT,         1.17f, { 475, 143.2 },   { 250, 223.4 }, { 0, 84 } },
        { Type::DARK,              0,     { 475, 332.2 },   { 250, 244.7 }, { 84, 0 } },
        { Type::DARK_ALT,          0,     { 475, 237.6 },   { 250, 235 },   { 84, 0 } },
        { Type::PLUMECRASH_RED,    0.99f, { 558.8, 305.5 }, { 265, 225 },   { -89, 0 } },
        { Type::PLUMECRASH_YELLOW, 0.99f, { 615, 255 },     { 265, 225 },   { -89, 0 } },
        { Type::PLUMECRASH_BLUE,   0.99f, { 558.8, 351.9 }, { 265, 225 },   { -89, 0 } },
        { Type::LASER,             1.17f, { 0, 235 },       { 0, 235 },     { 0, 101 }, LASER },
        { Type::GRAVITATIONAL_FIELD, 0,   { 475, 210 },     { 250, 210 },   { 1, 0 },   NONE },
        { Type::WHISKERTON_FIRE,   0,     { 512.5, 210 },   { 225, 210 },   { -79, 0 } },
        { Type::WHISKERTON_WATER,  1.17f, { 500, 335 },     { 275, 335 },   { -124, 0 } },
        { Type::WHISKERTON_FOREST, 0,     { 450, 185 },     { 225, 185 },   { 0, 169 } },
        { Type::WHISKERTON_CLUB,   0,     { 512.5, 210 },   { 225, 210 },   { 1004, 0 } },
        { Type::RUBBLE,            0,     { 552.4, 281.7 }, { 225, 210 },   { 0, 94 },  KNOCK_BACK },
        { Type::MORROWGILD_FOREST, 1.17f, { 450, 185 },     { 225, 185 },   { 0, 169 } },
    };
    // clang-format on
    static_assert(std::size(CASES) == size_t(Type::EMPTY));

    // Finer than a frame, so that the moment of appearing can be told to within about two steps.
    constexpr float DT = 0.005f;
    support::Screen screen;
    for (const auto& [type, showsAt, early, onTime, grazing, collision] : CASES) {
        SCOPED_TRACE(int(type));
        TrapRide ride({ type }, 4);
        float seconds = 0;
        // Steps until the trap shows. The limit of 1.7 seconds keeps the remaining ride to 1.75
        // positive even if it never does.
        for (ride.settle(); !ride.all()[0]->isVisible() && seconds < 1.7f; ride.settle(), seconds += DT)
            ride.step(SPEED, DT);
        EXPECT_NEAR(seconds, showsAt, 0.011f);

        ride.ride(1.75f - seconds, SPEED, DT);
        EXPECT_TRUE(isNear(ride.settle(), early, 3));
        ride.ride(0.25f, SPEED, DT);
        EXPECT_TRUE(isNear(ride.settle(), onTime, 3));

        ride.step(SPEED, DT);
        const Point place = ride.settle();
        // The miss comes first, since a hit would use the trap up. The point lies two points
        // further out in the same direction: for FIRE, 81 points away instead of 79.
        EXPECT_EQ(ride.touch(place + grazing + grazing / grazing.length() * 2), NONE);
        EXPECT_EQ(ride.touch(place + grazing), collision);
        EXPECT_EQ(ride.hitType, collision == NONE ? Type::EMPTY : type);
        // The same touch again finds the trap spent, except for the laser, which goes on.
        EXPECT_EQ(ride.touch(place + grazing), type == Type::LASER ? LASER : NONE);

        ride.ride(1.5f, SPEED);
        EXPECT_TRUE(ride.all().empty());
    }
}

TEST(Traps, EachIsHeardOnceOnItsWay)
{
    // In the order of the enum. The empty entry belongs to the gravitational field, of which
    // nothing is heard on this way.
    constexpr const char* SOUNDS[] = { "fire", "fire", "water", "water", "forest", "forest", "light", "light", "dark",
        "dark", "flying_1", "flying_2", "flying_5", "laser", "", "spawn", "spawn", "attack", "spawn", "rubble",
        "forest" };
    static_assert(std::size(SOUNDS) == size_t(Type::EMPTY));

    support::Screen screen;
    const auto sounds = screen.add(BikeSoundController::create(screen.token()));
    sounds->loadPlumecrashsSound();
    sounds->loadWhiskertonSound();
    TrapRide ride({});
    ride.field->setBikeSoundController(sounds);
    const auto hearAfter = [&](float seconds) {
        ride.ride(seconds, SPEED, 0.1f);
        screen.step(2);
        return support::Ears::hear();
    };
    for (size_t type = 0; type < std::size(SOUNDS); ++type) {
        BikeReadMapData block;
        block.traps[0].slots[2].type = Type(type);
        ride.traps().pushNewSprites(block, road::BIKE_X + 2 * SPEED);
        // Silent for the first half second, then exactly one sound before the cell reaches the
        // bike at two seconds. A second sound would change the text that is heard.
        EXPECT_EQ(hearAfter(0.5f), "") << type;
        EXPECT_EQ(hearAfter(1.4f), SOUNDS[type]) << type;

        ride.traps().removeAllTraps();
        // Lets the last sound die away, so that it isn't counted for the next type. The number of
        // frames is limited in case it never does.
        for (int frame = 0; frame < 600 && !support::Ears::hear().empty(); ++frame)
            screen.step();
    }
}

TEST(Traps, AFieldShowsUntilItHasLeftAWideDisplay)
{
    support::Screen screen(support::WIDE_DISPLAY);
    TrapRide ride({ Type::GRAVITATIONAL_FIELD });
    // After 2.6 seconds the cell is at 225 - 540 = -315 and the centre of the field at -290. With
    // a radius of 200 its rim is at -90, still within a wide display. The next 0.2 seconds take it
    // 180 points further.
    ride.ride(2.6f, SPEED); // its rim is 90 points left of the design area
    EXPECT_TRUE(ride.all().at(0)->isVisible());
    ride.ride(0.2f, SPEED);
    EXPECT_FALSE(ride.all().at(0)->isVisible());
}

TEST(Traps, TheSampleQuestsHoldEveryTrapAndItem)
{
    support::Screen screen;
    RoadContents contents;
    for (const auto& quest : QuestMaster::getAll()) {
        for (auto battle : quest->getFbsQuest().quest_battles())
            contents.add(StageMaster::get(battle.stage_master_id())->getContents());
    }
    // EMPTY marks a free slot and RANDOM stands for a treasure box, which is checked on its own,
    // so neither may count as a kind. The 21 left are all the trap types there are.
    contents.trapTypes.erase(Type::EMPTY);
    contents.itemTypes.erase(ItemMaster::BikeMapItemType::EMPTY);
    contents.itemTypes.erase(ItemMaster::BikeMapItemType::RANDOM);
    EXPECT_EQ(contents.trapTypes.size(), 21u);
    EXPECT_EQ(contents.itemTypes.size(), 12u);
    EXPECT_TRUE(contents.hasTreasureBox);
}

TEST(Traps, WhatCanBeStompedDependsOnHowTheBikeComes)
{
    // above is the height of the bike over the trap. Rising, it passes unharmed from above the
    // middle but is hit from below it, unless it has just bounced.
    const struct {
        const char* how;
        float above;
        bool stomping, airborne, bounced;
        BikeTrapLayer::Collision collision;
    } CASES[] = {
        { "down on it", 20, true, true, false, BOUNCE },
        { "up past it", 20, false, true, false, NONE },
        { "up into it", -20, false, true, false, HIT },
        { "out of a bounce", -20, false, true, true, NONE },
    };
    support::Screen screen;
    for (Type type : { Type::WATER, Type::WHISKERTON_WATER, Type::PLUMECRASH_RED, Type::PLUMECRASH_BLUE }) {
        for (const auto& [how, above, stomping, airborne, bounced, collision] : CASES) {
            // A new ride for each case, as a bounce or a hit would spoil the trap for the next.
            TrapRide ride({ type });
            ride.ride(1.8f, SPEED);
            EXPECT_EQ(ride.touch(ride.settle() + Point(0, above), stomping, airborne, bounced), collision) << how;
            if (collision != BOUNCE)
                continue;

            // A stomped blue bird leaves four nodes, itself and three more. The other types stay a
            // single node.
            EXPECT_EQ(ride.all().size(), type == Type::PLUMECRASH_BLUE ? 4u : 1u);
            EXPECT_EQ(ride.touch(ride.settle(), true), NONE);
            // The road stands still, so only the trap's own motion counts. Birds drop below the
            // road in this half second, while the water traps are removed.
            ride.ride(0.5f, 0);
            const bool isBird = type == Type::PLUMECRASH_RED || type == Type::PLUMECRASH_BLUE;
            EXPECT_TRUE(isBird ? ride.all().back()->getPositionY() < 0 : ride.all().empty());
        }
    }
}

TEST(Traps, ABounceOrALaserSettlesTheFrame)
{
    support::Screen screen;
    // Both traps are within reach at the same moment. A bounce decides the result and the reported
    // type. With a laser the result is LASER, but the reported type is that of the fire which was
    // touched too.
    for (auto [first, collision] : { std::pair(Type::WATER, BOUNCE), std::pair(Type::LASER, LASER) }) {
        TrapRide ride({ first, Type::FIRE }, 4);
        ride.ride(2.05f, SPEED);
        EXPECT_EQ(ride.touch({ 200, 220 }, true), collision);
        EXPECT_EQ(ride.hitType, first == Type::WATER ? first : Type::FIRE);
        EXPECT_EQ(ride.touch({ 200, 220 }), first == Type::WATER ? NONE : LASER); // the fire is spent
    }
}

TEST(Traps, AThornWhollyInsideTheBikesCircleHits)
{
    support::Screen screen;
    TrapRide ride({ Type::FOREST });
    ride.ride(2, SPEED);
    // The outline of the thorn doesn't cross the bike's circle here, so a test for crossing edges
    // alone would miss it.
    EXPECT_EQ(ride.touch(ride.settle() + Point(15, 100)), HIT);
}

TEST(Traps, WithoutInterpolationOrThrownBackTheyGoByTheirOwnMotion)
{
    support::Screen screen;
    for (float speed : { 0.f, 100.f, -1000.f }) {
        TrapRide ride({ Type::DARK, Type::FOREST_ALT, Type::PLUMECRASH_RED });
        ride.ride(0.5f, SPEED);
        const Point before = ride.settle();
        if (speed > 0)
            ride.traps().disableTrapInterpolationUntilEnabledAgain();
        ride.traps().enableTrapInterpolation();
        ride.ride(0.5f, speed);
        // The dark trap falls 350 points a second whatever the road does, so 175 in half a second.
        // Sideways it only follows the road: 50 points to the left at a speed of 100, 500 to the
        // right at -1000. It is read as it stands, because settle() would take a step at SPEED.
        EXPECT_TRUE(isNear(ride.all()[0]->getPosition(), before - Point(speed / 2, 175)));
    }

    // FIRE shows at once on a moving road, but not while the road stands still.
    TrapRide standing({ Type::FIRE });
    standing.ride(0.5f, 0);
    EXPECT_FALSE(standing.all()[0]->isVisible());
}

TEST(Traps, ABirdWaitsWhileTheBikeIsThrownBack)
{
    support::Screen screen;
    TrapRide ride({ Type::PLUMECRASH_RED });
    // Brings the cell to 500 points before the bike, where a bird would be out already. The
    // backward step must not release it, and the first forward one does.
    ride.traps().slide(2 * SPEED - 500);
    ride.step(-SPEED, 0.01f);
    EXPECT_FALSE(ride.all().at(0)->isVisible());
    ride.step(SPEED, 0.01f);
    EXPECT_TRUE(ride.all().at(0)->isVisible());
}

TEST(Traps, ALaserFiresForItsLengthOrUntilTheCourseMovesOn)
{
    support::Screen screen;
    // Stands for the next part of the course. The laser is tested by switching from no part to
    // this one.
    const BikeMapPartsInstance next(StagePartsMaster::get("flat01"), false, nullptr, std::vector(3, Element::FIRE));
    for (bool movesOn : { false, true }) {
        TrapRide ride({ Type::LASER }, 9);
        int firingFrames = 0;
        for (int frame = 0; frame < 180; ++frame) {
            ride.parts = movesOn && frame >= 130 ? &next : nullptr;
            ride.step(SPEED);
            // Each touch is made at the same point and counted, which works because a laser isn't
            // spent by hitting.
            firingFrames += ride.touch({ 225, 235 }) == LASER;
        }
        // The beam starts around frame 120, when the cell passes the bike, and lasts 30 frames. If
        // the course moves on at frame 130, only 10 of them are left.
        EXPECT_NEAR(firingFrames, movesOn ? 10 : 30, 1);
        EXPECT_TRUE(ride.all().empty());
    }
}

TEST(Traps, RubbleBreaksOnTheRoadAndThenHarmsNobody)
{
    support::Screen screen;
    StageRide ride(17);
    // Only block 6 gets the rubble, so the loop below finds a single place.
    ride.course = [](int number, BikeReadMapData& block) {
        block.traps[0].slots[0].type = number == 6 ? Type::RUBBLE : Type::EMPTY;
    };
    ride.ride(1.3f, SPEED);

    Point place;
    ride.field->getTrapLayer()->forEachTrap([&](Type, const Node& rubble) { place = rubble.getPosition(); });
    // On the road by now, far below the height at which rubble in flight knocks the bike back.
    EXPECT_NEAR(place.y, 82, 3);
    // Neither a part of the course nor a place for the hit type is needed for the check.
    EXPECT_EQ(ride.field->getTrapLayer()->checkTrapsCollision(place, false, false, false, nullptr, nullptr), NONE);
}

TEST(Traps, AFieldSlowsHumsAndDrainsAtMostHalfOfTheHp)
{
    support::Screen screen;
    // An odd number, so that the rounding shows: half of 1001 is 500.
    BikeState::getInstance()->setHp(1001);
    for (bool isVulnerable : { true, false }) {
        TrapRide ride({ Type::GRAVITATIONAL_FIELD });
        int damage = 0;
        ride.isVulnerable = isVulnerable;
        ride.onFieldDamage = [&](int points) { damage += points; };
        ride.field->getBikeNode()->setPositionY(210 - 49);
        ride.ride(2, SPEED);

        const Point centre = ride.settle();
        // The factor grows evenly from 0.1 at the centre to 1 at the rim, 200 points away, so 100
        // points give 0.55. The pitch rises from -12 to 0 over the same way. The hum carries
        // further: half the volume at 600 points and none at 1200.
        for (auto [distance, factor, volume, pitch] :
            { std::array{ 0.f, 0.1f, 1.f, -12.f }, std::array{ 100.f, 0.55f, 1.f, -6.f },
                std::array{ 600.f, 1.f, 0.5f, 0.f }, std::array{ 1200.f, 1.f, 0.f, 0.f } }) {
            // Both start with values that no case expects, so an output left unwritten fails the
            // test.
            float heardVolume = -1;
            float heardPitch = 1;
            ride.traps().getGravitationalFieldSoundFactor(centre + Point(0, distance), &heardVolume, &heardPitch);
            EXPECT_FLOAT_EQ(ride.traps().getGravitationalFactor(centre + Point(0, distance)), factor);
            EXPECT_TRUE(isNear({ heardVolume, heardPitch }, { volume, pitch }, 0.001f));
        }

        const int onTheWayIn = damage;
        // Compares two truths: some damage, but less than 250, if the bike is vulnerable, and none
        // if it isn't.
        EXPECT_EQ(damage > 0 && damage < 250, isVulnerable);
        // On a standing road the field does no harm.
        ride.ride(1, 0);
        EXPECT_EQ(damage, onTheWayIn);
        for (int frame = 0; frame < 120; ++frame)
            ride.field->updateActionLayer(StageRide::FRAME, 1, SPEED, nullptr, ride.onFieldDamage, isVulnerable);
        // The damage taken on the way in counts towards the limit, so the total stops at 500 and
        // not 500 later.
        EXPECT_EQ(damage, isVulnerable ? 500 : 0);
    }
}

TEST(Traps, OneThatIsReusedStartsAfresh)
{
    support::Screen screen;
    TrapRide ride({ Type::WATER });
    ride.ride(2, SPEED);
    // Kept only to compare addresses: the layer must hand out the same node again.
    const Node* first = ride.all()[0];
    ASSERT_EQ(ride.touch(ride.settle(), true), BOUNCE);
    ride.traps().removeAllTraps();

    BikeReadMapData block;
    block.traps[0].slots[2].type = Type::WATER;
    ride.traps().pushNewSprites(block, 900);
    ride.ride(0.6f, SPEED);
    ASSERT_EQ(ride.all(), std::vector{ first });
    // The earlier stomp must not cling to the node, or the new trap would be harmless.
    EXPECT_EQ(ride.touch(ride.settle()), HIT);
}

TEST(Traps, AllTypesShowSideBySide)
{
    support::Screen screen;
    StageRide ride(7);
    BikeReadMapData block;
    for (int type = 0; type < int(Type::EMPTY); ++type) {
        // Cleared in each pass, or the traps of earlier passes would be laid again.
        block = {};
        // Three types share a column, in slots 0, 3 and 6, and the next three stand 90 points
        // further on. The club goes into slot 9 instead.
        block.traps[0].slots[Type(type) == Type::WHISKERTON_CLUB ? 9 : type % 3 * 3] = { Type(type), 9 };
        ride.field->getTrapLayer()->pushNewSprites(
            block, 420 + float(type / 3) * 90 - (Type(type) == Type::LASER ? 540 : 0));
    }
    // Without interpolation the traps keep to their own motion, so they stay side by side for the
    // picture.
    ride.field->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    ride.step(3000, 0);
    ride.ride(0.1f, 300);
    ride.ride(0.15f, 0);
    screen.savePicture("traps");

    int shown = 0;
    ride.field->getTrapLayer()->forEachTrap([&](Type, const Node& trap) { shown += trap.isVisible(); });
    EXPECT_EQ(shown, 21);
}
