/*
 * Fills the Modal02 layout with a title, a text and one picture. setParts looks the picture up by
 * name and hands it to showParts, which a subclass can call with a node of its own.
 */
#include "game/ui/dialogs/ImageDialog.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TITLE = 1, TEXT = 3, IMAGE_FRAME = 5 };
}

void ImageDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::Modal02));
}

void ImageDialog::setParts(const std::string& title, const std::string& text, const std::string& imageName)
{
    showParts(title, text, AssetFileUtils::getSprite(token, imageName));
}

void ImageDialog::showParts(const std::string& title, const std::string& text, Ref<Node> image)
{
    childOf<Label>(contentNode, TITLE)->setString(title);
    childOf<Label>(contentNode, TEXT)->setString(text);
    if (!image)
        return;

    // The centre is in the frame's own coordinates: a frame of 200 by 100 puts the picture at
    // (100, 50). A second call would add another picture to the first.
    Node* frame = childOf(contentNode, IMAGE_FRAME);
    image->setPosition(frame->getContentSize().center());
    frame->addChild(image);
}

Ref<Node> ImageDialog::setupContent(LayoutLoader* loader)
{
    return loader->loadFromJson(token, Resources::Layout::Modal02);
}

}
