#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/screens/results/shared/MovieFollowers.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

// Presents the party of the run: its leader in a flash of silhouettes, and the others as small pictures.
class LeaderPresentation {
public:
    // The party that has ridden the run, and the picture of its leader in a ranking's row.
    static Deck getDeckOfRun();
    static std::string getLeaderFrameImage();

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names);

    // Adds all to the scene. `onPresented` follows when the leader has landed.
    LeaderPresentation(const AssetToken& token, engine::Node& scene, std::function<void()> onPresented);

    void follow() const;
    void skip() const;

private:
    void addLeader(const Unit2& leader);
    void addSilhouettes();
    void addCircles(const Unit2& leader);
    void add(engine::Ref<engine::Node> node, std::string movie, int z);

    AssetToken token;
    engine::Node& scene;
    engine::Ref<engine::QAVNode> animation;
    MovieFollowers followers;
    engine::Ref<engine::Sprite> picture;
    engine::Ref<engine::Sprite> whiteness; // over the picture, until it has landed
};

}
