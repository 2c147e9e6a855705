/*
 * Plays the riders' rewards in two rounds. Setting up puts a box for each reward into the next
 * free holder, tiny and hidden. Then playTurnFrom picks the boxes of one rider, asks for the jump
 * and hands them to letFly, which calls it again with the index after them. When no boxes are
 * left, they all open in their order and onEnded runs.
 */
#include "game/screens/results/together/BattleResultMultiRewardLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/rewards/GeekBoxNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/quests/QuestReward.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr int PLACES = 18; // with the tags from 1
constexpr float FLIGHT_SECONDS = 0.4f;
constexpr float TINY = 0.01f;

}

void BattleResultMultiRewardLayer::getRequiredAssets(AssetNames& files)
{
    GeekBoxNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiResult04);
}

void BattleResultMultiRewardLayer::getRequiredContentAssets(AssetNames& files, const BattleResultParams& params)
{
    for (const auto& reward : params.rewards) {
        if (reward->getUnit())
            GeekBoxNode::getRequiredContentAssets(files, reward->getUnit());
    }
}

bool BattleResultMultiRewardLayer::init(const AssetToken& token, const BattleResultParams& params, Jump letJump)
{
    jump = std::move(letJump);
    layout = loadLayout(token, Resources::Layout::MultiResult04);
    addChild(layout);
    setVisible(false);
    for (const auto& reward : params.rewards)
        setPlayerReward(token, *reward);
    return true;
}

// Nothing for what this version doesn't know, or has no place for.
void BattleResultMultiRewardLayer::setPlayerReward(const AssetToken& token, const QuestReward& reward)
{
    const auto box = GeekBoxNode::createFor(token, reward);
    if (!box || std::ssize(boxes) == PLACES)
        return;
    box->visibleBonus(reward.getIsLuck());

    // Tags start at 1, so the first box goes to child 1. A reward that was skipped takes no place,
    // and the holders fill without gaps.
    Node* holder = layout->child(static_cast<int>(boxes.size()) + 1);
    UIUtil::fixScaleToNode(holder, box);
    holder->setScale(TINY);
    holder->setVisible(false);
    boxes.push_back({ reward.getPlayerNr(), box, holder });
}

void BattleResultMultiRewardLayer::startAnimation(Callback onEnd)
{
    onEnded = std::move(onEnd);
    setVisible(true);
    playTurnFrom(0);
}

void BattleResultMultiRewardLayer::playTurnFrom(size_t first)
{
    // A result without boxes also comes here at once, as both numbers are 0, and so still reaches
    // its end.
    if (first == boxes.size())
        return openRewardAnimation();
    const int playerNr = boxes[first].playerNr;
    // The boxes of a rider must lie side by side. With player numbers 1, 1, 2 the first turn takes
    // indices 0 and 1, and the next starts at 2; a number that came back later would make its bike
    // jump again.
    size_t end = first;
    while (end < boxes.size() && boxes[end].playerNr == playerNr)
        ++end;
    jump(playerNr, whileAlive(this, [this, first, end](Point top) { letFly(first, end, top); }));
}

// Each box follows a little later after the one before.
void BattleResultMultiRewardLayer::letFly(size_t first, size_t end, Point from)
{
    constexpr float BEAT = 0.03f;
    // The jump gives a world point, but the holders are placed within the layout.
    const Point start = layout->convertToNodeSpace(from);
    std::vector<Ref<Action>> turn;
    float wait = 0;
    for (size_t i = first; i < end; ++i) {
        Node* holder = boxes[i].holder;
        // Read before the holder is moved to the bike, because this is where its flight has to
        // end.
        const Point place = holder->getPosition();
        holder->setPosition(start);
        turn.push_back(call([holder, place] {
            // Shown only when its own flight starts, so the boxes still waiting at the bike stay
            // unseen.
            holder->setVisible(true);
            holder->runAction(parallel({ easeOut(moveTo(FLIGHT_SECONDS, place), 2), scaleTo(FLIGHT_SECONDS, 1) }));
        }));
        // The wait itself grows by 0.03 each time, so the boxes start at 0, 0.03, 0.09 and 0.18
        // seconds.
        turn.push_back(delay(wait += BEAT));
    }
    // Longer than the last flight, so all the boxes have landed before the next rider's turn.
    turn.push_back(delay(wait + FLIGHT_SECONDS));
    turn.push_back(call([this, end] { playTurnFrom(end); }));
    runAction(sequence(std::move(turn)));
}

void BattleResultMultiRewardLayer::openRewardAnimation()
{
    std::vector<Ref<Action>> openings;
    for (const Box& box : boxes) {
        openings.push_back(call([node = box.node] { node->openAnimation({}); }));
        // The openings follow at a fixed distance in time and don't wait for one another to end.
        openings.push_back(delay(BikeBattleResultLayer::NEXT_ANIMATION_DELAY));
    }
    openings.push_back(call(onEnded));
    runAction(sequence(std::move(openings)));
}

void BattleResultMultiRewardLayer::playEndAnimation(Callback onHidden)
{
    layout->runAction(
        sequence({ fadeOut(BikeBattleResultLayer::FADE_OUT_ANIMATION_DURATION), hide(), call(std::move(onHidden)) }));
}

}
