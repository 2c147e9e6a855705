#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace engine {
class Label;
}

namespace korvan {

// How long the player still has to ride the duel just accepted. A tap, or the end of that time, leads back.
class DeathPartyLimitScene : public SceneBase {
public:
    static engine::Ref<DeathPartyLimitScene> create(const AssetToken& token)
    {
        return engine::create<DeathPartyLimitScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void onEnter() override;
    void onExit() override;

private:
    void updateTimeLabel();
    void close();

    engine::Label* timeLabel = nullptr;
    long timeout = 0;
    bool isClosing = false;
};

}
