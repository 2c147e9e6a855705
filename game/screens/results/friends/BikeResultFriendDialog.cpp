/*
 * Shows the supporter of a finished run, plays the tip and lets the player ask for a friendship.
 * init works out the supporter, the paid tip and whether asking is possible, and setupContent and
 * show build on these. show plays the tip and passes its amount to the reward callback, and it may
 * start a story as well. Yes goes through requestFriendship, and the lock `asking` makes both
 * buttons idle while that is under way.
 */
#include "game/screens/results/friends/BikeResultFriendDialog.h"

#include "game/app/SceneBase.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/row/JsonFields.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/friends/requestFriendship.h"
#include "game/screens/results/shared/typography.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"
#include "game/screens/story/playStory.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/friendBox.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

using namespace engine;

namespace {

// Both amounts stand in for the paid tip when the quest's answer gives none above zero.
constexpr int TIP_FROM_A_FRIEND = 10;
constexpr int TIP_FROM_A_STRANGER = 5;

}

void BikeResultFriendDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    ShopExpandFriendBoxDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal17, Resources::Layout::Modal18, Resources::QAV::TypographyGetTip);
}

void BikeResultFriendDialog::getRequiredContentAssets(AssetNames& files, const Quest& quest)
{
    // A run without a supporter needs no unit assets. The dialog itself can't be made for such a
    // run, as init uses the supporter unchecked.
    if (const auto& supporter = quest->getSupporter()) {
        UnitNode::getRequiredContentAssets(files, supporter->getLeaderUnit());
        UnitNode::getRequiredContentAssets(files, supporter->getCurrentRentalUnit());
    }
}

bool BikeResultFriendDialog::init(const AssetToken& granted, const Quest& quest)
{
    supporter = quest->getSupporter();
    paidTip = JsonFields(quest->getQuestEndResponse()).integer("gain_sc2_list." + supporter->getID());
    // Either source is enough to count as a friend, and then there is no offer.
    const bool isFriend = supporter->isFriend() || UserData::getInstance()->hasFriendById(supporter->getID());
    // Settled before the base init, because it decides between the Yes/No buttons and a single OK.
    canAsk = !isFriend && quest->hasSupportersFriendBoxSpace() && !friendBox::isAtLimit();
    if (!AbsDialog::init(granted, canAsk ? DIALOG_TYPE_YES_NO : DIALOG_TYPE_OK))
        return false;
    setCancelable(false);
    return true;
}

Ref<Node> BikeResultFriendDialog::setupContent(LayoutLoader*)
{
    // The layout goes by the supporter's own flag alone, while canAsk also heeds the friend list.
    // The offer is therefore hidden separately.
    layout = loadLayout(token, supporter->isFriend() ? Resources::Layout::Modal18 : Resources::Layout::Modal17);
    layout->child(OFFER)->setVisible(canAsk);
    layout->write(NAME, shownName(supporter->getName()));
    layout->write(LEVEL, LayoutLoader::getFormatedNumber(supporter->getLevel()));
    layout->write(SC2, CurrencyUtil::getFormatedSc2(UserData::getInstance()->getSC2()));

    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(supporter->getCurrentRentalUnit());
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    layout->child(UNIT)->addChild(thumbnail);
    return layout;
}

void BikeResultFriendDialog::show(int zOrder)
{
    AbsDialog::show(zOrder);
    const int usualTip = supporter->isFriend() ? TIP_FROM_A_FRIEND : TIP_FROM_A_STRANGER;
    const int dueTip = paidTip > 0 ? paidTip : usualTip;
    // startTutorial acts as well as answers: the story has begun by the time the tip plays. With a
    // paid tip of 7 the dialog shows 7, with none 10 for a friend or 5 for a stranger, and in the
    // lesson 5 in any case.
    const int tip = startTutorial() ? TIP_FROM_A_STRANGER : dueTip;
    MenuSound::play(MenuSound::LEVEL_UP);
    playTip(token, layout->child(TIP), tip);
    callIfSet(updateReward, 0, 0, tip);
}

// The lesson about friends tells its story here.
bool BikeResultFriendDialog::startTutorial()
{
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    if (!lesson || lesson->getType() != TutorialType::FRIEND)
        return false;
    const auto stories = lesson->getNovelMasterIds();
    // Looks up the running scene when the story ends, not now. The lesson is completed locally
    // only in the answer's callback, and only if that scene still lives.
    const auto report = [] {
        if (auto* scene = runningSceneAs<SceneBase>())
            scene->sendTutorialAPI(
                "", whileAlive(scene, [scene](const auto&) { scene->completeLocalTutorial(); }), false);
    };
    playStory(*this, ZOrder::TOP, stories.empty() ? "" : stories.front(), { .onFinished = report });
    return true;
}

void BikeResultFriendDialog::onNoClicked()
{
    if (!asking.isHeld())
        AbsDialog::onNoClicked();
}

void BikeResultFriendDialog::onYesClicked()
{
    if (isDismissing || asking.isHeld())
        return;
    playExecuteSound();
    const auto close = whileAlive(this, [this] { dismiss(); });
    // A failure calls onUnsent, which is tied to the lock, so the player may try again. The other
    // two outcomes close the dialog, if it still exists by then.
    requestFriendship(supporter->getID(), supporter->isStrongSupporter(),
        { .onSent = close, .onUnsent = asking.hold(), .onTheirBoxFull = close });
}

}
