/*
 * Shows one line of text in a clipped window and edits it at its end, through a keyboard watcher
 * that exists only while editing. `beginEditing` adds the watcher, whose callbacks lead to `type`,
 * `press` or `endEditing`; what the user changes goes through `changeText`, which tells the
 * delegate and then the handlers. `setText` shares the display work but tells nobody. Whether all
 * text is selected is stored only as the visibility of `selection`, and `layOut` must follow each
 * change of text, font, size or editing.
 */
#include "engine/controls/EditBox.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClipBoxNode.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/input/Input.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

constexpr float PADDING = 8;
constexpr float CARET_WIDTH = 2;
constexpr float CARET_BLINK_SECONDS = 1;
constexpr float FONT_SHARE_OF_HEIGHT = 0.55f;
constexpr Rgba SELECTION{ 90, 160, 255, 110 };

bool accepts(EditBox::InputMode mode, unsigned char byte)
{
    // The byte is unsigned so that the parts of a longer UTF-8 character, all 128 or more, pass
    // the test against the space. Line breaks and other control characters fall below it and are
    // dropped.
    return mode == EditBox::InputMode::Numeric ? byte >= '0' && byte <= '9' : byte >= ' ';
}

}

Ref<EditBox> EditBox::create(Size size, Ref<NineSliceSprite> background)
{
    return make<EditBox>(size, std::move(background));
}

EditBox::EditBox(Size size, Ref<NineSliceSprite> newBackground)
    : background(std::move(newBackground))
    , window(ClipBoxNode::create({}))
    , caret(ColorLayer::create(Rgba{}))
    , selection(ColorLayer::create(SELECTION))
{
    addChild(background);
    addChild(window);
    window->setCascadeOpacityEnabled(true);
    // Also the order from back to front: the selection lies behind the text.
    for (Node* part : std::initializer_list<Node*>{ selection, placeholderLabel, textLabel, caret }) {
        part->setIgnoreAnchorForPosition(false);
        part->setAnchorPoint({ 0, 0.5 });
        window->addChild(part);
    }
    caret->setVisible(false);
    selection->setVisible(false);
    setPlaceholderColor(Color::GRAY);
    // Calls the base directly, since the layout is done once by `setFontSize` below. A box 40 high
    // gets a font of 22.
    Node::setContentSize(size);
    setFontSize(std::round(size.height * FONT_SHARE_OF_HEIGHT));
}

EditBox::~EditBox()
{
    // The watcher's callbacks hold a bare `this`, so it may not outlive the box.
    if (keyboard)
        keyboard->remove();
}

void EditBox::setText(const std::string& text)
{
    textLabel->setString(text);
    select(false);
}

void EditBox::select(bool isWhole)
{
    selection->setVisible(isWhole);
    layOut();
}

void EditBox::setFontSize(float size)
{
    textLabel->setTrueTypeFont("System", size);
    placeholderLabel->setTrueTypeFont("System", size);
    layOut();
}

void EditBox::setFontColor(Color color)
{
    textLabel->setColor(color);
    caret->setColor(color);
}

void EditBox::setContentSize(Size size)
{
    Control::setContentSize(size);
    layOut();
}

void EditBox::layOut()
{
    Size size = getContentSize();
    if (background) {
        background->setContentSize(size);
        background->setPosition(size.center());
    }
    // Not below 0, for a box narrower than its two paddings.
    float width = std::max(size.width - 2 * PADDING, 0.f);
    window->setContentSize({ width, size.height });
    window->setPosition({ PADDING, 0 });

    // While it is typed, a long text shows its end.
    float textWidth = textLabel->getContentSize().width;
    // A text of 130 in a width of 100 starts at -32, so the caret stands at 98 and just fits. A
    // text of 50 would give 48, which is cut to 0.
    Point start{ editing ? std::min(width - textWidth - CARET_WIDTH, 0.f) : 0, size.height / 2 };
    textLabel->setPosition(start);
    placeholderLabel->setPosition(start);
    placeholderLabel->setVisible(getText().empty());
    caret->setContentSize({ CARET_WIDTH, textLabel->getLineHeight() });
    caret->setPosition(start + Point(textWidth, 0));
    selection->setContentSize({ textWidth, textLabel->getLineHeight() });
    selection->setPosition(start);
}

void EditBox::onTouchEnded(const Touch& touch)
{
    if (!isEnabled() || !isTouchInside(touch))
        return;
    if (editing)
        select(false);
    else
        beginEditing();
}

void EditBox::beginEditing()
{
    // Off the stage there would be no `onExit` to end the editing. A second call while editing
    // changes nothing.
    if (!isOnStage() || std::exchange(editing, true))
        return;

    // As a watcher it also hears touches that something in front swallows, and gets the back key before any dialog.
    auto endUnlessInside = [this](const Touch& touch) {
        if (!isTouchInside(touch))
            endEditing();
        // The touch stays unclaimed, so one inside the box can still reach `onTouchEnded`.
        return false;
    };
    keyboard = Input::getInstance().addWatcher({
        .onBegan = endUnlessInside,
        .onKey = [this](Key key) { return press(key); },
        .onText = [this](std::string_view typed) { return type(typed); },
    });
    caret->setVisible(true);
    caret->runAction(actions::forever(actions::blink(CARET_BLINK_SECONDS, 1)));
    // Comes after `editing` is set, because it also lays out the text to show its end.
    select(selectsAll && !getText().empty());
    if (delegate)
        delegate->editBoxEditingDidBegin(this);
}

void EditBox::endEditing()
{
    // Cleared before anyone is told, so that a delegate that takes the box off the stage doesn't
    // end the editing twice.
    if (!std::exchange(editing, false))
        return;

    Ref<EditBox> self(this);
    std::exchange(keyboard, nullptr)->remove();
    caret->stopAllActions();
    caret->setVisible(false);
    select(false);

    // The first call may close the dialog that is the delegate.
    Ref<RefCounted> heldDelegate(dynamic_cast<RefCounted*>(delegate));
    if (delegate)
        delegate->editBoxEditingDidEnd(this);
    // Asked again, because the first call may have set another delegate or none.
    if (delegate)
        delegate->editBoxReturn(this);
}

void EditBox::onExit()
{
    // Ends while the box still counts on its base class's `onExit` to come, so the delegate hears
    // of it.
    endEditing();
    Control::onExit();
}

bool EditBox::type(std::string_view typed)
{
    // With everything selected nothing is kept, so the typed text replaces it.
    const std::string kept = selection->isVisible() ? "" : getText();
    std::string text = kept;
    std::ranges::copy_if(typed, std::back_inserter(text), [this](char byte) { return accepts(inputMode, byte); });
    // The limit cuts only what is typed, never what was there. At 3, "ab" and "cd" give "abc",
    // while a text of five characters that was set by code stays whole and just doesn't grow.
    if (maxLength > 0)
        text.resize(std::max(utf8::firstCharacters(text, maxLength).size(), kept.size()));
    if (text != kept)
        changeText(text);
    return true;
}

bool EditBox::press(Key key)
{
    // Backspace removes a whole character, not a byte: "né" becomes "n", though the é takes two
    // bytes. In an empty text it does nothing.
    if (key != Key::Backspace)
        endEditing();
    else if (selection->isVisible())
        changeText("");
    else if (size_t length = utf8::countCharacters(getText()))
        changeText(std::string(utf8::firstCharacters(getText(), length - 1)));
    return true;
}

void EditBox::changeText(const std::string& text)
{
    // The delegate or a handler may let go of the box before both have been told.
    Ref<EditBox> self(this);
    setText(text);
    if (delegate)
        delegate->editBoxTextChanged(this, text);
    sendEvent(ControlEvent::ValueChanged);
}

}
