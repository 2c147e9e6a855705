/*
 * Writes a loading text to a label owned elsewhere, again on every update. The label is held
 * weakly, so without one the writing is skipped while the dots count on.
 */
#include "game/title/look/OpeningLoaderLabel.h"

namespace korvan {

bool OpeningLoaderLabel::init(const AssetToken& assetToken)
{
    token = assetToken;
    scheduleUpdate();
    return true;
}

void OpeningLoaderLabel::setLoadingMessage(const std::string& message)
{
    if (message != text.getMessage())
        text.setMessage(message);
    showText();
}

void OpeningLoaderLabel::update(float seconds)
{
    if (isAnimating && text.step(seconds))
        text.nextDot();
    showText();
}

void OpeningLoaderLabel::showText()
{
    if (auto shown = label.lock())
        shown->setString(isAnimating ? text.getText() : text.getMessage());
}

}
