/*
 * Creates the animated circles around unit and artifact pictures and places them in a scene at a
 * back and a front level. The create functions choose a file and stop its movies at the labels for
 * element or rank. The add functions build on them, position the results and skip those without a
 * file. standOnCircles() goes one step further and takes place, order and scale from a picture
 * that already stands in its parent.
 */
#include "game/ui/units/circles.h"

#include "game/assets/assetPath.h"
#include "game/master/elements/ElementUtil.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using enum Resources::QAV;

namespace {

// Rarity 6 still gets the ordinary circle, and 7 is the first to get the other one.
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

void addAround(Node& show, Point centre, const Ref<QAVNode>& circle, int z, Circles& added)
{
    if (!circle)
        return;
    // Replaces the 127 that createCircle() has set, so circles placed around a picture are more
    // solid than those made on their own.
    circle->setOpacity(AROUND_A_PICTURE);
    circle->setPosition(centre);
    show.addChild(circle, z);
    // Null circles have returned above, so the callers can use each entry without a test.
    added.push_back(circle);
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
    // The label is built from the number: rank 2 stops at "limitBreak_2". The rank isn't limited
    // here, so the file needs a label for each rank that is passed.
    stopAtLabel(circle, "limitBreak", "limitBreak_" + std::to_string(rank));
    stopAtLabel(circle, "effect", ElementUtil::getStringFromElement(element));
    return circle;
}

Circles addCircles(
    Node& show, Point centre, const AssetToken& token, const UnitMaster& unit, int limitBreakRank, CircleLevels levels)
{
    Circles circles;
    addAround(show, centre, createCircleNode(token, unit.getElement(), unit.getRarity(), false), levels.back, circles);
    // The lights follow the circle, back before front. If the circle's file is missing, the list
    // starts with a light.
    std::ranges::copy(
        addLimitBreakLights(show, centre, token, unit, limitBreakRank, levels), std::back_inserter(circles));
    return circles;
}

Circles addLimitBreakLights(
    Node& show, Point centre, const AssetToken& token, const UnitMaster& unit, int limitBreakRank, CircleLevels levels)
{
    Circles lights;
    // Rank 0 means that no limit is broken, and the empty list lets addCircles() go on with the
    // circle alone.
    if (limitBreakRank < 1)
        return lights;
    for (const auto& [side, z] : { std::pair(CircleSide::Back, levels.back), { CircleSide::Front, levels.front } }) {
        const auto light = createCircleLimitBreakNode(token, unit.getElement(), limitBreakRank, side, false);
        addAround(show, centre, light, z, lights);
    }
    return lights;
}

void standOnCircles(Node& picture, const AssetToken& token, const UnitMaster& unit, int limitBreakRank, int depth)
{
    const int z = picture.getLocalZOrder();
    // The circles become siblings of the picture, so its position and z order mean the same for
    // them. With a z of 5 and a depth of 1, the back lies at 4 and the front at 6.
    for (const auto& circle :
        addCircles(*picture.getParent(), picture.getPosition(), token, unit, limitBreakRank, { z - depth, z + 1 }))
        circle->setScale(picture.getScale());
}

void addArtifactCircles(Node& show, Point centre, const AssetToken& token,
    const std::pair<std::string, std::string>& paths, CircleLevels levels)
{
    // The first path goes in front and the second behind, the reverse of the order in
    // CircleLevels.
    for (const auto& [path, z] : { std::pair(paths.first, levels.front), std::pair(paths.second, levels.back) }) {
        // An empty path is sorted out before a file is looked for. These animations don't pass
        // through createCircle(), so neither of its opacities applies to them.
        const auto circle = path.empty() ? nullptr : QAVNode::create(assetPath(token, path));
        if (!circle)
            continue;
        circle->setPosition(centre);
        show.addChild(circle, z);
    }
}

void setCircleElement(QAVNode* animation, Element element)
{
    // The range test depends on the enum keeping all coloured elements together from FIRE to DARK.
    // Anything outside leaves the movie where it is.
    if (element >= Element::FIRE && element <= Element::DARK)
        stopAtLabel(animation, "magicCircle", ElementUtil::getStringFromElement(element));
}

}
