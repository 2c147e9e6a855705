/*
 * Checks how items and spheres are laid from the map's blocks, taken by the bike, drawn in by
 * magnets and changed by skills. A ride lays blocks 200 points wide from a course function, the
 * bike is put at a chosen point, and a collision check or some riding time then does the taking.
 * Spheres report through a handler that records their elements, while an item is the return value
 * of its check. Positions are worked out from the block number, so the course has to be set before
 * the road is laid.
 */
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/field/ItemField.h"
#include "game/battle/stages/field/SphereField.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

using namespace korvan;
using namespace engine;
using support::StageRide;
using Item = ItemMaster::BikeMapItemType;

namespace {

// Each call makes a group of its own. Spheres belong together only when a test hands the same
// pointer to several cells, and the pointer also lets it change the element later.
auto groupOf(Element element)
{
    auto group = std::make_shared<BikeMapSphereGroupInstance>(1);
    group->setElement(element);
    return group;
}

// A ride on stage 17 that notes the element of each sphere taken, in the order of arrival.
struct PickUpRide : StageRide {
    PickUpRide()
        : StageRide(17)
    {
        // Holds this object's address, so a ride must stay where it was made. A test may replace
        // the handler, and then nothing is noted.
        onGotSphere = [this](const auto& group, float) { taken.push_back(group->getElement()); };
    }

    // Lays the road with these spheres, each in the first column of its block, on row 4.
    void lay(std::map<int, BikeReadSphereData> cells)
    {
        // The cells are copied into the course, which is called again whenever more road is laid,
        // long after this call has returned.
        course = [cells](int number, BikeReadMapData& block) {
            if (cells.contains(number))
                block.spheres[0][4] = cells.at(number);
        };
        fill();
    }

    const std::vector<SphereSpriteNode*>& spheres() const { return field->getSphereField().getSpheres(); }
    // The picture sheet has cells of 56 points: an origin of (112, 0) is cell (2, 0). It tells
    // which picture a sphere shows, apart from what its group says.
    Point cellOf(size_t sphere) const { return spheres()[sphere]->getTextureRect().origin / 56; }
    // The point that touches things is 49 above the bike's position.
    void putBikePointAt(Point point) const { field->getBikeNode()->setPosition(point - Point(0, 49)); }

    std::vector<Element> taken;
};

}

TEST(Items, EachLiesInItsCellAndIsTakenOnceFromNearEnough)
{
    support::Screen screen;
    const BikeBehavior behavior;
    PickUpRide ride;
    std::set<const Texture*> pictures;
    // The remainder gives the blocks 0 to 13 the item types of the same numbers, so type 3 lies in
    // block 3, at 3 * 200 + 40 = 640.
    ride.course = [](int number, BikeReadMapData& block) { block.items[1][2] = Item(number % 14); };
    for (int type = 1; type <= 13; ++type) {
        if (Item(type) == Item::RANDOM)
            continue;
        ride.fill();
        const auto& item = dynamic_cast<Sprite&>(*ride.field->getItemField().getItems().at(0));
        const Point place = item.getPosition();
        pictures.insert(item.getTexture());
        if (type < 11)
            EXPECT_EQ(place, Point(type * 200 + 40, 235));

        // The reach upwards ends between 64 and 65 points. The second check at 64 finds nothing,
        // because the item has been taken.
        ride.putBikePointAt(place + Point(0, 65));
        EXPECT_EQ(ride.field->checkItemCollisions(behavior), Item::EMPTY);
        ride.putBikePointAt(place + Point(0, 64));
        EXPECT_EQ(ride.field->checkItemCollisions(behavior), Item(type));
        EXPECT_EQ(ride.field->checkItemCollisions(behavior), Item::EMPTY);
        // The first fill lays 11 blocks, 0 to 10. Dividing by the frame time makes one step cover
        // 600 points, which brings in the blocks 11 to 13; the places then no longer follow the
        // formula above.
        if (type == 10)
            ride.step(600 / StageRide::FRAME);
    }
    // Thirteen types without the random one, each with a picture of its own.
    EXPECT_EQ(pictures.size(), 12u);
}

TEST(Items, OneIsTakenAtATimeAndNoneIsLaidOnceTheGameIsOver)
{
    support::Screen screen;
    const BikeBehavior behavior;
    PickUpRide ride;
    ride.course = [](int, BikeReadMapData& block) {
        block.items[0][0] = Item::MAGNET, block.items[1][0] = Item::FEVER;
    };
    ride.fill();
    // Between the two items of block 1, which begins at 200, so both are within reach at once and
    // each check hands over one.
    ride.putBikePointAt({ 220, 85 });
    EXPECT_EQ(ride.field->checkItemCollisions(behavior), Item::MAGNET);
    EXPECT_EQ(ride.field->checkItemCollisions(behavior), Item::FEVER);

    ride.field->setGameActive(false);
    // 2700 points carry off the 2200 that were laid with items, so anything left would have come
    // from the new road.
    ride.ride(3, 900);
    EXPECT_TRUE(ride.field->getItemField().getItems().empty());
}

TEST(Spheres, LieLikeBricksAndAreTakenWithinReach)
{
    support::Screen screen;
    PickUpRide ride;
    ride.course = [](int number, BikeReadMapData& block) {
        if (number == 3) {
            block.spheres[1][0] = { groupOf(Element::WATER) };
            block.spheres[1][5] = { groupOf(Element::HEAL), false, false, 1.01f };
        }
    };
    ride.fill();
    // Column 1 of block 3 is at 3 * 200 + 40 = 640. Rows are 50 apart from 85 up, so row 5 is at
    // 335, and as an odd row it is shifted 20 to the left.
    EXPECT_EQ(ride.spheres()[0]->getPosition(), Point(640, 85));
    EXPECT_EQ(ride.spheres()[1]->getPosition(), Point(620, 335));
    EXPECT_EQ(ride.cellOf(0), Point(2, 0));
    // The agility just above 1 puts this sphere on another row of the picture sheet.
    EXPECT_EQ(ride.cellOf(1), Point(1, 2));

    // At 85 it is out of reach, at 84 it is taken, and the repeated 84 shows that it isn't taken
    // twice.
    for (float distance : { 85, 84, 84 }) {
        ride.putBikePointAt({ 640 - distance, 85 });
        ride.field->checkSphereCollisions();
        EXPECT_EQ(ride.taken.size(), distance < 85 ? 1u : 0u);
    }
    ride.ride(1, 900);
    EXPECT_TRUE(ride.spheres().empty());
}

TEST(Spheres, AMagnetFetchesThoseNearbyEvenFromOffTheScreen)
{
    support::Screen screen;
    PickUpRide ride;
    // They lie at 0, 800 and 1000. The magnet takes the second and leaves the third.
    ride.lay(
        { { 0, { groupOf(Element::FIRE) } }, { 4, { groupOf(Element::DARK) } }, { 5, { groupOf(Element::HEAL) } } });
    ride.field->collectSpheres();
    // 600 points of road pass, enough to carry the first sphere off the left of the screen, and
    // none has arrived yet.
    ride.ride(0.2f, 3000);
    EXPECT_TRUE(ride.taken.empty());
    ride.ride(0.25f, 0);
    EXPECT_EQ(ride.taken, (std::vector{ Element::FIRE, Element::DARK }));

    ride.field->collectSpheres();
    // Clearing also drops the spheres that are already on their way, so the count stays at 2.
    ride.field->clearSpheres();
    ride.ride(0.5f, 0);
    EXPECT_EQ(ride.taken.size(), 2u);
}

TEST(Spheres, ARubMagnetDrawsInTheRestOfATouchedGroup)
{
    support::Screen screen;
    BikeState::getInstance()->setRubMagnet(1);
    PickUpRide ride;
    const auto group = groupOf(Element::LIGHT);
    // The two of the shared group are at 200 and 1800 with a foreign one at 400 between them.
    // Touching the first fetches the far one and leaves the nearer.
    ride.lay({ { 1, { group } }, { 2, { groupOf(Element::DARK) } }, { 9, { group } } });
    ride.putBikePointAt({ 200, 285 });
    ride.field->checkSphereCollisions();
    ride.ride(0.5f, 0);
    EXPECT_EQ(ride.taken, std::vector(2, Element::LIGHT));
}

TEST(Spheres, AHandlerMayClearTheField)
{
    support::Screen screen;
    PickUpRide ride;
    ride.lay({ { 1, { groupOf(Element::FIRE) } }, { 2, { groupOf(Element::DARK) } } });
    int count = 0;
    // Clears the spheres from inside the call that reports one. The second was on its way too, but
    // must not be reported after that.
    ride.onGotSphere = [&](const auto&, float) { ++count, ride.field->clearSpheres(); };
    ride.field->collectSpheres();
    ride.ride(0.5f, 0);
    EXPECT_EQ(count, 1);
}

TEST(Spheres, AChangeRunsRightAsAWaveAndSparesFever)
{
    support::Screen screen;
    PickUpRide ride;
    const auto fever = groupOf(Element::FIRE);
    ride.lay({ { 1, { groupOf(Element::FIRE) } }, { 2, { fever, false, true } }, { 6, { groupOf(Element::DARK) } } });
    // The groups change at once, as the next lines show, while the pictures follow later, the
    // farther to the right the later.
    ride.field->changeSpheresElement(Element::WATER);
    EXPECT_EQ(ride.spheres()[2]->getSphereGroupInstance()->getElement(), Element::WATER);
    EXPECT_EQ(fever->getElement(), Element::FIRE);

    ride.ride(0.5f, 0);
    EXPECT_EQ(ride.cellOf(0), Point(2, 0));
    EXPECT_EQ(ride.cellOf(2), Point(0, 1)); // 1000 points take 0.54 s
    ride.ride(0.1f, 0);
    EXPECT_EQ(ride.cellOf(2), Point(2, 0));

    // Of the agilities 2 and 1.5 the higher stays; they are neither multiplied nor replaced by the
    // latest. The plain buff passes over the fever sphere, which only the fever buff reaches.
    ride.field->changeSpheresAgility(
        Element::WATER, *SkillComponentMaster::create(SkillComponentType::BUFF_AGILITY), 2);
    ride.field->changeSpheresAgility(
        Element::WATER, *SkillComponentMaster::create(SkillComponentType::BUFF_AGILITY), 1.5f);
    ride.field->changeSpheresAgility(Element::FIRE, *SkillComponentMaster::create(SkillComponentType::BUFF_AGILITY), 3);
    // Agility shows in the picture too, and again the wave needs time to get to the last sphere.
    ride.ride(0.6f, 0);
    EXPECT_EQ(ride.spheres()[0]->getAgility(), 2);
    EXPECT_EQ(ride.cellOf(2), Point(0, 3));
    EXPECT_EQ(ride.spheres()[1]->getAgility(), 1);
    ride.field->changeSpheresAgility(
        Element::FIRE, *SkillComponentMaster::create(SkillComponentType::BUFF_AGILITY_FEVER), 3);
    EXPECT_EQ(ride.spheres()[1]->getAgility(), 3);
}

TEST(Spheres, OneThatIsReusedShowsItsNewGroup)
{
    support::Screen screen;
    PickUpRide ride;
    const auto old = groupOf(Element::FIRE);
    // Block 12 is beyond the 11 that are laid at first, so its sphere comes only once the first
    // one's node is free.
    ride.lay({ { 0, { old } }, { 12, { groupOf(Element::WATER) } } });
    const SphereSpriteNode* first = ride.spheres()[0];
    ride.ride(0.1f, 900);
    // Changed once the sphere is past the left edge. Both groups are water when the node is used
    // again, yet the node last drew fire, so it has to be drawn anew.
    old->setElement(Element::WATER);
    ride.ride(0.4f, 900);
    ASSERT_EQ(ride.spheres().at(0), first);
    EXPECT_EQ(ride.cellOf(0), Point(2, 0));
}

TEST(WarningSigns, StayOnTheScreenFollowTheirGroupAndGoWhenItArrives)
{
    support::Screen screen;
    PickUpRide ride;
    const auto group = groupOf(Element::HEAL);
    ride.course = [&](int number, BikeReadMapData& block) {
        if (number == 10 || number == 17)
            block.spheres[0][11] = { number == 10 ? group : groupOf(Element::DARK), true };
    };
    // After 450 points block 10 is at 1550, still to the right of the screen, and block 17 isn't
    // laid yet.
    ride.ride(0.5f, 900);
    const auto& signs = ride.field->getSphereField().getSigns();
    ASSERT_EQ(signs.size(), 1u);
    EXPECT_FLOAT_EQ(signs[0]->getWorldBoundingBox().maxY(), 640);
    const Node* gauge = screen.find({ 1 }, signs[0]);
    const auto* icon = screen.find<Sprite>({ 3 }, signs[0]->getChildren()[0]);
    const Texture* heart = icon->getTexture();
    EXPECT_TRUE(gauge->isVisible());

    group->setElement(Element::FIRE);
    // The sign reads its group's element as the ride steps, so a frame has to pass.
    ride.step(900);
    EXPECT_NE(icon->getTexture(), heart);
    EXPECT_FALSE(gauge->isVisible()); // there is no party

    // Block 10 has now come onto the screen, which ends its warning. Another 450 points bring
    // block 17 into the laid road, and the same sign is used for it.
    ride.ride(0.5f, 900);
    EXPECT_FALSE(signs[0]->isVisible());
    ride.ride(0.5f, 900);
    ASSERT_EQ(signs.size(), 1u);
    EXPECT_TRUE(signs[0]->isVisible());
    ride.field->clearSphereWarningSigns();
    EXPECT_FALSE(signs[0]->isVisible());
}
