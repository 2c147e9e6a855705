/*
 * Turns the decks of a quest into rows: a head, one row for each deck of the ride, then a gap.
 * changeType builds the rows anew for one type and hands them to the base class. The fastest
 * clears become a ranking with places and names; solo rides and parties are ordered by difficulty
 * instead. Both kinds of head come from one layout, with the parts of the other kind hidden.
 */
#include "game/screens/events/decks/InvasionInfoListLayer.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/events/decks/chooseDecks.h"
#include "game/screens/units/showRecordedParty.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/shownName.h"

namespace korvan {

using namespace engine;

namespace {

using Layout = Resources::Layout;

constexpr float GAP = 30; // below each ride
constexpr MenuListLayer::Margins MARGINS{ .top = 10, .bottom = 10, .between = 0 };

enum HeadTag { NAME = 4, FAST_TIME = 8, DIFFICULTY = 11, TIME = 18, PLACE = 21 };
constexpr std::initializer_list<int> DIFFICULTY_PARTS = { DIFFICULTY, 13, 15 };
constexpr std::initializer_list<int> RIDE_PARTS = { DIFFICULTY, 13, 15, 16, TIME, 23 };
constexpr std::initializer_list<int> RANKING_PARTS = { NAME, 5, 6, FAST_TIME };

constexpr int MOST_DAMAGE_MARK = 9;
constexpr PartySlots SLOTS{ .units = { 1, 2, 3, 4, 5 }, .artifacts = { 8, 6, 7 } };

// The two positions differ only in x: place 9 starts at 36, place 10 at 18, which leaves room for
// the second digit.
constexpr int LAST_NUMBERED_PLACE = 10; // which has a digit more than the others
constexpr Point PLACE_POSITION{ 36, 4 };
constexpr Point LAST_PLACE_POSITION{ 18, 4 };
constexpr float PLACE_SCALE = 0.85f; // of the font's own size
constexpr Color MEDALS[] = { { 241, 227, 106 }, { 200, 215, 225 }, { 238, 182, 81 } };

// Places outside 1 to 10 hide the label. The first three take a colour from MEDALS, place 3 using
// index 2; the others keep the colour of the layout.
void showPlace(Label* label, int place)
{
    const bool isNumbered = place >= 1 && place <= LAST_NUMBERED_PLACE;
    label->setVisible(isNumbered);
    if (!isNumbered)
        return;
    label->setString(fmt::format("{}r", place));
    label->setAnchorPoint({});
    label->setPosition(place < LAST_NUMBERED_PLACE ? PLACE_POSITION : LAST_PLACE_POSITION);
    label->setScale(PLACE_SCALE);
    if (place <= std::ssize(MEDALS))
        label->setColor(MEDALS[place - 1]);
}

Ref<Node> createRankingHead(const AssetToken& token, const QuestDeck& deck)
{
    const auto head = loadLayout(token, Layout::QuestClearDifficultyRankingDetail);
    head->hideChildren(RIDE_PARTS);
    showPlace(head->child<Label>(PLACE), deck.getRank());
    head->write(NAME, shownName(deck.getName()));
    head->write(FAST_TIME, describeClearTime(deck.getClearTime()));
    return head;
}

// The difficulty is shown only where the quest has at least two, as it tells nothing when there is
// just one. The time comes from the deck given, which for a party is its first.
Ref<Node> createRideHead(const AssetToken& token, const QuestDeck& deck, int difficultyCount)
{
    const auto head = loadLayout(token, Layout::QuestClearDifficultyRankingDetail);
    head->hideChildren(RANKING_PARTS);
    head->hideChildren({ PLACE });
    head->setChildrenVisible(DIFFICULTY_PARTS, difficultyCount >= 2);
    head->write(DIFFICULTY, std::to_string(deck.getDifficulty()));
    head->write(TIME, describeClearTime(deck.getClearTime()));
    return head;
}

// The mark for the most damage relies on the damage rank that listParties sets, so the parties
// must be listed before their rows are created. Several decks of a party can bear it when their
// damage is equal.
Ref<Node> createDeck(const AssetToken& token, const QuestDeck& deck)
{
    const auto row = loadLayout(token, Layout::QuestClearUserDetail);
    row->child(MOST_DAMAGE_MARK)->setVisible(deck.getIsMulti() && deck.getDamageRank() == 1);
    showRecordedParty(*row, token, deck, SLOTS, deck.getIsMulti());
    return row;
}

// The list's margin between rows is 0, which keeps a head close to its decks, so this empty row is
// what separates one ride from the next.
Ref<Node> createGap()
{
    const auto gap = Node::create();
    gap->setContentSize({ 0, GAP });
    return gap;
}

void addRide(MenuListLayer::Nodes& rows, const AssetToken& token, Ref<Node> head, const QuestDecks& decks)
{
    rows.push_back(std::move(head));
    for (const auto& deck : decks)
        rows.push_back(createDeck(token, *deck));
    rows.push_back(createGap());
}

// Each ride returned holds at least one deck, which lets createRideRows take the front for the
// head. Parties are grouped by listParties; any other type gives every deck a ride of its own.
std::vector<QuestDecks> listRides(const QuestDecks& decks, InvasionInfoType type, int difficulty)
{
    if (type == InvasionInfoType::MULTI)
        return listParties(decks, difficulty);
    std::vector<QuestDecks> rides;
    for (const auto& deck : decks) {
        if (deck->getDifficulty() == difficulty)
            rides.push_back({ deck });
    }
    return rides;
}

}

void InvasionInfoListLayer::getRequiredAssets(AssetNames& files)
{
    MenuListLayer::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    addAssets(files, Layout::QuestClearDifficultyRankingDetail, Layout::QuestClearUserDetail);
}

// Covers all three types, not just the selected one, because a tap can change the type later
// without another fetch.
void InvasionInfoListLayer::getRequiredContentAssets(AssetNames& files, const InvasionInfoSceneParams& quest)
{
    for (const auto type : { InvasionInfoType::SOLO, InvasionInfoType::MULTI, InvasionInfoType::FAST_CLEAR }) {
        for (const auto& deck : quest.getDecks(type))
            addRecordedPartyAssets(files, *deck);
    }
}

// The token and the quest are kept because changeType creates new rows from them each time.
bool InvasionInfoListLayer::init(const AssetToken& granted, const InvasionInfoSceneParams& shown)
{
    token = granted;
    quest = shown;
    setMargins(MARGINS);
    return MenuListLayer::init(token);
}

void InvasionInfoListLayer::changeType(InvasionInfoType type)
{
    setupList(type == InvasionInfoType::FAST_CLEAR ? createRankingRows() : createRideRows(type), true);
}

// Uses getFastestDecks rather than all decks of the type, so the rows can be fewer than the tab's
// decks.
MenuListLayer::Nodes InvasionInfoListLayer::createRankingRows() const
{
    Nodes rows;
    for (const auto& deck : quest.getFastestDecks())
        addRide(rows, token, createRankingHead(token, *deck), { deck });
    return rows;
}

MenuListLayer::Nodes InvasionInfoListLayer::createRideRows(InvasionInfoType type) const
{
    Nodes rows;
    const auto levels = quest.questMaster->getQuestDifficultyMaster();
    // The difficulty list sets the order of the rows. Without a difficulty master there are no
    // rows, and a deck whose difficulty isn't in the list doesn't appear.
    for (const int difficulty : levels ? levels->getDifficultyList() : std::vector<int>()) {
        for (const QuestDecks& riders : listRides(quest.getDecks(type), type, difficulty))
            addRide(rows, token, createRideHead(token, *riders.front(), quest.getDifficultyCount()), riders);
    }
    return rows;
}

}
