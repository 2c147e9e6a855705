#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DeathPartyCurrent;
class GameServerRequest;

// The letter of an invitation to a duel. A butterfly brings it; pushed up it is accepted, pulled down it burns. A tap
// above or below the letter moves it there. Whoever hesitates until the invitation runs out finds it closed.
class DeathPartyReceiveInviteLayer : public ModalLayer {
public:
    // Null when the player is in no duel that the tables know.
    static engine::Ref<DeathPartyReceiveInviteLayer> create(const AssetToken& token)
    {
        return engine::create<DeathPartyReceiveInviteLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void dismiss() override;

private:
    enum Step {
        RECEIVING, // the animation brings the letter
        READING, // a story, at the first letter of its kind
        WAITING,
        DRAGGING,
        SLIDING, // after a tap
        ACCEPTING,
        REFUSING,
        SENDING,
        CLOSING,
    };

    // The letter's way in
    void showInvitation(const DeathPartyCurrent& duel);
    void receive();
    void showLetter();
    void showBackground();
    void layLetterDown();
    void readStory();
    void wait();
    void showArrows(bool areShown);

    // The player's answer
    void takeLetter(engine::Point location);
    void drag(float way);
    void slide(float direction);
    void endTouch();
    void cutShort();
    void choose(bool accepts);
    void send(bool accepts);
    void onRefused(GameServerRequest& failed);
    void showRival();
    void close();

    // An event that can't come has come.
    void playScene(const char* label, const char* endEvent);
    void updateMatchingTime();
    bool isTimeOut() const;

    AssetToken token;
    std::string duelId;
    int matchingTimeout = 0;
    Step step = RECEIVING;
    Step touchedStep = RECEIVING; // when the finger came down
    Lock reading; // the rules, which lie over it
    float dragStart = 0;

    engine::Ref<LayoutLoaderNode> root;
    engine::Ref<engine::Node> letter;
    engine::Ref<engine::Node> ashes; // the inside of the burning letter
    engine::Ref<engine::Node> stencil; // uncovers both
    engine::Point letterPlace;
    engine::Point stencilPlace;
    engine::Ref<engine::QAVNode> animation;
    engine::Ref<engine::Node> trail; // of the butterfly
    engine::Ref<engine::Node> sparks; // as it turns into the letter
};

}
