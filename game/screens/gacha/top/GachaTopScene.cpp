/*
 * Sets up the gacha screen, with the row of pages between a backdrop and a header, and ties it to
 * an event loop. The factory at the end is the way in: it fetches the files, collects the gachas,
 * checks for maintenance, then makes the event handler and the scene. After that, buttons and
 * refetches send events, and each new state comes back through render, which hands it to the
 * layer. While a draw is in process, the header's buttons and refetches do nothing.
 */
#include "game/screens/gacha/GachaTopScene.h"

#include "game/assets/assetPath.h"
#include "game/flow/SceneManager.h"
#include "game/master/gacha/GachaPlan.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/gacha/GachaConfirmDialog.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/gacha/putOffClosedLesson.h"
#include "game/screens/gacha/top/GachaLayer.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/story/lessons.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/followRefetches.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {

// Counting on from 1, the layer gets 2 and the header 3, so the header lies over the row of pages.
enum Level { BACKGROUND_Z = 1, LAYER_Z, HEADER_Z };

// The pages of the lesson on which this screen has its say, by the guided taps so far.
enum LessonPage { DRAW_ONCE = 2, GO_HOME = 3 };

constexpr auto BACKGROUND = Resources::Background::Bg0061;
constexpr char TITLE[] = "common/gacha/frame/title.png";

}

void GachaTopScene::getRequiredAssets(AssetNames& files)
{
    DrawingScene::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
    GachaLayer::getRequiredAssets(files);
    GachaMovieScene::getRequiredAssets(files);
    addAssets(files, BACKGROUND);
    files.insert(TITLE);
}

void GachaTopScene::getRequiredContentAssets(AssetNames& files, long time)
{
    GachaLayer::getRequiredContentAssets(files, time);
    std::vector<std::string> voiceIds;
    // The gachas are listed by the given time and not by the clock. The factory uses the same time
    // for its pages, so files and pages belong to one list.
    for (const auto& gacha : GachaUtil::getAvailableGachaList(time)) {
        GachaConfirmDialog::getRequiredContentAssets(files, *gacha);
        if (const auto plan = gacha->getBelongedGachaPlan())
            files.insert(plan->getGachaBgmPath());
        // Gachas without a voice are skipped, and the IDs are collected first so that the voice
        // engine is asked once for all of them.
        if (const std::string id = gacha->getUIVoiceId(); !id.empty())
            voiceIds.push_back(id);
    }
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_GACHA, voiceIds);
    HomeMusic::getChosenMusicAssets(files);
}

bool GachaTopScene::init(const AssetToken& granted, GachaEvents loop, const GachaStatePtr& state)
{
    if (!SceneBase::init(granted))
        return false;
    // The loop has to be in place before the layer is made, which gets a copy of it, and before a
    // button can be tapped.
    events = std::move(loop);

    addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z);

    header = add(HeaderNode::create(token), HEADER_Z);
    header->setTitleImage(assetPath(token, TITLE));
    // Makes a button's handler for one event. The handler copies the event, since the argument is
    // gone by the time of a tap. It returns true even when a draw in process makes it ignore the
    // tap.
    const auto leaveBy = [this](GachaEvent::Event event) {
        return [=, this] {
            if (!getIsGachaProcess())
                events->notifyOnce(event);
            return true;
        };
    };
    header->setOnBackButtonClicked(leaveBy(GachaEvent::TOUCH_BACK_BUTTON));
    header->setOnHomeButtonClicked(leaveBy(GachaEvent::TOUCH_HOME_BUTTON));

    layer = add(engine::create<GachaLayer>(token, events, state), LAYER_Z);
    layer->setSelectedButton([this](const DrawOrder& order) { SelectedButton(order); });
    contents = { layer };
    setUpAnimation();
    // A refetch is treated like a refused draw: if the gacha in the middle is still on offer, only
    // the pocket is brought up to date, else the screen closes.
    followRefetches(*this, [this] {
        if (!getIsGachaProcess())
            onRefused(events->getState()->getCurrentGacha()->getID());
    });
    return true;
}

// The gacha may have ended meanwhile, or a draw whose answer got lost was its last. Then the player goes back to choose
// another.
void GachaTopScene::onRefused(const std::string& gachaId)
{
    // The clock is asked afresh, because the list in the state dates from when the screen was
    // opened.
    const auto offered = GachaUtil::getAvailableGachaList(Time::now());
    if (GachaUtil::hasGachaInList(offered, gachaId))
        onPocketChanged();
    else
        Director::getInstance().popScene();
}

void GachaTopScene::render(const GachaStatePtr& state)
{
    layer->render(state);
}

void GachaTopScene::didBecomeActive()
{
    layer->onResumed();
}

GachaNextSceneParameters GachaTopScene::getWayBack() const
{
    GachaNextSceneParameters next;
    next.setTotalGachaInfoNum(GachaUtil::getSortedGachaList("", Time::now()).size());
    return next;
}

void GachaTopScene::onDrawn()
{
    layer->speak(VoiceEngine::START_GACHA);
}

void GachaTopScene::onPocketChanged()
{
    events->notify(GachaEvent::UPDATE_POCKET);
}

// The lesson

bool GachaTopScene::shouldStartTutorial()
{
    return isTeaching(TutorialType::GACHA);
}

void GachaTopScene::startTutorial()
{
    // The page is read from the player's data, so the lesson goes on where it stood. On pages
    // other than 2 and 3 nothing starts here.
    const int page = UserData::getInstance()->getTutorialPage();
    if (page == DRAW_ONCE)
        lessons::playStory(*this, 2, [this] {
            // The current page is asked for twice, once for the button's place and again at the
            // tap, so the draw goes to the page that is in the middle by then.
            lessons::pointAt(*this, layer->getCurrentPage()->getSingularButtonRect(),
                [this] { layer->getCurrentPage()->selectSingleButton(); });
        });
    else if (page == GO_HOME)
        lessons::playStory(*this, 3,
            [this] { lessons::pointAt(*this, header->getHomeButtonRect(), [] { HomeScene::returnToHome(); }); });
}

// The way in

void GachaTopSceneFactory::create(int index, const Done& done)
{
    const long now = Time::now();
    const auto gachas = GachaUtil::getAvailableGachaList(now);
    // An index outside the list becomes an empty ID: with three gachas, -1 and 3 both do. The time
    // goes along too, so that the index and the later lookup refer to the same moment.
    const bool isThere = index >= 0 && index < std::ssize(gachas);
    create(isThere ? gachas[static_cast<size_t>(index)]->getID() : "", now, done);
}

void GachaTopSceneFactory::create(const std::string& gachaId, long time, const Done& done)
{
    openScreen(filesOf<GachaTopScene>(time), [=](const AssetToken& token) {
        // Gachas A and B become A, B, A, B. The braces below copy both pointers before the vector
        // grows, which is why it can take in its own elements. With no gachas at all, done gets
        // null, so callers have to test the scene.
        auto gachas = GachaUtil::getAvailableGachaList(time);
        if (gachas.empty())
            return done(nullptr);
        // Two pages can't fill the row all the way round.
        if (gachas.size() == 2)
            gachas.insert(gachas.end(), { gachas[0], gachas[1] });
        // When this answers yes, the way ends here and done isn't called, so a caller can't wait
        // for an answer in every case.
        if (SceneManager::getInstance()->isDayToDay(true))
            return;
        // The rest hangs on the scene that is running now: if that is gone when the answer comes,
        // nothing is opened.
        MaintenanceManager::getInstance()->checkUpdateMaintenaceData(whileAlive(runningScene(), [=] {
            putOffClosedLesson();
            // The page is looked up in the list after its doubling, so its number fits the row as
            // the state holds it.
            const auto events = GachaEventHandler::create(GachaState(gachas, GachaUtil::findPage(gachas, gachaId)));
            const auto scene = engine::create<GachaTopScene>(token, events, events->getState());
            // The scene is registered before the first event goes out, so that it is among those
            // to be rendered when the loop starts.
            events->addRenderableNode(scene);
            events->notify(GachaEvent::DONE_INITIALIZATION);
            done(scene);
        }));
    });
}

}
