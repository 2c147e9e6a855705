#pragma once

#include "engine/controls/Control.h"
#include "engine/graphics/nodes/NineSliceSprite.h"
#include "engine/text/Label.h"

namespace engine {

class EditBox;

// Hears what the user does in an edit box. It must outlive the box's time on the stage, as a parent does.
class EditBoxDelegate {
public:
    virtual void editBoxEditingDidBegin(EditBox*) {}
    // Only for typing, so it may set the text.
    virtual void editBoxTextChanged(EditBox*, const std::string& /*text*/) {}
    // Every end of editing sends both of these, in this order.
    virtual void editBoxEditingDidEnd(EditBox*) {}
    virtual void editBoxReturn(EditBox*) {}

protected:
    ~EditBoxDelegate() = default;
};

// One line of text to type into. A tap begins the editing; the enter or back key, a touch elsewhere, or leaving the
// stage ends it.
class EditBox : public Control {
public:
    enum class InputMode { SingleLine, Numeric };

    // The background may be null.
    static Ref<EditBox> create(Size size, Ref<NineSliceSprite> background);
    EditBox(Size size, Ref<NineSliceSprite> background);

    const std::string& getText() const { return textLabel->getString(); }
    void setText(const std::string& text);

    // Shown while there is no text.
    void setPlaceholder(const std::string& text) { placeholderLabel->setString(text); }

    void setFontSize(float size);
    void setFontColor(Color color);
    void setPlaceholderColor(Color color) { placeholderLabel->setColor(color); }

    // Both hold for typing only. The length is in characters; below 1 there is no limit.
    void setInputMode(InputMode mode) { inputMode = mode; }
    void setMaxLength(int characters) { maxLength = characters; }

    // For a text that is mostly replaced as a whole: each editing begins with all of it selected. The first key then
    // replaces it, and a second tap puts the caret behind it.
    void setSelectsAll(bool selects) { selectsAll = selects; }

    void setDelegate(EditBoxDelegate* newDelegate) { delegate = newDelegate; }

    bool isEditing() const { return editing; }
    void beginEditing();
    void endEditing();

    void setContentSize(Size size) override;
    void onExit() override;

protected:
    ~EditBox() override;

    void onTouchEnded(const Touch& touch) override;

private:
    bool type(std::string_view typed);
    bool press(Key key);
    void changeText(const std::string& text);
    void select(bool isWhole);
    void layOut();

    Ref<NineSliceSprite> background;
    Ref<Node> window;
    Ref<Label> textLabel = Label::create();
    Ref<Label> placeholderLabel = Label::create();
    Ref<Node> caret;
    Ref<Node> selection; // behind the text, which is selected as a whole or not at all
    Ref<Listener> keyboard; // while editing
    EditBoxDelegate* delegate = nullptr;
    InputMode inputMode = InputMode::SingleLine;
    int maxLength = 0;
    bool selectsAll = false;
    bool editing = false;
};

}
