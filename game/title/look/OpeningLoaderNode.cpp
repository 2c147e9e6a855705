/*
 * Shows a loading text and a progress bar from one layout and adds the dots in update. The text
 * and the bar are switched separately, and both start hidden because init ends by clearing the
 * display.
 */
#include "game/title/look/OpeningLoaderNode.h"

#include "engine/text/Label.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { PROGRESS_BAR = 1, PROGRESS_FRAME = 2, MESSAGE = 3 };
}

bool OpeningLoaderNode::init(const AssetToken& assetToken)
{
    token = assetToken;
    auto root = loadLayout(nullptr, Resources::Layout::StartingTitleLoading);
    messageLabel = root->child<Label>(MESSAGE);
    progressBar = root->child<ProgressBarNode>(PROGRESS_BAR);
    progressFrame = root->child(PROGRESS_FRAME);
    // This needs the three pointers fetched above. They stay valid because root, which holds those
    // nodes, becomes a child below.
    disableLayout();
    addChild(root);
    scheduleUpdate();
    return true;
}

void OpeningLoaderNode::setLoadingMessage(const std::string& message)
{
    text.setMessage(message);
    messageLabel->setString(message);
    messageLabel->setVisible(true);
    isAnimating = true;
}

void OpeningLoaderNode::setFontColor(Color color)
{
    messageLabel->setColor(color);
}

void OpeningLoaderNode::setEnableLoadingProgress(bool enable)
{
    progressBar->setVisible(enable);
    progressFrame->setVisible(enable);
}

void OpeningLoaderNode::setLoadingProgress(float ratio)
{
    // The bar counts in whole percent, so a ratio of 0.456 is shown as 46.
    progressBar->setValue(std::round(ratio * 100), 0);
}

void OpeningLoaderNode::disableLayout()
{
    text.setMessage("");
    messageLabel->setString("");
    messageLabel->setVisible(false);
    setLoadingProgress(0);
    setEnableLoadingProgress(false);
}

// Unlike disableLayout alone, this also stops the dots, which stay still until the next
// setLoadingMessage.
void OpeningLoaderNode::reset()
{
    isAnimating = false;
    disableLayout();
}

void OpeningLoaderNode::update(float seconds)
{
    if (isAnimating && text.step(seconds))
        updateLabel();
}

void OpeningLoaderNode::updateLabel()
{
    text.nextDot();
    messageLabel->setString(text.getText());
}

}
