/*
 * Keeps flags, numbers and callbacks that outlive a single run. The setters just store their
 * value: none of them saves, announces or calls anything, so whoever needs to react has to read
 * the value back. Three of the callbacks are handed out by getters for others to call, while the
 * one for the bike's parts has no getter and runs through updateBikePartsSkill. Only the two
 * fields that visitSavedFields names are shown to a visitor; the rest begin at their defaults in a
 * new object.
 */
#pragma once

#include "game/base/callIfSet.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/BikeSceneState.h"

namespace korvan {

// What a new run leaves as it is: the scenes set it when they need to.
class LastingNotes {
public:
    BikeSceneState getSavedBikeSceneState() const { return savedBikeSceneState; }
    void setSavedBikeSceneState(BikeSceneState value) { savedBikeSceneState = value; }
    bool getRequiresSave() const { return requiresSave; }
    void setRequiresSave(bool flag) { requiresSave = flag; }
    bool getRequireToUpdateBgm() const { return requireToUpdateBgm; }
    void setRequireToUpdateBgm(bool flag) { requireToUpdateBgm = flag; }
    bool getPause() const { return pause; }
    void setPause(bool flag) { pause = flag; }
    bool getIsHostQuest() const { return isHostQuest; }
    void setIsHostQuest(bool flag) { isHostQuest = flag; }
    int getDeckIndex() const { return deckIndex; }
    void setDeckIndex(int value) { deckIndex = value; }
    int getRaidLimitUnixTime() const { return raidLimitUnixTime; }
    void setRaidLimitUnixTime(int value) { raidLimitUnixTime = value; }
    bool getShouldSyncDebuffAfterReconnect() const { return shouldSyncDebuffAfterReconnect; }
    void setShouldSyncDebuffAfterReconnect(bool flag) { shouldSyncDebuffAfterReconnect = flag; }

    using Callback = std::function<void()>;
    using SecondsCallback = std::function<void(int)>;
    using BuffCallback = std::function<void(std::shared_ptr<BikeBuff>)>;

    // The reference may be to an empty function, as none is set at first. Calling an empty
    // std::function throws, so test it or go through callIfSet.
    const Callback& getPoisonProgressionCallback() const { return onPoison; }
    void setPoisonProgressionCallback(Callback value) { onPoison = std::move(value); }
    const SecondsCallback& getDeathTimerUpdatedCallback() const { return onDeathTimer; }
    void setDeathTimerUpdatedCallback(SecondsCallback value) { onDeathTimer = std::move(value); }
    const BuffCallback& getDeathTimerFinishedCallback() const { return onDeathTimerEnd; }
    void setDeathTimerFinishedCallback(BuffCallback value) { onDeathTimerEnd = std::move(value); }

    // The battle scene runs the skills of the bike's parts, through the callback that it sets while it is on.
    void updateBikePartsSkill() const { callIfSet(onPartsSkill); }
    void setBikePartsSkillCallback(Callback value) { onPartsSkill = std::move(value); }

    // The visitor gets each field by reference and can read or overwrite it. It must accept calls
    // with two arguments and with three, since the scene state also brings ContinueNovel along. A
    // new field is left out of the visit until it is named here.
    void visitSavedFields(auto visit)
    {
        visit("savedBikeSceneState", savedBikeSceneState, BikeSceneState::ContinueNovel);
        visit("isHostQuest", isHostQuest);
    }

private:
    BikeSceneState savedBikeSceneState = BikeSceneState::Unknown;
    bool requiresSave = false;
    bool requireToUpdateBgm = false;
    bool pause = false;
    bool isHostQuest = false;
    int deckIndex = 0;
    int raidLimitUnixTime = 0;
    bool shouldSyncDebuffAfterReconnect = false;
    Callback onPoison;
    SecondsCallback onDeathTimer;
    BuffCallback onDeathTimerEnd;
    Callback onPartsSkill;
};

}
