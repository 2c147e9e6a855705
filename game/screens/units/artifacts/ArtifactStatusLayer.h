#pragma once

#include "game/screens/units/artifacts/ArtifactPageLayer.h"

namespace korvan {

class FavoriteHeart;

// All there is to read about an artifact. A tap on its picture shows that alone; any other closes the page.
class ArtifactStatusLayer : public ArtifactPageLayer {
public:
    static engine::Ref<ArtifactStatusLayer> create(
        const AssetToken& token, const Shown& artifact, bool withFavoriteButtons)
    {
        return engine::create<ArtifactStatusLayer>(token, artifact, withFavoriteButtons);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets, const Shown& shown, bool withFavoriteButtons);

    void setFullScreenEnabled(bool enable) { fullScreenEnabled = enable; }

    std::function<void()> onFavoriteChanged;

private:
    void showStatus();
    void showSkill();
    void showFooter();
    void addFavoriteHeart();
    bool beginTouch(engine::Point location);
    void openFullScreen();

    FavoriteHeart* heart = nullptr;
    bool fullScreenEnabled = true;
    bool closesOnRelease = false;
};

}
