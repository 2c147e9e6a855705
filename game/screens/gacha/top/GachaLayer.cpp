/*
 * Runs the main gacha screen as a view of an event loop: arrows, swipes and finished moves become
 * events, and the states that come back through render start the handlers set up in init. Each of
 * these handlers ends by notifying another event, which lets the loop go on. The methods share
 * currentNodeIndex and gacha, which updatePage sets from the state and which the pocket, frame,
 * voice and detail methods read. The state also goes to the current page, which has handlers of
 * its own.
 */
#include "game/screens/gacha/top/GachaLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/GachaScratchDetailScene.h"
#include "game/screens/gacha/SpendUnit.h"
#include "game/screens/gacha/top/GachaScratchStatus.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/followUserData.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/isTeaching.h"

#include <cmath>

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    FRAME = 1,
    PAGES = 2,
    PREVIOUS = 3,
    NEXT = 4,
    DETAIL_DECORATION = 7,
    DETAIL = 20,
    DESCRIPTION = 22,
    POCKET_CAPTION = 24,
    POCKET_ICON = 26,
    POCKET = 27,
};
constexpr int CAROUSEL = 1;

constexpr float MOVE_SECONDS = 0.25f;
constexpr float SECONDS_BEFORE_GREETING = 0.1f;
constexpr char HEADHUNTER_FRAME[] = "common/gacha/frame/frame_headhunter.png";

// Gems and chips have fixed captions, while a ticket's caption needs the name of the ticket that
// this draw takes.
std::string describePocket(const GachaContent& draw)
{
    switch (draw.getSpendUnit()) {
    case GachaSpendUnit::HC: return tableText("gacha_Lottery_Contents.13_brenholt");
    case GachaSpendUnit::SC2: return tableText("gacha_Lottery_Contents.13");
    default: return tableText("gacha_Lottery_Contents.13_ticket", SpendUnit(draw).getName());
    }
}

}

void GachaLayer::getRequiredAssets(AssetNames& files)
{
    GachaContentNode::getRequiredAssets(files);
    GachaScratchStatus::getRequiredAssets(files);
    PagerNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::LotteryMain);
}

void GachaLayer::getRequiredContentAssets(AssetNames& files, long time)
{
    WebViewLayer::getRequiredContentAssets(files);
    std::vector<std::string> voiceIds;
    // Goes through all gachas available at the given time, since the player can turn to any page
    // without a further load. The icons come from both draws, as a gacha may lack one or ask for a
    // different payment in each.
    for (const auto& offered : GachaUtil::getAvailableGachaList(time)) {
        GachaScratchStatus::getRequiredContentAssets(files, *offered);
        GachaContentNode::getRequiredContentAssets(files, *offered);
        files.insert(offered->getFrameImagePath());
        for (const auto& draw : { offered->getSingleGacha(), offered->getMultipleGacha() }) {
            if (draw)
                files.insert(SpendUnit(*draw).getIconPath());
        }
        // A gacha without a voice adds no id to the list.
        if (const std::string id = offered->getUIVoiceId(); !id.empty())
            voiceIds.push_back(id);
    }
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_GACHA, voiceIds);
}

bool GachaLayer::init(const AssetToken& granted, GachaEvents loop, const GachaStatePtr& state)
{
    setCascadeOpacityEnabled(true);
    token = granted;
    events = std::move(loop);
    layout = addScreenLayout(*this, token, Resources::Layout::LotteryMain);
    scratchStatus = layout->add(make<GachaScratchStatus>(token, *layout));
    events->map(*layout->child<Button>(DETAIL), GachaEvent::TOUCH_MORE_DETAIL_BUTTON);
    // The pages need token, events and layout, so they come after these are set, and they must
    // exist before updatePage asks for the current one.
    addPages(state);

    using enum GachaState::State;
    // The arrow handlers only start a move. The contents around the pages change later, when
    // UPDATE_CONTENT_NODE is rendered.
    renderHandlers = {
        { UPDATE_CONTENT_NODE_PREVIOUS, [this](auto&) { move(carousel->goPrevNode()); } },
        { UPDATE_CONTENT_NODE_NEXT, [this](auto&) { move(carousel->goNextNode()); } },
        { UPDATE_CONTENT_NODE,
            [this](auto& next) {
                updatePage(next);
                events->notify(GachaEvent::CHANGED_CONTENT_NODE);
            } },
        { UPDATE_POCKET,
            [this](auto&) {
                // Every page is updated, not just the current one, because a draw on one page can
                // change what the player can afford on the others.
                for (int index = 0; index < carousel->getNodeCount(); ++index)
                    getPage(index)->updateContent();
                scratchStatus->show(*gacha, *getCurrentPage());
                events->notify(GachaEvent::UPDATED_POCKET);
            } },
        { SHOW_MORE_DETAIL_VIEW, [this](auto&) { showMoreDetailInfoView(); } },
        { DISMISS_MORE_DETAIL_VIEW,
            [this](auto&) {
                // Lifts the block on draws that showMoreDetailInfoView put on the page.
                getCurrentPage()->setDetailViewOpen(false);
                events->notify(GachaEvent::DISMISSED_MORE_DETAIL_VIEW);
            } },
    };
    // This sets gacha for the first time. It has to come before the two calls below, whose
    // callbacks read gacha in updatePocket and speak.
    updatePage(state);
    followUserData(*this, [this] { updatePocket(); });
    // The greeting is left out while the lesson about gachas is running.
    if (!isTeaching(TutorialType::GACHA))
        scheduleOnce("greeting", SECONDS_BEFORE_GREETING, [this] { speak(VoiceEngine::SHOW_GACHA); });
    return true;
}

void GachaLayer::addPages(const GachaStatePtr& state)
{
    carousel = childOf<CyclicHorizontalScroll>(layout->child(PAGES), CAROUSEL);
    carousel->spanDisplay();
    carousel->setBaseDuration(MOVE_SECONDS);
    carousel->setArrows(layout->child(PREVIOUS), layout->child(NEXT), [this](bool isNext) {
        events->notify(isNext ? GachaEvent::GO_NEXT_CONTENT_NODE : GachaEvent::GO_PREVIOUS_CONTENT_NODE);
    });
    carousel->setOnTouchBegin([this](const Touch&) {
        events->notify(GachaEvent::MOVE_CONTENT_NODE_BY_SWIPE);
        return false;
    });
    carousel->setOnTouchEnd([this](const Touch& touch) { onTouchEnded(touch); });
    // The index travels with the event, so the loop learns which page the row came to rest on,
    // whether an arrow or a swipe moved it.
    carousel->setOnFinishMoveToCallback(
        [this](int index) { events->notify({ GachaEvent::CHANGE_CONTENT_NODE, index }); });
    int index = 0;
    for (const auto& offered : state->gachas) {
        const auto select = [this](const DrawOrder& order) { onSelected(order); };
        carousel->addChildWithIndex(make<GachaContentNode>(token, events, offered, select), index++);
    }
    // The pages have to be in the row before one of them can be chosen as the first view.
    carousel->setFirstViewIndex(state->viewIndex);
    // After the loop above, index is the number of pages: with 3 pages, the loop below visits 2, 1
    // and 0. Rounding up makes two pages at least as wide as the row, as a width of 641 gives 321
    // each.
    if (carousel->checkChildrenWidth())
        return;
    // Too few to fill the row all the way round, so they stand further apart.
    while (index-- > 0)
        getPage(index)->setWidth(std::ceil(carousel->getContentSize().width / 2));
}

GachaContentNode* GachaLayer::getPage(int index) const
{
    // The cast relies on addPages putting nothing but GachaContentNode pages into the carousel; a
    // child of another type would break it.
    return static_cast<GachaContentNode*>(carousel->getNodeByIndex(index));
}

void GachaLayer::render(const GachaStatePtr& state)
{
    // The layer's own handlers run first, so the state goes to the page that is current after
    // them, not to the one just left.
    GachaRenderableNode::render(state);
    getCurrentPage()->render(state);
}

void GachaLayer::onResumed()
{
    carousel->goCurrentNode();
}

// Turning the pages

void GachaLayer::onTouchEnded(const Touch& touch)
{
    // The end of a swipe arrives here too. Only a touch that leaves the row at rest and lies on
    // the scratch card opens the card's details.
    if (carousel->isMoving() || !scratchStatus->isCardAt(touch.location))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    GachaScratchDetailScene::open(GachaScratchStatus::getScratchMasterId(*gacha));
}

void GachaLayer::move(bool hasStarted)
{
    // goPrevNode and goNextNode tell whether a move has begun. If not, the loop hears that it must
    // still wait, instead of expecting a move to finish.
    events->notify(hasStarted ? GachaEvent::MOVE_CONTENT_NODE_BY_ARROW : GachaEvent::WAIT_TO_MOVE_CONTENT_NODE);
}

// The page in the middle

void GachaLayer::updatePage(const GachaStatePtr& state)
{
    // These two come first because all the calls below read them, directly or through
    // getCurrentPage.
    currentNodeIndex = state->viewIndex;
    gacha = state->getCurrentGacha();
    updatePocket();
    scratchStatus->show(*gacha, *getCurrentPage());
    // Without a news id there is no page to open, so the button goes together with its decoration.
    layout->setChildrenVisible({ DETAIL_DECORATION, DETAIL }, !gacha->getNewsId().empty());
    layout->write(DESCRIPTION, gacha->getDescription());
    layout->child<Label>(DESCRIPTION)->setColor(gacha->getFontColor());
    showFrame();
}

// Of what the multiple draw is paid with, if there is one.
void GachaLayer::updatePocket()
{
    const auto& draw = gacha->getMultipleGacha() ? gacha->getMultipleGacha() : gacha->getSingleGacha();
    // A gacha with neither draw has no payment to show, so the whole pocket is hidden before draw
    // would be used.
    layout->setChildrenVisible({ POCKET_CAPTION, POCKET_ICON, POCKET }, draw != nullptr);
    if (!draw)
        return;
    const SpendUnit unit(*draw);
    layout->write(POCKET_CAPTION, describePocket(*draw));
    layout->write(POCKET, unit.format(unit.getHolding()));
    layout->child<Sprite>(POCKET_ICON)->initWithFile(assetPath(token, unit.getIconPath()));
}

// A gacha without a frame leaves the last one.
void GachaLayer::showFrame()
{
    const std::string path = gacha->getFrameImagePath();
    // The new path is stored even when it is empty. Going from frame A to a gacha without a frame
    // keeps picture A on screen but leaves frameImagePath empty, so a return to A loads the
    // picture again.
    if (std::exchange(frameImagePath, path) != path && !path.empty())
        layout->child<Sprite>(FRAME)->initWithFile(assetPath(token, frameImagePath));
}

void GachaLayer::speak(VoiceEngine::Type type) const
{
    const std::string voiceId = gacha->getUIVoiceId();
    // Gachas in the headhunter frame speak even without a voice id of their own. This reads the
    // stored path, not the picture on screen, so a gacha without a frame doesn't speak just
    // because the last one had that frame.
    if (!voiceId.empty() || frameImagePath == HEADHUNTER_FRAME)
        VoiceEngine::getInstance()->play(token, type, voiceId);
}

void GachaLayer::showMoreDetailInfoView()
{
    // With nothing to open, the dismissal is requested at once, so the loop doesn't wait for a
    // view that never appears.
    if (gacha->getNewsId().empty() || MaintenanceManager::getInstance()->isThisGachaUnderMaintenance(gacha->getID()))
        return events->notify(GachaEvent::DISMISS_MORE_DETAIL_VIEW);
    // From here on the page ignores its draw buttons, until the handler of
    // DISMISS_MORE_DETAIL_VIEW releases them.
    getCurrentPage()->setDetailViewOpen(true);
    // The callback holds the loop and not the layer, so it doesn't depend on the layer still being
    // there when the view closes.
    WebViewLayer::showNews(token, gacha->getNewsId(), WebViewLayer::GACHA_DETAIL)
        ->setOnDismissedCallback([loop = events] { loop->notify(GachaEvent::DISMISS_MORE_DETAIL_VIEW); });
    events->notify(GachaEvent::WAIT_TO_DISMISS_MORE_DETAIL_VIEW);
}

}
