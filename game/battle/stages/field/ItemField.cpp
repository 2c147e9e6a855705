/*
 * Lays the items and treasure boxes of each road block, moves them with the road and hands them
 * out when the bike touches them. lay reads the block and add puts a sprite from the spare ones on
 * the layer; slide or take puts it back. The two tables supply pictures, and ITEMS also the touch
 * radius. A treasure box carries its index in the quest from the draw until it is taken, since
 * that is how the quest is told which box was gained.
 */
#include "game/battle/stages/field/ItemField.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/TreasureBox.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/battle/rules/road/BikeReadMapData.h"
#include "game/battle/stages/field/Depth.h"
#include "game/ui/animation/loadTexture.h"

#include <strings.h>

namespace korvan {

using namespace engine;

namespace {

using Type = ItemField::Type;
using Picture = Resources::Image;
using Feature = BikeAssetFeature;

// The grid of ordinary items. Treasure boxes use that of the spheres instead: column 2, row 1 is x
// + 80 and 75 points up for an item, but x + 60 and 50 points up for a box.
constexpr Size CELL{ 40, 75 };

// Ties an item to its picture, to the feature that needs the picture and to the getter of its
// touch radius. A type without a row here is not laid as an ordinary item.
struct ItemKind {
    Type type;
    Picture picture;
    Feature::Feature feature;
    float (BikeBehavior::*getRadius)() const;
};

struct BoxGrade {
    const char* name;
    Picture picture;
};

// clang-format off
constexpr ItemKind ITEMS[] = {
    { Type::FLIGHT,                Picture::ItemWing,                Feature::ITEM_WING,             &BikeBehavior::getRadiusFlightItemCollision },
    { Type::MINI_FLIGHT,           Picture::ItemMiniWing,            Feature::ITEM_MINI_WING,        &BikeBehavior::getRadiusFlightItemCollision },
    { Type::MAGNET,                Picture::ItemMagnet,              Feature::ITEM_MAGNET,           &BikeBehavior::getRadiusMagnetItemCollision },
    { Type::INVINCIBLE,            Picture::ItemInvincible,          Feature::ITEM_INVINCIBLE,       &BikeBehavior::getRadiusInvincibleItemCollision },
    { Type::FEVER,                 Picture::ItemFever,               Feature::ITEM_FEVER,            &BikeBehavior::getRadiusFeverItemCollision },
    { Type::SKILL_WAIT_DOWN,       Picture::ItemSkillTurn,           Feature::ITEM_SKILL_TURN,       &BikeBehavior::getRadiusSkillWaitDownItemCollision },
    { Type::SPHERE_CHANGE_FIRE,    Picture::ItemSphereChangeFire,    Feature::SPHERE_CHANGE_FIRE,    &BikeBehavior::getRadiusChangeSphereItemCollision },
    { Type::SPHERE_CHANGE_WATER,   Picture::ItemSphereChangeWater,   Feature::SPHERE_CHANGE_WATER,   &BikeBehavior::getRadiusChangeSphereItemCollision },
    { Type::SPHERE_CHANGE_FOREST,  Picture::ItemSphereChangeForest,  Feature::SPHERE_CHANGE_FOREST,  &BikeBehavior::getRadiusChangeSphereItemCollision },
    { Type::SPHERE_CHANGE_LIGHT,   Picture::ItemSphereChangeLight,   Feature::SPHERE_CHANGE_LIGHT,   &BikeBehavior::getRadiusChangeSphereItemCollision },
    { Type::SPHERE_CHANGE_DARK,    Picture::ItemSphereChangeDark,    Feature::SPHERE_CHANGE_DARK,    &BikeBehavior::getRadiusChangeSphereItemCollision },
    { Type::SPHERE_CHANGE_RAINBOW, Picture::ItemSphereChangeRainbow, Feature::SPHERE_CHANGE_RAINBOW, &BikeBehavior::getRadiusChangeSphereItemCollision },
};

// The names are compared with the type of the drawn box, without regard to case. A box of any
// other type is not laid.
constexpr BoxGrade BOXES[] = {
    { "rainbow", Picture::ItemTreasureBoxRainbow },
    { "gold",    Picture::ItemTreasureBoxGold },
    { "silver",  Picture::ItemTreasureBoxSilver },
    { "bronze",  Picture::ItemTreasureBoxBronze },
};
// clang-format on

const ItemKind* findKind(Type type)
{
    // Null for a type without a row, which RANDOM relies on: lay and radiusOf then treat it as a
    // treasure box.
    const ItemKind* kind = std::ranges::find(ITEMS, type, &ItemKind::type);
    return kind == std::end(ITEMS) ? nullptr : kind;
}

float radiusOf(Type type, const BikeBehavior& behavior)
{
    const ItemKind* kind = findKind(type);
    return kind ? (behavior.*kind->getRadius)() : behavior.getRadiusTreasureBoxItemCollision();
}

}

void ItemField::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    for (const ItemKind& kind : ITEMS) {
        if (features.getFeatureAvailable(kind.feature))
            addAssets(names, kind.picture);
    }
    for (const BoxGrade& grade : BOXES) {
        if (features.getFeatureAvailable(Feature::TREASURE_BOX))
            addAssets(names, grade.picture);
    }
}

ItemField::ItemField(const AssetToken& token, Node& parts)
    : token(token)
{
    // Items have a layer to themselves, above the road's segments and below the spheres, so slide
    // and take can go through its children without meeting anything else.
    parts.addChild(layer, field::ITEMS);
}

void ItemField::lay(const BikeReadMapData& block, float x, bool withTreasureBoxes)
{
    for (int column = 0; column < BikeReadMapData::ITEM_COLUMNS; ++column) {
        for (int row = 0; row < BikeReadMapData::ITEM_SLOTS; ++row) {
            const Type type = block.items[column][row];
            if (type == Type::EMPTY)
                continue;

            // RANDOM without treasure boxes, like an unknown type, leaves the cell empty and draws
            // nothing from the quest.
            if (const ItemKind* kind = findKind(type))
                add(type, kind->picture, { x + CELL.width * column, road::GROUND + CELL.height * row });
            else if (type == Type::RANDOM && withTreasureBoxes)
                addTreasureBox(field::placeOfSphere(x, column, row));
        }
    }
}

// The quest says whether a box comes now, and which.
void ItemField::addTreasureBox(Point place)
{
    const auto& quest = BikeState::getInstance()->getQuest();
    if (!quest)
        return;

    // Each RANDOM cell makes one draw, even if no box comes of it. A negative index or a null box
    // means none.
    const auto [index, box] = quest->drawTreasureBox();
    for (const BoxGrade& grade : BOXES) {
        if (index >= 0 && box && strcasecmp(box->getType().c_str(), grade.name) == 0)
            add(Type::RANDOM, grade.picture, place, index);
    }
}

void ItemField::add(Type type, Picture picture, Point place, int treasureBoxIndex)
{
    // A texture that couldn't be loaded stays in the map as null, so its file isn't tried again
    // for each item.
    const auto [texture, isNew] = textures.try_emplace(picture);
    if (isNew)
        texture->second = loadTexture(token, picture);
    if (!texture->second)
        return;

    // A spare sprite may still carry the values of its last use, so type, index, texture and place
    // are all set anew.
    const auto item = spareItems.take();
    item->itemType = type;
    item->treasureBoxIndex = treasureBoxIndex;
    item->showWholeTexture(texture->second);
    item->setPosition(place);
    layer->addChild(item);
}

void ItemField::slide(const field::Slide& slide)
{
    // The test itself moves the item, so it has to run exactly once per item and frame. Items that
    // have left the screen go back to the spare ones.
    spareItems.putBackIf(*layer, [&](Node& item) { return slide.carry(item); });
}

// At most one item is taken per call, the first within reach in the layer's order and not the
// nearest. EMPTY means that none was.
Type ItemField::take(Point bikePoint, const BikeBehavior& behavior)
{
    for (const Ref<Node>& child : layer->getChildren()) {
        // Holds only as long as nothing but BikeItemSprite is put on the layer.
        auto& item = static_cast<BikeItemSprite&>(*child);
        if (item.getPosition().distanceTo(bikePoint) >= radiusOf(item.itemType, behavior))
            continue;

        // Only boxes are reported to the quest here; for other items the caller gets the type and
        // nothing more happens.
        if (const auto& quest = BikeState::getInstance()->getQuest(); quest && item.itemType == Type::RANDOM)
            quest->gainTreasureBoxAt(item.treasureBoxIndex);
        // The loop must end here, since putting an item back may change the children it runs over.
        // The type is read afterwards, so the spare store has to keep the sprite alive.
        spareItems.putBack(item);
        return item.itemType;
    }
    return Type::EMPTY;
}

}
