/*
 * Builds the standard message dialog from the Modal01 layout. The factories that take a message
 * come down to the private create, which writes the texts, shrinks the message to its room and
 * then sets up the buttons of the given type; the optional title travels as a pointer, null for
 * none. Callbacks are set on the finished dialog, before the caller shows it.
 */
#include "game/ui/dialogs/CommonDialog.h"

#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/shrinkToFit.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TITLE = 1, MESSAGE = 3 };
constexpr float MESSAGE_ROOM = 210; // the height between the title bar and the buttons

}

CommonDialog::Made CommonDialog::create(const AssetToken& token, const std::string& message, Callback onClosed)
{
    Made dialog = create(token, nullptr, message, DIALOG_TYPE_OK);
    dialog->setDismissedCallback(std::move(onClosed));
    return dialog;
}

CommonDialog::Made CommonDialog::createNotice(const AssetToken& token, const std::string& message, Callback onClosed)
{
    Made dialog = create(token, message, std::move(onClosed));
    dialog->setCancelable(false);
    return dialog;
}

CommonDialog::Made CommonDialog::createWithTitle(
    const AssetToken& token, const std::string& title, const std::string& message)
{
    return create(token, &title, message, DIALOG_TYPE_OK);
}

CommonDialog::Made CommonDialog::createYesNo(const AssetToken& token, const std::string& message)
{
    return create(token, nullptr, message, DIALOG_TYPE_YES_NO);
}

CommonDialog::Made CommonDialog::createYesNo(
    const AssetToken& token, const std::string& title, const std::string& message)
{
    return create(token, &title, message, DIALOG_TYPE_YES_NO);
}

CommonDialog::Made CommonDialog::createThreeButtons(const AssetToken& token, const std::string& message)
{
    return create(token, nullptr, message, DIALOG_TYPE_THREE_BUTTONS);
}

CommonDialog::Made CommonDialog::create(
    const AssetToken& token, const std::string* title, const std::string& message, DialogType type)
{
    Made dialog = create(token);
    // A null title leaves the layout's own title text as it is.
    if (title)
        childOf<Label>(dialog->contentNode, TITLE)->setString(*title);
    auto* label = childOf<Label>(dialog->contentNode, MESSAGE);
    label->setString(message);
    // The line width is in the label's own units, so it is multiplied by the scale to get the
    // width on the dialog: 800 at scale 0.5 gives a box of 400 by 210. The text must be set before
    // this, since the fitting depends on it.
    shrinkToFit(*label, { label->getStyle().maxLineWidth * label->getScale(), MESSAGE_ROOM });
    dialog->setupButtons(type);
    return dialog;
}

void CommonDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    // The same layout that setupContent loads; the two must change together.
    files.insert(Resources::getPath(Resources::Layout::Modal01));
}

Ref<Node> CommonDialog::setupContent(LayoutLoader* loader)
{
    return loader->loadFromJson(token, Resources::Layout::Modal01);
}

void CommonDialog::playSoundOf(Choice choice) const
{
    // A message sounds the same whether it is important or not.
    if (choice == Choice::Ok || choice == Choice::Yes || choice == Choice::Item3)
        MenuSound::play(MenuSound::DECIDE01);
    else
        AbsDialog::playSoundOf(choice);
}

}
