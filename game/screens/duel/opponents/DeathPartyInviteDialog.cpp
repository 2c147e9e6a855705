/*
 * Fills a yes-no dialog with one rival and the chosen quest, and passes the rival's id on when the
 * player agrees. init stores what it is given, setupContent builds the layout from it, and
 * setTargetSelectedCallback links the yes button to the caller. The target has to be there, as
 * both methods use it without a check.
 */
#include "game/screens/duel/opponents/DeathPartyInviteDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/duel/widgets/DeathPartyMedalNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/duels/DeathPartyMatchingTarget.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { STREAK_MARK = 5, STREAK = 6, MEDALS = 9, NAME = 11, QUEST = 14, CAPTION = 16 };
}

void DeathPartyInviteDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    DeathPartyMedalNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal42);
}

bool DeathPartyInviteDialog::init(
    const AssetToken& granted, const std::string& newDuelId, const std::string& newQuestId, const Target& newTarget)
{
    // Stored before the base class starts up, because setupContent reads these members and may be
    // called from there.
    duelId = newDuelId;
    questId = newQuestId;
    target = newTarget;
    if (!AbsDialog::init(granted, DIALOG_TYPE_YES_NO))
        return false;
    moveCloseButtonToCorner();
    return true;
}

void DeathPartyInviteDialog::setTargetSelectedCallback(std::function<void(std::string userId)> callback)
{
    // The id is copied now, so init must have run. An empty callback leaves the yes button as it
    // was.
    if (callback)
        setYesCallback([callback, id = target->getId()] { callback(id); });
}

Ref<Node> DeathPartyInviteDialog::setupContent(LayoutLoader* loader)
{
    const auto content = loader->loadFromJson(token, Resources::Layout::Modal42);
    const int wins = target->getContinuousWinCounr();
    const auto quest = getNamed<QuestMaster>(questId);
    content->write(NAME, shownName(target->getName()));
    content->write(STREAK, std::to_string(wins));
    // Without a win the number and its mark are both hidden, instead of showing 0.
    content->setChildrenVisible({ STREAK, STREAK_MARK }, wins >= 1);
    content->write(QUEST, quest ? quest->getName() : "");
    content->write(CAPTION, tableText("death_Death_Party_Invite_Modal.16"));
    UIUtil::fitAddChild(content->child(MEDALS),
        DeathPartyMedalNode::create(token, findDuelGrade(duelId, target->getGrade()),
            { target->getSilverMedal(), target->getGoldMedal() }, DeathPartyMedalNode::Size::LARGE));
    return content;
}

}
