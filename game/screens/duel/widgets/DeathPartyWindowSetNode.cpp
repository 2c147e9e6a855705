/*
 * Puts together one duellist's window from a filled-in Side: leader, name, winning streak, medals
 * and the DAVOZI mark. It is built once in init and has no way to change, so its owner creates a
 * new one for new data. Only the node of the mark is kept, for testing presses later.
 */
#include "game/screens/duel/widgets/DeathPartyWindowSetNode.h"

#include "game/assets/assetPath.h"
#include "game/screens/duel/widgets/DeathPartyMedalNode.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

namespace {
enum Tag { LEADER = 1, STREAK_MARK = 2, STREAK = 3, MEDALS = 5, NAME = 6, NEXT_GRADE = 7, DAVOZI = 10 };
}

void DeathPartyWindowSetNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    DeathPartyMedalNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::DeathWindowSet01, Resources::Image::DAVOZI38);
}

void DeathPartyWindowSetNode::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& leader)
{
    // A side may lack a leader; init then leaves the place empty.
    if (leader)
        UnitNode::getRequiredContentAssets(files, leader);
}

bool DeathPartyWindowSetNode::init(const AssetToken& token, const Side& side)
{
    auto* layout = addLayout(*this, token, Resources::Layout::DeathWindowSet01);

    if (side.leader) {
        const auto leader = UnitNode::create(token);
        leader->setUnit(side.leader);
        layout->child(LEADER)->addChild(leader);
    }
    layout->write(NAME, side.name);
    layout->write(STREAK, std::to_string(side.wins));
    // A streak shows from the first win on; at 0 its mark and number are both hidden.
    layout->setChildrenVisible({ STREAK_MARK, STREAK }, side.wins >= 1);
    // At the highest grade there is no next one to point to.
    layout->child(NEXT_GRADE)->setVisible(!side.grade.isHighest);
    layout->child(MEDALS)->addChild(DeathPartyMedalNode::create(token, side.grade, side.medals));

    davoziNode = layout->child(DAVOZI);
    showDavoziMark(davoziNode, token, side.showsDavozi);
    return true;
}

bool DeathPartyWindowSetNode::containsPointInDavoziNode(engine::Point point) const
{
    // The node keeps its bounds when hidden, so without the first test an unseen mark could still
    // be pressed.
    return davoziNode->isVisible() && UIUtil::containLocation(davoziNode, point);
}

}
