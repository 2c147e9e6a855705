/*
 * Builds the hidden quest of the player's first tutorial content, asks the server to start it, and
 * begins the run from the answer.
 */
#include "game/title/steps/startBattleTutorial.h"

#include "game/app/SceneBase.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/screens/quest/startRun.h"

namespace korvan {

void startBattleTutorial(SceneBase& scene, std::function<void()> onFailure)
{
    UserData* player = UserData::getInstance();
    const auto lesson = player->getFirstTutorialContent();
    const auto start = lesson
        ? QuestStart::ofHidden(lesson->getQuestId(), { ScenarioMaster::MAIN_SCENARIO_ID, "1", "99999" })
        : nullptr;
    // Covers a missing lesson as well as a quest that can't be built; onFailure then runs before
    // this call returns.
    if (!start)
        return onFailure();

    // Reset before the request goes out, so these values stay even if it fails.
    player->setTutorialPage(0);
    player->setLocalTutorialProgress(player->getTutorialProgress());

    const auto ride = [start, onFailure](GameServerRequest& answered) {
        // An answer alone isn't enough: one that yields no quest is reported like a failed
        // request.
        if (auto quest = start->accept(answered.getResponse()))
            startRun({ std::move(quest) });
        else
            onFailure();
    };
    HttpClient::getInstance()->send(
        start->buildRequest(), whileAlive(&scene, ride), whileAlive(&scene, [onFailure](auto&) { onFailure(); }));
}

}
