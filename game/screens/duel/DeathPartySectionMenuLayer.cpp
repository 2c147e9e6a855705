/*
 * Lists the sections in which the player can ride in the current duel, with a panel on the duel's
 * state beside them. `init` loads duel, event and chapter and fills `sections`; `show` adds the
 * panel, whose callback leads to `followDuel`. That method swaps in the latest duel when its
 * matching status has changed and rebuilds the list from it. `duel` is thus the state that the
 * rows, the empty message and the right to ride are all judged by, and it has to be replaced
 * before the list is made again.
 */
#include "game/screens/duel/DeathPartySectionMenuLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/duel/DeathPartyManager.h"
#include "game/screens/duel/standing/SimpleDeathPartyLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace korvan {

using engine::Rect;

namespace {
constexpr auto TITLE = Resources::Image::ListHeaderBtfDeath;
}

void DeathPartySectionMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestSectionMenuBaseLayer::getRequiredAssets(files);
    SimpleDeathPartyLayer::getRequiredAssets(files);
    SimpleDeathPartyLayer::getRequiredContentAssets(files, UserData::getInstance()->getDeathPartyCurrent());
    addAssets(files, TITLE);
}

bool DeathPartySectionMenuLayer::init(const AssetToken& newToken)
{
    duel = UserData::getInstance()->getDeathPartyCurrent();
    event = duel ? getNamed<DeathPartyMaster>(duel->getDeathPartyMasterId()) : nullptr;
    scenario = ScenarioMaster::get(ScenarioMaster::DEATH_PARTY_SCENARIO_ID);
    // Without a duel `event` is null too, so this one check covers both. The chapters are tested
    // because `front` below needs at least one.
    if (!event || !scenario || scenario->getChapters().empty())
        return false;
    chapter = scenario->getChapters().front();
    // Has to come before the rows are made, since `initItems` chooses its message by whether
    // `sections` is empty.
    listSections();
    if (!QuestSectionMenuBaseLayer::init(newToken))
        return false;
    setTitleImage(TITLE);
    setHeaderBgDeathParty();
    return true;
}

// Who has challenged somebody waits, and who was challenged rides the same quest.
bool DeathPartySectionMenuLayer::mayRide() const
{
    const int status = duel->getMatchingStatus();
    // While the status is `RUNNING`, for example, a host gets false and the challenged player
    // true.
    return duel->isHost() ? status == DeathPartyCurrent::NOBODY_ENGAGED : status != DeathPartyCurrent::HOST_RIDING;
}

void DeathPartySectionMenuLayer::listSections()
{
    // Cleared before the check, so a player who may no longer ride ends up with an empty list, not
    // the old one.
    sections.clear();
    if (!mayRide())
        return;
    const bool isGuest = !duel->isHost() && duel->getMatchingStatus() == DeathPartyCurrent::RUNNING;
    for (const Section& section : event->getSections()) {
        // A guest in a running duel is bound to its quest: with sections holding quests {a, b} and
        // {c} and a duel on c, the second alone is listed. Everybody else gets the sections that
        // pass the base class's check.
        const bool isListed = isGuest ? std::ranges::count(section->getQuestMasterIds(), duel->getQustMasterId()) > 0
                                      : checkSectionHasQuest(section);
        if (isListed)
            sections.push_back(section);
    }
}

// The panel beside the list

void DeathPartySectionMenuLayer::show()
{
    QuestSectionMenuBaseLayer::show();
    statusLayer = add(SimpleDeathPartyLayer::create(token, duel));
    // Set before the panel is shown, so that nothing it reports while appearing is missed.
    statusLayer->setOnDuelShown([this] { followDuel(); });
    statusLayer->show();
}

// Whoever waits while somebody rides against them gets the invitation here, once, or may ride again.
void DeathPartySectionMenuLayer::followDuel()
{
    const auto latest = UserData::getInstance()->getDeathPartyCurrent();
    // Compares the status alone, so other changes in the duel don't rebuild the list. Once `duel`
    // is replaced below, a repeated call with the same status ends here.
    if (!latest || latest->getMatchingStatus() == duel->getMatchingStatus())
        return;
    duel = latest;
    listSections();
    refreshItemNode();
    if (duel->isReceiveInvite())
        DeathPartyManager::getInstance()->showReceiveInvitationCard(
            whileAlive(this, [this] { statusLayer->followDuel(); }));
}

void DeathPartySectionMenuLayer::dismiss()
{
    // The panel doesn't exist until `show` has run.
    if (statusLayer)
        statusLayer->dismiss();
    QuestSectionMenuBaseLayer::dismiss();
}

Rect DeathPartySectionMenuLayer::getTouchableRect()
{
    return statusLayer ? statusLayer->getTouchableRect() : Rect();
}

// The list

void DeathPartySectionMenuLayer::initItems()
{
    // An empty list has two reasons: the player may ride but no section qualifies, or it isn't the
    // player's turn.
    const char* reason = mayRide() ? "menu_no_quest_message_01" : "death_no_section";
    setNoItemLabel(sections.empty() ? tableText(reason) : "");
    QuestSectionMenuBaseLayer::initItems();
}

void DeathPartySectionMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    QuestSectionMenuBaseLayer::updateSimpleItemNode(index, row);
    std::vector<std::string> descriptions;
    // A host sees the campaigns for senders, everybody else those for receivers. Playable ones are
    // joined with ", "; if none has a text, the row falls back on the general campaign message.
    for (const auto& campaign : duel->isHost() ? event->getSenderDeathPartyCampaignMasterList()
                                               : event->getReceiverDeathPartyCampaignMasterList()) {
        if (campaign && Schedule::canPlay(campaign->getScheduleIds()))
            descriptions.push_back(campaign->getDescription());
    }
    if (const std::string message = StringUtil::join(descriptions, ", "); !message.empty())
        row->setCampaignMessage(message);
    else
        setCampaignMessage(index, *row);
}

void DeathPartySectionMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode* row)
{
    QuestSectionMenuBaseLayer::onSelectedSimpleItem(index, row);
    // `index` counts in `sections`, so rows and sections must keep the same order. The panel is
    // dismissed while the quest menu lies over this one and is brought up to date before it shows
    // again.
    createNextQuestMenuLayer(sections[index], [this](AbsMenuLayer& quests) {
        statusLayer->dismiss();
        openOver(quests, true, [this] {
            statusLayer->followDuel(); // the deck may have another leader now
            statusLayer->show();
        });
    });
}

}
