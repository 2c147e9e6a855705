/*
 * Draws the loading screen from one layout and keeps it current with two timers: one writes the
 * progress every frame, the other moves on to the next tip. init builds the layout through
 * updateTipsAvailability, and setType starts the timers the first time it runs. The type decides
 * which parts show; tipsStarted tells whether tips may be drawn, and once it is cleared, a change
 * to another type rebuilds the whole layout in the next frame.
 */
#include "game/app/loading/RichLoadingLayer.h"

#include "engine/graphics/TextureCache.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Random.h"
#include "game/base/StringResource.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/ui/widgets/LoadingSpinner.h"
#include "game/ui/widgets/ProgressBarNode.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using autoasset::AutoAsset;
using autoasset::Dispatcher;

namespace {

// These must match the tags in the layout: setPartsVisible looks each one up and uses the node
// unchecked. BAR alone goes through calls that allow for its absence.
enum Tag {
    STATUS = 1,
    PERCENTAGE = 3,
    CENTER_TITLE = 5,
    CENTER_TEXT = 7,
    UNIT_TITLE = 9,
    UNIT_TEXT = 21,
    UNIT_DECORATION = 23,
    DIVIDER = 24,
    CAPTION = 26,
    SPINNER_HOLDER = 28,
    UNIT_FRAME = 29,
    BAR = 30, // a layout may do without it
};

constexpr int DIMMED = 100;
constexpr float SECONDS_PER_TIP = 5;

// Null unless the picture is on the device and usable.
Ref<Texture> loadTipImage(const std::string& name)
{
    AutoAsset* assets = AutoAsset::getInstance();
    // Asking first keeps a change of tips from requesting a picture that isn't there yet. The tip
    // tries again on its next turn.
    if (name.empty() || !assets->getFileAvailable(name))
        return nullptr;
    const AssetToken token = assets->requestAssets({ name }, Dispatcher::PRIORITY_TIPS);
    return token ? TextureCache::getInstance().load(assets->getAssetPath(token, name)) : nullptr;
}

}

void RichLoadingLayer::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::Loading01));
}

bool RichLoadingLayer::init(const AssetToken& assetToken)
{
    setColor(Color::BLACK);
    setOpacity(DIMMED);
    // Set before the next call, which loads the layout with it.
    token = assetToken;
    updateTipsAvailability();
    return true;
}

void RichLoadingLayer::setType(Type newType)
{
    type = newType;
    if (type == RICH_LOADING_PROGRESS_ONLY) {
        setProgressVisible(true);
        setUnitVisible(false);
        setCenterVisible(false);
        setPartsVisible({ DIVIDER }, false);
        visibleBackground(false);
        // The tips timer may still run; this makes updateTips return early. It also lets
        // updateTipsAvailability rebuild the screen once another type is set.
        tipsStarted = false;
    } else if (type == RICH_LOADING_TIPS_AND_PROGRESS) {
        layoutRoot->write(CAPTION, tableText("common_loading01.26_3"));
        setProgressVisible(true);
    } else {
        layoutRoot->write(CAPTION, tableText("common_loading01.26_4"));
    }
    if (!updateStarted)
        startUpdate();
}

void RichLoadingLayer::setTipsList(const std::vector<rows::Tips>& rows)
{
    tips.clear();
    AssetNames images;
    for (const rows::Tips& row : rows) {
        tips.push_back({ row.title(), row.text(), row.image_path() });
        images.insert(row.image_path());
    }
    if (tips.empty())
        return;

    AutoAsset::getInstance()->requestAssets(images, Dispatcher::PRIORITY_TIPS);
    // updateTips steps on before it shows: of four tips, a drawn 3 puts tip 0 on the screen first.
    tipIndex = Random::getInstance()->getRandomInt(0, static_cast<int>(tips.size()) - 1);
    updateTips();
    // The first tip gets its whole turn, however late it comes.
    if (isScheduled("tips"))
        scheduleTips();
}

void RichLoadingLayer::setProgress(int percent)
{
    progress = std::clamp(percent, 0, 100);
}

void RichLoadingLayer::setStatusMessage(const std::string& message)
{
    layoutRoot->write(STATUS, message);
    layoutRoot->write(CAPTION, "");
}

void RichLoadingLayer::visibleBackground(bool visible)
{
    background->setVisible(visible);
    // The dimming is the layer's own opacity, apart from the background child. Hiding that child
    // alone would leave the scene darkened.
    setOpacity(0);
}

void RichLoadingLayer::startUpdate()
{
    updateStarted = true;
    if (tipsStarted)
        scheduleTips();
    if (type != RICH_LOADING_PROGRESS_ONLY)
        scheduleEveryFrame("progress", [this](float) { updateProgress(); });
}

void RichLoadingLayer::updateProgress()
{
    updateTipsAvailability();
    drawProgress();
}

void RichLoadingLayer::loadLayout()
{
    background = ColorLayer::create({ 0, 0, 0, 255 });
    addChild(background);
    // Qualified, because the member function of the same name hides the free one.
    layoutRoot = korvan::loadLayout(token, Resources::Layout::Loading01);
    layoutRoot->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    addChild(layoutRoot);

    layoutRoot->write(STATUS, tableText("common_loading01.1_2"));
    LoadingSpinner::placeInto(layoutRoot->child(SPINNER_HOLDER));
    // The old sprite belonged to the old layout's frame, and showTipImage must not look for it in
    // the new one.
    tipSprite = nullptr;
    setCenterVisible(false);
    setProgressVisible(false);
    setUnitVisible(false);
    setPartsVisible({ DIVIDER }, false);
}

void RichLoadingLayer::reloadLayout()
{
    removeAllChildren();
    loadLayout();
    // A fresh layout has its progress hidden and lacks the caption of the type; setType puts back
    // what the type asks for.
    setType(type);
}

void RichLoadingLayer::updateTipsAvailability()
{
    // The flag is set before the layout is built, because setType may call startUpdate on the way,
    // which reads it. Later calls, one in each frame, end here.
    if (type == RICH_LOADING_PROGRESS_ONLY || std::exchange(tipsStarted, true))
        return;
    reloadLayout();
    // Needed on a rebuild: setType then finds updateStarted set and starts no timer.
    scheduleTips();
    updateTips();
}

void RichLoadingLayer::scheduleTips()
{
    unschedule("tips");
    schedule("tips", SECONDS_PER_TIP, [this] { updateTips(); });
}

void RichLoadingLayer::updateTips()
{
    if (!tipsStarted || tips.empty())
        return;
    tipIndex = (tipIndex + 1) % static_cast<int>(tips.size());
    const Tip& tip = tips[tipIndex];

    const Ref<Texture> image = loadTipImage(tip.imageName);
    if (image)
        showTipImage(image);
    layoutRoot->write(image ? UNIT_TITLE : CENTER_TITLE, tip.title);
    layoutRoot->write(image ? UNIT_TEXT : CENTER_TEXT, tip.text);
    // Only one of the two places shows at a time, so the text of an earlier tip may stay in the
    // other.
    setUnitVisible(image != nullptr);
    setCenterVisible(image == nullptr);

    setProgressVisible(type == RICH_LOADING_TIPS_AND_PROGRESS);
    setPartsVisible({ DIVIDER }, type == RICH_LOADING_TIPS_AND_PROGRESS);
}

void RichLoadingLayer::showTipImage(Ref<Texture> texture)
{
    Node* frame = layoutRoot->child(UNIT_FRAME);
    frame->removeChild(tipSprite);
    tipSprite = Sprite::createWithTexture(std::move(texture));
    tipSprite->setAnchorPoint({ 0, 0 });
    frame->addChild(tipSprite);

    const Size room = frame->getContentSize();
    const Size picture = tipSprite->getContentSize();
    // Each axis is scaled on its own, so that a picture that is too wide fills the frame exactly:
    // 800 by 500 in a frame of 400 by 300 gets 0.5 and 0.6.
    if (room.width < picture.width)
        tipSprite->setScale(room.width / picture.width, room.height / picture.height);
}

void RichLoadingLayer::drawProgress()
{
    layoutRoot->write(PERCENTAGE, tableText("common_loading01.3", progress));
    auto* bar = layoutRoot->getChildByTag<ProgressBarNode>(BAR);
    // This runs every frame, so the bar is touched only when the number has changed.
    if (bar && bar->getValue() != static_cast<float>(progress))
        bar->setValue(static_cast<float>(progress), 0);
}

void RichLoadingLayer::setCenterVisible(bool visible)
{
    setPartsVisible({ CENTER_TITLE, CENTER_TEXT }, visible);
}

void RichLoadingLayer::setProgressVisible(bool visible)
{
    setPartsVisible({ STATUS, PERCENTAGE }, visible);
    setOptionalVisible(*layoutRoot, { BAR }, visible);
    // Drawn at once, so that parts that appear after a rebuild hold the current number without
    // waiting for the next frame.
    drawProgress();
}

void RichLoadingLayer::setUnitVisible(bool visible)
{
    setPartsVisible({ UNIT_TITLE, UNIT_TEXT, UNIT_DECORATION, UNIT_FRAME }, visible);
}

void RichLoadingLayer::setPartsVisible(std::initializer_list<int> tags, bool visible)
{
    for (int tag : tags)
        layoutRoot->child(tag)->setVisible(visible);
}

}
