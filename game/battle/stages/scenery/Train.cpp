/*
 * Lets a train cross the scenery at random moments, either driving through from the left or
 * standing still and being scrolled past from the right. One node holds all the cars, and its
 * visibility tells waiting from crossing: while it is hidden, slide rolls for a departure, and
 * setOut then picks the number of cars and the starting edge. makePiece builds the piece from its
 * pictures.
 */
#include "game/battle/stages/scenery/SceneryPiece.h"

#include "engine/scene/View.h"
#include "game/base/Random.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int FRAMES_BETWEEN_TRAINS = 1800; // on average
constexpr size_t FEW_CARS = 2;
constexpr size_t MANY_CARS = 6;
constexpr float COUPLING = 20; // by which the cars overlap
constexpr float POINTS_PER_SECOND = 1800;

// It runs on the closest strip of the tunnel.
constexpr float TRACK_SPEED = 0.9f;
constexpr float TRACK_FOLLOWS = 0.6f;
constexpr float TRACK_HEIGHT = 136;

class TrainPiece : public SceneryPiece {
public:
    TrainPiece(bool moves, std::vector<Ref<Sprite>> allCars, Node& layer)
        : moves(moves)
        , cars(std::move(allCars))
    {
        // The order falls from head to tail, so that each car lies over the one behind it where
        // they overlap.
        for (size_t index = 0; index < cars.size(); ++index)
            train->addChild(cars[index], static_cast<int>(cars.size() - index));
        train->setVisible(false);
        layer.addChild(train);
    }

    void slide(Frame& frame) override
    {
        if (!train->isVisible()) {
            // One chance in 1800 at each call: at 60 calls a second, a wait of about 30 seconds.
            if (Random::getInstance()->getRandomInt(0, FRAMES_BETWEEN_TRAINS - 1) != 0)
                return;
            setOut();
        }

        const float x = train->getPositionX() + (moves ? frame.dt * POINTS_PER_SECOND : 0) - frame.dx * TRACK_SPEED;
        train->setPosition({ x, TRACK_HEIGHT + frame.lift * TRACK_FOLLOWS });
        const float end = x + length - COUPLING + cars.back()->getContentSize().width;
        train->setVisible(moves ? x < visibleSize().width : end > 0);
    }

private:
    void setOut()
    {
        const size_t middleCars = Random::getInstance()->getRandomInt(0, 1) == 0 ? FEW_CARS : MANY_CARS;
        length = COUPLING;
        // A hidden car adds nothing to the length, so the tail closes up to the last visible
        // middle car. With cars 200 wide and two in the middle, the visible ones stand at 0, 180,
        // 360 and 540, and the length comes to 740.
        for (size_t index = 0; index < cars.size(); ++index) {
            Sprite& car = *cars[index];
            car.setVisible(index <= middleCars || index == cars.size() - 1);
            car.setPositionX(length - COUPLING);
            length += car.isVisible() ? car.getContentSize().width - COUPLING : 0;
        }
        train->setPositionX(moves ? -length : visibleSize().width);
        train->setVisible(true);
    }

    bool moves;
    std::vector<Ref<Sprite>> cars; // from left to right: the head, the most middle cars that there are, the tail
    Ref<Node> train = Node::create();
    float length = 0;
};

}

// Without its pictures no train comes.
SceneryPiecePtr makePiece(const scenery::Train& block, const SceneryPiece::Site& site)
{
    std::vector<Ref<Sprite>> cars{ site.loadPicture(block.head) };
    for (size_t count = 0; count < MANY_CARS; ++count)
        cars.push_back(site.loadPicture(block.car));
    cars.push_back(site.loadPicture(block.tail));

    // TrainPiece uses its cars without looking for null, so one missing picture is enough to fall
    // back to the plain piece.
    if (std::ranges::any_of(cars, [](const Ref<Sprite>& car) { return !car; }))
        return std::make_unique<SceneryPiece>();
    return std::make_unique<TrainPiece>(block.moves, std::move(cars), site.layer);
}

}
