/*
 * Creates a panel and a skill window for each of the other players, and connects them to the
 * room's messages and to the button that is held to see the skills. Players are matched by their
 * number, and their records are looked up anew at each use, so a player who has left yields null
 * and is skipped. In the tutorial a local partner takes the place of the room's players. Two
 * updates work side by side: update handles stamps and the change to a solo run,
 * updateRemotePlayerNode the panels, totals and open windows.
 */
#include "game/battle/hud/room/RemotePlayers.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeRemotePlayerNode.h"
#include "game/battle/hud/room/BikeRemotePlayerSkillInfoNode.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { SKILL_BUTTON = 187, OWN_TOTAL = 205, OWN_TOTAL_PLATE = 207 };

// The tags of the layout nodes that belong to one player's place on the screen.
struct PlaceTags {
    int panel, skillInfo, total, totalPlate;
};
constexpr PlaceTags UPPER{ 112, 93, 202, 204 };
constexpr PlaceTags LOWER{ 111, 160, 170, 200 };

}

void RemotePlayers::getRequiredAssets(AssetNames& names)
{
    BikeRemotePlayerNode::getRequiredAssets(names);
    BikeRemotePlayerSkillInfoNode::getRequiredAssets(names);
    Stamps::getRequiredAssets(names);
}

RemotePlayers::RemotePlayers(HudDisplays& displays)
    : displays(displays)
    , root(*displays.panel.root)
    , ownTotal{ root.child<Label>(OWN_TOTAL), root.child(OWN_TOTAL_PLATE) }
    , skillButton(root.child<Button>(SKILL_BUTTON))
    , stamps(displays.panel.token, root)
{
    if (BikeState::getInstance()->getQuest()->getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID) {
        // The partner has to exist before addPlayer runs, which tells the panel by it whether this
        // is the tutorial.
        addPlayer(partner.emplace().getRecord(), true);
    } else {
        for (const auto& record : PhotonManager::getInstance()->getRemotePlayers())
            addPlayer(*record, isUpper(record->playerIndex, displays.selfPlayerIndex));
    }
    // Stamps are held back by the same condition as the skill button.
    stamps.isBlocked = [this] { return isTutorialWaiting(); };
    listenToSkillButton();
    listenToRoom();
    // Makes the run a solo run at once if nobody else is in the room.
    update(0);
}

void RemotePlayers::addPlayer(const PhotonRemotePlayer& record, bool isUpper)
{
    const PlaceTags& tags = isUpper ? UPPER : LOWER;
    const AssetToken& token = displays.panel.token;
    const auto panel = BikeRemotePlayerNode::create(
        token, record.playerIndex, record.playerNr, partner.has_value(), record.hasTransformableUnit);
    const auto skillInfo = create<BikeRemotePlayerSkillInfoNode>(token);
    skillInfo->setVisible(false);
    root.child(tags.panel)->addChild(panel);
    root.child(tags.skillInfo)->addChild(skillInfo);
    players.push_back({ panel, skillInfo, { root.child<Label>(tags.total), root.child(tags.totalPlate) }, isUpper });
    panels.push_back(panel);
}

void RemotePlayers::listenToSkillButton()
{
    using enum ControlEvent;
    skillButton->setVisible(true);
    // The windows are open only while the button is held, so a quick second press has to count as
    // well.
    skillButton->enableDoubleTapPrevension(false);
    // Sliding the finger back onto the button opens the windows again.
    skillButton->addHandler(TouchDown | DragEnter, [this](Control&, ControlEvent) {
        if (!isTutorialWaiting())
            showSkillInfos(true);
    });
    // Covers the ways in which a touch can leave or end, as a missed one would leave the windows
    // open. Unlike opening, closing doesn't wait for the tutorial.
    skillButton->addHandler(DragOutside | DragExit | TouchUpInside | TouchUpOutside | TouchCancel,
        [this](Control&, ControlEvent) { showSkillInfos(false); });
}

void RemotePlayers::listenToRoom()
{
    PhotonManagerCallbacks& callbacks = PhotonManager::getInstance()->callbacks;
    // The handlers use this object but are tied to the life of the HUD, so this object must last
    // as long as the HUD does.
    callbacks.onRoomMemberLeft = whileAlive(&displays.hud, [this](int, int playerNr) {
        if (const Player* player = findPlayer(playerNr))
            player->panel->setVisible(false);
    });
    callbacks.onStampOnBikeScene = whileAlive(&displays.hud, [this](const std::string& stampId, int, int playerNr) {
        if (const Player* player = findPlayer(playerNr))
            stamps.createStampQav(stampId, player->isUpper ? Stamps::Place::UPPER : Stamps::Place::LOWER);
    });
    callbacks.onBaloonInfo = whileAlive(&displays.hud,
        [this](int playerNr, int unitIndex, int afIndex, const std::string& skillId, bool isReady, bool isSkill,
            bool isMultiSkill, bool isTransformation) {
            const Player* player = findPlayer(playerNr);
            // A message can arrive for a player who is unknown or whose record has gone. It is
            // then ignored.
            const PhotonRemotePlayer* record = player ? findRecord(*player) : nullptr;
            if (!record)
                return;
            // An index of -1 means that the message is about an artifact, so this comes before the
            // flags, which tell apart the messages about units.
            if (unitIndex == -1)
                player->panel->showBaloonSkill(record->getBikeAf(afIndex), isMultiSkill, isMultiSkill);
            else if (isReady)
                player->panel->showBaloonReady(record->getBikeUnit(unitIndex), isTransformation);
            else if (isSkill)
                player->panel->showBaloonSkill(record->getBikeUnit(unitIndex), skillId, isMultiSkill);
        });
}

// Once the others have gone, the run goes on as a solo run, which can be paused.
void RemotePlayers::update(float seconds)
{
    stamps.update(seconds);
    // The change happens once, and never with the tutorial's partner, who isn't among the room's
    // players.
    if (isAlone || partner || !PhotonManager::getInstance()->getRemotePlayers().empty())
        return;
    isAlone = true;
    stamps.hideTray();
    displays.menu.setAvailable(true);
}

void RemotePlayers::updateRemotePlayerNode(float seconds)
{
    const BikeState& state = *BikeState::getInstance();
    ownTotal.label.set(state.getTotalDamage());
    for (Player& player : players) {
        player.panel->updateNode(seconds);
        // The total of a player who has left stays at its last value.
        if (const PhotonRemotePlayer* record = findRecord(player))
            player.total.label.set(record->totalDamage);
    }
    refreshSkillInfos();
}

void RemotePlayers::visibleTotalDamage(bool visible)
{
    const auto show = [](const Total& total, bool isShown) {
        total.label->setVisible(isShown);
        total.plate->setVisible(isShown);
    };
    show(ownTotal, visible);
    for (const Player& player : players) {
        // Totals come back only for players who still have a record. Hiding them closes the skill
        // windows too, but showing them doesn't open any.
        show(player.total, visible && findRecord(player));
        if (!visible)
            player.skillInfo->setVisible(false);
    }
}

void RemotePlayers::showSkillInfos(bool visible)
{
    // Comes before the loop: with false it closes the windows, with true it leaves them to be
    // opened below.
    visibleTotalDamage(visible);
    displays.hp.setVisibleMaxHpLimitUi(!visible);
    for (const Player& player : players)
        player.skillInfo->setVisible(visible && findRecord(player));
    // Needed after the windows have become visible, because hidden ones are passed over. It fills
    // them at once instead of at the next update.
    refreshSkillInfos();
}

void RemotePlayers::refreshSkillInfos()
{
    for (const Player& player : players) {
        // Called at each node update as well, so waits and uses keep changing while the button is
        // held.
        if (const PhotonRemotePlayer* record = player.skillInfo->isVisible() ? findRecord(player) : nullptr)
            player.skillInfo->show(*record);
    }
    if (Label* text = displays.panel.hp.maxHpText; text->isVisible()) {
        const BikeState& state = *BikeState::getInstance();
        text->setString(fmt::format("{}/{}", saturatingInt(state.getHp()), state.getMaxHp()));
    }
}

bool RemotePlayers::isOnButton(Point point) const
{
    return stamps.isOnButton(point) || skillButton->getBoundingBox().contains(point);
}

// Null once the player has left. The room client may replace a record, so it isn't kept.
const PhotonRemotePlayer* RemotePlayers::findRecord(const Player& player) const
{
    if (partner)
        return &partner->getRecord();
    // The raw pointer doesn't keep the record alive, so it is meant for use within the call that
    // asked for it.
    return PhotonManager::getInstance()->getRemotePlayer(player.panel->getPlayerNr()).get();
}

RemotePlayers::Player* RemotePlayers::findPlayer(int playerNr)
{
    // Compares the numbers held by the panels, and gives null for a number that has none.
    const auto found =
        std::ranges::find(players, playerNr, [](const Player& each) { return each.panel->getPlayerNr(); });
    return found == players.end() ? nullptr : &*found;
}

bool RemotePlayers::isTutorialWaiting() const
{
    // Outside the tutorial there is no partner, so this is false and blocks nothing.
    return partner && displays.faces.skillTutorialCallback;
}

}
