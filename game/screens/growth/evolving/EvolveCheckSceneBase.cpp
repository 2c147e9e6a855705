#include "game/screens/growth/evolving/EvolveCheckSceneBase.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/growth/evolving/EvolveUnitSelectionBase.h"
#include "game/screens/growth/evolving/UnitPanel.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/decks/RentalUnit.h"
#include "game/userdata/friends/rentalSlots.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { PRICE_CAPTION = 6, START = 9, ARROW = 10, LEVEL_NOTICE = 13, BEFORE = 15, AFTER = 18, COST_OVER = 19 };
constexpr int PRICE = 25;
constexpr std::array MATERIALS{ 5, 27, 28, 29, 30 };

}

void EvolveCheckSceneBase::getRequiredAssets(AssetNames& files)
{
    GrowthCheckScene::getRequiredAssets(files);
    UnitPanel::getRequiredAssets(files);
    addAssets(files, Resources::Layout::EvolveConfirm);
}

void EvolveCheckSceneBase::getRequiredContentAssets(AssetNames& files, const Evolution& evolution)
{
    for (const Unit& unit : { evolution.selection->getBeforeUnit(), evolution.selection->getAfterUnit() }) {
        UnitNode::getRequiredContentAssets(files, unit);
        files.insert(unit->getUnitMaster()->getImagePath());
    }
    getMaterialAssets(files, evolution.materialUnitMasterIds);
    UnitVoiceEngine::getRequiredContentAssets(files, evolution.selection->getAfterUnit());
}

bool EvolveCheckSceneBase::init(const AssetToken& granted)
{
    const Evolution evolution = getEvolution();
    const auto& selection = *evolution.selection;
    beforeUnit = selection.getBeforeUnit();
    afterUnit = selection.getAfterUnit();
    multiEvolveMasterId = evolution.multiEvolveMasterId;

    Costs toPay{ .kinds = evolution.materialUnitMasterIds,
        .materials = selection.getMaterialUnits(),
        .countOwned = [this, &selection](const std::string& kind) { return selection.getUnitCount(kind, *beforeUnit); },
        .coins = selection.getSpentSC1() };
    const Look look{ Resources::Layout::EvolveConfirm, evolution.title, START, PRICE, MATERIALS };
    if (!GrowthCheckScene::init(granted, look, std::move(toPay)))
        return false;
    for (int tag : evolution.unusedTags)
        node->child(tag)->setVisible(false);
    showUnits();
    showCostOver();
    return true;
}

void EvolveCheckSceneBase::showUnits()
{
    node->child(BEFORE)->addChild(make<UnitPanel>(token, beforeUnit));
    node->child(AFTER)->addChild(make<UnitPanel>(token, afterUnit));
    node->child(LEVEL_NOTICE)->setVisible(!beforeUnit->isLevelMax());
    UIUtil::runSwingRepeatedly(node->child(ARROW), true);
}

void EvolveCheckSceneBase::showCostOver()
{
    auto* warning = node->child<Label>(COST_OVER);
    warning->setVisible(isCostOverAfterEvolve());
    if (!warning->isVisible())
        return;
    warning->setString(tableText("evolve_cost_over"));
    UIUtil::runTakingTurns(warning, UIUtil::Turn::First);
    UIUtil::runTakingTurns(node->child(PRICE_CAPTION), UIUtil::Turn::Second);
}

bool EvolveCheckSceneBase::isCostOverAfterEvolve() const
{
    const auto decks = DeckBox::get();
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    if (!decks || !level || beforeUnit->getID().empty())
        return false;

    const int change = afterUnit->getUnitMaster()->getCost() - beforeUnit->getUnitMaster()->getCost();
    return std::ranges::any_of(decks->getDecks(), [&](const Deck& deck) {
        int cost = change;
        bool hasUnit = false;
        for (const Unit& member : deck.getUnits()) {
            cost += member->getUnitMaster()->getCost();
            hasUnit |= member->getID() == beforeUnit->getID();
        }
        return hasUnit && cost > level->getMaxCost();
    });
}

EvolveCheckSceneBase::Unit EvolveCheckSceneBase::findUnitAt(Point location) const
{
    if (node->child(BEFORE)->getWorldBoundingBox().contains(location))
        return beforeUnit;
    return node->child(AFTER)->getWorldBoundingBox().contains(location) ? afterUnit : nullptr;
}

UnitSellOrEnhanceConfirmDialog::Mode EvolveCheckSceneBase::getRareQuestion() const
{
    using Dialog = UnitSellOrEnhanceConfirmDialog;
    return multiEvolveMasterId.empty() ? Dialog::ENHANCE : Dialog::MULTI_EVOLVE;
}

void EvolveCheckSceneBase::onMaterialsAgreed()
{
    if (isCostOverAfterEvolve())
        ask(CommonDialog::createYesNo(token, tableText("dialog_evolve_cost_over")),
            [this] { processCheckUnitAbility(); });
    else
        processCheckUnitAbility();
}

void EvolveCheckSceneBase::processCheckUnitAbility()
{
    const auto lost = findLostAbilities();
    if (lost.empty())
        return processCheckSkillLevel();
    const std::string question =
        lost.size() == 1 ? getLostAbilityText(lost.front()) : tableText("dialog_multi_evolve_lost_abilities");
    ask(CommonDialog::createYesNo(token, question), [this] { processCheckSkillLevel(); });
}

// Another skill begins anew, however much has been fed to the one before. An older text table has no words for that,
// nor for the next question, and then nothing is asked.
void EvolveCheckSceneBase::processCheckSkillLevel()
{
    const int level = beforeUnit->getSkillLevel();
    const std::string question = tableText("dialog_evolve_lost_skill_level", level);
    if (afterUnit->getSkillLevel() < level && !question.empty())
        ask(CommonDialog::createYesNo(token, question), [this] { processCheckLending(); });
    else
        processCheckLending();
}

void EvolveCheckSceneBase::processCheckLending()
{
    const std::string question = tableText("dialog_evolve_lending_ends");
    if (leavesLendingSlot() && !question.empty())
        ask(CommonDialog::createYesNo(token, question), [this] { sendRequest(); });
    else
        sendRequest();
}

bool EvolveCheckSceneBase::leavesLendingSlot() const
{
    const auto lent = RentalUnit::get();
    return lent && std::ranges::any_of(RENTAL_SLOTS, [&](RentalUnitType slot) {
        const Unit unit = lent->getRentalUnit(slot);
        return unit && unit->getID() == beforeUnit->getID()
            && !RentalUnit::canBeLentIn(slot, *afterUnit->getUnitMaster());
    });
}

std::vector<std::string> EvolveCheckSceneBase::findLostAbilities() const
{
    auto lost = beforeUnit->getUnitMaster()->getAbilityMasterIdList();
    const auto kept = afterUnit->getUnitMaster()->getAbilityMasterIdList();
    std::erase_if(lost, [&](const std::string& id) { return std::ranges::count(kept, id) > 0; });
    // What has been learned for the form that the unit transforms into is lost as well.
    for (const auto& slot : beforeUnit->getTrueAbilities()) {
        const bool isLost = slot->getLevel() > 0 && beforeUnit->hasFormFor(slot) && !afterUnit->hasFormFor(slot);
        if (isLost && std::ranges::count(lost, slot->getAbilityMasterId()) == 0)
            lost.push_back(slot->getAbilityMasterId());
    }
    return lost;
}

std::string EvolveCheckSceneBase::getLostAbilityText(const std::string& abilityId) const
{
    const auto ability = AbilityMaster::get(abilityId);
    const auto& slots = beforeUnit->getTrueAbilities();
    const auto slot = std::ranges::find(slots, abilityId, &UnitAbility::getAbilityMasterId);
    const int level = slot == slots.end() ? 0 : (*slot)->getLevel();
    const auto* description = ability->getAbilityDescriptionMaster()->findLevel(std::max(level, 1));
    return tableText(level > 0 ? "dialog_multi_evolve_lost_unit_ability" : "dialog_multi_evolve_lost_ability",
        description ? description->getName() : "");
}

void EvolveCheckSceneBase::sendRequest()
{
    // Only a unit of the box has an id.
    const bool isStacked = beforeUnit->getID().empty();
    auto request = std::make_shared<GameServerRequest>(isStacked ? "material_evolve_compose" : "evolve_compose");
    if (isStacked)
        request->addParam("target_unit_master_id", beforeUnit->getUnitMasterId());
    else
        request->addParam("target_unit_id", beforeUnit->getID());
    if (!multiEvolveMasterId.empty())
        request->addParam("multi_evolve_master_id", multiEvolveMasterId);
    send(request);
}

}
