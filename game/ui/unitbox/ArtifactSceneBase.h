#pragma once

#include "engine/text/Label.h"
#include "game/app/SceneBase.h"
#include "game/ui/unitbox/ArtifactBoxLayer.h"

namespace korvan {

class LayoutLoaderNode;

// The base of the screens with a list of the player's artifacts and a button that sorts it. The choice is kept in the
// settings, and a change of an artifact's favourite mark reloads the list.
class ArtifactSceneBase : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

protected:
    // Where a layout has the list and what goes with it.
    struct ListTags {
        int list; // a scroll view and its bar
        int sortButton;
        int sortLabel;
        int countLabel = engine::Node::NO_TAG; // how many the player has, of how many there is room for
    };

    void addArtifactBox(LayoutLoaderNode& layout, const ListTags& tags, ArtifactBoxLayer::Comparator comesFirst = {});
    // A callback of the list that opens the artifact's details.
    ArtifactBoxLayer::NodeCallback getDetailsOpener();
    // The list has been read anew. What was chosen may have gone, or become a favourite.
    virtual void onRenewed() {}

    ArtifactBoxLayer* artifactBox = nullptr;

private:
    void showCount();
    void renew();
    void onControlPressed();

    engine::Label* sortLabel = nullptr;
    engine::Label* countLabel = nullptr;
};

}
