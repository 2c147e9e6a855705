#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/QAVBindQAVNode.h"
#include "game/ui/animation/QAVBindSprite.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Envelope;
class EnvelopeDesk;
class GachaNextSceneParameters;

// The show of a draw: the player slides the post off the desk, and each envelope opens and gives up its item. A new one
// presents itself on its page. Several end in the list of the results; a single one goes straight on.
//
// "ui/lottery/lottery.qav" plays what happens to the envelopes, and "Get.qav" what comes out. The scene advances on
// their events alone.
class GachaMovieScene : public SceneBase {
public:
    using Items = std::vector<std::shared_ptr<Envelope>>;
    using NextScene = std::shared_ptr<GachaNextSceneParameters>;

    // Fetches the files, and takes the place of the running scene. The draw's answer must have reached the player's
    // boxes.
    static void play(const Items& items, const NextScene& next);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Items& items);
    static engine::Ref<GachaMovieScene> create(const AssetToken& token)
    {
        return engine::create<GachaMovieScene>(token);
    }
    bool init(const AssetToken& granted);

    void setEnvelopes(Items drawn);
    const NextScene& getNextSceneParameters() const { return nextSceneParameters; }
    void setNextSceneParameters(NextScene next) { nextSceneParameters = std::move(next); }

    void onEnterTransitionDidFinish() override;

private:
    enum class Tap { NOTHING, SKIPS_OPENING, SHOWS_NEXT };

    bool isSingle() const { return items.size() == 1; }
    const Envelope& getItem() const { return *items[current]; }

    void addSkipButton();
    void onSkipTapped();
    void onTapped();

    // The envelopes
    void startLottery();
    void playGacha();
    void playGachaMulti();
    void showEnvelope(const std::string& number, const Envelope& item);
    void playMagicCircleGacha();
    void skipToGet();

    // What was in them
    void playGetMovie(bool isSkipped);
    void setGetRarity(bool isSkipped);
    void playMagicCircleGet();
    void revealItem();
    void addItemPicture();
    void playItemVoice(bool alwaysWithCard);
    void clearItem();

    // What follows an item
    void onItemShown();
    bool showDetails();
    engine::Ref<SceneBase> createDetailScene(Callback onClosed) const;
    void goToNext();
    void onItemGone();
    void goToResult();
    void leave();

    Items items;
    NextScene nextSceneParameters;
    size_t current = 0;
    Tap tap = Tap::NOTHING;
    bool isOver = false;

    EnvelopeDesk* desk = nullptr;
    engine::Ref<LayoutLoaderNode> skipLayout;
    engine::Ref<engine::QAVNode> lottery;
    engine::Ref<engine::QAVNode> getting;
    engine::Ref<QAVBindQAVNode> drawCircle;
    engine::Ref<engine::QAVNode> getCircle;
    engine::Ref<QAVBindSprite> picture;
};

}
