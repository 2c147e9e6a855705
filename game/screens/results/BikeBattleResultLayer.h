#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"
#include "game/screens/results/player/ResultHeader.h"

#include <deque>
#include <optional>

namespace engine {
class Label;
}

namespace korvan {

class BikeQuest;
class BikeResultRewardListLayer;
class BikeResultUnitLayer;
class BikeResultUserLayer;
class MissionData;
class ResultMissionPage;

// The result over a won solo run: panels that come one after another, each with a tap. It plays from the moment it is
// shown, and calls back once, when it has faded out.
class BikeBattleResultLayer : public engine::ColorLayer {
public:
    using Callback = std::function<void()>;
    using Quest = std::shared_ptr<BikeQuest>;

    static constexpr float FADE_IN_ANIMATION_DURATION = 0.16f;
    static constexpr float FADE_OUT_ANIMATION_DURATION = 0.16f;
    static constexpr float NEXT_ANIMATION_DELAY = 0.16f;
    static constexpr float TAP_TO_NEXT_DELAY = 0.5f;

    static engine::Ref<BikeBattleResultLayer> create(const AssetToken& token, Quest quest)
    {
        return engine::create<BikeBattleResultLayer>(token, std::move(quest));
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Quest& quest);
    bool init(const AssetToken& token, Quest quest);

    // After the last page. The battle's WinRoad goes on from there.
    void setOnDidFinishedAnimation(Callback callback) { onFinished = std::move(callback); }
    void show(Callback onShown = {});
    void hide(Callback onHidden);

    // What a tap does.
    void goNext();
    engine::Label* getTitleLabel() const { return title; }

    // How all results bring their parts on and off: BikeBattleResultLayerFades.cpp. Callbacks may be empty.

    // From the right to where the node stands.
    static void playFadeInAnimation(engine::Node* node, float delay = 0, Callback onShown = {});
    // To the left. It stands at its place again then, hidden.
    static void playFadeOutAnimation(engine::Node* node, Callback onHidden = {});
    static void playFadeInAnimationFromBottom(engine::Node* node, Callback onShown = {});
    // It stays below, and clear.
    static void playFadeOutAnimationFromBottom(engine::Node* node, Callback onHidden = {});

private:
    enum class State {
        USER,
        WAIT_START_UNIT,
        UNIT,
        WAIT_START_REWARD,
        REWARD,
        WAIT_START_MISSION,
        MISSION,
        MISSION_CHECK,
        MISSION_SHOW,
        MISSION_END,
        SUPPORTER,
        RANKING_END_WARNING,
        DEATH_PARTY_END_WARNING,
        WAIT_END,
        IDLE,
        END,
    };

    void addPanels();
    void setupMissionLayer();
    void setStringAndFadeIn(const std::string& text, Callback onShown);
    void fadeOutTitle();
    Callback waitIn(State next);
    Callback goOnTo(State next);

    void startUnits();
    void startRewards();
    void endRewards();
    void startMissions();
    void endMissions();
    void offerFriendship();
    void warnOfRankingEnd();
    void warnOfDuelEnd();
    void warn(const std::string& textKey, State next);
    void finish();

    AssetToken token;
    Quest quest;
    Callback onFinished;
    State state = State::USER;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Label* title = nullptr;
    std::optional<ResultHeader> header;
    BikeResultUserLayer* userPanel = nullptr;
    BikeResultUnitLayer* unitPanel = nullptr;
    BikeResultRewardListLayer* rewardList = nullptr;
    std::deque<ResultMissionPage*> missionPages; // still to be shown, or being shown
    bool isMissionPaged = false;
};

}
