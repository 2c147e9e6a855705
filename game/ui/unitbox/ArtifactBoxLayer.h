#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/unitbox/LabBoxLayer.h"
#include "game/userdata/settings/UnitBoxSortType.h"

#include <memory>
#include <set>

namespace korvan {

class Artifact;

// The grid of thumbnails behind every list of artifacts.
class ArtifactBoxLayer : public LabBoxLayer<std::shared_ptr<Artifact>> {
public:
    using Item = std::shared_ptr<Artifact>;
    using Items = std::vector<Item>;
    using Comparator = std::function<bool(const Item&, const Item&)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Items& artifacts);

    // `comesFirst`, if there is one, outranks the order that the player has chosen.
    static engine::Ref<ArtifactBoxLayer> create(const AssetToken& assets, FastScrollView* view, const Items& artifacts,
        UnitBoxSortType type, bool inReverse, Comparator comesFirst = {})
    {
        return engine::create<ArtifactBoxLayer>(assets, view, artifacts, type, inReverse, std::move(comesFirst));
    }
    bool init(const AssetToken& assets, FastScrollView* view, const Items& artifacts, UnitBoxSortType type,
        bool inReverse, Comparator comesFirst);

    void sort(UnitBoxSortType type, bool inReverse);
    UnitBoxSortType getSortType() const { return sortType; }
    bool isSortedInReverse() const { return isInReverse; }
    // Shows these instead, in the present order. An artifact that is still there keeps its tick.
    void reload(Items artifacts);

    // The artifacts that can be chosen; the others are covered. At first, all can.
    void setEnableFunc(std::function<bool(const Item&)> test) { isEnabled = std::move(test); }
    // What an artifact that isn't in use says of why it is covered. At first, nothing.
    void setObstacleFunc(std::function<std::string(const Item&)> describe) { describeObstacle = std::move(describe); }
    // Those that stand in a deck, which are marked. At first, any deck counts.
    const std::set<std::string>& getUsedArtifactIds() const { return usedArtifactIds; }
    void setUsedArtifactIds(std::set<std::string> ids) { usedArtifactIds = std::move(ids); }
    void readDecks();

    // A callback for a press or a long press, which opens the artifact's details. The list is deaf until they close.
    NodeCallback showStatusScene(bool withFavoriteButtons, std::function<void()> onFavoriteChanged);

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;

private:
    AssetToken token;
    std::function<bool(const Item&)> isEnabled;
    std::function<std::string(const Item&)> describeObstacle;
    std::set<std::string> usedArtifactIds;
    Comparator comparator;
    UnitBoxSortType sortType{};
    bool isInReverse = false;
};

}
