/*
 * Fills a loaded layout with a deck's thumbnails and marks its totals and units. build() has to
 * run first and only once, since it appends to the vectors and finds the labels that the other
 * methods use unchecked. Unit thumbnails stay as build() made them, while showArtifacts() makes
 * the artifacts' anew from `deck` each time, so `deck` has to be set before it.
 */
#include "game/screens/decks/CyclicDeckNode.h"

#include "game/base/ColorUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

void CyclicDeckNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
}

void CyclicDeckNode::getRequiredContentAssets(AssetNames& files, const Deck& deck)
{
    for (const auto& unit : deck.getUnits())
        UnitNode::getRequiredContentAssets(files, unit);
    // Asks for every slot a deck can have, not just those the leader has opened, and passes over
    // the empty ones.
    for (int slot = 0; slot < Deck::ARTIFACT_COUNT; ++slot) {
        if (const auto artifact = deck.getArtifact(slot))
            ArtifactNode::getRequiredContentAssets(files, artifact);
    }
}

void CyclicDeckNode::build(const AssetToken& granted, Resources::Layout layout, const Tags& tags)
{
    token = granted;
    rootNode = addLayout(*this, token, layout);

    for (const int tag : tags.units) {
        // The vectors grow in step with the tags, so unitNodes[i] sits in unitNodeParents[i] and
        // index 0 is the leader's.
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setAnchorPoint({});
        unitNodeParents.push_back(rootNode->child(tag));
        unitNodeParents.back()->addChild(thumbnail, 1);
        unitNodes.push_back(thumbnail);
    }
    // Only the places are gathered here, since how many of them are open depends on the deck's
    // leader.
    for (const int tag : tags.artifacts)
        artifactNodeParents.push_back(rootNode->child(tag));
    for (const int tag : tags.noArtifactSlots)
        noArtifactSlotNodes.push_back(rootNode->child(tag));
    totalHpLabel = rootNode->child<Label>(tags.hp);
    totalHealLabel = rootNode->child<Label>(tags.heal);
    totalCostLabel = rootNode->child<Label>(tags.cost);
}

void CyclicDeckNode::showArtifacts(bool offersToAdd)
{
    const auto leader = deck.getUnit(Deck::LEADER);
    // Without a leader no slot is open: all places are hidden and the notices appear.
    const int openSlots = leader ? leader->getArtifactSlot() : 0;
    // Cleared before the loop removes the thumbnails that these plain pointers lead to.
    artifactNodes.clear();
    for (int slot = 0; slot < std::ssize(artifactNodeParents); ++slot) {
        Node* place = artifactNodeParents[slot];
        place->removeAllChildren();
        // With three places and two open slots, 0 and 1 get a thumbnail and 2 is emptied and
        // hidden. Open slots come first, so an index into artifactNodes is also the slot's.
        place->setVisible(slot < openSlots);
        if (slot >= openSlots)
            continue;

        const auto thumbnail = ArtifactNode::create(token);
        if (const auto artifact = deck.getArtifact(slot)) {
            thumbnail->setFavoriteSpriteEnabled(false);
            thumbnail->setArtifact(artifact);
        } else {
            thumbnail->setBlankFrame();
            thumbnail->setAddLabelVisibility(offersToAdd);
        }
        // Fitted by width alone: a thumbnail 120 wide in a place 60 wide is scaled by 0.5, its
        // height likewise.
        thumbnail->setScale(place->getContentSize().width / thumbnail->getContentSize().width);
        place->addChild(thumbnail);
        artifactNodes.push_back(thumbnail);
    }
    for (Node* notice : noArtifactSlotNodes)
        notice->setVisible(openSlots == 0);
}

void CyclicDeckNode::updateUnitNodesToken(const AssetToken& newToken)
{
    // Kept as well as handed on, because showArtifacts() creates its thumbnails with it.
    token = newToken;
    for (UnitNode* thumbnail : unitNodes)
        thumbnail->updateToken(token);
}

bool CyclicDeckNode::isSetUnitByUnitNodeIndex(int index) const
{
    return unitNodes[index]->getUnit() != nullptr;
}

void CyclicDeckNode::setPenetrationSpriteVisibilityByUnitNode(int index, bool isVisible)
{
    // Marks an empty slot too, so ask isSetUnitByUnitNodeIndex() first.
    unitNodes[index]->setPenetrationSpriteVisibility(isVisible);
}

void CyclicDeckNode::setPenetrationSpriteVisibilityByUnitNodeAll(bool isVisible)
{
    // False clears the mark everywhere; true sets it only where there is a unit.
    for (UnitNode* thumbnail : unitNodes)
        thumbnail->setPenetrationSpriteVisibility(isVisible && thumbnail->getUnit());
}

void CyclicDeckNode::resetDeckRuleView()
{
    setPenetrationSpriteVisibilityByUnitNodeAll(false);
    for (Label* total : { totalHpLabel, totalHealLabel, totalCostLabel })
        total->setColor(getDefaultColor());
}

void CyclicDeckNode::warn(Label* label)
{
    label->setColor(ColorUtil::disabledStringColor());
}

}
