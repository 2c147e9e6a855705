/*
 * Asks the server for the deck last taken into a quest, fetches the pictures it needs, and shows
 * its units, artifacts, totals and leader skill beside a question. The query and the creation are
 * separate steps, and both answer through callbacks. The base class's init() leads to
 * setupContent(), which sets `layout`; the methods that fill the window run after it. While they
 * fill it, a failed check swaps the question for a reason. Otherwise yes writes the deck into a
 * copy of the player's decks and sends them.
 */
#include "game/screens/quest/LatestQuestDeckDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/decks/DeckManager.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/skillTexts.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of the layout's nodes. The last three count on from NO_BUTTON, so they are 62, 63 and 64,
// and they shift if it changes.
enum Tag {
    ABSENT_UNIT = 3,
    HEAL = 7,
    ATTACK = 11,
    HP = 15,
    NO_ARTIFACT_SLOT = 20,
    SKILL_NAME = 34,
    SKILL_BODY = 36,
    LEADER_MARK = 41,
    QUESTION = 55,
    NO_LABEL = 57,
    YES_LABEL = 59,
    NO_BUTTON = 61,
    YES_BUTTON,
    WINDOW,
    REFUSAL,
};
// Indexed by slot, so a leader's slot count may not exceed these three.
constexpr int ARTIFACT_SLOTS[] = { 22, 24, 26 };
// Indexed by place in the deck, leader first, so a deck may bring at most five units.
constexpr int UNIT_SLOTS[] = { 42, 44, 46, 48, 50 };

}

void LatestQuestDeckDialog::queryLatestQuestDeck(
    const std::string& questId, bool isMulti, FoundCallback onFound, std::function<void(bool)> onFailed)
{
    auto request = std::make_shared<GameServerRequest>("latest_quest_deck");
    request->addParam("quest_id", questId);
    request->addParam("multi", isMulti);
    LoadingLayer::send(
        request,
        [onFound](GameServerRequest& answered) {
            // An answer without a deck still counts as a success: `onFound` gets null, and
            // `onFailed` is left for requests that failed.
            json_t* found = LazyJSON::getObjectByPath(answered.getResponse().get(), "latest_quest_deck");
            onFound(found ? std::make_shared<LatestQuestDeck>(found) : nullptr);
        },
        [onFailed](GameServerRequest& failed) { failed.handleErrors(onFailed); });
}

void LatestQuestDeckDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal81);
}

void LatestQuestDeckDialog::createAfterPrepareAssets(
    const LatestQuestDeck& deck, int deckIndex, CreatedCallback onCreated, Callback onFailed)
{
    AssetNames files;
    getRequiredAssets(files);
    // The files of the dialog itself don't cover these pictures, which depend on what this deck
    // holds.
    for (const auto& unit : deck.getUnits(*UserData::getInstance()))
        UnitNode::getRequiredContentAssets(files, unit);
    for (const auto& artifact : deck.getArtifacts(*UserData::getInstance()))
        ArtifactNode::getRequiredContentAssets(files, artifact);
    // The deck is captured by copy, because the caller's reference may be gone when the files
    // arrive.
    openScreen(Asker(onFailed), files, [=](const AssetToken& token) {
        if (const auto dialog = engine::create<LatestQuestDeckDialog>(token, deck, deckIndex))
            onCreated(dialog);
    });
}

bool LatestQuestDeckDialog::init(const AssetToken& granted, const LatestQuestDeck& shown, int index)
{
    deck = shown;
    deckIndex = index;
    // `layout` is null until this has run, so nothing that writes into the window may come before
    // it.
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButton();
    // Both this and showParty() may refuse the deck. As the first reason stays, a deck that is too
    // costly and has no leader shows the cost.
    showStatus();
    showParty();
    setYesCallback([this] { dismiss(); });
    return true;
}

Ref<Node> LatestQuestDeckDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, Resources::Layout::Modal81);
    // A plain pointer for later access; the returned Ref passes the node on to the base class.
    layout = loaded;
    layout->child(REFUSAL)->setVisible(false);
    return loaded;
}

// Yes and no stand lower than in the common frame, and so are the layout's own.
void LatestQuestDeckDialog::setupButtons(DialogType)
{
    AbsDialog::setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    layout->onTap(NO_BUTTON, [this] { onNoClicked(); });
    layout->onTap(YES_BUTTON, [this] { onYesClicked(); });
}

// As far from the window's top as from its right.
void LatestQuestDeckDialog::moveCloseButton()
{
    const Rect window = layout->child(WINDOW)->getWorldBoundingBox();
    const Rect button = getCancelButton()->getWorldBoundingBox();
    // With gaps of 50 at the top and 20 at the right, the rise is 30, and the top gap becomes 20
    // as well.
    const float rise = (window.maxY() - button.maxY()) - (window.maxX() - button.maxX());
    setCloseButtonPosition(getCancelButton()->getPosition() + Point(0, rise));
}

void LatestQuestDeckDialog::showParty()
{
    const auto units = deck->getUnits(*UserData::getInstance());
    for (size_t slot = 0; slot < units.size(); ++slot) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(units[slot]);
        layout->child(UNIT_SLOTS[slot])->addChild(thumbnail);
    }
    // The first place is the leader's. It may be null, which refuses the deck, but the list itself
    // must not be empty.
    const auto& leader = units.front();
    if (!leader) {
        layout->child(LEADER_MARK)->setVisible(false);
        disable(tableText("dialog_modal81.absent_leader"));
    }
    layout->child(ABSENT_UNIT)->setVisible(deck->hasAbsentUnit(units));
    showArtifacts(leader);
    showLeaderSkill(leader);
}

void LatestQuestDeckDialog::showArtifacts(const std::shared_ptr<Unit2>& leader)
{
    // The leader decides how many slots are drawn: with 2, the nodes 22 and 24 get a thumbnail and
    // 26 gets none. Without a leader there are none.
    const int openSlots = leader ? leader->getArtifactSlot() : 0;
    const auto artifacts = deck->getArtifacts(*UserData::getInstance());
    for (int slot = 0; slot < openSlots; ++slot) {
        const auto thumbnail = ArtifactNode::create(token);
        if (artifacts[slot])
            thumbnail->setArtifact(artifacts[slot]);
        else
            thumbnail->setBlankFrame();
        UIUtil::fixScaleToNode(layout->child(ARTIFACT_SLOTS[slot]), thumbnail);
    }
    // Only for a leader who has no slots; a missing leader is explained by the refusal instead.
    layout->child(NO_ARTIFACT_SLOT)->setVisible(leader && openSlots == 0);
}

void LatestQuestDeckDialog::showStatus()
{
    const LatestQuestDeckStatus status(*deck, *UserData::getInstance());
    layout->write(HP, std::to_string(status.getHp()));
    layout->write(ATTACK, std::to_string(status.getAttack()));
    layout->write(HEAL, std::to_string(status.getHeal()));
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    // A cost equal to the limit passes: with a limit of 100, 100 is accepted and 101 refused.
    // Without level data the cost isn't checked.
    if (level && status.getCost() > level->getMaxCost())
        disable(tableText("dialog_modal81.cost_over"));
}

void LatestQuestDeckDialog::showLeaderSkill(const std::shared_ptr<Unit2>& leader)
{
    // A gap at any step, be it leader, master or skill, ends as a null skill, so both texts are
    // still written.
    const auto master = leader ? leader->getUnitMaster() : nullptr;
    const auto skill = master ? master->getLeaderSkillMaster() : nullptr;
    layout->write(SKILL_NAME, nameOrNone(skill));
    layout->write(SKILL_BODY, descriptionOrNothing(skill));
}

// The first reason stays.
void LatestQuestDeckDialog::disable(const std::string& reason)
{
    // The visible yes button doubles as the mark that nothing has been refused yet.
    if (!layout->child(YES_BUTTON)->isVisible())
        return;
    layout->hideChildren({ QUESTION, NO_LABEL, YES_LABEL, NO_BUTTON, YES_BUTTON });
    layout->write(REFUSAL, reason);
    layout->child(REFUSAL)->setVisible(true);
}

void LatestQuestDeckDialog::setYesCallback(Callback onSaved)
{
    // The base class must be named here, or the method would call itself without end.
    AbsDialog::setYesCallback([this, onSaved = std::move(onSaved)] { save(onSaved); });
}

// A copy is changed: the player's own decks follow with the answer.
void LatestQuestDeckDialog::save(const Callback& onSaved)
{
    DeckBox box = *DeckBox::get();
    deck->updateDeck(box, *UserData::getInstance(), deckIndex);
    // All decks are sent, not just the changed one. The current deck's id goes along as it is,
    // even if `deckIndex` points to another deck.
    DeckManager::saveDecks(
        box.toJsonForRequest(), UserData::getInstance()->getCurrentDeckId(), whileAlive(this, onSaved));
}

}
