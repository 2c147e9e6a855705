#pragma once

#include "game/ui/thumbnails/ThumbnailNode.h"

namespace korvan {

class Artifact;
class ArtifactMaster;
enum class UnitBoxSortType : int;

// The square picture of an artifact. `setArtifact` changes the picture, the frame and the favourite mark; every other
// mark stays as it was. Given null, it changes nothing that can be seen.
class ArtifactNode : public ThumbnailNode {
public:
    using Callback = std::function<void(std::shared_ptr<Artifact>)>;
    using MasterCallback = std::function<void(std::shared_ptr<ArtifactMaster>)>;

    static engine::Ref<ArtifactNode> create(const AssetToken& token) { return engine::create<ArtifactNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Artifact>& artifact);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<ArtifactMaster>& master);
    bool init(const AssetToken& token);

    void setArtifact(std::shared_ptr<Artifact> newArtifact);
    void setArtifact(std::shared_ptr<ArtifactMaster> master, bool isFavorite);
    const std::shared_ptr<Artifact>& getArtifact() const { return artifact; }
    void setArtifactThumbnail(const std::shared_ptr<Artifact>& shown);
    void setBlankFrame();

    void setRarity(int rarity);
    // Its place among the chosen, from 0 to 9; any other number shows none.
    void setCheckOrder(int order);
    void setEnabled(bool enable);
    void setAddLabelVisibility(bool visible);
    void setUsedLabelVisibility(bool visible);
    void setUsedLabelVisibilityBySet(const std::set<std::string>& usedIds);
    // Why it can't be chosen, in the place of the label above; "" for nothing.
    void setObstacleLabel(const std::string& text);
    void setStatusLabelVisibility(bool visible);
    // Shows the value by which the list is sorted, where that is worth reading.
    void setStatusLabelBySortType(UnitBoxSortType type);

    bool getFavoriteSpriteEnabled() const { return favoriteSpriteEnabled; }
    void setFavoriteSpriteEnabled(bool enable) { favoriteSpriteEnabled = enable; }
    std::vector<engine::Ref<Sprite>> getRaritySprites() const { return getSprites(getRarityFrames()); }
    std::vector<engine::Ref<Sprite>> getCheckSprites() const;

    const Callback& getOnLongPressed() const { return onLongPressed; }
    void setOnLongPressed(Callback callback) { onLongPressed = std::move(callback); }
    const MasterCallback& getOnLongPressedMaster() const { return onLongPressedMaster; }
    void setOnLongPressedMaster(MasterCallback callback) { onLongPressedMaster = std::move(callback); }

private:
    static Tags getRarityFrames();
    void reportLongPress();

    std::shared_ptr<Artifact> artifact;
    std::shared_ptr<ArtifactMaster> artifactMaster;
    Callback onLongPressed;
    MasterCallback onLongPressedMaster;
    bool favoriteSpriteEnabled = true;
};

}
