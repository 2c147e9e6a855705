#include "game/screens/decks/editor/UnitOrganizationDeckNode.h"

#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/battle/rules/decks/DeckParty.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/skillTexts.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeSkinBook.h"
#include "game/userdata/decks/LatestQuestDeck.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    TOTAL_ATTACK = 17,
    BIKE_CHANGE_CAPTION = 24,
    BIKE_CHANGE = 26,
    NO_ARTIFACT_SLOTS = 27,
    LEADER_SKILL_NAME = 33,
    LEADER_SKILL_TEXT = 35,
    MULTI_SKILL_NAME = 41,
    MULTI_SKILL_TEXT = 43,
    BIKE = 56,
    BIKE_GROUND = 80,
    BIKE_HINT = 81,
    FIXED_BIKE = 79,
};

constexpr float NOTICE_LIFT = 8;
// The bike is drawn about its area's left edge, and this brings it into the middle.
constexpr Point BIKE_ANCHOR{ -0.5f, 0 };
constexpr float BIKE_SCALE = 0.9f;

std::shared_ptr<BikeSkinMaster> findFixedSkin(const DeckInfoUtil::Quest& quest)
{
    return quest ? BikeSkinMaster::get(quest->getFixedBikeSkinMasterId()) : nullptr;
}

int findSlotAt(const std::vector<Node*>& places, Point location)
{
    for (int slot = 0; slot < std::ssize(places); ++slot) {
        if (places[slot]->isVisible() && places[slot]->getWorldBoundingBox().contains(location))
            return slot;
    }
    return -1;
}

}

void UnitOrganizationDeckNode::getRequiredAssets(AssetNames& files)
{
    CyclicDeckNode::getRequiredAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::DeckDeckInfo423, Resources::Font::UI);
}

void UnitOrganizationDeckNode::getRequiredContentAssets(AssetNames& files, const Deck& deck, const Quest& quest)
{
    CyclicDeckNode::getRequiredContentAssets(files, deck);
    for (const auto& owned : UserData::getInstance()->getBikeSkinBookList()) {
        if (const auto skin = owned->getBikeSkinMaster())
            BikeDisplayNode::getRequiredContentAssets(files, skin);
    }
    if (const auto skin = findFixedSkin(quest))
        BikeDisplayNode::getRequiredContentAssets(files, skin);
}

bool UnitOrganizationDeckNode::init(const AssetToken& granted)
{
    setCascadeOpacityEnabled(true);
    build(granted, Resources::Layout::DeckDeckInfo423,
        { .units = { 57, 59, 61, 63, 65 },
            .artifacts = { 21, 13, 19 },
            .noArtifactSlots = { 29, NO_ARTIFACT_SLOTS },
            .hp = 3,
            .heal = 9,
            .cost = 6 });
    rootNode->hideChildren({ 58, 60, FIXED_BIKE });
    Node* notice = rootNode->child(NO_ARTIFACT_SLOTS);
    notice->setPositionY(notice->getPositionY() + NOTICE_LIFT);

    rootNode->onTap(BIKE_CHANGE, [this] { callIfSet(onBikeChange); });
    rootNode->child(BIKE)->setAnchorPoint(BIKE_ANCHOR);
    rootNode->child(BIKE)->setScale(BIKE_SCALE);
    if (const auto level = UserData::getInstance()->getUserInfoLevelMaster())
        maxCost = level->getMaxCost();
    return true;
}

Color UnitOrganizationDeckNode::getDefaultColor() const
{
    return ColorUtil::normalStringColor();
}

void UnitOrganizationDeckNode::setDeckInfo(const Deck& shown, const Quest& quest, const DeckInfoUtil::Helper& supporter,
    const DeckInfoUtil::Scenario& scenario)
{
    deck = shown;
    questMaster = quest;
    updateImage();
    updateParameterView(quest ? updateParameterWithQuestConfirmData(supporter, scenario) : updateParameter());
    updateSkillDescription();
    updateBike();
}

void UnitOrganizationDeckNode::updateImage()
{
    for (int slot = 0; slot < std::ssize(unitNodes); ++slot) {
        UnitNode* thumbnail = unitNodes[slot];
        const auto unit = deck.getUnit(slot);
        thumbnail->setUnit(unit);
        thumbnail->setAddLabelVisibility(!unit);
        thumbnail->setLevelLabelMode(unit ? UnitNode::LevelLabelMode::Level : UnitNode::LevelLabelMode::Hidden);
        if (unit)
            thumbnail->setStatusLabelString(std::to_string(unit->getUnitMaster()->getCost()));
        thumbnail->setStatusLabelVisibility(unit != nullptr);
        if (slot == Deck::LEADER && unit)
            thumbnail->setMultiSkillIconSpriteVisible();
        else
            thumbnail->setMultiSkillIconSpriteVisible(false);
    }
    showArtifacts(true);
}

UnitOrganizationDeckNode::Totals UnitOrganizationDeckNode::updateParameter() const
{
    const LatestQuestDeckStatus sums(
        deck.getUnits(), { deck.getArtifact(0), deck.getArtifact(1), deck.getArtifact(2) });
    return { sums.getHp(), sums.getCost(), sums.getHeal(), sums.getAttack() };
}

UnitOrganizationDeckNode::Totals UnitOrganizationDeckNode::updateParameterWithQuestConfirmData(
    const DeckInfoUtil::Helper& supporter, const DeckInfoUtil::Scenario& scenario) const
{
    const DeckParty party(deck, scenario, questMaster, supporter);
    return { party.getMaxHp(), party.getCost(), party.getHeal(), party.getAttack() };
}

void UnitOrganizationDeckNode::updateParameterView(const Totals& totals)
{
    totalCostLabel->setString(
        questMaster ? tableText("common_number", totals.cost) : tableText("common_number2", totals.cost, maxCost));
    totalHpLabel->setString(tableText("common_number", totals.hp));
    totalHealLabel->setString(tableText("common_number", std::max(totals.heal, 0)));
    rootNode->write(TOTAL_ATTACK, tableText("common_number", totals.attack));

    totalCostLabel->setColor(getDefaultColor());
    if (totals.cost > maxCost)
        setWarningColorByTotalCostLabel();
    totalHealLabel->setColor(getDefaultColor());
    if (totals.heal <= 0)
        setWarningColorByTotalHealLabel();
}

void UnitOrganizationDeckNode::updateSkillDescription()
{
    const auto leader = deck.getUnit(Deck::LEADER);
    const auto leaderSkill = leader ? leader->getUnitMaster()->getLeaderSkillMaster() : nullptr;
    const auto multiSkill = leader ? leader->getUnitMaster()->getMultiSkillMaster() : nullptr;
    const auto write = [this](int tag, const std::string& text) { rootNode->write(tag, text); };
    write(LEADER_SKILL_NAME, nameOrNone(leaderSkill));
    write(LEADER_SKILL_TEXT, descriptionOrNothing(leaderSkill));
    write(MULTI_SKILL_NAME, nameOrNone(multiSkill));
    write(MULTI_SKILL_TEXT, descriptionOrNothing(multiSkill));

    Label* leaderSkillText = rootNode->child<Label>(LEADER_SKILL_TEXT);
    leaderSkillText->setColor(Color::WHITE);
    if (leaderSkill && questMaster && questMaster->getFbsQuest().is_leader_skill_invalid()) {
        leaderSkillText->setString(tableText("quest_invalidation_leader_skill_body"));
        warn(leaderSkillText);
    }
}

void UnitOrganizationDeckNode::updateBike()
{
    Node* area = rootNode->child(BIKE);
    area->removeAllChildren();

    const auto bike = deck.getBikeBox();
    const auto fixedSkin = bike ? findFixedSkin(questMaster) : nullptr;
    rootNode->write(FIXED_BIKE, tableText("common_deck_fixed_bike_skin_message"));
    rootNode->child(FIXED_BIKE)->setVisible(fixedSkin != nullptr);
    rootNode->setChildrenVisible({ BIKE_CHANGE, BIKE_CHANGE_CAPTION, BIKE_HINT }, !fixedSkin);

    const auto skin = fixedSkin || !bike ? fixedSkin : bike->getBikeSkinMaster();
    if (!skin)
        return;
    const auto display = BikeDisplayNode::create(token, skin);
    display->setDoUpdate(false);
    display->setQavVisiblity(true, true, false, true);
    UIUtil::fixScaleToNode(area, display);
}

int UnitOrganizationDeckNode::getTouchedUnitNodeIndex(Point location) const
{
    return findSlotAt(unitNodeParents, location);
}

int UnitOrganizationDeckNode::getTouchedArtifactNodeIndex(Point location) const
{
    return findSlotAt(artifactNodeParents, location);
}

bool UnitOrganizationDeckNode::isBikeTouched(Point location) const
{
    return !rootNode->child(FIXED_BIKE)->isVisible()
        && rootNode->child(BIKE_GROUND)->getWorldBoundingBox().contains(location)
        && !rootNode->child(BIKE_CHANGE)->getWorldBoundingBox().contains(location);
}

void UnitOrganizationDeckNode::setEnabledBikeButton(bool enabled)
{
    rootNode->child<Button>(BIKE_CHANGE)->setResting(!enabled);
}

}
