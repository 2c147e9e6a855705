#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class Artifact;
class ArtifactMaster;
class ArtifactStatusLayer;
class HeaderNode;

// The page about one artifact, which every thumbnail opens.
class ArtifactStatusScene : public SceneBase {
public:
    using Shown = std::shared_ptr<Artifact>;

    // Fetches the page's files and pushes it; it comes back by itself. The favourite buttons are for the player's own
    // artifacts.
    static void show(const Shown& artifact, bool withFavoriteButtons, Callback onFavoriteChanged = {},
        engine::Transition transition = {});

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Shown& artifact);

    static engine::Ref<ArtifactStatusScene> create(
        const AssetToken& token, const Shown& artifact, bool withFavoriteButtons = false);
    // For one that nobody owns.
    static engine::Ref<ArtifactStatusScene> create(
        const AssetToken& token, const std::shared_ptr<ArtifactMaster>& master);
    bool init(const AssetToken& token, const Shown& artifact, bool withFavoriteButtons);

    // What leaves the page, by a tap, the back button or the back key. It comes once; without it only the button works.
    void setCallback(Callback callback) { closeCallback = std::move(callback); }
    // Follows each answer of the server to the favourite buttons.
    void setFavoriteCallback(Callback callback) { favoriteCallback = std::move(callback); }

    // Without it, the page is a step of a longer show: neither the back key nor the picture does anything, and any tap
    // goes on.
    void setBackButtonVisible(bool visible);

    void onAndroidBackKeyPressed() override;

private:
    bool close();

    Callback closeCallback;
    Callback favoriteCallback;
    HeaderNode* header = nullptr;
    ArtifactStatusLayer* page = nullptr;
};

}
