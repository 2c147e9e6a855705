/*
 * Fetches the deck a ranked rider used and shows it in a dialog. The server's answer becomes a
 * RankedDeck, and the dialog opens only if a leader can be made from it, so the code that fills
 * the panel uses the leader without a check. The files this particular deck needs are named to
 * openScreen together with the function that creates the dialog. The dialog then keeps the deck,
 * builds a frame with its buttons, and fits into it a panel that holds the party, the artifacts,
 * the leader's skill, the totals and the bike.
 */
#include "game/screens/events/rankings/RankingDeckDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/screens/units/showRecordedParty.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/skillTexts.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Davozi.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

using Layout = Resources::Layout;

enum Tag { TITLE = 1, PANEL = 2, DAVOZI = 4, LEAVE = 5 };
enum PanelTag { HP = 3, HEAL = 9, ATTACK = 17, BIKE = 30, SKILL_NAME = 33, SKILL_TEXT = 35 };
// These children share the bike's visibility: showBike hides them all for a deck without a skin.
constexpr std::initializer_list<int> BIKE_PARTS = { BIKE, 14, 23, 37 };
constexpr std::initializer_list<int> NO_ARTIFACTS = { 29, 27 };
// The tags stand in the order of the recorded places, so artifact place 0 goes to child 21 and
// place 2 to child 19. Whether the deck is the player's own is known only per deck, so createPanel
// sets that on a copy.
constexpr PartySlots SLOTS{ .units = { 57, 59, 61, 63, 65 },
    .artifacts = { 21, 13, 19 },
    .opensAtTap = true,
    .toArtifact = { Transition::Kind::CrossFade, 0.2f } };

std::shared_ptr<RankedDeck> readDeck(GameServerRequest& answered)
{
    // The first entry that is an update with an object as its data wins. Other operations and
    // other kinds of data are passed over, and null tells open that there is no deck.
    for (const JsonFields& entry : JsonFields(answered.getResponse()).objects("ranked_deck")) {
        if (entry.text("operation") == "update" && json_is_object(entry.value("data")))
            return std::make_shared<RankedDeck>(entry.object("data"));
    }
    return nullptr;
}

std::shared_ptr<Unit2> getLeader(const RankedDeck& deck)
{
    return makeRecordedUnit(deck.getUnits()[RecordedParty::LEADER]);
}

}

void RankingDeckDialog::open(const std::string& rankingId, const std::string& userId, bool isInDavozi)
{
    const auto request = std::make_shared<GameServerRequest>("ranking/user/deck");
    request->addParam("ranking_id", rankingId);
    request->addParam("target_user_id", userId);
    LoadingLayer::send(request, [isInDavozi](GameServerRequest& answered) {
        const auto deck = readDeck(answered);
        // A deck whose leader can't be made counts as no deck, because createPanel reads the
        // artifact slots and the leader skill from that unit.
        if (!deck || !getLeader(*deck))
            return CommonDialog::create(nullptr, tableText("ranking_no_deck"))->show();
        openScreen(filesOf<RankingDeckDialog>(*deck),
            [=](const AssetToken& token) { return create(token, deck, isInDavozi); });
    });
}

void RankingDeckDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Layout::Modal39, Layout::DeckDeckInfoRankingBike, Resources::Image::ButtonDavozi01Normal);
}

void RankingDeckDialog::getRequiredContentAssets(AssetNames& files, const RankedDeck& deck)
{
    addRecordedPartyAssets(files, deck);
    if (const auto skin = deck.getBikeSkin())
        BikePartsThumbnailNode::getRequiredContentAssets(files, skin);
}

bool RankingDeckDialog::init(const AssetToken& granted, const Deck& shown, bool isLinked)
{
    // Both fields are set before the base init, so that setupContent finds the deck whenever the
    // base asks for the content.
    deck = shown;
    isInDavozi = isLinked;
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    // The frame brings its own LEAVE button, which setupContent connects to onCancelClicked.
    disableCloseButton();
    return true;
}

Ref<Node> RankingDeckDialog::setupContent(LayoutLoader*)
{
    const auto frame = loadLayout(token, Layout::Modal39);
    frame->write(TITLE, tableText("ranking_team_name", shownName(deck->getName())));
    // Both sides have to be linked: the rider shown, and the player on this device.
    frame->child(DAVOZI)->setVisible(isInDavozi && UserData::getInstance()->getDavozi()->isConnectedDavozi);
    frame->onTap(DAVOZI, [id = deck->getUserId()] { DavoziUtil::openDavoziProfileScheme(id); });
    frame->onTap(LEAVE, [this] { onCancelClicked(); });
    UIUtil::fixScaleToNode(frame->child(PANEL), createPanel());
    return frame;
}

Ref<LayoutLoaderNode> RankingDeckDialog::createPanel() const
{
    const auto panel = loadLayout(token, Layout::DeckDeckInfoRankingBike);
    PartySlots slots = SLOTS;
    slots.isOwn = deck->getUserId() == UserData::getInstance()->getID();
    showRecordedParty(*panel, token, *deck, slots);
    for (const int seat : SLOTS.units) {
        Node* slot = panel->child(seat);
        // A seat can still be bare after showRecordedParty. A blank UnitNode fills it, so front()
        // below has a child to return.
        if (slot->getChildren().empty())
            slot->addChild(UnitNode::create(token));
        slot->getChildren().front()->setScale(1); // the layout alone says how large it is
    }
    const auto leader = getLeader(*deck);
    const auto artifacts = getRecordedArtifacts(*deck);
    for (size_t place = 0; place < artifacts.size(); ++place) {
        // With 2 slots, places 0 and 1 are open and place 2 stays hidden. An open place is hidden
        // as well if the record names an artifact that could not be made, so that it doesn't pass
        // for an empty one.
        const bool isOpen = static_cast<int>(place) < leader->getArtifactSlot();
        const bool isKnown = artifacts[place] || deck->getArtifacts()[place].empty();
        panel->child(SLOTS.artifacts[place])->setVisible(isOpen && isKnown);
    }
    panel->setChildrenVisible(NO_ARTIFACTS, leader->getArtifactSlot() == 0);

    const auto skill = leader->getUnitMaster()->getLeaderSkillMaster();
    panel->write(SKILL_NAME, nameOrNone(skill));
    panel->write(SKILL_TEXT, descriptionOrNothing(skill));
    showTotals(*panel);
    showBike(*panel);
    return panel;
}

void RankingDeckDialog::showTotals(LayoutLoaderNode& panel) const
{
    int hp = 0, heal = 0, attack = 0;
    // The lambda is generic because units and artifacts are different types that share these three
    // getters. A place that yields null adds nothing.
    const auto add = [&](const auto& member) {
        if (!member)
            return;
        hp += member->getMaxHp();
        heal += member->getHeal();
        attack += member->getAttack();
    };
    // The loop ends before FRIEND, so the unit in that slot stays out of the totals.
    for (int slot = RecordedParty::LEADER; slot < RecordedParty::FRIEND; ++slot)
        add(makeRecordedUnit(deck->getUnits()[slot]));
    for (const auto& artifact : getRecordedArtifacts(*deck))
        add(artifact);
    for (const auto& [tag, total] : { std::pair(HP, hp), { HEAL, heal }, { ATTACK, attack } })
        panel.write(tag, tableText("common_number", total));
    if (heal < 1)
        panel.child(HEAL)->setColor(ColorUtil::disabledStringColor());
}

void RankingDeckDialog::showBike(LayoutLoaderNode& panel) const
{
    const auto skin = deck->getBikeSkin();
    panel.setChildrenVisible(BIKE_PARTS, skin != nullptr);
    if (!skin)
        return;
    const auto bike = BikePartsThumbnailNode::create(token, skin);
    bike->setLevelVisiblity(false);
    UIUtil::fixScaleToNode(panel.child(BIKE), bike);
}

}
