/*
 * Runs a dialog with one text field, a note and a button. setupContent looks up the parts of the
 * Modal25 layout, keeps plain pointers to them and then calls ask, in which the subclass words its
 * question through askForName or askForCode. Later, changes of the text come back through the
 * delegate, and a tap on the button goes to onOkClicked.
 */
#include "game/ui/dialogs/InputDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TITLE = 1, NOTE = 3, FIELD = 6, BUTTON = 9, CAPTION = 10 };
}

void InputDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal25);
}

bool InputDialog::init(const AssetToken& assets)
{
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> InputDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal25);
    title = layout->child<Label>(TITLE);
    note = layout->child<Label>(NOTE);
    button = layout->child<Button>(BUTTON);
    button->addTapHandler([this] {
        // Taps that come while the dialog is closing are dropped, so that onOkClicked doesn't run
        // again then.
        if (!isDismissing)
            onOkClicked();
    });
    field = layout->getChildByTag<EditBox>(FIELD);
    if (field)
        field->setDelegate(this);
    // Last, because askForName and askForCode write to the parts looked up above.
    ask();
    return layout;
}

void InputDialog::askForName(const std::string& name, int longest)
{
    longestName = longest;
    hideNote();
    if (!field)
        return;
    field->setText(name);
    field->setSelectsAll(true);
    field->setMaxLength(longest);
}

void InputDialog::askForCode(const std::string& heading, const std::string& instruction, int longest)
{
    title->setString(heading);
    note->setString(instruction);
    childOf<Label>(button, CAPTION)->setString(tableText("dialog_modal25.send"));
    if (field)
        field->setMaxLength(longest);
}

void InputDialog::showNote(const std::string& text)
{
    note->setString(text);
    note->setVisible(true);
}

bool InputDialog::isTooLong() const
{
    return UIUtil::calcUTF16StringLength(getText()) > longestName;
}

void InputDialog::editBoxTextChanged(EditBox*, const std::string& text)
{
    // askForCode leaves the limit at 0, so typing a code doesn't touch its instruction.
    if (longestName == 0)
        return;
    // With a limit of 8, a text of 7 units hides the note and one of 8 shows it, while isTooLong
    // is true from 9.
    if (UIUtil::calcUTF16StringLength(text) < longestName)
        hideNote();
    else
        showNote(tableText("dialog_modal25.ext.1", longestName));
}

}
