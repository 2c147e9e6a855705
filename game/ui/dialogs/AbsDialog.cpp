/*
 * Carries a dialog from its building to its removal. init stacks the shade, the content and, when
 * given a type, the button frame; show presents it and onEnter pops it in. A tap goes through a
 * virtual handler to answer, which calls the callback or, without one, dismisses. Dismissing plays
 * the closing animation, after which finishDismissing resets the state and removes the dialog, so
 * it can be shown again. Dialogs under the same parent settle their shades between them whenever
 * one enters or leaves.
 */
#include "game/ui/dialogs/AbsDialog.h"

#include "game/app/SceneBase.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/layers/lastAction.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/popAnimation.h"
#include "game/ui/swallowTouches.h"

namespace korvan {

using namespace engine;

namespace {
// A shade lies behind its own window at BACKGROUND, and over the window and its buttons at SHADE.
enum Z { BACKGROUND = 2, CONTENT, BUTTONS, SHADE };
constexpr Size FRAMED_WINDOW{ 760, 440 }; // which the frame's buttons suit
}

struct AbsDialog::FrameButton {
    DialogType type;
    FrameTag button;
    int label;
    void (AbsDialog::*onClicked)();
};

// OK, OK_2 and LONG_GRAY share a handler, so one OK callback serves all three types.
const AbsDialog::FrameButton AbsDialog::FRAME_BUTTONS[] = {
    { DIALOG_TYPE_OK, OK, 2, &AbsDialog::onOkClicked },
    { DIALOG_TYPE_YES_NO, YES, 7, &AbsDialog::onYesClicked },
    { DIALOG_TYPE_YES_NO, NO, 5, &AbsDialog::onNoClicked },
    { DIALOG_TYPE_OK_2, OK_2, 11, &AbsDialog::onOkClicked },
    { DIALOG_TYPE_YES_NO_2, YES_2, 16, &AbsDialog::onYesClicked },
    { DIALOG_TYPE_YES_NO_2, NO_2, 14, &AbsDialog::onNoClicked },
    { DIALOG_TYPE_DOUBLE_ORANGE, ORANGE_LEFT, 20, &AbsDialog::onDoubleOrangeLeftClicked },
    { DIALOG_TYPE_DOUBLE_ORANGE, ORANGE_RIGHT, 22, &AbsDialog::onDoubleOrangeRightClicked },
    { DIALOG_TYPE_THREE_BUTTONS, THREE_1, 26, &AbsDialog::onThree1Clicked },
    { DIALOG_TYPE_THREE_BUTTONS, THREE_2, 28, &AbsDialog::onThree2Clicked },
    { DIALOG_TYPE_THREE_BUTTONS, THREE_3, 30, &AbsDialog::onThree3Clicked },
    { DIALOG_TYPE_LONG_GRAY, LONG_GRAY, 35, &AbsDialog::onOkClicked },
};

void AbsDialog::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::Modal00));
}

bool AbsDialog::init(const AssetToken& assetToken)
{
    // Set before setupContent, so the subclass can use it there.
    token = assetToken;
    swallowTouches(this);
    addChild(bgLayer, BACKGROUND);
    contentNode = setupContent(LayoutLoader::getInstance());
    if (!contentNode)
        return false;
    addCentred(contentNode, CONTENT);
    return true;
}

bool AbsDialog::init(const AssetToken& assetToken, DialogType type)
{
    if (!init(assetToken))
        return false;
    setupButtons(type);
    return true;
}

void AbsDialog::setupButtons(DialogType type)
{
    dialogType = type;
    removeChild(buttonFrame);
    buttonFrame = loadLayout(token, Resources::Layout::Modal00);
    addCentred(buttonFrame, BUTTONS);

    // A type without a row, such as DIALOG_TYPE_CLOSE_ONLY, hides all these buttons and leaves the
    // close button.
    for (const FrameButton& entry : FRAME_BUTTONS) {
        auto* button = framePart<Button>(entry.button);
        button->setVisible(entry.type == type);
        // The handlers are virtual, so a subclass's override gets the tap.
        button->addTapHandler(std::bind_front(entry.onClicked, this));
        framePart<Label>(entry.label)->setVisible(entry.type == type);
    }
    getCancelButton()->addTapHandler([this] { onCancelClicked(); });
    getOkButtonKeepOut()->setVisible(false);
}

void AbsDialog::show(int zOrder)
{
    // The flag is set only when there is a front scene, so a show without one can be tried again.
    if (!frontScene() || std::exchange(shown, true))
        return;
    SceneBase::present(*frontScene(), this, zOrder);
}

void AbsDialog::onEnter()
{
    using namespace actions;
    Layer::onEnter();
    // A dialog that enters again while it closes must not pop in anew.
    if (isDismissing)
        return;

    contentNode->setScale(0);
    contentNode->runAction(sequence(
        { call([this] { callIfSet(startShowCallback); }), pop::in(), call([this] { callIfSet(endShowCallback); }) }));
    if (buttonFrame) {
        buttonFrame->setScale(0);
        buttonFrame->runAction(pop::in());
    }
    if (!backgroundOpacitySet)
        bgLayer->runAction(easeOut(fadeTo(pop::SECONDS, ModalLayer::DIMMED), pop::RATE));
    shareDimming();
}

// Under a dialog that brings no dimming of its own, that of the dialog below comes to lie over its window too.
void AbsDialog::shareDimming()
{
    if (!getParent())
        return; // its own answer has led to another scene

    bool isCovered = false;
    // Goes from the last child to the first. A shade rises to SHADE when the next dialog above it
    // has set its own opacity: with A below such a B, B stays at BACKGROUND and A darkens its own
    // window too. Dialogs being dismissed are passed over, as if already gone.
    for (const Ref<Node>& layer : getParent()->getChildren() | std::views::reverse) {
        auto* dialog = dynamic_cast<AbsDialog*>(layer.get());
        if (!dialog || dialog->isDismissing)
            continue;
        // The shade is about to drop behind its window again, which would brighten the whole
        // screen at once.
        if (!isCovered && dialog->bgLayer->getLocalZOrder() == SHADE)
            uncover(*dialog);
        dialog->bgLayer->setLocalZOrder(isCovered ? SHADE : BACKGROUND);
        isCovered = dialog->backgroundOpacitySet;
    }
}

// The darkness over that window goes with this dialog, while as much comes up behind it: only the window brightens.
void AbsDialog::uncover(AbsDialog& below)
{
    using namespace actions;
    if (below.backgroundOpacitySet || !below.bgLayer->isVisible())
        return;
    // The leaving shade takes over the full dimming, and the lower one starts again from clear.
    bgLayer->setOpacity(ModalLayer::DIMMED);
    below.bgLayer->setOpacity(0);
    const auto makeUpFor = [](Node& shade, float gone) {
        constexpr float LIGHT = 255 - ModalLayer::DIMMED; // what both together let through
        // Keeps the light through both shades constant. If DIMMED were 155, LIGHT would be 100:
        // with the upper shade half gone it lets through 177.5 of 255, so the lower must let
        // through about 143.7, an opacity of 111.
        shade.setOpacity(static_cast<uint8_t>(255 - 255 * LIGHT / (LIGHT + ModalLayer::DIMMED * gone)));
    };
    // Has the time and the curve of the fade in dismiss, or the two shades wouldn't balance.
    below.bgLayer->runAction(easeIn(tween(pop::SECONDS, makeUpFor), pop::RATE));
}

void AbsDialog::dismiss()
{
    using namespace actions;
    // Works once per showing; further calls during the closing do nothing.
    if (!shown || std::exchange(isDismissing, true))
        return;
    // A callback may drop the last other reference, so this one lasts until the method ends.
    Ref<AbsDialog> self(this);
    callIfSet(willDismissCallback);

    contentNode->runAction(pop::out());
    if (buttonFrame)
        buttonFrame->runAction(pop::out());
    bgLayer->runAction(easeIn(fadeOut(pop::SECONDS), pop::RATE));
    runLastAction(*this, after(pop::SECONDS, [this] { finishDismissing(); }));
    // Comes after isDismissing is set, so this dialog no longer counts as a cover.
    shareDimming();
}

AbsDialog::Callback AbsDialog::dismissAfter(Callback action)
{
    return whileAlive(this, [this, action] {
        callIfSet(action);
        dismiss();
    });
}

void AbsDialog::answer(Choice choice)
{
    // Taps during the closing animation have no sound and no effect.
    if (isDismissing)
        return;
    Ref<AbsDialog> self(this);
    playSoundOf(choice);
    if (getCallback(choice))
        callIfSet(getCallback(choice));
    else
        dismiss();
}

void AbsDialog::playSoundOf(Choice choice) const
{
    if (choice == Choice::Cancel || choice == Choice::No || choice == Choice::DoubleOrangeRight)
        MenuSound::play(MenuSound::CANCEL);
    else
        playExecuteSound();
}

void AbsDialog::playExecuteSound() const
{
    MenuSound::play(isImportant ? MenuSound::DECIDE02 : MenuSound::DECIDE01);
}

void AbsDialog::setOkButtonString(const std::string& text)
{
    if (buttonFrame)
        getOkLabel()->setString(text);
}

void AbsDialog::setOkButtonKeepOut(bool keepOut)
{
    if (!buttonFrame)
        return;
    getOkButtonKeepOut()->setVisible(keepOut);
    // The overlay only shows the bar; disabling the button is what stops the tap.
    getOkButton()->setEnabled(!keepOut);
}

void AbsDialog::disableCloseButton()
{
    if (buttonFrame)
        getCancelButton()->setVisible(false);
}

void AbsDialog::setCloseButtonPosition(Point position)
{
    if (buttonFrame)
        getCancelButton()->setPosition(position);
}

void AbsDialog::moveCloseButtonToCorner()
{
    // Half the difference in size: content of 860 by 500 moves the button 50 right and 30 up.
    // Needs the button frame.
    const Point growth = contentNode->getContentSize().center() - FRAMED_WINDOW.center();
    setCloseButtonPosition(getCancelButton()->getPosition() + growth);
}

void AbsDialog::setCancelable(bool cancelable)
{
    if (buttonFrame)
        getCancelButton()->setVisible(cancelable);
    setAndroidBackButtonEnabled(cancelable);
}

void AbsDialog::setBackgroundOpacity(uint8_t opacity)
{
    // Stops the fade in onEnter, and has shareDimming raise the shade of the dialog below; an
    // opacity of 0 counts as well.
    backgroundOpacitySet = true;
    bgLayer->setOpacity(opacity);
}

Label* AbsDialog::labelOf(FrameTag button) const
{
    // The tag must have a row in the table; CLOSE and KEEP_OUT have none.
    return framePart<Label>(std::ranges::find(FRAME_BUTTONS, button, &FrameButton::button)->label);
}

void AbsDialog::addCentred(Node* node, int z)
{
    node->setAnchorPoint(ANCHOR_CENTER);
    node->setPosition(visibleSize().center());
    addChild(node, z);
}

void AbsDialog::finishDismissing()
{
    shown = false;
    isDismissing = false;
    setVisible(true); // for the next time
    SceneBase::leaveBackKeyStack(this);
    callIfSet(dismissedCallback);
    // Last, since the parent may hold the last reference.
    removeFromParent();
}

}
