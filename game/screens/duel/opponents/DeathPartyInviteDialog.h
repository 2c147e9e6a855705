#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class DeathPartyMatchingTarget;

// Asks whether to challenge this rival. Yes leaves the dialog open: the ride that it starts takes it away.
class DeathPartyInviteDialog : public AbsDialog {
public:
    using Target = std::shared_ptr<DeathPartyMatchingTarget>;

    static engine::Ref<DeathPartyInviteDialog> create(
        const AssetToken& token, const std::string& duelId, const std::string& questId, const Target& target)
    {
        return engine::create<DeathPartyInviteDialog>(token, duelId, questId, target);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::string& duelId, const std::string& questId, const Target& target);

    void setTargetSelectedCallback(std::function<void(std::string userId)> callback);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    std::string duelId;
    std::string questId;
    Target target;
};

}
