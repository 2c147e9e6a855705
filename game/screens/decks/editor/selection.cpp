/*
 * Builds the frame of a selection screen, hides the children of the layout that such a screen has
 * no use for, and writes the caption found under the given key.
 */
#include "game/screens/decks/editor/selection.h"

#include "game/base/StringResource.h"

namespace korvan {

ScreenFrame::Parts selection::build(
    const ScreenFrame& frame, SceneBase& scene, const AssetToken& token, const char* captionKey)
{
    ScreenFrame::Parts parts = frame.build(scene, token);
    parts.layout->hideChildren({ 4, 6, 7, 8, 18, 23, 24, 25, 29, 31 }); // for screens with a second list
    parts.layout->write(CAPTION, tableText(captionKey));
    return parts;
}

}
