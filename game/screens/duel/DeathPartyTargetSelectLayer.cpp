/*
 * Shows the player's own standing and up to three rivals fetched from the server, and asks for
 * confirmation when one is pressed. `init` builds the header and the player's part; `show` hides
 * the layer until the first answer has filled the slots. Requests, questions and leaving share
 * `lock`: while a list is being fetched, a second request, a press on a rival and the back button
 * are all ignored. A confirmed choice goes through the dialog to `onTargetSelected`.
 */
#include "game/screens/duel/DeathPartyTargetSelectLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/duel/opponents/DeathPartyInviteDialog.h"
#include "game/screens/duel/opponents/DeathPartyTargetInfoNode.h"
#include "game/screens/duel/widgets/DeathPartyGradeNode.h"
#include "game/screens/duel/widgets/DeathPartyMedalNode.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/ui/UIUtil.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/duels/DeathPartyMatchingTarget.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { GRADE = 4, STREAK_MARK = 5, STREAK = 7, MEDALS = 9, LEADER = 10, NAME = 11 };
// The first target on the list goes to tag 18, the third to tag 14; further ones aren't shown.
constexpr int TARGETS[] = { 18, 16, 14 };
enum Z { CONTENT = 2, HEADER };

constexpr float STREAK_SCALE = 0.75f;

std::shared_ptr<Unit2> findLeader(const std::string& deckId)
{
    // Null without a deck box; the callers then leave out the thumbnail and its files.
    const auto box = DeckBox::get();
    return box ? box->getDeckById(deckId).getUnit(Deck::LEADER) : nullptr;
}

}

void DeathPartyTargetSelectLayer::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    DeathPartyGradeNode::getRequiredAssets(files);
    DeathPartyMedalNode::getRequiredAssets(files);
    DeathPartyInviteDialog::getRequiredAssets(files);
    DeathPartyTargetInfoNode::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::DeathPartyTargetSelect);
}

void DeathPartyTargetSelectLayer::getRequiredContentAssets(AssetNames& files, const std::string& deckId)
{
    if (const auto leader = findLeader(deckId))
        UnitNode::getRequiredContentAssets(files, leader);
}

bool DeathPartyTargetSelectLayer::init(const AssetToken& granted, const std::string& newDuelId,
    const std::string& newQuestId, const std::string& deckId, TargetSelectedCallback onSelected)
{
    if (!ModalLayer::init())
        return false;
    token = granted;
    duelId = newDuelId;
    questId = newQuestId;
    onTargetSelected = std::move(onSelected);
    layout = addScreenLayout(*this, token, Resources::Layout::DeathPartyTargetSelect, CONTENT);
    addHeader();
    showPlayer(deckId);
    return true;
}

void DeathPartyTargetSelectLayer::addHeader()
{
    const auto header = HeaderNode::create(token);
    header->setCurrencyMode(HeaderNode::NONE);
    header->setHomeVisibility(false);
    header->setRefreshVisibility(true);
    header->setOnBackButtonClicked([this] {
        leave();
        return true;
    });
    header->setOnRefreshButtonClicked([this] {
        reloadMatchingList();
        return true;
    });
    addChild(header, HEADER);
}

void DeathPartyTargetSelectLayer::showPlayer(const std::string& deckId)
{
    layout->write(NAME, UserData::getInstance()->getName());
    if (const auto leader = findLeader(deckId)) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(leader);
        thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
        layout->child(LEADER)->addChild(thumbnail);
    }

    const auto standing = UserData::getInstance()->getDeathPartyStatus();
    const int wins = standing ? standing->getContinuousWinCount() : 0;
    // The streak appears from the first win on. Without a standing the wins count as 0, so it is
    // hidden, and the grade and medals below are skipped.
    layout->setChildrenVisible({ STREAK, STREAK_MARK }, wins >= 1);
    layout->write(STREAK, std::to_string(wins));
    layout->write(STREAK_MARK, "W");
    for (const int tag : { STREAK, STREAK_MARK })
        layout->child(tag)->setScale(STREAK_SCALE);
    if (!standing)
        return;
    UIUtil::fitAddChild(layout->child(GRADE), DeathPartyGradeNode::create(token, standing->getGrade()));
    layout->child(MEDALS)->addChild(DeathPartyMedalNode::create(
        token, findDuelGrade(duelId, standing->getGrade()), { standing->getSilverMedal(), standing->getGoldMedal() }));
}

// The list

void DeathPartyTargetSelectLayer::show()
{
    ModalLayer::show();
    setVisible(false);
    // Calls `dismiss` and not `leave`, which would do nothing if the lock were still held when the
    // failure is reported.
    requestMatchingList([this] { setVisible(true); }, [this] { dismiss(); });
}

void DeathPartyTargetSelectLayer::reloadMatchingList()
{
    // The reference is weak, so a dialog that is already gone is passed over.
    if (const auto asked = question.lock())
        asked->dismiss();
    // Without callbacks, a failed refresh leaves the layer open with the list it had.
    requestMatchingList({}, {});
}

void DeathPartyTargetSelectLayer::requestMatchingList(Callback onListed, Callback onFailed)
{
    // A dropped request calls neither callback.
    if (lock.isHeld())
        return;
    // The hold is captured by the success callback, so the lock lasts as long as that callback
    // exists. Nothing has to release it by hand, after an answer or a failure.
    LoadingLayer::send(std::make_shared<GameServerRequest>("death_party/matching_list"),
        whileAlive(this,
            [this, onListed, hold = lock.hold()](GameServerRequest& answered) {
                showTargets(answered);
                callIfSet(onListed);
            }),
        whileAlive(this, [onFailed](GameServerRequest& failed) {
            failed.handleErrors(nullptr);
            callIfSet(onFailed);
        }));
}

// An empty list has one node, which says so.
void DeathPartyTargetSelectLayer::showTargets(GameServerRequest& answered)
{
    const auto own = UserData::getInstance()->getDeathPartyStatus();
    std::vector<Target> targets;
    // `json_object_get` lends its reference, so there is nothing to release here.
    json_t* listed = json_object_get(answered.getResponse().get(), "matching_list");
    for (json_t* target : json::items(listed))
        targets.push_back(DeathPartyMatchingTarget::create(target));
    // The null entry stands for "nobody found" and is added just for a list that came and was
    // empty. If the answer has no list at all, the slots end up blank.
    if (json_is_array(listed) && targets.empty())
        targets.push_back(nullptr);

    for (size_t index = 0; index < std::size(TARGETS); ++index) {
        Node* slot = layout->child(TARGETS[index]);
        slot->removeAllChildren();
        // The slots outlive each list. Without this, a press after a refresh would also ask about
        // the rival who stood there before.
        slot->removeAllListeners();
        if (index >= targets.size())
            continue;
        const Target target = targets[index];
        const auto info = DeathPartyTargetInfoNode::create(token, duelId, static_cast<int>(index) + 1, target);
        slot->addChild(info);
        // The node for an empty list gets no listener, so `confirm` isn't reached with a null
        // target.
        if (!target)
            continue;
        info->setReverseChance(own && isReverseChance(*own, *target));
        // The lambda holds its own share of the target, which therefore outlives the local list.
        listenForPresses(*slot, { .onLiftedInside = [this, target] { confirm(target); } });
    }
}

bool DeathPartyTargetSelectLayer::isReverseChance(
    const DeathPartyStatus& own, const DeathPartyMatchingTarget& candidate)
{
    return wouldExchangeSilver(own.getSilverMedal(), candidate.getSilverMedal());
}

void DeathPartyTargetSelectLayer::confirm(const Target& target)
{
    // The slots are about to be refilled while a list is on its way, so no question is opened
    // about the old ones.
    if (lock.isHeld())
        return;
    const auto dialog = DeathPartyInviteDialog::create(token, duelId, questId, target);
    // Passed as a copy, so the callback is still there for another rival if this dialog is
    // dismissed.
    dialog->setTargetSelectedCallback(onTargetSelected);
    // Remembered so that `reloadMatchingList` can take the dialog away.
    question = dialog;
    dialog->show();
}

void DeathPartyTargetSelectLayer::leave()
{
    if (!lock.isHeld())
        dismiss();
}

}
