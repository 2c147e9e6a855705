/*
 * Carries the players from a shared battle to the end of its result. The static opener gathers the
 * run's data and swaps the scenes once the files are granted; building the scene then ends with
 * creating the story, which starts when the entering transition is over. From there the story sets
 * the pace: the animations and titles take a callback, so that one step can follow another. Taps
 * outside the stamp tray go to the story, while stamps go to the riders here and through Photon to
 * the others.
 */
#include "game/screens/results/BattleResultScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/text/Label.h"
#include "game/app/freeUnusedPictures.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/rooms/StampMaster.h"
#include "game/screens/multiplayer/StampSelectNode.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/shared/describeQuest.h"
#include "game/screens/results/together/BattleResultSequence.h"
#include "game/screens/results/together/endSharedRun.h"
#include "game/screens/results/together/logResultStep.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { STAMPS = 2, PANEL = 7, TITLE = 23, QUEST_NAME = 25, TITLE_MARKS = 27, TITLE_GROUND = 28 };
// The header and the panel are ordered within the layout, the others within the scene. So the
// panel, though at 100, stays under the bars: the whole layout lies at 5 and the bars at 6.
enum Z { DARKNESS_Z = 3, ROAD_Z, LAYOUT_Z, BARS_Z, HEADER_Z = 5, PANEL_Z = 100 };

constexpr uint8_t DIMMED = 128;
constexpr float TITLE_SECONDS = 0.16f;
constexpr float TITLE_DISTANCE = 40;

// The bars close like curtains, whose edges are gilded. Heights are shares of the screen's.
constexpr float CLOSED = 0.49f;
constexpr float EDGE = 3;
constexpr Rgba GILT{ 247, 185, 46, 255 };

// The target is a place, not a distance: on a screen 1000 high, 0.4 puts a bar at 400 from
// wherever it stands.
Ref<Action> moveBar(float seconds, float height)
{
    return moveTo(seconds, { 0, height * visibleSize().height });
}

}

void BattleResultScene::open(SceneBase& battleScene, const SharedResult& run)
{
    BattleResultManager::getInstance()->setIsResultRunning(true);
    const auto params = BattleResultParams::gather(run);
    if (!params)
        return skipSharedResult(run);

    freeUnusedPictures();
    // The callback holds its own share of params, so the data lasts until the scene takes it over,
    // however late that is.
    openScreen(&battleScene, filesOf<BattleResultSequence>(*params), [params](const AssetToken& token) {
        logResultStep("RESULT_SCENE_PREPARE", "SWITCH_SCENE_START");
        logResultStep("SWITCH_SCENE_START", "SWITCH_SCENE_END");
        Director::getInstance().replaceScene(create(token, params));
    });
}

void BattleResultScene::getAllRequiredAssets(AssetNames& files)
{
    BattleResultSequence::getRequiredAssets(files);
}

void BattleResultScene::getRequiredAssets(AssetNames& files)
{
    ResultHeader::getRequiredAssets(files);
    ResultRiders::getRequiredAssets(files);
    StampSelectNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiResultTitle1Take2);
}

void BattleResultScene::getRequiredContentAssets(AssetNames& files, const BattleResultParams& params)
{
    ResultRiders::getRequiredContentAssets(files, params);
    RollingStage::getRequiredContentAssets(files, *params.run.quest->getQuestMaster());
}

BattleResultScene::BattleResultScene() = default;
BattleResultScene::~BattleResultScene() = default;

// The layout has to come first, as header, title, riders and tray need it, and the darkness has to
// exist before visibleBlack touches it. The story comes last and is given a scene whose parts are
// in place.
bool BattleResultScene::init(const AssetToken& granted, const Params& shown)
{
    if (!SceneBase::init(granted))
        return false;
    params = shown;
    setSkipReboot(true);
    setAndroidBackKeyEnabled(false);

    const BikeQuest& quest = *params->run.quest;
    layout = addScreenLayout(*this, token, Resources::Layout::MultiResultTitle1Take2, LAYOUT_Z);
    header.emplace(token, quest);
    layout->addChild(header->getNode(), HEADER_Z);
    layout->child(PANEL)->setLocalZOrder(PANEL_Z);
    title = layout->child<Label>(TITLE);
    // Kept before anything moves the label, since showTitle01 counts from here.
    titlePlace = title->getPosition();
    layout->write(QUEST_NAME, describeQuest(quest));
    setTitle("");

    stage = std::make_unique<RollingStage>(token, *quest.getQuestMaster(), *this, ROAD_Z);
    riders = std::make_unique<ResultRiders>(*layout, token, *params);
    darkness = add(ColorLayer::create({ 0, 0, 0, DIMMED }), DARKNESS_Z);
    visibleBlack(false);
    addStampTray();
    addBars();
    listenForTaps();
    story = std::make_unique<BattleResultSequence>(*this, token, params);
    scheduleUpdate();
    return true;
}

void BattleResultScene::addBars()
{
    for (Node** bar : { &topBar, &bottomBar }) {
        const bool isTop = bar == &topBar;
        const auto black = ColorLayer::create({ 0, 0, 0, 255 });
        const auto edge = ColorLayer::create(GILT, { visibleSize().width, EDGE });
        edge->setPositionY(isTop ? 0 : visibleSize().height - EDGE);
        black->addChild(edge);
        // At 0.49 the top bar begins at 49% of the height and the bottom one reaches up to 51%, so
        // they overlap by 2% and leave no gap.
        black->setPositionY((isTop ? CLOSED : -CLOSED) * visibleSize().height);
        addChild(*bar = black, BARS_Z);
    }
}

void BattleResultScene::addStampTray()
{
    const int myNr = params->getLocalRider().getPlayerNr();
    stamps = layout->child(STAMPS)->add(StampSelectNode::create(token));
    // One's own stamp appears at once, without waiting for the network.
    stamps->setPressedCallback([this, myNr](const StampSelectNode::Stamp& stamp) {
        riders->showStamp(myNr, stamp->getId());
        PhotonManager::getInstance()->sendStampOnResult(stamp->getId());
    });
    layout->child(STAMPS)->setVisible(false);

    // Handlers set earlier are dropped, which leaves just the one for stamps. The manager is a
    // singleton and can outlast the scene, hence whileAlive.
    PhotonManager::getInstance()->callbacks = {};
    PhotonManager::getInstance()->callbacks.onStampOnResult = whileAlive(
        this, [this](const std::string& stampId, int, int playerNr) { riders->showStamp(playerNr, stampId); });
}

void BattleResultScene::listenForTaps()
{
    // What counts is where the finger is lifted. Once goodByeAnimation has cleared stamps, there
    // is no tray to spare and the whole screen belongs to the story.
    const auto onTapped = [this](const Touch& touch) {
        if (!stamps || !stamps->getTouchedArea().contains(touch.location))
            story->onTapped();
    };
    // The touch has to be claimed here, or onEnded would not follow.
    addListener({ .onBegan = [](const Touch&) { return true; }, .onEnded = onTapped });
}

void BattleResultScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    if (!std::exchange(hasBegun, true)) // it enters again after an update that has lain over it
        story->start();
}

void BattleResultScene::update(float seconds)
{
    stage->roll(seconds);
}

void BattleResultScene::visibleBlack(bool isDark)
{
    darkness->setVisible(isDark);
}

// Old and new title take 0.16 s each, so onShown comes after 0.32 s, even if no title stood there
// before. With an empty text it is called before this returns.
void BattleResultScene::showTitle01(const std::string& text, Callback onShown)
{
    if (text.empty()) {
        setTitle("");
        return onShown();
    }
    const Point aside{ TITLE_DISTANCE, 0 };
    const auto bringOn = [this, text, aside] {
        setTitle(text);
        // By now the label stands 40 to the left of its place. Counting from there instead of
        // titlePlace would shift the title by 40 with each change.
        title->setPosition(titlePlace + aside);
        title->setOpacity(0);
        title->runAction(parallel({ moveBy(TITLE_SECONDS, -aside), fadeIn(TITLE_SECONDS) }));
    };
    title->runAction(parallel({ moveBy(TITLE_SECONDS, -aside), fadeOut(TITLE_SECONDS) }));
    runAction(sequence({ delay(TITLE_SECONDS), call(bringOn), delay(TITLE_SECONDS), call(std::move(onShown)) }));
}

void BattleResultScene::setTitle(const std::string& text)
{
    title->setString(text);
    layout->setChildrenVisible({ TITLE, QUEST_NAME, TITLE_MARKS, TITLE_GROUND }, !text.empty());
}

void BattleResultScene::pushStateLayer(const Ref<ResultPanel>& panel) const
{
    layout->child(PANEL)->removeAllChildren();
    layout->child(PANEL)->addChild(panel);
}

// The riders drive in at 0.6 s, while the bars still have 0.2 s to go. At 2.1 s they begin to
// drift, the tray appears and onPlayed is called.
void BattleResultScene::addmissionAnimation(Callback onPlayed)
{
    constexpr float BARS_SECONDS = 0.8f;
    topBar->runAction(moveBar(BARS_SECONDS, 1));
    bottomBar->runAction(moveBar(BARS_SECONDS, -1));
    const auto settle = [this] {
        riders->drift();
        layout->child(STAMPS)->setVisible(true);
    };
    runAction(sequence(
        { delay(0.6f), call([this] { riders->driveIn(); }), delay(1.5f), call(settle), call(std::move(onPlayed)) }));
}

// The top bar comes down to 40% of the height, the riders leave at 0.5 s, and both bars close from
// 1.3 to 1.7 s. Then the road stops and onPlayed is called. The bars meet low here: the top one
// ends at 9%, the bottom one reaches 11%.
void BattleResultScene::goodByeAnimation(Callback onPlayed)
{
    // The tap listener reads this pointer, so it must not be left pointing to the tray that is
    // removed next.
    stamps = nullptr;
    layout->child(STAMPS)->removeAllChildren();
    layout->child(PANEL)->removeAllChildren();
    const auto close = [this] {
        topBar->runAction(easeOut(moveBar(0.4f, 0.09f), 2));
        bottomBar->runAction(easeOut(moveBar(0.4f, -0.89f), 2));
    };
    topBar->runAction(easeOut(moveBar(0.5f, 0.4f), 2));
    runAction(sequence({ delay(0.5f), call([this] { riders->driveOff(); }), delay(0.8f), call(close), delay(0.4f),
        call([this] { unscheduleUpdate(); }), call(std::move(onPlayed)) }));
}

}
