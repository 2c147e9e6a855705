/*
 * Draws one deck as a page of the confirmation screen: units, artifacts, leader skills, supporter,
 * totals and bike. setDeckInfo is the entry point; it builds the layout on the first call and only
 * refreshes it later. It turns the player's deck into the one the quest will really use and keeps
 * that in the member deck, from which the later steps read. The files named by
 * getRequiredContentAssets must be loaded under the token that is passed in.
 */
#include "game/screens/quest/confirm/QuestConfirmNode.h"

#include "engine/graphics/TextureCache.h"
#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/skillTexts.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of the layout's children; the numbers have to agree with the layout file.
enum Tag {
    SKILL_TITLE = 20,
    SUPPORTER_SKILL_TITLE = 29,
    SUPPORTER_SKILL_BODY = 31,
    SUPPORTERS_LOCKED = 40,
    SUPPORTER_MARK = 44,
    BIKE = 75,
    SKILL_BODY = 86,
};

constexpr int SUPPORTER = DeckInfoUtil::SUPPORTER_POSITION;
constexpr int NOBODY_OPACITY = 127;

// A skin fixed by the quest wins over the bike in the deck. The result is null when there is
// neither, and callers have to allow for that.
std::shared_ptr<BikeSkinMaster> findSkin(const Deck& deck, const QuestMaster& quest)
{
    if (const std::string fixedId = quest.getFixedBikeSkinMasterId(); !fixedId.empty())
        return BikeSkinMaster::get(fixedId);
    const auto bike = deck.getBikeBox();
    return bike ? bike->getBikeSkinMaster() : nullptr;
}

// Each link may be missing, from the unit to its master, and then there is no skill.
std::shared_ptr<LeaderSkillMaster> leaderSkillOf(const std::shared_ptr<BikeUnit>& unit)
{
    const auto master = unit ? unit->getUnit()->getUnitMaster() : nullptr;
    return master ? master->getLeaderSkillMaster() : nullptr;
}

// A strong supporter's skill counts in any case; for others the quest and scenario decide.
bool countsLeaderSkill(const QuestChoice& choice)
{
    return (choice.supporter && choice.supporter->isStrongSupporter())
        || DeckInfoUtil::countsLeaderSkillOf(choice.supporter, choice.quest, choice.scenario);
}

// Gives the key of the message that stands in for a skill's description, or null if the quest lets
// leader skills work.
const char* getObstacle(const QuestMaster& quest)
{
    return quest.getFbsQuest().is_leader_skill_invalid() ? "quest_invalidation_leader_skill_body" : nullptr;
}

}

void QuestConfirmNode::getRequiredAssets(AssetNames& files)
{
    CyclicDeckNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::QuestDeckDeckInfoBike, Resources::Image::Guardian38);
}

void QuestConfirmNode::getRequiredContentAssets(AssetNames& files, const Deck& chosen, const QuestChoice& choice)
{
    // The same conversion as in setDeckInfo, so that the files loaded are those of the units the
    // page will show, not of the deck the player saved.
    const Deck deck = DeckInfoUtil::getDeckForQuest(*choice.quest, chosen);
    CyclicDeckNode::getRequiredContentAssets(files, deck);
    if (const auto skin = findSkin(deck, *choice.quest))
        BikePartsThumbnailNode::getRequiredContentAssets(files, skin);
    if (const auto unit = DeckInfoUtil::getSupporterBikeUnit(SUPPORTER, choice.quest, choice.supporter))
        UnitNode::getRequiredContentAssets(files, unit->getUnit());
}

void QuestConfirmNode::buildPage(const AssetToken& granted)
{
    build(granted, Resources::Layout::QuestDeckDeckInfoBike,
        { .units = { 6, 8, 10, 12, 85, 16 },
            .artifacts = { 63, 59, 61 },
            .noArtifactSlots = { 69, 71 },
            .hp = 3,
            .heal = 48,
            .cost = 54 });
    // Hidden from the start; setUiFixedParty brings 79 and 83 back for a quest with its own party.
    rootNode->hideChildren({ 4, 45, 57, 79, 83 });
}

void QuestConfirmNode::setDeckInfo(const AssetToken& granted, const Deck& chosen, const QuestChoice& choice)
{
    // A page that exists keeps its nodes and only passes them the new token, which is what makes a
    // repeated call cheap.
    if (isBuilt())
        updateUnitNodesToken(granted);
    else
        buildPage(granted);
    // Set before anything is drawn, since showTotals and showBike read the member and not the
    // argument.
    deck = DeckInfoUtil::getDeckForQuest(*choice.quest, chosen);
    BikeUnits party = DeckInfoUtil::getUserBikeUnits(&deck);
    // The player's own slots only; showSupporter fills the one at SUPPORTER.
    for (int slot = 0; slot < SUPPORTER; ++slot)
        showUnit(slot, deck.getUnit(slot));
    showArtifacts(false);
    for (ArtifactNode* thumbnail : artifactNodes) {
        thumbnail->setOnLongPressed([](const std::shared_ptr<Artifact>& pressed) {
            // An empty slot reports null and opens nothing.
            if (!pressed)
                return;
            MenuSound::play(MenuSound::DECIDE01);
            ArtifactStatusScene::show(pressed, false);
        });
    }
    // The leader's slot is tested first, so front() isn't read when no leader is there.
    showLeaderSkill(deck.getUnit(Deck::LEADER) ? leaderSkillOf(party.front()) : nullptr, choice);

    // The supporter takes the position right after the player's units, so the size is read before
    // it is added.
    const auto supporter =
        DeckInfoUtil::getSupporterBikeUnit(static_cast<int>(party.size()), choice.quest, choice.supporter);
    showSupporter(supporter, choice);
    // Added before showTotals, so that the supporter's cost is part of the sum.
    if (supporter)
        party.push_back(supporter);
    showTotals(party, choice);
    showBike(*choice.quest);
    // Comes last, because the steps above set the long presses that this removes.
    if (choice.quest->hasFixedParty())
        setUiFixedParty();
}

void QuestConfirmNode::showUnit(int slot, const std::shared_ptr<Unit2>& unit)
{
    UnitNode* thumbnail = unitNodes[slot];
    // A null unit is a valid call and shows an empty slot without a level.
    thumbnail->setUnit(unit);
    thumbnail->setLevelLabelMode(unit ? UnitNode::LevelLabelMode::Level : UnitNode::LevelLabelMode::Hidden);
    // The status screen is told when the unit is the supporter's and not the player's.
    thumbnail->setOnLongPressed([isOther = slot == SUPPORTER](const std::shared_ptr<Unit2>& pressed) {
        if (pressed)
            UnitStatusScene::showUnitStatus(pressed, false, isOther);
    });
}

void QuestConfirmNode::showLeaderSkill(const Skill& skill, const QuestChoice& choice)
{
    // Without a skill there is nothing to block, so no obstacle is shown.
    showSkill(SKILL_TITLE, SKILL_BODY, skill, skill ? getObstacle(*choice.quest) : nullptr);
}

void QuestConfirmNode::showSupporter(const std::shared_ptr<BikeUnit>& supporterUnit, const QuestChoice& choice)
{
    const Skill skill = leaderSkillOf(supporterUnit);
    // Three cases: the quest forbids supporters and there is none, the supporter's skill doesn't
    // count here, or it counts but the quest switches leader skills off. In any other case the
    // description stays.
    const char* obstacle = nullptr;
    if (!supporterUnit && choice.quest->getFbsQuest().is_supporter_disabled())
        obstacle = "quest_force_no_supporter_body";
    else if (skill)
        obstacle = countsLeaderSkill(choice) ? getObstacle(*choice.quest) : "quest_cannot_use_leader_skill";
    showSkill(SUPPORTER_SKILL_TITLE, SUPPORTER_SKILL_BODY, skill, obstacle);

    showUnit(SUPPORTER, supporterUnit ? supporterUnit->getUnit() : nullptr);
    // An empty place is drawn at about half strength, 127 of 255.
    unitNodes[SUPPORTER]->setOpacity(supporterUnit ? 255 : NOBODY_OPACITY);
    // Tells a place that is still locked from one that is merely empty.
    rootNode->child(SUPPORTERS_LOCKED)
        ->setVisible(!supporterUnit && !UserData::getInstance()->isSupporterAndSpecialQuestUnlocked());
    if (choice.supporter && choice.supporter->isStrongSupporter())
        rootNode->child<Sprite>(SUPPORTER_MARK)
            ->setTexture(TextureCache::getInstance().load(assetPath(token, Resources::Image::Guardian38)));
}

void QuestConfirmNode::showSkill(int title, int body, const Skill& skill, const char* obstacle)
{
    auto* bodyLabel = rootNode->child<Label>(body);
    rootNode->write(title, nameOrNone(skill));
    // The obstacle takes the place of the description, while the title goes on naming the skill.
    bodyLabel->setString(obstacle ? tableText(obstacle) : descriptionOrNothing(skill));
    if (obstacle)
        bodyLabel->setColor(ColorUtil::disabledStringColor());
}

// Health and healing are worked out from the deck together with the supporter, as leader skills
// affect them; the cost is a sum over the units in party.
void QuestConfirmNode::showTotals(const BikeUnits& party, const QuestChoice& choice)
{
    const auto& [scenario, quest, supporter] = std::tie(choice.scenario, choice.quest, choice.supporter);
    const auto show = [](Label* label, int total) { label->setString(std::to_string(total)); };
    show(totalHpLabel, DeckInfoUtil::getTotalMaxHpByLeaderSkill(deck, scenario, quest, supporter));
    show(totalHealLabel, DeckInfoUtil::getTotalHealByLeaderSkill(deck, scenario, quest, supporter));
    show(totalCostLabel, DeckInfoUtil::getTotalCostByBikeUnits(party));
}

void QuestConfirmNode::showBike(const QuestMaster& quest)
{
    const auto skin = findSkin(deck, quest);
    // These children stand in for the bike when there is none.
    rootNode->setChildrenVisible({ 36, 73, 74 }, !skin);
    // The page may be refreshed many times, and without this the thumbnails would pile up on one
    // another.
    rootNode->child(BIKE)->removeAllChildren();
    if (!skin)
        return;
    const auto thumbnail = BikePartsThumbnailNode::create(token, skin);
    thumbnail->setLevelVisiblity(false);
    UIUtil::fixScaleToNode(rootNode->child(BIKE), thumbnail, ZOrder::TOP, ZOrder::TOP);
}

// The party is made for this quest, so nothing in it has a page of its own.
void QuestConfirmNode::setUiFixedParty()
{
    rootNode->setChildrenVisible({ 79, 83 }, true);
    // An empty callback takes away the one set by showUnit.
    for (UnitNode* thumbnail : unitNodes)
        thumbnail->setOnLongPressed({});
    for (ArtifactNode* thumbnail : artifactNodes)
        thumbnail->setOnLongPressed({});
}

}
