#pragma once

#include "game/screens/quest/world/SectionBaseNode.h"

namespace korvan {

// The smaller button of a section that lies inside another on the map (SectionMapMaster): its picture, or its name
// where there is none. Today's map shows none, but fetches their files.
class SubSectionNode : public SectionBaseNode {
public:
    static engine::Ref<SubSectionNode> create(const AssetToken& token, const Section& section)
    {
        return engine::create<SubSectionNode>(token, section);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Section& section);

    // A locked section isn't selected.
    void setOnSubSectionSelected(Callback callback) { onSubSectionSelected = std::move(callback); }

    void onEnter() override;

private:
    void addPicture();

    Callback onSubSectionSelected;
};

}
