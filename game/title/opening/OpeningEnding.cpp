/*
 * Leads the opening from the end of its battle to the saved status. The usual opening shows its
 * second picture story, hands the quest to the battle's end scene and then saves; the secret one
 * fades to black, tells a last story and saves without passing through END. Each step asks for the
 * next state, mostly through a callback that runs when its show is over.
 */
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/flow/SceneManager.h"
#include "game/flow/SceneParams.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/title/OpeningManager.h"
#include "game/title/opening/OpeningPictures.h"
#include "game/title/opening/OpeningSettings.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/settings/UserSettings.h"

// The opening's steps from the end of its battle on.
namespace korvan {

namespace {
constexpr char LAST_SECRET_STORY[] = "nw3_seq7_title2";
}

void OpeningManager::doBattleEnd()
{
    if (OpeningRun::getInstance()->getIsSecretOpening())
        OpeningBattle::fadeToBlack(requesting(SECRET_NOVEL_LAST));
    else
        request(AFTER_BATTLE_SCENARIO);
}

void OpeningManager::doSecretNovelLast()
{
    tell(LAST_SECRET_STORY, SAVE_OPENING_STATUS);
}

void OpeningManager::doAfterBattle()
{
    openingPictures::playAfterBattle(token, requesting(END));
}

void OpeningManager::doEnd()
{
    auto* state = BikeState::getInstance();
    state->getQuest()->setScenarioMaster(ScenarioMaster::get(ScenarioMaster::VELMORIA_PLEX_2));
    state->deleteData();

    auto params = SceneParams::create();
    params->setScenarioId(ScenarioMaster::VELMORIA_PLEX_2);
    params->setBikeQuest(state->getQuest());
    SceneManager::getInstance()->startBattleEnd(params);

    // The opening no longer counts as playing once the battle's end has been started, and only
    // then is the saving requested.
    OpeningRun::getInstance()->setIsOpeningPlaying(false);
    request(SAVE_OPENING_STATUS);
}

void OpeningManager::saveOpeningStatus()
{
    const bool isSecret = OpeningRun::getInstance()->getIsSecretOpening();
    const auto goOn = requesting(SAVED);
    // The device keeps END, and the next title tells the server.
    const auto leaveUnsaved = whileItLasts([this] { stop(); });
    const auto onDone = [=](bool hasServerSaved) {
        // The secret opening is marked on the device whatever the server says, and goes on to
        // SAVED in both cases. The usual one goes on only when the server has answered; otherwise
        // the machine just stops.
        if (isSecret) {
            UserSettings::setStartSecretOpening(true);
            UserSettings::setFinishedSecretOpening(true);
        }
        if (hasServerSaved || isSecret)
            goOn();
        else
            leaveUnsaved();
    };
    openingSettings::saveAsSeen(isSecret ? openingSettings::SECRET_OPENING : openingSettings::OPENING, onDone);
}

void OpeningManager::doSaved()
{
    // Read before stop(), as in doGiveUp, so that the choice doesn't depend on what stop() leaves
    // behind.
    const bool isSecret = OpeningRun::getInstance()->getIsSecretOpening();
    stop();
    if (isSecret)
        returnToTitle(false);
}

}
