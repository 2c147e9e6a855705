#include "game/ui/units/circles.h"

#include "game/assets/assetPath.h"
#include "game/master/elements/ElementUtil.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using enum Resources::QAV;

namespace {

constexpr int LOWEST_HIGH_RARITY = 7;
constexpr int HALF_CLEAR = 127;
constexpr int AROUND_A_PICTURE = 191;

Ref<QAVNode> createCircle(const AssetToken& token, Resources::QAV file, bool isSteppedByOwner)
{
    const auto circle = QAVNode::create(assetPath(token, file), isSteppedByOwner);
    if (circle) {
        circle->setOpacity(HALF_CLEAR);
        circle->update(0);
    }
    return circle;
}

void placeAround(Node& picture, const Ref<QAVNode>& circle, int z)
{
    if (!circle)
        return;
    circle->setOpacity(AROUND_A_PICTURE);
    circle->setScale(picture.getScale());
    circle->setPosition(picture.getPosition());
    picture.getParent()->addChild(circle, picture.getLocalZOrder() + z);
}

}

void getCircleAssets(AssetNames& files)
{
    addAssets(files, MagicCircle, MagicCircleHighRarity, MagicCircleLimitBreakBack, MagicCircleLimitBreakFront);
}

Ref<QAVNode> createCircleNode(const AssetToken& token, Element element, int rarity, bool isSteppedByOwner)
{
    const auto circle =
        createCircle(token, rarity < LOWEST_HIGH_RARITY ? MagicCircle : MagicCircleHighRarity, isSteppedByOwner);
    stopAtLabel(circle, "scene", "vertical");
    setCircleElement(circle, element);
    return circle;
}

Ref<QAVNode> createCircleLimitBreakNode(
    const AssetToken& token, Element element, int rank, CircleSide side, bool isSteppedByOwner)
{
    const auto file = side == CircleSide::Front ? MagicCircleLimitBreakFront : MagicCircleLimitBreakBack;
    const auto circle = createCircle(token, file, isSteppedByOwner);
    stopAtLabel(circle, "limitBreak", "limitBreak_" + std::to_string(rank));
    stopAtLabel(circle, "effect", ElementUtil::getStringFromElement(element));
    return circle;
}

void standOnCircles(Node& picture, const AssetToken& token, const UnitMaster& unit, int limitBreakRank, int depth)
{
    const Element element = unit.getElement();
    placeAround(picture, createCircleNode(token, element, unit.getRarity(), false), -depth);
    if (limitBreakRank < 1)
        return;
    placeAround(picture, createCircleLimitBreakNode(token, element, limitBreakRank, CircleSide::Back, false), -depth);
    placeAround(picture, createCircleLimitBreakNode(token, element, limitBreakRank, CircleSide::Front, false), 1);
}

void setCircleElement(QAVNode* animation, Element element)
{
    if (element >= Element::FIRE && element <= Element::DARK)
        stopAtLabel(animation, "magicCircle", ElementUtil::getStringFromElement(element));
}

}
