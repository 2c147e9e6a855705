#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Layer.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

class CyclicHorizontalScroll;
class MusicOptionMaster;

// The options as discs in a row. The one in the middle plays, as a preview of its first half minute unless it is the
// home's music already.
class MusicOptionLayer : public engine::Layer {
public:
    using Option = std::shared_ptr<MusicOptionMaster>;

    static engine::Ref<MusicOptionLayer> create(const AssetToken& token, long time)
    {
        return engine::create<MusicOptionLayer>(token, time);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, long time);
    bool init(const AssetToken& token, long time);

    // The options on offer, as they are shown.
    static std::vector<Option> getSortedMusic(long time);
    // An option may wait for a quest to be cleared.
    static bool isOpenMusic(const std::string& optionId);
    // Until when the first open schedule of these runs, in the phone's own time; "" when there is no end. A time of 0
    // means now.
    static std::string getCloseAtString(const std::vector<std::string>& scheduleIds, long time);

    void update(float seconds) override;
    void onExit() override;
    void onResumed();

private:
    static constexpr int NONE = -1;

    void addDiscs();
    void addDisc(const MusicOptionMaster& option);
    void addEffects();
    void addStatusMarks();
    void noteClosing(const MusicOptionMaster& option);
    void turn(bool isNext);

    void slideHeaderIn(float seconds);
    void setMusicStatus();
    void showOption(const MusicOptionMaster& option);
    void showGlow(const std::string& path);
    void checkBGM(float seconds);
    void closeWhenOver();

    void playFromStart(const std::string& optionId);
    void onLockClicked();
    void onPlayClicked();

    const MusicOptionMaster* getMiddleOption() const;

    AssetToken token;
    long creationTime = 0;
    long earliestCloseAt = Time::NEVER;
    std::vector<Option> options;

    engine::Ref<LayoutLoaderNode> layout;
    CyclicHorizontalScroll* carousel = nullptr;
    engine::Ref<engine::Texture> defaultGlowTexture;
    engine::Ref<engine::ParticleSystem> discParticle; // these are null when their files are missing
    engine::Ref<engine::QAVNode> discEffect;
    engine::Ref<engine::QAVNode> discFrontEffect;
    engine::Ref<engine::QAVNode> playButtonEffect;

    float headerLayoutY = 0;
    int shownIndex = NONE;
    std::string playingMusicOptionId;
    bool isPreviewing = false;
    float previewElapsed = 0;
    float switchCooldown = 0;
};

}
