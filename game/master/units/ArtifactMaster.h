#pragma once

#include "game/master/elements/ElementUtil.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/units_rows.h"

#include <set>

namespace korvan {

class BikeAssetFeature;
class SkillMaster;

// One kind of artifact: an item that a deck carries for its stats and its skill.
class ArtifactMaster : public PackedRow<ArtifactMaster, rows::Artifact> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    Element getElement() const { return ElementUtil::getElementFromFbsElement(row.element()); }
    int getHp() const { return row.hp(); }
    int getAttack() const { return row.attack(); }
    int getHeal() const { return row.heal(); }
    std::string getSkillMasterId() const { return row.skill_master_id(); }
    int getRarity() const { return row.rarity(); }
    int getPrice() const { return row.price(); }
    int getRingPrice() const { return row.ring_price(); }
    std::vector<std::string> getRaceMasterIds() const { return row.race_master_ids(); }
    std::shared_ptr<SkillMaster> getSkillMaster() const;
    std::string getRaceShortNameOne() const;

    static std::string getImagePath(const std::string& id);
    static std::string getFrameImagePath(const std::string& id);
    std::string getImagePath() const { return getImagePath(getId()); }
    std::string getFrameImagePath() const { return getFrameImagePath(getId()); }

    // The animations in front of the artifact and behind it; "" where its rarity has none.
    std::pair<std::string, std::string> getMagicCirclePath() const;

    // The artifact's own pictures and animations; getRequiredAssets adds those of its skill.
    void getPictureAssets(std::set<std::string>& assets) const;
    void getRequiredAssets(std::set<std::string>& assets) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;
};

}
