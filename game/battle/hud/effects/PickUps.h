#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/animation/EffectList.h"
#include "game/ui/animation/EffectSlot.h"
#include "game/ui/animation/ManualActionUpdater.h"

namespace korvan {

// The burst of a beaten enemy, and after it its coins and its soul flying to their counters; and a treasure box to its.
class PickUps {
public:
    static void getRequiredAssets(AssetNames& names);

    PickUps(const AssetToken& token, engine::Node& layer)
        : token(token)
        , layer(layer)
    {
    }

    // A rarity of 0 stands for no soul. Only the last enemy's pick-ups are shown.
    void playEnemyDeadEffect(engine::Point position, int soulRarity, int dropCount);
    void playGotTreasureBox(engine::Point position);
    bool isPlaying() const;

    void update(float seconds);

private:
    struct Kind {
        Resources::QAV file;
        std::string_view movie, label;
        std::optional<Resources::Sound> countSound;
    };

    // An animation with a number that rides on its movie "count".
    struct PickUp {
        EffectSlot effect;
        engine::Ref<engine::Label> count;
    };

    engine::QAVNode* play(PickUp& pickUp, const Kind& kind, int before, int after, std::function<void()> onEnd = {});
    void playGetShizuku(int count, std::function<void()> onEnd);
    void playGetTamashii(int rarity);
    void playTreasure(engine::Point position);

    AssetToken token;
    engine::Node& layer;
    EffectSlot defeat;
    ActionSlot waitForDrops;
    PickUp drop, soul, treasure;
    EffectList bursts;
    ManualActionUpdater waitingBoxes;
    int treasureCount = 0;
};

}
