/*
 * Shows the unit with its chosen materials and leads from the enhance button through the questions
 * and the request to the show. Everything works on the shared EnhanceUnitSelection: renew reads it
 * again, updateView draws it, and onEnhanced stores the outcome there for the movie. Slow steps
 * such as animations, dialogs and requests take a hold on lock, and while it is held neither the
 * enhance button nor the way to the materials reacts. The request is put together before the
 * questions are asked, so a later change of the selection doesn't alter what is sent.
 */
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"

#include "engine/actions/Actions.h"
#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/addUsedUnits.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceBaseUnitLayer.h"
#include "game/screens/growth/enhancing/EnhanceCheckMovieLayer.h"
#include "game/screens/growth/enhancing/EnhanceMaterialScene.h"
#include "game/screens/growth/enhancing/EnhanceResultScene.h"
#include "game/screens/growth/enhancing/askToEnhance.h"
#include "game/screens/growth/enhancing/lessonUnits.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/story/lessons.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0010,
    .layout = Resources::Layout::EnhanceMaterialConfirm,
    .currencies = HeaderNode::SC1 };

// CHOOSE and ENHANCE are tapped; the part tagged STAYS is the one slideAway leaves in its place.
enum Tag { CHOOSE = 52, ENHANCE = 59, STAYS = 61 };
// Tags of the ten slots in the order of the materials: materials[0] goes to 72 and materials[9] to
// 63.
constexpr int SLOTS[] = { 72, 71, 70, 69, 68, 67, 66, 65, 64, 63 };

// By the guided taps that have led here.
enum LessonPage { CHOOSE_MATERIAL = 3, AGREE = 6, DONE = 8 };

constexpr int MOVIE_Z = 100;
constexpr float LEAVING_SECONDS = 0.5f;
constexpr float LEAVING_DISTANCE = 500;

// The key of the text that says what is wrong; null when nothing is.
const char* findObstacle(long openedAt)
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    const auto& unit = selection.getBaseUnit();
    // Has to come first, since the checks below use the unit without asking again.
    if (!unit || selection.getMaterialUnits().empty())
        return "dialog_error_zero_unit";
    const Prediction expected = predictEnhancement(selection.getMaterialUnits());
    // The level can't rise any more but the skill level can, so the materials must bring a copy or
    // some skill experience. With no copies and 0 experience they are turned down here; a single
    // copy is enough to get past.
    if (unit->isLevelMaxLimitBroken() && !unit->isLevelAndSkillLevelMax() && expected.copies == 0
        && selection.getObtainSkillExperience() <= 0)
        return unit->getUnitMaster()->getMaxLimitBreak() > 0 ? "dialog_warning_skill_level_limitbreak"
                                                             : "dialog_warning_skill_level";
    if (expected.isInVain())
        return "dialog_warning_enhance_in_vain";
    const auto ticket = getHelpingTicket(openedAt);
    // The ticket is looked up by the opening time but measured against the present, which catches
    // one that ran out meanwhile: opened at 1000, ending at 1100, pressed at 1200. Without a
    // ticket this is false.
    const bool isOver = ticket && ticket->getTicketEndDatetime() < Time::now();
    return isOver ? "dialog_error_monthly_ticket_schedule_over" : nullptr;
}

// Fixes the unit, the materials, the price and the ticket at the moment of the press. startEnhance
// later reads sc1 back from here instead of counting it anew.
std::shared_ptr<GameServerRequest> createRequest(long openedAt)
{
    const auto& selection = *EnhanceUnitSelection::getInstance();
    std::vector<std::string> campaignIds;
    for (const auto& campaign : EnhanceCampaign::getValidCampaigns())
        campaignIds.push_back(campaign->getID());

    auto request = std::make_shared<GameServerRequest>("enhance_compose");
    request->addParam("target_unit_id", selection.getBaseUnit()->getID());
    addUsedUnits(*request, selection.getMaterialUnits());
    request->addParam("sc1", selection.getSpentSC1());
    // Without a ticket the parameter is left out altogether.
    if (const auto ticket = getHelpingTicket(openedAt))
        request->addParam("amenity_label", ticket->getAmenityLabel());
    request->addParam("campaign_ids", campaignIds);
    return request;
}

void slideAway(const Node& content)
{
    using namespace engine::actions;
    // The children move one by one, because moving the content as a whole would take the STAYS
    // part along.
    for (const Ref<Node>& part : content.getChildren()) {
        if (part->getTag() != STAYS)
            part->runAction(parallel({ fadeOut(LEAVING_SECONDS), moveBy(LEAVING_SECONDS, { LEAVING_DISTANCE, 0 }) }));
    }
}

}

// The movie layer and the CommonDialog are made with this scene's own token, so their files have
// to be named here too.
void EnhanceCheckScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    UnitNode::getRequiredAssets(files);
    UnitRareAndAbilityCheckDialog::getRequiredAssets(files);
    UnitSellOrEnhanceConfirmDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    EnhanceBaseUnitLayer::getRequiredAssets(files);
    EnhanceCheckMovieLayer::getRequiredAssets(files);
    EnhanceMaterialScene::getRequiredAssets(files);
    ShopMonthlyTicketDialog::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_ENHANCE);
}

void EnhanceCheckScene::getRequiredContentAssets(AssetNames& files)
{
    EnhanceBaseUnitLayer::getRequiredContentAssets(files);
    // The materials are chosen from these while this screen stands.
    const auto* player = UserData::getInstance();
    // A copy, since the other lists are appended to it and the player's box must not grow.
    auto units = player->getUnitBox();
    for (const auto& list : { player->getMaterialUnits(), makeLessonUnits() })
        units.insert(units.end(), list.begin(), list.end());
    for (const auto& unit : units) {
        UnitNode::getRequiredContentAssets(files, unit);
        // The movie shows the materials with this picture, which is asked for here beside the
        // files of the thumbnail.
        files.insert(unit->getUnitMaster()->getFrameImagePath());
    }
    MonthlyTicketPanel::getRequiredContentAssets(files);
}

bool EnhanceCheckScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    // Fixed once for the life of the screen: the ticket panel, the obstacle check and the request
    // all look for the ticket by this same time.
    openedAt = Time::now();

    const auto frame = FRAME.build(*this, token);
    layout = frame.layout;
    header = frame.header.get();
    header->setOnBackButtonClicked([this] {
        if (!isShowingDialog())
            EnhanceManager::getInstance()->showEnhanceTopScene();
        return true;
    });
    // One below the layout, so that the layout is drawn over the unit.
    baseUnitLayer = add(EnhanceBaseUnitLayer::create(token), layout->getLocalZOrder() - 1);

    layout->onTap(ENHANCE, [this] { onEnhancePressed(); });
    layout->onTap(CHOOSE, [this] { goToMaterial(); });
    ticketPanel.show(token, *layout, openedAt);
    addMaterialSlots();
    contents = { layout, baseUnitLayer };
    enterAnimationCallback = lock.hold(); // its taps count once it has slid in
    setUpAnimation();
    followRefetches(*this, [this] { renew(); });
    return true;
}

// Draws the selection anew on every entry, as the player may come back from the material scene
// with other materials.
void EnhanceCheckScene::onEnter()
{
    updateView();
    SceneBase::onEnter();
}

void EnhanceCheckScene::renew()
{
    // The selection is read first, because the unit layer and the slots are both drawn from it.
    EnhanceUnitSelection::getInstance()->readAgain();
    baseUnitLayer->renew();
    updateView();
    // While a request is under way its handlers decide where to go next. If it fails, they make up
    // for this check.
    if (!isSending)
        leaveIfUnitIsGone();
}

void EnhanceCheckScene::leaveIfUnitIsGone()
{
    if (!EnhanceUnitSelection::getInstance()->getBaseUnit())
        EnhanceManager::getInstance()->showEnhanceTopScene();
}

void EnhanceCheckScene::addMaterialSlots()
{
    for (size_t index = 0; index < std::size(SLOTS); ++index) {
        auto showDetails = [index] {
            const auto& materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
            // The list is looked up at the moment of the press, not when the slot is made. With
            // three materials, holding the slot of index 3 gives false before materials[3] is
            // touched.
            return index < materials.size() && UnitStatusScene::showUnitStatus(materials[index], false, false);
        };
        listenForPresses(
            *layout->child(SLOTS[index]), { .onHeld = showDetails, .onLifted = [this] { goToMaterial(); } });
    }
}

void EnhanceCheckScene::updateView()
{
    baseUnitLayer->updateView(false);
    // The invitation to choose is seen only while there are no materials.
    layout->child(CHOOSE)->setVisible(EnhanceUnitSelection::getInstance()->getMaterialUnits().empty());
    showMaterials();
}

void EnhanceCheckScene::showMaterials()
{
    const auto& materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
    // All ten slots are filled anew each time. With three materials, the slots of index 3 to 9 get
    // a thumbnail without a unit and with its level hidden.
    for (size_t index = 0; index < std::size(SLOTS); ++index) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(index < materials.size() ? materials[index] : nullptr);
        thumbnail->setLevelLabelMode(
            index < materials.size() ? UnitNode::LevelLabelMode::Level : UnitNode::LevelLabelMode::Hidden);
        thumbnail->setStatusLabelVisibility(false);
        // The old thumbnail goes first, or a new one would pile up on it with every update.
        layout->child(SLOTS[index])->removeAllChildren();
        layout->child(SLOTS[index])->addChild(thumbnail);
    }
}

void EnhanceCheckScene::goToMaterial()
{
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    enterAnimationCallback = lock.hold(); // taps count again once it has slid back in
    // A second hold, beside the one for the animation, goes along with the change of scene.
    EnhanceManager::getInstance()->showEnhanceMaterialScene(lock.hold());
}

bool EnhanceCheckScene::shouldStartTutorial()
{
    return isEnhanceLesson();
}

void EnhanceCheckScene::startTutorial()
{
    // Page 3 plays story 2 and points at the first slot, page 6 plays story 3 and points at the
    // enhance button, and page 8 plays story 4 and ends the lesson. On other pages nothing
    // happens.
    const int page = UserData::getInstance()->getTutorialPage();
    if (page == CHOOSE_MATERIAL) {
        lessons::playStory(*this, 2, [this] {
            lessons::pointAt(*this, layout->child(SLOTS[0])->getWorldBoundingBox(), [this] { goToMaterial(); });
        });
    } else if (page == AGREE) {
        lessons::playStory(*this, 3, [this] {
            lessons::pointAt(*this, layout->child(ENHANCE)->getWorldBoundingBox(), [this] { onEnhancePressed(); });
        });
    } else if (page == DONE) {
        lessons::playStory(*this, 4, [this] {
            completeLocalTutorial();
            Director::getInstance().popToRootScene();
        });
    }
}

// From the enhance button to the show

void EnhanceCheckScene::onEnhancePressed()
{
    // Comes before the sound, so a tap that doesn't count is silent too.
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    if (const char* obstacle = findObstacle(openedAt))
        return explain(obstacle);
    const int price = predictEnhancement(EnhanceUnitSelection::getInstance()->getMaterialUnits()).price;
    // The callback keeps the finished request, so what is sent is what the player was asked about,
    // even if a refetch renews the selection while the dialog stands.
    askToEnhance(*this, price, [this, asked = createRequest(openedAt)] { startEnhance(asked); }, lock.hold());
}

void EnhanceCheckScene::explain(const char* textKey, Callback onClosed)
{
    const auto dialog = CommonDialog::create(token, tableText(textKey));
    // Lets go of the hold before onClosed, which may leave the screen. The callback uses nothing
    // of this scene, so it isn't tied to the scene's life.
    dialog->setDismissedCallback([free = lock.hold(), onClosed = std::move(onClosed)] {
        free();
        callIfSet(onClosed);
    });
    dialog->show();
}

// The purse must hold the usual price, which the request names, though a pass may take something off it.
void EnhanceCheckScene::startEnhance(const Agreement& agreement)
{
    // The lesson is asked about first, so neither the purse nor the "dummy" id of its lent unit
    // can stop it. Otherwise, with sc1 at 500, a purse of 499 is turned down and one of 500 goes
    // through.
    const auto& selection = *EnhanceUnitSelection::getInstance();
    if (isEnhanceLesson())
        tutorialRequest();
    else if (UserData::getInstance()->getSC() < JsonFields(agreement->getParams()).integer("sc1"))
        explain("dialog_error_sc1_shortage");
    else if (selection.getBaseUnit()->getID().starts_with("dummy")) // lent by a lesson that is over
        explain("dialog_error_return_home",
            [] { HomeScene::returnToHome([](HomeScene&) { EnhanceUnitSelection::getInstance()->clear(); }); });
    else
        request(agreement);
}

void EnhanceCheckScene::request(const Agreement& agreement)
{
    // Kept as text, because the unit is looked up again by this id when the answer is there, to
    // get its state after the enhancement.
    const std::string unitId = EnhanceUnitSelection::getInstance()->getBaseUnit()->getID();
    // Set before sending, so a refetch that no longer finds the unit doesn't leave the screen
    // through renew. A good answer leaves it set, which covers the show as well.
    isSending = true;
    LoadingLayer::send(agreement,
        whileAlive(this,
            [this, unitId](GameServerRequest& answered) {
                VoiceEngine::getInstance()->play(token, VoiceEngine::START_ENHANCE);
                const JsonFields answer(answered.getResponse());
                const std::string grade = answer.text("success_type");
                onEnhanced(Unit2::get(unitId), grade.empty() ? "normal" : grade, answer.text("amenity_label"));
            }),
        whileAlive(this, [this, free = lock.hold()](GameServerRequest& failed) {
            // Cleared first, so that renew may leave the screen again from here on.
            isSending = false;
            free();
            updateView(); // the price may be another now
            // The check that renew left out while sending is made up for here, but only after the
            // player has dealt with the error.
            failed.handleErrors(whileAlive(this, [this](bool) { leaveIfUnitIsGone(); }));
        }));
}

void EnhanceCheckScene::tutorialRequest()
{
    // The hold is taken as the callback is made, so the button does nothing while the answer is
    // awaited.
    auto onAnswered = [this, hold = lock.hold()](const std::shared_ptr<HttpRequest>& answered) {
        onEnhanced(getUnitFromTutorialResponse(answered), "normal", "");
    };
    sendTutorialAPI("", onAnswered, true);
}

// Without the unit there is nothing to show.
void EnhanceCheckScene::onEnhanced(
    std::shared_ptr<Unit2> afterUnit, const std::string& successType, const std::string& amenityLabel)
{
    // Written before anything is shown, since the movie reads the success type from the selection.
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->setAfterUnit(afterUnit);
    selection->setSuccessType(successType);
    selection->setAmenityLabel(amenityLabel);
    if (!afterUnit)
        return EnhanceManager::getInstance()->showEnhanceTopScene();
    // Comes after the early return, so the key is switched off only when there is a show to play.
    setAndroidBackKeyEnabled(false);
    playSuccessMovie();
}

// The old content leaves at once, but the movie layer is added only when the files of the result
// scene are ready, and not at all if this scene is gone by then.
void EnhanceCheckScene::playSuccessMovie()
{
    header->setVisible(false);
    // This sprite belongs to the background node, so hiding the header doesn't hide it. It fades
    // in the same half second in which the other parts slide away.
    getChildByTag<UIBackgroundNode>(ScreenFrame::BACKDROP)
        ->getHeaderSprite()
        ->runAction(actions::fadeOut(LEAVING_SECONDS));
    slideAway(*layout);
    slideAway(*baseUnitLayer);
    // The result follows it without a download.
    AssetFileUtils::prepareAssets(filesOf<EnhanceResultScene>(),
        whileAlive(this,
            [this, hold = lock.hold()](const AssetToken&) { addChild(make<EnhanceCheckMovieLayer>(token), MOVIE_Z); }));
}

}
