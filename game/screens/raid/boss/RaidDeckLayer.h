#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/QuestChoice.h"

namespace korvan {

// The road from a raid's boss to the quest's start. It shows nothing itself: the opener adds it, and hears when the
// player comes back without a battle.
class RaidDeckLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;

    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidDeckLayer> create(const AssetToken& token, const RaidChoice& raid)
    {
        return engine::create<RaidDeckLayer>(token, raid);
    }
    bool init(const AssetToken& token, const RaidChoice& raid);

    void setOnDismissedCallback(Callback callback) { onDismissedCallback = std::move(callback); }
    // Whether that was because the battle that was to be joined had ended.
    bool getIsExpiredBattleAt() const { return isExpiredBattleAt; }

    // Opens the first screen of the road: the choice of a supporter or, where nobody can come along, the confirmation.
    void showSupporter();

private:
    void chooseSupporter();
    void comeBack(bool hasBattleEnded);

    AssetToken token;
    QuestChoice choice;
    Callback onDismissedCallback;
    bool isExpiredBattleAt = false;
};

}
