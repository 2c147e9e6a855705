/*
 * Turns markup into coloured letters: the bare text goes to the plain label first, and the colours
 * are then laid on the letters it has made. Text without a square bracket skips the parser.
 */
#include "game/ui/widgets/RichLabel.h"

#include "game/ui/widgets/LabelColor.h"

namespace korvan {

using namespace engine;

Ref<RichLabel> RichLabel::create(
    const std::string& text, const std::string& fontPath, HorizontalAlignment alignment, Point imageOffset)
{
    auto label = make<RichLabel>();
    label->setHorizontalAlignment(alignment);
    if (!fontPath.empty())
        label->setBitmapFont(fontPath, imageOffset);
    label->setString(text);
    return label;
}

void RichLabel::setString(const std::string& formatted)
{
    // Emptying it drops the coloured letters, which the same words without markup would otherwise keep.
    if (!markedUp.empty() && markedUp != formatted) {
        markedUp.clear();
        Label::setString("");
    }
    if (formatted.find('[') == formatted.npos)
        return Label::setString(formatted);

    // The same markup given twice isn't emptied in between, but its colours are applied anew.
    markedUp = formatted;
    LabelColor parsed(markedUp);
    Label::setString(parsed.getRawString());
    parsed.applyColor(this);
}

}
