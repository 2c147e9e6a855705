#pragma once

#include "game/screens/decks/editor/ReplaceConfirmDialog.h"

namespace korvan {

class Artifact;

// Asks whether an artifact may take a slot.
class ArtifactReplaceConfirmDialog : public ReplaceConfirmDialog {
public:
    static engine::Ref<ArtifactReplaceConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<ArtifactReplaceConfirmDialog>(token);
    }

    // `current` is null for an empty slot.
    void setReplaceArtifact(const std::shared_ptr<Artifact>& current, const std::shared_ptr<Artifact>& next);

private:
    void setReplaceNode(const std::shared_ptr<Artifact>& artifact);
};

}
