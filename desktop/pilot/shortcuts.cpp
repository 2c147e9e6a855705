/*
 * Gets past the start-up, the start of a quest and the result screens by polling the game through
 * the pilot. `startQuest` builds on `requestQuest`, which fetches the run from the server, and
 * then waits for the battle scene. Each wait has its own patience, and running out of it counts as
 * failure.
 */
#include "desktop/pilot/shortcuts.h"

#include "game/battle/rules/QuestStart.h"
#include "game/battle/scene/BikeScene.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/screens/other/AgreeDialog.h"
#include "game/screens/quest/startRun.h"
#include "game/screens/results/BattleResultScene.h"
#include "game/title/SplashScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace desktop {

using namespace korvan;

namespace {
// A first start downloads all of the home, and a first battle all of its own files.
constexpr auto DOWNLOAD_PATIENCE = 3 * Pilot::PATIENCE;
constexpr auto RESULT_PATIENCE = 3 * Pilot::PATIENCE; // a first clear has many pages
}

bool enterGame(Pilot& pilot)
{
    const auto title = engine::runningSceneAs<OpeningScene>;
    // A tap during the transition is avoided by waiting for it to end, even if the start button is
    // already the title's state.
    const auto isAtPrompt = [&] {
        return title() && title()->getCurrentState() == TitleState::SHOW_START_BUTTON
            && !engine::Director::getInstance().isInTransition();
    };
    pilot.step();
    if (engine::runningSceneAs<SplashScene>())
        SplashScene::goToOpeningScene();
    else if (!title())
        return true;

    if (!pilot.waitUntil(isAtPrompt))
        return false;
    pilot.tap(engine::visibleSize().center());
    const auto enter = [&] {
        if (pilot.findFront<AgreeDialog>()) // on a new device
            pilot.tapText("I agree");
        return !title();
    };
    return pilot.waitUntil(enter, DOWNLOAD_PATIENCE);
}

std::shared_ptr<BikeQuest> requestQuest(Pilot& pilot, const std::string& questId)
{
    const auto start = QuestStart::of(questId);
    if (!start)
        return nullptr;

    // Empty while the request is under way, a null pointer after a failure, else the response. The
    // callbacks share its ownership, since they may run after the wait has given up and this
    // function has returned.
    const auto answer = std::make_shared<std::optional<JsonPtr>>();
    HttpClient::getInstance()->send(
        start->buildRequest(), [answer](GameServerRequest& request) { *answer = request.getResponse(); },
        [answer](GameServerRequest&) { *answer = nullptr; });
    return pilot.waitUntil([&] { return answer->has_value(); }) && **answer ? start->accept(**answer) : nullptr;
}

bool startQuest(Pilot& pilot, const std::string& questId)
{
    const auto quest = requestQuest(pilot, questId);
    if (!quest)
        return false;
    // A battle may already be running, so only a different scene counts as the new ride. If none
    // was, any running one does.
    const auto before = engine::weak(BikeScene::getRunning());
    startRunWithoutStory({ quest });
    const auto isRiding = [&] { return BikeScene::getRunning() && before.lock() != BikeScene::getRunning(); };
    const auto isRefused = [&] { return pilot.findFront<AbsDialog>() != nullptr; };
    // A dialog ends the wait early, and the second `isRiding` then turns that into false.
    return pilot.waitUntil([&] { return isRiding() || isRefused(); }, DOWNLOAD_PATIENCE) && isRiding();
}

bool leaveResult(Pilot& pilot)
{
    constexpr int FRAMES_BETWEEN_TAPS = 20;
    // The count lives on between looks, so a tap falls on every twentieth one that still shows the
    // battle or its result. The middle of the screen is tapped only when none of the three buttons
    // was found.
    const auto leave = [&, frame = 0]() mutable {
        const bool isShown = BikeScene::getRunning() || engine::runningSceneAs<BattleResultScene>();
        const auto press = [&](const char* button) { return pilot.tapText(button); };
        if (isShown && ++frame % FRAMES_BETWEEN_TAPS == 0 && !press("OK") && !press("Close") && !press("No"))
            pilot.tap(engine::visibleSize().center());
        return !isShown;
    };
    return pilot.waitUntil(leave, RESULT_PATIENCE);
}

}
