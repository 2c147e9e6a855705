#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class FastScrollView;
class UnitNode;
class UnitProfileMaster;

// The tab of who a unit is: blocks of text and of other units, one below the other, each only where there is something
// to tell.
class UnitProfileProfileLayer : public engine::Layer {
public:
    using Unit = std::shared_ptr<Unit2>;

    static engine::Ref<UnitProfileProfileLayer> create(const AssetToken& token)
    {
        return engine::create<UnitProfileProfileLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    bool init(const AssetToken& granted);

    // Once. What the player hasn't earned reads as question marks.
    void setProfile(const Unit& unit, FastScrollView* scroll, Unit2::GAINED_PROFILE_STATUS status);

    bool isVisibleProfileContents() const { return !getChildren().empty(); }
    // The thumbnails in all blocks.
    const std::vector<UnitNode*>& getUnitNodeList() const { return unitNodeList; }

private:
    struct TextBlock;
    struct Relative {
        std::string unitMasterId;
        std::string relation;
    };

    static std::vector<Relative> findRelations(const UnitProfileMaster& profile);
    static std::vector<Relative> findMultiEvolutions(const Unit2& unit);
    static std::string findNext(const Unit2& unit);
    static std::string findPrevious(const Unit2& unit);

    // From the bottom of the tab to its top.
    void addText(const TextBlock& block, const std::string& text);
    void addRelatives(Resources::Layout layout, const std::vector<Relative>& relatives);
    void addEvolution(const std::string& previous, const std::string& next);

    engine::Ref<LayoutLoaderNode> addBlock(Resources::Layout layout);
    void stack(LayoutLoaderNode& block, float growth = 0);
    void addThumbnail(engine::Node& parent, const Relative& relative, engine::Point position = {});

    AssetToken token;
    std::vector<UnitNode*> unitNodeList;
    float height = 0;
};

}
