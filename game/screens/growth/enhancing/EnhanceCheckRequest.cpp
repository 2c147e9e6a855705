// The enhancement itself.
#include "engine/actions/Actions.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/addUsedUnits.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceBaseUnitLayer.h"
#include "game/screens/growth/enhancing/EnhanceCheckMovieLayer.h"
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int MOVIE_Z = 100;
constexpr float LEAVING_SECONDS = 0.5f;
constexpr float LEAVING_DISTANCE = 500;

// Both actions run at once. The move is relative, so the content goes 500 to the side from
// wherever it stands.
void slideAway(Node& content)
{
    using namespace engine::actions;
    content.runAction(parallel({ fadeOut(LEAVING_SECONDS), moveBy(LEAVING_SECONDS, { LEAVING_DISTANCE, 0 }) }));
}

}

// The lesson is asked about first, so neither the purse nor the "dummy" id of a lent unit can stop
// it. Outside a lesson such an id means a leftover: the selection is emptied and the player goes
// home.
void EnhanceCheckScene::startEnhance()
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    if (isEnhanceLesson())
        tutorialRequest();
    else if (UserData::getInstance()->getSC() < selection.getSpentSC1())
        explain("dialog_error_sc1_shortage");
    else if (selection.getBaseUnit()->getID().starts_with("dummy")) // lent by a lesson that is over
        explain("dialog_error_return_home", [] {
            EnhanceUnitSelection::getInstance()->clear();
            HomeScene::returnToHome();
        });
    else
        request();
}

void EnhanceCheckScene::request()
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    // Kept as text, because the answer comes later. The unit is then looked up again by this id,
    // which gives its state after the enhancement.
    const std::string unitId = selection.getBaseUnit()->getID();
    std::vector<std::string> campaignIds;
    for (const auto& campaign : EnhanceCampaign::getValidCampaigns())
        campaignIds.push_back(campaign->getID());

    auto request = std::make_shared<GameServerRequest>("enhance_compose");
    request->addParam("target_unit_id", unitId);
    addUsedUnits(*request, selection.getMaterialUnits());
    request->addParam("sc1", selection.getSpentSC1());
    // Without a ticket the parameter is left out altogether.
    if (const auto ticket = getHelpingTicket(openedAt))
        request->addParam("amenity_label", ticket->getAmenityLabel());
    request->addParam("campaign_ids", campaignIds);

    // Both handlers are tied to the life of the scene. An answer without a success_type counts as
    // "normal", and a failure lets the player press the button again.
    LoadingLayer::send(request, whileAlive(this, [this, unitId](GameServerRequest& answered) {
        VoiceEngine::getInstance()->play(token, VoiceEngine::START_ENHANCE);
        const JsonFields answer(answered.getResponse());
        const std::string grade = answer.text("success_type");
        onEnhanced(Unit2::get(unitId), grade.empty() ? "normal" : grade, answer.text("amenity_label"));
    }),
        whileAlive(this, [this](GameServerRequest& failed) {
            materialTouchEnabled = true;
            failed.handleErrors(nullptr);
        }));
}

// The unit comes out of the lesson's own answer and not from Unit2::get. The success is "normal"
// whatever the answer says, and no ticket is named.
void EnhanceCheckScene::tutorialRequest()
{
    auto onAnswered = [this](const std::shared_ptr<HttpRequest>& answered) {
        onEnhanced(getUnitFromTutorialResponse(answered), "normal", "");
    };
    sendTutorialAPI("", onAnswered, true);
}

// Without the unit there is nothing to show.
void EnhanceCheckScene::onEnhanced(
    std::shared_ptr<Unit2> afterUnit, const std::string& successType, const std::string& amenityLabel)
{
    // Written before the movie starts, since its showResult reads the success type from the
    // selection.
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->setAfterUnit(afterUnit);
    selection->setSuccessType(successType);
    selection->setAmenityLabel(amenityLabel);
    if (!afterUnit)
        return EnhanceManager::getInstance()->showEnhanceTopScene();
    // Comes after the early return, so the key is switched off only when the show is really going
    // to play.
    setAndroidBackKeyEnabled(false);
    playSuccessMovie();
}

// Nothing is removed here: the old content slides and fades while the movie layer already lies
// above it.
void EnhanceCheckScene::playSuccessMovie()
{
    header->fadeOut();
    slideAway(*layout);
    slideAway(*baseUnitLayer);
    addChild(make<EnhanceCheckMovieLayer>(token), MOVIE_Z);
}

}
