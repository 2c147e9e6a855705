#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/home/arrival/ArrivalSequence.h"
#include "game/screens/home/tutorial/HomeTutorial.h"

namespace engine {
class ColorLayer;
}

namespace korvan {

class HeaderNode;
class HomeBackgroundLayer;
class HomeCloudLayer;
class HomeLayer;
class HomeLayerArgs;

// How the player comes back from a battle. The home begins under its black cover and out of the player's control. In
// its first frame it opens `questList`, if there is one; then it fades the cover out, starts its arrival sequence and
// calls `onArrived`. What the battle brought is in the player's rows already, and the header shows it.
struct HomeArrival {
    struct QuestList {
        std::string scenarioId;
        std::string chapterId;
        std::string sectionId;
    };

    bool showsOpenMusicLineMessage = false;
    bool showsQuestSection = false;
    bool sendsDeathPartyInvitation = false;
    std::optional<QuestList> questList;
    std::function<void()> onArrived;
};

// The scene that the player sees after every start and every battle: the town, the board of buttons and the header.
// At each entry the board is covered against touches until the arrival sequence has shown all that was waiting.
// Who makes one sets its flags before it enters.
class HomeScene : public SceneBase {
public:
    using Args = std::shared_ptr<HomeLayerArgs>;

    enum Z { BACKGROUND_Z = 1, CLOUDS_Z, BOARD_Z, HEADER_Z, ABOVE_BOARD_Z };

    static engine::Ref<HomeScene> create(const AssetToken& token, const Args& args)
    {
        return engine::create<HomeScene>(token, args);
    }
    bool init(const AssetToken& token, const Args& args);

    static Args getArgumentsAtTime(long time);
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Args& args);
    // Both kinds, and those of the screens that the home's buttons open.
    static AssetNames getAllAssets(const Args& args);
    static AssetNames getAllAssetsAtTime(long time) { return getAllAssets(getArgumentsAtTime(time)); }

    // The ways here. The first two replace all scenes.
    // The old screen is still there when returnToHome returns, and stays if something else has opened meanwhile. So
    // what belongs to the way home goes into `onMade`, which runs before the new scene enters.
    static void returnToHome(std::function<void(HomeScene&)> onMade = {});
    static void openFromTitle(const AssetToken& token, long time);
    // A fresh home that takes one step for the player as soon as it runs.
    static void returnToHomeAnd(std::function<void(HomeLayer&)> step);
    // For a home that hasn't entered yet.
    void arriveFromBattle(const HomeArrival& arrival);

    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void update(float seconds) override;
    bool optimizedClearEnabled() const override { return optimizedClear; }
    void showLatestHeader() override;
    bool shouldStartTutorial() override;
    void startTutorial() override { tutorial.start(); }
    void willResignActive() override { setAndroidBackKeyEnabled(true); }
    void didBecomeActive() override;
    void onAndroidBackKeyPressed() override;

    // Starts the arrival sequence, unless it is under way.
    void startState();
    void setSwitchToStateIdle() { arrival.stop(); }
    ArrivalSequence& getArrival() { return arrival; }
    // The sequence's last step: the board is the player's.
    void stateCleanUp();
    bool isBoardCovered() const { return boardCover->isEnabled(); }
    bool isHomeLayerTouchable() const;

    // Land in a quest list as if the player had opened it.
    void showSpecialQuestMenuWithoutAnimation();
    void showLimitedQuestMenuWithoutAnimation(
        const std::string& scenarioId, const std::string& chapterId, const std::string& sectionId);

    // The black that hides the change from a battle, and keeps all touches until it has faded.
    void prepareBlackLayer();
    void startBlackLayerFadeOut(Callback onGone);

    void setMusicOptionId() { music.choose(); }
    void setMusic(bool fade) { HomeMusic::play(token, fade); }
    void setMusicAndBackgroundAndParticle(bool fade);

    void showLineMessage(Callback onHidden, const std::string& text, float seconds);

    const AssetToken& getAssetToken() const { return token; }
    HeaderNode* getHeader() const { return header; }
    HomeLayer* getHomeLayer() const { return homeLayer; }
    HomeCloudLayer* getCloudLayer() const { return cloudLayer; }
    HomeBackgroundLayer* getBgLayer() const { return bgLayer; }
    // Hidden and clear, for other screens to flash.
    engine::ColorLayer* getWhiteLayer() const { return whiteLayer; }

    // How the player comes, which decides where the arrival sequence starts and what it shows.
    bool getLaunchFromTitle() const { return launchFromTitle; }
    void setLaunchFromTitle(bool value) { launchFromTitle = value; }
    bool getIsShowQuestSection() const { return isShowQuestSection; }
    void setIsShowQuestSection(bool value) { isShowQuestSection = value; }
    bool getIsSendDeathPartyInvitation() const { return isSendDeathPartyInvitation; }
    void setIsSendDeathPartyInvitation(bool value) { isSendDeathPartyInvitation = value; }
    bool getIsShowOpenMusicLineMessage() const { return isShowOpenMusicLineMessage; }
    void setIsShowOpenMusicLineMessage(bool value) { isShowOpenMusicLineMessage = value; }
    // Somebody else calls startState.
    bool getOutOfControlStateStart() const { return outOfControlStateStart; }
    void setOutOfControlStateStart(bool value) { outOfControlStateStart = value; }

private:
    void buildScenery();
    void buildBoard(const Args& args);
    void releaseBoard();
    void checkMusicSchedule();
    void showPartnerLinkResult();
    void askToGoToTitle();

    HomeMusic music;
    ArrivalSequence arrival{ *this };
    HomeTutorial tutorial{ *this };

    HeaderNode* header = nullptr;
    HomeLayer* homeLayer = nullptr;
    HomeCloudLayer* cloudLayer = nullptr;
    HomeBackgroundLayer* bgLayer = nullptr;
    engine::ColorLayer* whiteLayer = nullptr;
    engine::Ref<engine::Node> blackLayer;
    engine::Ref<engine::Node> touchBlockLayer;
    engine::Ref<engine::Listener> boardCover;

    bool launchFromTitle = false;
    bool isShowQuestSection = false;
    bool isSendDeathPartyInvitation = false;
    bool isShowOpenMusicLineMessage = false;
    bool outOfControlStateStart = false;
    bool musicScheduleCheckEnabled = false;
    bool musicScheduleOverShown = false;
    bool optimizedClear = true;
};

}
