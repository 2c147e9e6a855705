/*
 * Builds the title from a layout and switches its parts between the start prompt, the loading
 * display and the bare artwork. The title id selects the layout and the tags of the parts, and
 * init fetches those parts once, so the other methods work on stored pointers. Touches are only
 * passed on to the callbacks in the settings. The loading display is created by the first message
 * and removed by disableLoading; while the lost notice plays, a message is stored and shown
 * afterwards.
 */
#include "game/title/look/TitleView.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/title/look/OpeningLoaderNode.h"
#include "game/title/look/TitleBackground.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/LoadingSpinner.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// The tags of the four nodes that each title has for itself.
struct TitleParts {
    std::string_view titleId;
    int logo;
    int prompt;
    int loader;
    int spinner;
};

// The later titles share one layout; the first has its own.
constexpr TitleParts FIRST_TITLE{ ScenarioMaster::VELMORIA_PLEX, 4, 7, 12, 13 };
// The second entry has the same tags as FIRST_TITLE but refers to another layout, so tags alone
// cannot tell the two titles apart.
constexpr TitleParts LATER_TITLES[] = {
    { ScenarioMaster::ZAVAVEVIRODO_RAROR, 33, 30, 31, 32 },
    { ScenarioMaster::VELMORIA_PLEX_2, 4, 7, 12, 13 },
    { ScenarioMaster::RUZOR_UZ_EDOZO, 26, 27, 28, 29 },
};

const TitleParts& partsOf(std::string_view titleId)
{
    // An id that is not in the table counts as the first title. The result must stay a reference
    // to the constants, since layoutOf and setupTitleParts compare addresses to recognise a title.
    auto* found = std::ranges::find(LATER_TITLES, titleId, &TitleParts::titleId);
    return found == std::end(LATER_TITLES) ? FIRST_TITLE : *found;
}

Resources::Layout layoutOf(std::string_view titleId)
{
    const bool isFirstTitle = &partsOf(titleId) == &FIRST_TITLE;
    return isFirstTitle ? Resources::Layout::StartingTitle1stlost : Resources::Layout::StartingTitle;
}

std::string inGroupsOfThree(std::string id)
{
    // Working from the right keeps the remaining places valid: "1234567" becomes "1234,567" and
    // then "1,234,567". The size is cast to int because an id shorter than three would otherwise
    // wrap round to a huge place; as it is, the loop does not run.
    for (int place = static_cast<int>(id.size()) - 3; place > 0; place -= 3)
        id.insert(place, ",");
    return id;
}

void fadeInFromNothing(Node* node, float seconds)
{
    // A fade or blink still running would go on changing the opacity against the new one.
    node->stopAllActions();
    node->setVisible(true);
    node->setOpacity(0);
    node->runAction(fadeIn(seconds));
}

}

bool TitleView::init(Settings given)
{
    settings = std::move(given);
    layoutRoot = add(loadLayout(nullptr, layoutOf(settings.titleId)), LAYOUT);
    layoutRoot->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());

    blackLayer = add(ColorLayer::create({ 0, 0, 0, 255 }), BLACK);

    // The parts come first, because the touch handler and the reset use the pointers found here.
    // The reset also needs the black layer made above.
    setupTitleParts();
    setupTexts();
    registerTouchEvent();
    resetTitleLayout();
    return true;
}

std::vector<std::string> TitleView::getPictures(const std::string& titleId, bool isReturnFromOpening)
{
    AssetNames files{ Resources::getPath(layoutOf(titleId)) };
    TitleBackground::of(titleId, isReturnFromOpening).getRequiredAssets(files);
    return AsyncResourceLoader::findPictures(files);
}

Node* TitleView::part(int tag) const
{
    return layoutRoot->child(tag);
}

void TitleView::setupTitleParts()
{
    const TitleParts& own = partsOf(settings.titleId);
    titleLogo = part(own.logo);
    tapToStartImage = part(own.prompt);
    loaderParent = part(own.loader);
    spinnerParent = part(own.spinner);
    questionButton = layoutRoot->child<Button>(QUESTION_BUTTON);

    // The first title's layout holds no parts of other titles, so there is nothing to hide, and
    // only it has a backdrop behind the loading display.
    if (&own == &FIRST_TITLE) {
        loadingBackdrop = part(LOADING_BACKDROP);
        loadingBackdrop->setVisible(false);
        return;
    }
    layoutRoot->hideChildren({ FIRST_TITLE_MARK, FIRST_TITLE_CAPTION });
    // The shared layout contains the parts of all later titles, so those of the others have to be
    // hidden.
    for (const TitleParts& other : LATER_TITLES) {
        if (&other != &own)
            layoutRoot->hideChildren({ other.logo, other.prompt, other.loader, other.spinner });
    }
}

void TitleView::setupTexts()
{
    layoutRoot->write(
        VERSION, fmt::format("Ver. {} ({})", HttpHeaderUtil::getVersionName(), HttpHeaderUtil::getVersionCode()));
    layoutRoot->write(USER_ID, settings.userId.empty() ? "" : "ID: " + inGroupsOfThree(settings.userId));
}

void TitleView::registerTouchEvent()
{
    questionButton->addTapHandler([this] { callIfSet(settings.onQuestionPressed); });

    auto onBegan = [this](const Touch& touch) {
        // A hidden question button does not block its area, so a touch there starts the game like
        // any other.
        if (!questionButton->isVisible() || !UIUtil::containLocation(questionButton, touch.location))
            callIfSet(settings.onStartTouch);
        return true;
    };
    addListener({ .onBegan = onBegan });
}

void TitleView::resetTitleLayout()
{
    const auto background = TitleBackground::of(settings.titleId, settings.isReturnFromOpening);
    background.playMusic();
    setBackGroundSprite(background.createSprite());
    fadeInFromNothing(backGroundSprite, 0.4f);
    fadeInFromNothing(titleLogo, 1);

    layoutRoot->setVisible(true);
    layoutRoot->hideChildren({ LOST_DESCRIPTION, OPENING_TELOP, READY, READY_BLINK, UNUSED_BANNER });
    // The presentations fade some of these to nothing, and showStartButton only makes them
    // visible, so the opacity has to be restored here.
    for (int tag : { VERSION, TITLE_INFO, USER_ID, SUB_BUTTON, QUESTION_BUTTON }) {
        part(tag)->setVisible(false);
        part(tag)->setOpacity(255);
    }
    blackLayer->setVisible(false);
    tapToStartImage->setVisible(false);
}

void TitleView::setBackGroundSprite(Ref<Node> sprite)
{
    // The stored pointer does not own the sprite, so it is replaced together with the node. This
    // also runs in the middle of the lost notice; a pointer from getBackGroundSprite must not be
    // kept across it.
    if (backGroundSprite)
        backGroundSprite->removeFromParent();
    sprite->setCascadeOpacityEnabled(true); // what moves on it fades in with it
    backGroundSprite = add(sprite, BACKGROUND);
}

void TitleView::showStartButton()
{
    tapToStartImage->stopAllActions();
    tapToStartImage->setVisible(true);
    tapToStartImage->setOpacity(255);
    // One blink takes 1.5 seconds: one second lit, 0.1 to fade out, 0.3 dark and 0.1 to fade in.
    tapToStartImage->runAction(forever(sequence({ delay(1), fadeOut(0.1f), delay(0.3f), fadeIn(0.1f) })));
    for (int tag : { VERSION, TITLE_INFO, USER_ID })
        part(tag)->setVisible(true);
    showSubButtons();
}

void TitleView::showSubButtons()
{
    questionButton->setVisible(settings.onQuestionPressed && !settings.isReturnFromOpening);
}

void TitleView::hideStartButton()
{
    stopPromptAndBackground();
    layoutRoot->hideChildren({ VERSION, TITLE_INFO, USER_ID, QUESTION_BUTTON });
}

void TitleView::hideQuestionButton()
{
    questionButton->setVisible(false);
}

void TitleView::stopPromptAndBackground()
{
    // Stopping a fade halfway would leave the picture half transparent, so it is set to full
    // opacity at once.
    backGroundSprite->stopAllActions();
    backGroundSprite->setOpacity(255);
    tapToStartImage->stopAllActions();
    tapToStartImage->setVisible(false);
}

void TitleView::setLoadingMessage(const std::string& text, float progress, bool keepText)
{
    if (isPlayingNotice) {
        // This has to come before the assignment, because disableLoading clears showAfterNotice.
        // Each later message replaces the stored one, so only the newest appears, and it carries
        // its text in full since the loader that could have kept one is gone.
        disableLoading();
        showAfterNotice = [=, this] { setLoadingMessage(text, progress, false); };
        return;
    }

    if (!loaderNode) {
        loaderNode = loaderParent->add(OpeningLoaderNode::create(nullptr));
        // A new loader has no text to keep, so the message is written even if the caller only
        // meant to move the bar.
        keepText = false;

        spinner = spinnerParent->add(LoadingSpinner::create());
        spinner->setPosition(spinnerParent->getContentSize().center());
    }
    if (!keepText)
        loaderNode->setLoadingMessage(text);
    loaderNode->setEnableLoadingProgress(true);
    loaderNode->setLoadingProgress(progress);
    if (loadingBackdrop)
        loadingBackdrop->setVisible(true);
}

void TitleView::showFinished()
{
    setLoadingMessage(tableText("common_loading_finished"), 1, false);
}

void TitleView::disableLoading()
{
    // Drops a message that still waits for the notice, or the loading display would come back when
    // the notice ends.
    showAfterNotice = nullptr;
    // The spinner is created together with the loader, so one test covers both.
    if (!loaderNode)
        return;

    removeAndForget(loaderNode);
    removeAndForget(spinner);
    if (loadingBackdrop)
        loadingBackdrop->setVisible(false);
}

}
