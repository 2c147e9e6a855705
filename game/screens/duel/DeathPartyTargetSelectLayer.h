#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DeathPartyInviteDialog;
class DeathPartyMatchingTarget;
class DeathPartyStatus;
class GameServerRequest;

// The choice of a rival for a new duel: three players of one's own grade, and others at the press of a button. It shows
// with the first list, and goes again when there is none to be had.
class DeathPartyTargetSelectLayer : public ModalLayer {
public:
    using TargetSelectedCallback = std::function<void(std::string userId)>;
    using Target = std::shared_ptr<DeathPartyMatchingTarget>;

    static engine::Ref<DeathPartyTargetSelectLayer> create(const AssetToken& token, const std::string& duelId,
        const std::string& questId, const std::string& deckId, TargetSelectedCallback onSelected)
    {
        return engine::create<DeathPartyTargetSelectLayer>(token, duelId, questId, deckId, std::move(onSelected));
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& deckId);
    bool init(const AssetToken& token, const std::string& duelId, const std::string& questId, const std::string& deckId,
        TargetSelectedCallback onSelected);

    using ModalLayer::show;
    void show() override;
    void onAndroidBackKeyPressed() override { leave(); }
    // Also takes away the question about a rival, who may be gone from the new list.
    void reloadMatchingList();

    // Whether a win over the candidate would exchange all silver medals.
    static bool isReverseChance(const DeathPartyStatus& own, const DeathPartyMatchingTarget& candidate);

private:
    void addHeader();
    void showPlayer(const std::string& deckId);
    void requestMatchingList(Callback onListed, Callback onFailed);
    void showTargets(GameServerRequest& answered);
    void confirm(const Target& target);
    void leave();

    AssetToken token;
    std::string duelId;
    std::string questId;
    TargetSelectedCallback onTargetSelected;
    engine::Ref<LayoutLoaderNode> layout;
    engine::WeakRef<DeathPartyInviteDialog> question;
    Lock lock; // while the list is fetched
};

}
