#pragma once

#include "engine/text/Label.h"
#include "game/screens/story/balloon/BalloonStyle.h"
#include "game/screens/story/controls/NovelTouchHandler.h"
#include "game/screens/story/script/NovelAction.h"

namespace korvan {

// One line of a story: typed into a balloon, or faded in on an overlay when nobody speaks it. It plays the line's
// voice, and says once when the line is over: at a tap, at the voice's end, or after the time that reading it takes.
class NovelBalloon : public engine::Node, public NovelTouchHandler {
public:
    struct Options {
        bool fadesWhole = true; // a narration brings its overlay along, instead of taking over the last one's
        int index = 0; // among the lines since the balloons were last cleared
        bool isSepia = false;
        bool autoAdvance = false; // nobody can tap
        bool forceAutoSpeak = false;
    };

    static engine::Ref<NovelBalloon> create(
        const AssetToken& token, NovelActionPtr action, Options options, std::function<void()> onCompleted);
    bool init(const AssetToken& token, NovelActionPtr action, Options options, std::function<void()> onCompleted);

    const NovelAction& getAction() const { return *action; }
    bool isTextCompleted() const { return textCompleted; }
    // Does nothing before the text is complete.
    void processTap(bool playSound) override;

    // The reader has switched auto speak on, or off, in the middle of this line.
    void updateAutoSpeak();
    void stopAutoSpeak();
    void enableForceAutoSpeak();

    // Each moves a line out of the way of the next: up and into the shade, and then off the screen.
    void playBalloonSpecificAnimation();
    void playExitAnimation(float distance);
    void playSecondExitAnimation(float distance);

    void update(float seconds) override;

private:
    enum class Ending { BY_TAP, AFTER_VOICE, AFTER_READING, OVER };

    novel::Balloon getKind() const { return action->getBalloon(); }
    bool isNarration() const { return action->getTarget() == novel::Target::NONE; }
    bool isSmall() const { return getKind() == novel::Balloon::BATTLE_SMALL; }

    void addBackground();
    void addLabel();
    void startNarration();
    void startTyping();
    void incrementText();
    void completeText();
    void setLabelColor();

    void playVoice();
    bool playFullVoice();
    void autoSpeakNext();
    void finish();

    void showArrow();
    void hideArrow();

    AssetToken token;
    NovelActionPtr action;
    Options options;
    BalloonStyle style;
    std::function<void()> onCompleted;

    engine::Ref<Node> background;
    engine::Ref<engine::Label> label;
    float elapsed = 0; // below 0 while the balloon still opens
    int shownCount = 0;
    bool textCompleted = false;
    Ending ending = Ending::BY_TAP;
};

}
