#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

class LayoutLoaderNode;
class SectionMaster;

// The base of a section's button: its layout with the section's short name on it, the memories that it asks for, and
// the badge of its campaign. A subclass says what tells its state, and what a tap does.
class SectionBaseNode : public engine::Node {
public:
    using Callback = std::function<void()>;
    using Section = std::shared_ptr<SectionMaster>;

    static void getRequiredContentAssets(AssetNames& files, const SectionMaster& section);

    const Section& getSection() const { return section; }
    std::string getSectionId() const;

protected:
    bool init(const AssetToken& token, const Section& section, const std::string& layoutPath, int nameTag);

    // The parts are tags of the layout.
    void showRequiredKioku(int badge, int count);
    // That of the first campaign with a picture. False when none has one, which leaves the badge empty.
    bool showCampaign(int badge);

    AssetToken token;
    Section section;
    LayoutLoaderNode* root = nullptr;
};

}
