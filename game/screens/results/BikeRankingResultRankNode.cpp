/*
 * Builds one ranking row out of two layouts: the window with name, score and frame, and a block
 * with rank, leaf and leader that takes the place of a marker node in it. init() has to succeed
 * before anything else is called, since the other methods use the nodes it sets up. It fills the
 * row through updateValues(), which can be called again later to change the row in place. shine()
 * then moves the light that clipSweep() has put inside a clipping node.
 */
#include "game/screens/results/BikeRankingResultRankNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/NineSliceSprite.h"
#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;

namespace {

using Image = Resources::Image;

enum Tag { PLACE = 2, NAME, SCORE = 5, FRAME = 7, GROUND_OF_OTHERS, GROUND_OF_PLAYER, SWEEP };
// Tags count only within their own layout: 3 is NAME in the window but LEAF in this block, so each
// must be looked up in the right one.
enum BlockTag { RANK = 1, LEAF = 3, LEADER };

constexpr Point GLOW_POSITION{ 6, 1 };
constexpr Point SWEEP_WAY{ 635, 0 };
constexpr float SWEEP_SECONDS = 0.3f;
constexpr float SWEEP_RATE = 2.5f;
constexpr float GLOW_SECONDS = 0.4f;

constexpr int LAST_RANK_WITH_A_LEAF = 10;

// The first three ranks have their own.
struct Honours {
    Image leaf;
    Image frame;
};

Honours honoursOf(int rank)
{
    switch (rank) {
    case 1: return { Image::Leaf01, Image::Window07_01 };
    case 2: return { Image::Leaf02, Image::Window07_02 };
    case 3: return { Image::Leaf03, Image::Window07_03 };
    // Shared by all ranks from 4 on. updateValues() hides the leaf from 11 on, but the frame
    // stays.
    default: return { Image::Leaf04, Image::Window07_04 };
    }
}

}

void BikeRankingResultRankNode::getRequiredAssets(AssetNames& names)
{
    using enum Image;
    addAssets(names, Leaf01, Leaf02, Leaf03, Leaf04, RankingWindowGlow, Window07_01, Window07_02, Window07_03,
        Window07_04, Resources::Layout::RankingWindow, Resources::Layout::BikeUnitRanking);
}

void BikeRankingResultRankNode::getRequiredContentAssets(AssetNames& names, const std::string& leaderImagePath)
{
    names.insert(leaderImagePath);
}

bool BikeRankingResultRankNode::init(const AssetToken& assetToken, bool isPlayer, const std::string& name,
    const std::string& leaderImagePath, const std::string& score, int rank)
{
    token = assetToken;
    root = loadLayout(token, Resources::Layout::RankingWindow);
    root->setAnchorPoint(ANCHOR_CENTER);
    // The layout holds both grounds and one is hidden. clipSweep() still measures the player's
    // ground when it is the hidden one.
    root->child(isPlayer ? GROUND_OF_OTHERS : GROUND_OF_PLAYER)->setVisible(false);
    root->write(NAME, name);

    const Node* place = root->child(PLACE);
    rankBlock = loadLayout(token, Resources::Layout::BikeUnitRanking);
    rankBlock->setPosition(place->getPosition());
    rankBlock->setAnchorPoint(place->getAnchorPoint());
    root->addChild(rankBlock, place->getLocalZOrder());

    clipSweep();
    updateValues(score, rank, leaderImagePath);
    addChild(root);

    glow = Sprite::create(assetPath(token, Image::RankingWindowGlow));
    if (glow) {
        glow->setPosition(GLOW_POSITION);
        glow->setVisible(false);
        // Added after the row, but -1 puts it behind.
        addChild(glow, -1);
    }
    return true;
}

// The light shows only within the row.
void BikeRankingResultRankNode::clipSweep()
{
    const Node* ground = root->child(GROUND_OF_PLAYER);
    // The Ref keeps the light alive between leaving root and joining the clipping node.
    const Ref<Node> light(root->child(SWEEP));
    const auto stencil = ColorLayer::create({ 0, 0, 0, 255 });
    stencil->setContentSize(ground->getContentSize());
    const auto clipping = ClippingNode::create(stencil);
    clipping->setContentSize(ground->getContentSize());
    clipping->setAnchorPoint(ground->getAnchorPoint());
    clipping->setPosition(ground->getPosition());
    clipping->setScale(ground->getScaleX(), ground->getScaleY());

    const Size half = ground->getContentSize() / 2;
    // Turns the position in root into one inside the clipping node, whose origin is a corner,
    // taking the ground to be anchored at its centre. With a ground of 600 by 100 at (320, 60), a
    // light at (20, 60) lands at (0, 50), on the left edge.
    light->setPosition(light->getPosition() - ground->getPosition() + Point(half.width, half.height));
    light->setVisible(false);
    sweep = light.get();
    root->addChild(clipping, light->getLocalZOrder());
    light->removeFromParent();
    clipping->addChild(light);
}

void BikeRankingResultRankNode::updateValues(const std::string& score, int rank, const std::string& leaderImagePath)
{
    root->write(SCORE, score);
    rankBlock->write(RANK, fmt::format("{}r", rank));

    const Honours honours = honoursOf(rank);
    const auto show = [](Sprite* sprite, const std::string& path) {
        // Only the picture is exchanged, so the node keeps its place and order. If the new one
        // can't be loaded, the earlier one stays.
        if (const auto picture = Sprite::create(path))
            sprite->setFrame(picture->getFrame());
        sprite->setScale(1); // the layout only has the place
    };
    show(rankBlock->child<Sprite>(LEAF), assetPath(token, honours.leaf));
    rankBlock->child(LEAF)->setVisible(rank <= LAST_RANK_WITH_A_LEAF);
    show(rankBlock->child<Sprite>(LEADER), assetPath(token, leaderImagePath));
    if (const auto frame = NineSliceSprite::create(assetPath(token, honours.frame)))
        root->child<NineSliceSprite>(FRAME)->setFrame(Ref(frame->getFrame()));
}

void BikeRankingResultRankNode::shine()
{
    using namespace actions;
    sweep->setVisible(true);
    // The move is relative and nothing takes the light back afterwards, so a row is good for one
    // sweep.
    sweep->runAction(sequence({ easeOut(moveBy(SWEEP_SECONDS, SWEEP_WAY), SWEEP_RATE), hide() }));
    if (glow) {
        glow->setVisible(true);
        glow->runAction(fadeOut(GLOW_SECONDS));
    }
}

}
