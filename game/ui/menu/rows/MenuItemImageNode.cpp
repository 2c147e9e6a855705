/*
 * Cuts a row's picture to shape and keeps the backings of its texts in step with them.
 * loadPictureFrame fetches picture, mask and default label from the layout and hides them;
 * replaceImage later fills the picture and puts it under a clipping node shaped by the mask. The
 * loading has to come first, since the other methods use the parts it stores.
 */
#include "game/ui/menu/rows/MenuItemImageNode.h"

#include "engine/graphics/nodes/ClippingNode.h"
#include "game/base/ColorUtil.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/showText.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { CAMPAIGN = 1, CAMPAIGN_BASE = 3, SCHEDULE = 4, NEW_MARK = 6, PICTURE = 12, SCHEDULE_BASE = 28, BADGE = 29 };

constexpr float MASK_THRESHOLD = 0.25f;
constexpr float BACKGROUND_OVERHANG = 10;
constexpr int BACKGROUND_Z = 1;

}

void MenuItemImageNode::loadPictureFrame(Resources::Layout layout, const PictureTags& tags)
{
    loadFrame(layout,
        { .schedule = SCHEDULE,
            .campaign = CAMPAIGN,
            .badgeHolder = BADGE,
            .newMark = NEW_MARK,
            .clearMark = tags.clearMark,
            .completeMark = tags.completeMark });
    imageSprite = itemFrame->child<Sprite>(PICTURE);
    imageMask = itemFrame->child(tags.mask);
    defaultStringLabel = itemFrame->child<Label>(tags.defaultString);
    itemFrame->hideChildren({ PICTURE, tags.mask, tags.defaultString });
}

void MenuItemImageNode::setScheduleString(const std::string& text)
{
    MenuItemNode::setScheduleString(text);
    // The base method deals with the label alone; its backing is a separate part, which would stay
    // behind empty.
    itemFrame->child(SCHEDULE_BASE)->setVisible(!text.empty());
}

void MenuItemImageNode::setCampaignMessage(const std::string& text)
{
    MenuItemNode::setCampaignMessage(text);
    itemFrame->child(CAMPAIGN_BASE)->setVisible(!text.empty());
}

void MenuItemImageNode::replaceImage(const std::string& path, const std::string& defaultString)
{
    if (std::exchange(imageReplaced, true))
        return;
    // A missing file and one that fails to load both end in the default picture. Only that one
    // gets the name as a label; otherwise the name goes to paintedName, for getReadableText.
    if (std::string file = resolve(path); file.empty() || !imageSprite->initWithFile(file)) {
        imageSprite->initWithFile(resolve(getDefaultImagePath()));
        setDefaultString(defaultString);
    } else {
        paintedName = defaultString;
    }

    imageSprite->setVisible(true);
    imageMask->setVisible(true);
    // The mask leaves the frame because it serves as the clipping node's stencil from here on;
    // imageMask is a Ref, so it survives without a parent.
    imageMask->removeFromParent();
    auto clipping = ClippingNode::create(imageMask);
    clipping->setAlphaThreshold(MASK_THRESHOLD);
    clipping->addChild(imageSprite);
    itemFrame->addChild(clipping, imageSprite->getLocalZOrder());
}

void MenuItemImageNode::setDefaultString(const std::string& text)
{
    showTextUnlessEmpty(defaultStringLabel, text);
    defaultStringLabel->setColor(ColorUtil::normalStringColor());
}

void MenuItemImageNode::setBackgroundImage(const std::string& file)
{
    Ref<Sprite> background = Sprite::create(file);
    if (!background)
        return;
    Size frame = itemFrame->getContentSize();
    // The strip is 10 taller than the frame and centred on it, so a frame 100 high gets 110, with
    // 5 above and 5 below.
    background->setTextureRect({ 0, 0, background->getContentSize().width, frame.height + BACKGROUND_OVERHANG });
    background->setPosition(frame.center());
    addChild(background, BACKGROUND_Z);
}

void MenuItemImageNode::runAnimation()
{
    UIUtil::runTakingTurns(getScheduleLabel(), UIUtil::Turn::First);
}

}
