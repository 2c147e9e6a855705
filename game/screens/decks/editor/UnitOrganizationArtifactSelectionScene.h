#pragma once

#include "game/screens/decks/UnitOrganizationParams.h"
#include "game/ui/unitbox/ArtifactSceneBase.h"

namespace korvan {

// Asks which artifact is to take one slot of a deck, among those that its leader can carry. An artifact from another
// slot of that deck trades places; other decks keep theirs.
class UnitOrganizationArtifactSelectionScene : public ArtifactSceneBase {
public:
    using Params = UnitOrganizationSelectParams;

    static engine::Ref<UnitOrganizationArtifactSelectionScene> create(const AssetToken& token, const Params& params)
    {
        return engine::create<UnitOrganizationArtifactSelectionScene>(token, params);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets, const Params& place);

private:
    void onRenewed() override { markDeck(); }
    void markDeck();
    void offerToRemove();
    void onBoxPressed(engine::Node* touched);

    Params params;
};

}
