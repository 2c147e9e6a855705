/*
 * Lays squares out as a grid in the rectangle around a set of nodes, choosing the column count
 * first, from which the size of a square and the rows follow.
 */
#include "game/ui/setSideBySide.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float FILLED = 0.93f; // of a square's place; the rest is a gap

Rect getSharedRoom(std::span<Node* const> places)
{
    // Starts from the first box, so there must be at least one place.
    Point low = places.front()->getBoundingBox().origin;
    Point high = low;
    for (const Node* place : places) {
        const Rect box = place->getBoundingBox();
        low = { std::min(low.x, box.minX()), std::min(low.y, box.minY()) };
        high = { std::max(high.x, box.maxX()), std::max(high.y, box.maxY()) };
    }
    return { low, Size{ high.x - low.x, high.y - low.y } };
}

// As few as leave a row for every square.
int countColumns(Size room, int squares)
{
    int columns = 1;
    // The cast drops a row that doesn't fit whole. Five squares in 300 by 200 get 0 places with
    // one column, 2 with two and 6 with three, so three it is.
    while (columns * static_cast<int>(room.height * columns / room.width) < squares)
        ++columns;
    return columns;
}

}

void setSideBySide(const std::vector<Node*>& squares, std::span<Node* const> places)
{
    const Rect room = getSharedRoom(places);
    const int count = static_cast<int>(squares.size());
    const int columns = countColumns(room.size, count);
    const int lastRow = (count - 1) / columns;
    const float side = room.size.width / columns;
    // The rows are centred on the room's height: two rows of side 100 start 50 above the middle.
    const Point first{ room.minX() + side / 2, room.center().y + side * lastRow / 2 };
    for (int index = 0; index < count; ++index) {
        squares[index]->setAnchorPoint(ANCHOR_CENTER);
        squares[index]->setScale(side * FILLED / squares[index]->getContentSize().width);
        squares[index]->setPosition(first + Point(side * (index % columns), -side * (index / columns)));
    }
}

}
