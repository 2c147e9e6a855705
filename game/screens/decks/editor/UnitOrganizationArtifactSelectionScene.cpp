#include "game/screens/decks/editor/UnitOrganizationArtifactSelectionScene.h"

#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/editor/ArtifactReplaceConfirmDialog.h"
#include "game/screens/decks/editor/selection.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0020, .layout = selection::LAYOUT };

int placeOf(const Deck& deck, const Artifact& artifact)
{
    int place = std::numeric_limits<int>::max();
    for (const auto& [slot, held] : deck.getArtifactIds())
        place = held == artifact.getID() ? slot : place;
    return place;
}

std::string describeObstacle(const Artifact& artifact, const std::shared_ptr<Unit2>& leader, bool breaksRule)
{
    if (!leader)
        return "";
    if (!artifact.isCompatibleRace(leader->getRaceMasterIdList()))
        return tableText("unit_artifact_other_race");
    if (!artifact.isCompatible(leader))
        return tableText("unit_artifact_other_element");
    return breaksRule ? tableText("unit_artifact_over_limit") : "";
}

}

void UnitOrganizationArtifactSelectionScene::getRequiredAssets(AssetNames& files)
{
    ArtifactSceneBase::getRequiredAssets(files);
    ArtifactReplaceConfirmDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    FRAME.addAssets(files);
}

bool UnitOrganizationArtifactSelectionScene::init(const AssetToken& assets, const Params& place)
{
    const auto box = DeckBox::get();
    if (!box || !ArtifactSceneBase::init(assets))
        return false;
    params = place;

    const Deck deck = box->getDeckByIndex(params.deckIndex);
    const auto [layout, header] = selection::build(FRAME, *this, token, "unit_Deck_Select_artifact.101");
    DeckManager::getInstance()->addWayHome(*header, params.isInRoom);
    DeckManager::getInstance()->addWayBack(*header);
    addArtifactBox(*layout,
        { .list = selection::LIST,
            .sortButton = selection::ARRANGE,
            .sortLabel = selection::FILTER_LABEL,
            .countLabel = selection::CAPACITY },
        [deck](const auto& one, const auto& other) { return placeOf(deck, *one) < placeOf(deck, *other); });
    artifactBox->setOnPressed([this](Node* touched) { onBoxPressed(touched); });
    artifactBox->setOnLongPressed(getDetailsOpener());
    markDeck();
    if (deck.getArtifact(params.slot))
        offerToRemove();

    contents = { layout };
    fadeContents = { artifactBox };
    setUpAnimation();
    return true;
}

// Also covers what can't be chosen. One that only breaks a rule of the quest can be all the same.
void UnitOrganizationArtifactSelectionScene::markDeck()
{
    const auto box = DeckBox::get();
    const Deck deck = box ? box->getDeckByIndex(params.deckIndex) : Deck();
    artifactBox->setUsedArtifactIds({ deck.getArtifactId(0), deck.getArtifactId(1), deck.getArtifactId(2) });
    std::set<std::string> unfit;
    if (params.deckRuleChecker)
        unfit =
            params.deckRuleChecker->findUnfitArtifacts(deck, params.slot, UserData::getInstance()->getArtifactBox());
    unfit.insert(deck.getArtifactId(params.slot));
    artifactBox->setEnableFunc([unfit, leader = deck.getUnit(Deck::LEADER)](const auto& artifact) {
        return leader && artifact->isCompatible(leader) && !unfit.contains(artifact->getID());
    });
    artifactBox->setObstacleFunc([unfit, leader = deck.getUnit(Deck::LEADER)](const auto& artifact) {
        return describeObstacle(*artifact, leader, unfit.contains(artifact->getID()));
    });
    artifactBox->refresh();
}

void UnitOrganizationArtifactSelectionScene::offerToRemove()
{
    const auto remover = UnitNode::create(token);
    remover->setUnit(nullptr);
    remover->setRemoveVisible(true);
    artifactBox->setExtraFirstNode(remover);
}

void UnitOrganizationArtifactSelectionScene::onBoxPressed(Node* touched)
{
    const auto box = DeckBox::get();
    if (touched == artifactBox->getExtraFirstNode()) {
        MenuSound::play(MenuSound::DECIDE01);
        box->setArtifactAt(params.deckIndex, params.slot, "");
        return DeckManager::getInstance()->closeWithChange();
    }

    const auto chosen = static_cast<ArtifactNode*>(touched)->getArtifact();
    const Deck deck = box->getDeckByIndex(params.deckIndex);
    const auto leader = deck.getUnit(Deck::LEADER);
    if (chosen->getID() == deck.getArtifactId(params.slot) || !leader || !chosen->isCompatible(leader))
        return;

    const auto dialog = ArtifactReplaceConfirmDialog::create(token);
    dialog->setReplaceArtifact(deck.getArtifact(params.slot), chosen);
    dialog->setYesCallback(dialog->dismissAfter([this, id = chosen->getID()] {
        DeckBox::get()->setArtifactAndReplace(params.deckIndex, params.slot, id);
        DeckManager::getInstance()->closeWithChange();
    }));
    dialog->show();
    MenuSound::play(MenuSound::DECIDE01);
}

}
