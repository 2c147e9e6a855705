/*
 * Shows up to three scores side by side. The number of scores decides which children of the layout
 * they go to. All the nodes come in from the bottom, and the end of the last one's entrance starts
 * the counting in all of them. Counting and leaving each report through one node alone, so that
 * onEnd and onHidden run once.
 */
#include "game/screens/results/together/BattleResultMultiScoreLayer.h"

#include "game/assets/assetPath.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/together/MultiResultScoreNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

namespace {

// By the number of scores, and in their order.
const std::vector<int> PLACES[] = { { 1 }, { 3, 2 }, { 6, 5, 4 } };

}

void BattleResultMultiScoreLayer::getRequiredAssets(AssetNames& files)
{
    MultiResultScoreNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiResult00);
}

void BattleResultMultiScoreLayer::getRequiredContentAssets(AssetNames& files, const BattleResultParams& params)
{
    for (const auto& rider : params.riders) {
        // A rider may have no leader, and then needs no content here.
        if (const auto leader = BattleResultParams::getLeader(*rider))
            UnitNode::getRequiredContentAssets(files, leader);
    }
}

bool BattleResultMultiScoreLayer::init(const AssetToken& token, const BattleResultParams& params)
{
    layout = loadLayout(token, Resources::Layout::MultiResult00);
    addChild(layout);
    setVisible(false);
    // Two scores give index 1 and the places 3 and 2, so the first score goes to child 3. Beyond
    // three, the last row is used and the further scores are left out. There must be at least one
    // score, or the index would fall below the first row.
    const auto& places = PLACES[std::min(params.scores.size(), std::size(PLACES)) - 1];
    for (size_t i = 0; i < places.size(); ++i) {
        const MultiResultScoreParams& score = *params.scores[i];
        // The result is used without a check, so each score must belong to a listed rider.
        // BattleResultParams::gather keeps to this by taking scores only by the riders' numbers.
        const auto rider = std::ranges::find(params.riders, score.playerNr, &BattleResultUser::getPlayerNr);
        const auto node = MultiResultScoreNode::create(token, score, BattleResultParams::getLeader(**rider));
        layout->child(places[i])->addChild(node);
        scores.push_back(node);
    }
    return true;
}

void BattleResultMultiScoreLayer::startAnimation(Callback onEnd)
{
    setVisible(true);
    for (MultiResultScoreNode* score : scores) {
        const bool isLast = score == scores.back();
        BikeBattleResultLayer::playFadeInAnimationFromBottom(
            score, isLast ? [this, onEnd] { countAll(onEnd); } : Callback());
    }
}

// They take equally long, so one speaks for all.
void BattleResultMultiScoreLayer::countAll(const Callback& onEnd) const
{
    for (MultiResultScoreNode* score : scores)
        score->startAnimation(score == scores.front() ? onEnd : Callback());
}

void BattleResultMultiScoreLayer::playEndAnimation(Callback onHidden)
{
    // Only the last node carries the callback; given to each, it would run up to three times.
    for (MultiResultScoreNode* score : scores)
        BikeBattleResultLayer::playFadeOutAnimationFromBottom(score, score == scores.back() ? onHidden : Callback());
}

}
