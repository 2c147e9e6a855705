/*
 * Builds one button from a layout shared by all types: everything in it is hidden, then the button
 * of the wanted type and the cover are shown. The button starts disabled, and the layer that owns
 * it enables it after the slide.
 */
#include "game/screens/quest/lenders/PlayModeSelectNode.h"

#include "game/assets/assetPath.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {
constexpr int COVER = 5;
}

void PlayModeSelectNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::MultiIntroContents);
}

bool PlayModeSelectNode::init(const AssetToken& token, Type type, std::function<void()> onPressed)
{
    const auto root = loadLayout(token, Resources::Layout::MultiIntroContents);
    addChild(root);
    for (const auto& child : root->getChildren())
        child->setVisible(false);

    // The numbers of Type are also the tags in the layout: ROOM is 3, so child 3 is the button
    // shown.
    button = root->child<Button>(static_cast<int>(type));
    button->setVisible(true);
    setEnable(false);
    button->enableCustomTouchInside(true);
    button->addTapHandler([onPressed = std::move(onPressed)] {
        MenuSound::play(MenuSound::DECIDE01);
        onPressed();
    });
    cover = root->child(COVER);
    cover->setVisible(true);
    return true;
}

engine::Rect PlayModeSelectNode::getButtonRect() const
{
    return UIUtil::getGlobalBoundingRect(button);
}

}
