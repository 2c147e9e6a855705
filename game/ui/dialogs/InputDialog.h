#pragma once

#include "engine/controls/EditBox.h"
#include "game/base/StringUtil.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks for one line of text: a name or a code. A subclass words the question, and takes the text in `onOkClicked`,
// which the button under it calls. The note says what is to be typed, or what is wrong with it.
class InputDialog : public AbsDialog, protected engine::EditBoxDelegate {
public:
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

protected:
    // When the layout stands: one of the two below.
    virtual void ask() = 0;

    // A name starts as it is, and the first key replaces it. The limit is in UTF-16 units, and the note tells when the
    // text has reached it.
    void askForName(const std::string& name, int longest);
    // The limit is in characters; below 1 there is none.
    void askForCode(const std::string& title, const std::string& instruction, int longest);

    std::string getText() const { return field ? field->getText() : ""; }
    // A code that was pasted often brings a blank along.
    std::string getCode() const { return StringUtil::trim(getText()); }
    void showNote(const std::string& text);
    void hideNote() { note->setVisible(false); }
    bool isTooLong() const;

    void editBoxTextChanged(engine::EditBox*, const std::string& text) override;

    Label* title = nullptr;
    Label* note = nullptr;
    Button* button = nullptr;
    engine::EditBox* field = nullptr; // null in a layout without one

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    int longestName = 0;
};

}
