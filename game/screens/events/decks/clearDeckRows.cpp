/*
 * Turns the recorded clears of a quest into list rows: a heading and one deck for the solo
 * example, the same for the party, then a heading and the best-ranked of the fastest decks.
 * createClearDeckRows picks the decks and gives them to the builders above it, which load one
 * layout per row, so the files from addClearDeckAssets have to be loaded beforehand. Nothing is
 * kept between calls. An empty result means that there is nothing to show.
 */
#include "game/screens/events/decks/clearDeckRows.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/decks/chooseDecks.h"
#include "game/screens/units/showRecordedParty.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

using namespace engine;

namespace {

using Layout = Resources::Layout;
using Nodes = MenuListLayer::Nodes;

// The ranking layout has a crown for each rank up to this one; createRank shows none for a higher
// number.
constexpr int LAST_SHOWN_RANK = 3;

enum HeadingTag { TITLE = 1, RANKING_TITLE = 3, DETAIL_BUTTON = 8 };

// A heading's layout holds two titles. createHeading writes into one tag and hides the other, so
// the two tags of an entry must differ.
struct Heading {
    int shownTitle;
    int hiddenTitle;
    const char* key;
};

// In the order of the enumeration.
constexpr Heading HEADINGS[] = {
    { TITLE, RANKING_TITLE, "quest_Quest_clear_bar.1" },
    { TITLE, RANKING_TITLE, "quest_Quest_clear_bar.2" },
    { RANKING_TITLE, TITLE, "quest_Quest_clear_bar.3" },
};

enum DeckTag { DIFFICULTY = 8, UNUSED = 12, SECOND_LEADER = 13, THIRD_LEADER = 14 };
constexpr std::initializer_list<int> DIFFICULTY_PARTS = { DIFFICULTY, 9, 11 };
constexpr std::initializer_list<int> SOLO_PARTS = { 15, 16, 17, 18, 21 };
constexpr std::initializer_list<int> PARTY_PARTS = { SECOND_LEADER, THIRD_LEADER, 20, 22 };
constexpr PartySlots SLOTS{ .units = { 2, 3, 4, 5, 6 }, .artifacts = { 17, 15, 16 } };

enum RankTag { FIRST = 3, SECOND = 2, THIRD = 1, TIME = 4, NAME = 6, RANK_UNUSED = 7 };

Ref<Node> createHeading(
    const AssetToken& token, InvasionInfoType type, const std::function<void(InvasionInfoType)>& onDetail)
{
    // The type is the index here, so a new kind needs its own entry in HEADINGS, at the same
    // position.
    const Heading& heading = HEADINGS[static_cast<int>(type)];
    const auto row = loadLayout(token, Layout::QuestClearBar);
    row->child(heading.hiddenTitle)->setVisible(false);
    row->write(heading.shownTitle, tableText(heading.key));
    row->onTap(DETAIL_BUTTON, [=] {
        MenuSound::play(MenuSound::DECIDE01);
        onDetail(type);
    });
    return row;
}

Ref<Node> createDeck(const AssetToken& token, const QuestDecks& party, int difficultyCount)
{
    const QuestDeck& first = *party.front();
    const bool isShared = first.getIsMulti();
    const auto row = loadLayout(token, Layout::QuestClearUnit);
    row->child(UNUSED)->setVisible(false);
    row->write(DIFFICULTY, std::to_string(first.getDifficulty()));
    // With a single difficulty the number tells the player nothing, so it is shown from two on. A
    // deck with difficulty 0 hides it as well.
    row->setChildrenVisible(DIFFICULTY_PARTS, first.getDifficulty() >= 1 && difficultyCount >= 2);
    row->setChildrenVisible(SOLO_PARTS, !isShared);
    row->setChildrenVisible(PARTY_PARTS, isShared);

    PartySlots slots = SLOTS;
    if (isShared)
        slots.artifacts = {};
    showRecordedParty(*row, token, first, slots, isShared);
    // The first member already fills the main slots, so the loop starts at 1. In a party with the
    // players 1, 2 and 3, the second goes to SECOND_LEADER and the third to THIRD_LEADER.
    for (size_t index = 1; isShared && index < party.size(); ++index) {
        const int seat = party[index]->getPlayerNumber() == 2 ? SECOND_LEADER : THIRD_LEADER;
        showRecordedUnit(row->child(seat), token, party[index]->getUnits()[RecordedParty::LEADER], true);
    }
    return row;
}

Ref<Node> createRank(const AssetToken& token, const QuestDeck& deck)
{
    const auto row = loadLayout(token, Layout::QuestClearDifficultyRanking);
    row->hideChildren({ RANK_UNUSED });
    for (const auto& [crown, rank] : { std::pair(FIRST, 1), { SECOND, 2 }, { THIRD, 3 } })
        row->child(crown)->setVisible(deck.getRank() == rank);
    row->write(NAME, shownName(deck.getName()));
    row->write(TIME, describeClearTime(deck.getClearTime()));
    return row;
}

}

Nodes createClearDeckRows(const AssetToken& token, const InvasionInfoSceneParams& quest,
    const std::function<void(InvasionInfoType)>& onDetail)
{
    const int difficultyCount = quest.getDifficultyCount();
    if (difficultyCount == 0)
        return {};
    Nodes rows;
    const bool isCleared = QuestBook::isCleared(quest.questMaster->getID());
    // An empty choice leaves out its heading too, so neither example gets a heading without a
    // deck.
    const auto addExample = [&](InvasionInfoType type, const QuestDecks& party) {
        if (party.empty())
            return;
        rows.push_back(createHeading(token, type, onDetail));
        rows.push_back(createDeck(token, party, difficultyCount));
    };
    addExample(InvasionInfoType::SOLO, chooseSoloDeck(quest, isCleared));
    addExample(InvasionInfoType::MULTI, chooseParty(quest, isCleared));

    const QuestDecks fastest = quest.getFastestDecks();
    if (!fastest.empty())
        rows.push_back(createHeading(token, InvasionInfoType::FAST_CLEAR, onDetail));
    for (const auto& deck : fastest) {
        // Ranks 1, 2, 2 and 4 give three rows, as the rank decides and not the position in the
        // list.
        if (deck->getRank() > LAST_SHOWN_RANK)
            continue;
        rows.push_back(createRank(token, *deck));
        // Each fast deck is handed on as a party of one, so createDeck adds no further leaders.
        rows.push_back(createDeck(token, { deck }, difficultyCount));
    }
    return rows;
}

void addClearDeckAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    addAssets(files, Layout::QuestClearBar, Layout::QuestClearUnit, Layout::QuestClearDifficultyRanking);
}

}
