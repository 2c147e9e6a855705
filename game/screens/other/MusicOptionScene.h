#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class MusicOptionLayer;

// Where the player chooses the music of the home, and with it the town around it.
class MusicOptionScene : public SceneBase {
public:
    // The options are those of this time.
    static engine::Ref<MusicOptionScene> create(const AssetToken& token, long time)
    {
        return engine::create<MusicOptionScene>(token, time);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, long time);
    bool init(const AssetToken& token, long time);

    // Called when the scene has gone, since the home's own music doesn't play any longer.
    const Callback& getGoBackToHomeCallback() const { return goBackToHomeCallback; }
    void setGoBackToHomeCallback(Callback callback) { goBackToHomeCallback = std::move(callback); }

    void didBecomeActive() override;

protected:
    ~MusicOptionScene() override;

private:
    MusicOptionLayer* layer = nullptr;
    Callback goBackToHomeCallback;
};

}
