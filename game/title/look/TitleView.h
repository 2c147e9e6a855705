#pragma once

#include "engine/scene/Node.h"

namespace korvan {

class Button;
class LayoutLoaderNode;
class OpeningLoaderNode;

// All that the title shows, and nothing of what it does: artwork, logo, start prompt, the loading display and the
// presentations that play over them. There are four titles, named by the ids of their scenarios.
class TitleView : public engine::Node {
public:
    using Callback = std::function<void()>;

    struct Settings {
        std::string titleId;
        std::string userId;
        bool isReturnFromOpening = false;
        Callback onStartTouch; // anywhere but on a button
        Callback onQuestionPressed; // without it there is no such button
    };

    static engine::Ref<TitleView> create(Settings settings) { return engine::create<TitleView>(std::move(settings)); }
    bool init(Settings settings);

    // The pictures to decode beforehand, so that building a title stalls no frame.
    static std::vector<std::string> getPictures(const std::string& titleId, bool isReturnFromOpening);

    // Builds the background anew, starts the music and fades the logo in.
    void resetTitleLayout();
    engine::Node* getBackGroundSprite() const { return backGroundSprite; }

    // The blinking prompt, with the version, the player's id and the question button.
    void showStartButton();
    void hideStartButton();
    void hideQuestionButton();

    // `keepText` only moves the bar, so that the dots run on.
    void setLoadingMessage(const std::string& text, float progress, bool keepText);
    void showFinished();
    void disableLoading();

    // The story's notice that the city was lost. The loading message waits until it has been told.
    void doPlayLostDescription();
    bool isPlayingLostDescription() const { return isPlayingNotice; }

    // For the first-play opening.
    void showOpeningStartTelop();
    void showOldCityTelop(Callback onEnd);
    void showReady();
    void hideReady();
    // `onRushing` is called while the picture still grows.
    void zoomIntoBackground(Callback onRushing);
    static engine::Point getZoomTargetPoint();

private:
    enum Tag {
        USER_ID = 1,
        VERSION = 3,
        LOST_DESCRIPTION = 5,
        TITLE_INFO = 8,
        SUB_BUTTON = 9,
        LOADING_BACKDROP = 10,
        QUESTION_BUTTON = 11,
        OPENING_TELOP = 14,
        FIRST_TITLE_MARK = 17,
        FIRST_TITLE_CAPTION = 18,
        UNUSED_BANNER = 21,
        READY = 24,
        READY_BLINK = 25,
    };
    enum Depth { BACKGROUND, LAYOUT, NOTICE, BLACK, CAPTIONS };

    engine::Node* part(int tag) const;
    void setupTitleParts();
    void setupTexts();
    void registerTouchEvent();
    void setBackGroundSprite(engine::Ref<engine::Node> sprite);
    void showSubButtons();
    void stopPromptAndBackground();
    void startLostAnimation();
    void playLostDescription();
    void endNotice();
    engine::Ref<engine::Node> addOldCity();

    Settings settings;
    LayoutLoaderNode* layoutRoot = nullptr;
    engine::Node* backGroundSprite = nullptr;
    engine::Node* blackLayer = nullptr;
    engine::Node* titleLogo = nullptr;
    engine::Node* tapToStartImage = nullptr;
    engine::Node* loaderParent = nullptr;
    engine::Node* spinnerParent = nullptr;
    engine::Node* loadingBackdrop = nullptr; // the first title's only
    Button* questionButton = nullptr;
    OpeningLoaderNode* loaderNode = nullptr;
    engine::Node* spinner = nullptr;
    bool isPlayingNotice = false;
    Callback showAfterNotice;
};

}
