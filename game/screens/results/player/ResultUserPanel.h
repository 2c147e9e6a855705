#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/battle/rules/formulas/RunBonuses.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/results/shared/ExperienceCount.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/shared/RollingNumber.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeQuest;

// Counts up what a won run has earned the player: coins, then experience with its level-ups. All along it tells the
// header what to show. How it ends is up to the kind of result.
class ResultUserPanel : public ResultPanel {
public:
    // The player as they are by now in the count, and the hc, sc1 and sc2 that came in since the last call.
    using HeaderCallback = std::function<void(int level, int experience, int stamina, int hc, int sc1, int sc2)>;

    struct Run {
        std::shared_ptr<BikeQuest> quest;
        bool isTraining = false;
        float clearTime = 0;
    };

    static void getRequiredAssets(AssetNames& files, Resources::Layout layoutName);
    bool init(const AssetToken& token, Run run, Resources::Layout layoutName);

    void setUpdateUserInfoCallback(HeaderCallback callback) { updateHeader = std::move(callback); }
    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

    void update(float seconds) override;

protected:
    // Everything is counted.
    virtual void onCounted() = 0;
    virtual void onRankUp() {}
    // In company a new difficulty has no sound, a streak hides the ticket and blinks, and the news fade with the panel.
    // Else their marks take turns, and the news go at once.
    virtual bool isShared() const { return false; }

    bool isFirstClear() const { return !firstClearNews.empty(); }
    void playFirstClear(Callback onPlayed);
    void playMessages(const std::vector<std::string>& texts, Callback onPlayed);
    void end() const;

    AssetToken token;
    Run run;
    HeaderCallback updateHeader;

private:
    enum Tag {
        TIME_CAPTION = 1,
        CLEAR_TIME = 3,
        SC1_CAPTION = 4,
        SC1 = 6,
        EXPERIENCE_CAPTION = 8,
        MESSAGES = 13,
        STREAK = 14,
        STREAK_WINS = 15,
        BAR = 16,
        LEVEL_UP = 17,
        FIRST_CLEAR = 18,
        EXPERIENCE = 19,
        REMAINING = 20,
        BAR_GROUND = 21,
        BONUS_EXPERIENCE = 22,
        BONUS_SC1 = 23,
        TICKET_ICON = 27,
        TICKET_LABEL = 28,
        TOTAL_BONUS = 29,
        TRAINING = 31,
    };
    enum class Count { NONE, SC1, EXPERIENCE };

    void announceDifficulty(Callback onPlayed);
    void showSc1();
    void showStreak();
    void countSc1(float seconds);
    void showExperience();
    void countExperience(float seconds);
    void showExperienceNumbers();
    void playLevelUp();
    void reportCount(int gainedSc1) const;
    bool raisesExperience() const { return bonuses.hasStreak() || bonuses.raisesUserExperience(); }
    engine::Label* label(Tag tag) const { return layout->child<engine::Label>(tag); }
    void fadeIn(std::initializer_list<Tag> tags) const;

    engine::Ref<LayoutLoaderNode> layout;
    RunBonuses bonuses;
    std::vector<std::string> firstClearNews;
    Callback onEnded;

    Count counting = Count::NONE;
    RollingNumber sc1;
    RollingNumber bonusSc1;
    ExperienceCount experience;
    double gainedExperience = 0;
    bool hasLevelledUp = false;
    CountingSound ticking;
};

}
