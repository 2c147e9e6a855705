/*
 * Fills one list row with a bike's name, total level, picture and parts. init() loads the layout
 * once, and setData() may then run again and again on the same row, so it overwrites whatever the
 * bike before left there.
 */
#include "game/screens/garage/bikes/BikeBoxListNode.h"

#include "engine/text/Label.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/placeBike.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag {
    BIKE = 1,
    SUB_PARTS_2 = 3,
    SELECTED_TAG = 5,
    TOTAL_LEVEL = 6,
    SELECTED = 8,
    NAME = 10,
    SUB_PARTS_1 = 13,
    MAIN_PARTS = 14
};
constexpr float BIKE_SCALE = 0.9f;
constexpr float ROOM_FOR_NAME = 214; // up to the parts
}

bool BikeBoxListNode::init(const AssetToken& granted)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::GarageBikeListContents);
    setCascadeOpacityEnabled(true);
    return true;
}

void BikeBoxListNode::setData(const BikeBox& bike, bool isSelected)
{
    layout->setChildrenVisible({ SELECTED, SELECTED_TAG }, isSelected);
    auto* name = layout->child<Label>(NAME);
    name->setString(bike.getName());
    // Long names shrink to fit: a width of 428 gives 214 / 428 = 0.5, while a width of 100 stays
    // at 1. The inner max() keeps an empty name from dividing by zero.
    name->setScale(std::min(1.0f, ROOM_FOR_NAME / std::max(name->getContentSize().width, 1.0f)));
    layout->write(TOTAL_LEVEL, std::to_string(bike.getTotalPartsLevel()));
    if (auto* picture = placeBike(*layout->child(BIKE), token, bike.getBikeSkinMaster())) {
        picture->setDoUpdate(false);
        picture->setScale(BIKE_SCALE);
    }
    placeParts(*layout, token, bike, { MAIN_PARTS, SUB_PARTS_1, SUB_PARTS_2 });
}

}
