#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/Backable.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"

#include <array>

namespace korvan {

class LayoutLoader;

enum DialogType {
    DIALOG_TYPE_NONE,
    DIALOG_TYPE_CLOSE_ONLY,
    DIALOG_TYPE_OK,
    DIALOG_TYPE_YES_NO,
    DIALOG_TYPE_OK_2, // the two "_2" types stand lower, for a tall window
    DIALOG_TYPE_YES_NO_2,
    DIALOG_TYPE_DOUBLE_ORANGE,
    DIALOG_TYPE_THREE_BUTTONS,
    DIALOG_TYPE_LONG_GRAY,
};

// The base of every dialog: a dimmed screen, the content that a subclass builds, and a frame of buttons chosen by a
// DialogType. A button with a callback only calls it; one without closes the dialog.
// Make it, set texts and callbacks, and show it.
class AbsDialog : public engine::Layer, public Backable {
public:
    using Callback = std::function<void()>;
    using Label = engine::Label;

    // What the player can press. Item3 has no button in the frame: a subclass may give it one of its own.
    enum class Choice {
        Ok,
        Cancel,
        Yes,
        No,
        Item3,
        DoubleOrangeLeft,
        DoubleOrangeRight,
        Three1,
        Three2,
        Three3,
        COUNT
    };

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, DialogType type);
    // For a dialog that calls `setupButtons` itself, before it is shown.
    bool init(const AssetToken& token);

    // Takes the place of the buttons before.
    virtual void setupButtons(DialogType type);

    void show() { show(ZOrder::DIALOG); }
    virtual void show(int zOrder);
    virtual void dismiss();
    bool isShown() const { return shown; }

    // A button callback that does `action` and closes the dialog:  setYesCallback(dismissAfter(buy))
    Callback dismissAfter(Callback action);

    void setCallback(Choice choice, Callback callback) { callbacks[static_cast<size_t>(choice)] = std::move(callback); }
    const Callback& getCallback(Choice choice) const { return callbacks[static_cast<size_t>(choice)]; }
    void setOkCallback(Callback callback) { setCallback(Choice::Ok, std::move(callback)); }
    void setCancelCallback(Callback callback) { setCallback(Choice::Cancel, std::move(callback)); }
    void setYesCallback(Callback callback) { setCallback(Choice::Yes, std::move(callback)); }
    void setNoCallback(Callback callback) { setCallback(Choice::No, std::move(callback)); }
    void setItem3Callback(Callback callback) { setCallback(Choice::Item3, std::move(callback)); }
    void setDoubleOrangeLeftCallback(Callback callback) { setCallback(Choice::DoubleOrangeLeft, std::move(callback)); }
    void setDoubleOrangeRightCallback(Callback callback)
    {
        setCallback(Choice::DoubleOrangeRight, std::move(callback));
    }
    void setThree1Callback(Callback callback) { setCallback(Choice::Three1, std::move(callback)); }
    void setThree2Callback(Callback callback) { setCallback(Choice::Three2, std::move(callback)); }
    void setThree3Callback(Callback callback) { setCallback(Choice::Three3, std::move(callback)); }

    void setStartShowCallback(Callback callback) { startShowCallback = std::move(callback); }
    void setEndShowCallback(Callback callback) { endShowCallback = std::move(callback); }
    void setWillDismissCallback(Callback callback) { willDismissCallback = std::move(callback); }
    void setDismissedCallback(Callback callback) { dismissedCallback = std::move(callback); }
    const Callback& getDismissedCallback() const { return dismissedCallback; }

    // The frame's nodes, whether its type shows them or not. Null before setupButtons.
    Button* getCancelButton() const { return framePart<Button>(CLOSE); }
    Button* getOkButton() const { return framePart<Button>(OK); }
    Button* getYesButton() const { return framePart<Button>(YES); }
    Button* getNoButton() const { return framePart<Button>(NO); }
    Button* getLongGrayButton() const { return framePart<Button>(LONG_GRAY); }
    Button* getThreeButton1() const { return framePart<Button>(THREE_1); }
    Button* getThreeButton2() const { return framePart<Button>(THREE_2); }
    Button* getThreeButton3() const { return framePart<Button>(THREE_3); }
    Label* getOkLabel() const { return labelOf(OK); }
    Label* getYesLabel() const { return labelOf(YES); }
    Label* getNoLabel() const { return labelOf(NO); }
    Label* getDoubleOrangeLeftLabel() const { return labelOf(ORANGE_LEFT); }
    Label* getDoubleOrangeRightLabel() const { return labelOf(ORANGE_RIGHT); }
    Label* getLongGrayLabel() const { return labelOf(LONG_GRAY); }
    Label* getThreeLabel1() const { return labelOf(THREE_1); }
    Label* getThreeLabel2() const { return labelOf(THREE_2); }
    Label* getThreeLabel3() const { return labelOf(THREE_3); }
    engine::Node* getOkButtonKeepOut() const { return framePart<engine::Node>(KEEP_OUT); }

    void setOkButtonString(const std::string& text);
    // Bars the OK button, visibly.
    void setOkButtonKeepOut(bool keepOut);
    void disableCloseButton();
    void setCloseButtonPosition(engine::Point position);
    // For a window that isn't as large as the frame expects.
    void moveCloseButtonToCorner();

    // Takes the place of the fade to the usual dimming. A dialog without dimming gets that of the dialog below.
    void setBackgroundOpacity(uint8_t opacity);
    engine::ColorLayer* getBgLayer() const { return bgLayer; }

    // An important dialog confirms with a stronger sound.
    bool getIsImportant() const { return isImportant; }
    void setIsImportant(bool important) { isImportant = important; }
    void playExecuteSound() const;

    // Whether the close button shows and the back key works. After the buttons are set up.
    void setCancelable(bool cancelable);

    // The back key dismisses, and never calls the cancel callback.
    bool getAndroidBackButtonEnabled() const { return androidBackButtonEnabled; }
    void setAndroidBackButtonEnabled(bool enable) { androidBackButtonEnabled = enable; }
    bool takesBackKey() const override { return androidBackButtonEnabled; }
    void handleBackKey() override { dismiss(); }

    // What a tap on a button does: its sound, then its callback.
    virtual void onOkClicked() { answer(Choice::Ok); }
    virtual void onCancelClicked() { answer(Choice::Cancel); }
    virtual void onYesClicked() { answer(Choice::Yes); }
    virtual void onNoClicked() { answer(Choice::No); }
    virtual void onItem3Clicked() { answer(Choice::Item3); }
    virtual void onDoubleOrangeLeftClicked() { answer(Choice::DoubleOrangeLeft); }
    virtual void onDoubleOrangeRightClicked() { answer(Choice::DoubleOrangeRight); }
    virtual void onThree1Clicked() { answer(Choice::Three1); }
    virtual void onThree2Clicked() { answer(Choice::Three2); }
    virtual void onThree3Clicked() { answer(Choice::Three3); }

    void onEnter() override;

protected:
    // Builds the content, which the base centres on the screen.
    virtual engine::Ref<engine::Node> setupContent(LayoutLoader* loader) = 0;
    virtual void playSoundOf(Choice choice) const;

    AssetToken token;
    engine::Ref<engine::Node> contentNode;
    engine::Ref<LayoutLoaderNode> buttonFrame;
    DialogType dialogType = DIALOG_TYPE_NONE;
    bool isDismissing = false;

private:
    enum FrameTag {
        CLOSE = 1,
        OK = 4,
        NO = 9,
        YES = 10,
        OK_2 = 13,
        NO_2 = 18,
        YES_2 = 19,
        ORANGE_LEFT = 24,
        ORANGE_RIGHT = 25,
        THREE_1 = 32,
        THREE_2 = 33,
        THREE_3 = 34,
        LONG_GRAY = 37,
        KEEP_OUT = 38,
    };

    struct FrameButton;
    static const FrameButton FRAME_BUTTONS[];

    template <class T>
    T* framePart(int tag) const
    {
        return buttonFrame ? buttonFrame->child<T>(tag) : nullptr;
    }
    void answer(Choice choice);
    Label* labelOf(FrameTag button) const;
    void addCentred(engine::Node* node, int z);
    void shareDimming();
    void uncover(AbsDialog& below);
    void finishDismissing();

    std::array<Callback, static_cast<size_t>(Choice::COUNT)> callbacks;
    Callback startShowCallback;
    Callback endShowCallback;
    Callback willDismissCallback;
    Callback dismissedCallback;
    engine::Ref<engine::ColorLayer> bgLayer = engine::ColorLayer::create();
    bool androidBackButtonEnabled = true;
    bool isImportant = false;
    bool shown = false;
    bool backgroundOpacitySet = false;
};

}
