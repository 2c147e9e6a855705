#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <initializer_list>
#include <memory>

namespace korvan {

class Artifact;

// What the details of an artifact and its full-screen picture share: the layout, with its name and its picture.
class ArtifactPageLayer : public engine::Layer {
public:
    using Shown = std::shared_ptr<Artifact>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Shown& artifact);

    // A tap that leaves the page.
    std::function<void()> onClosed;

    void onEnter() override;

protected:
    bool init(const AssetToken& assets, const Shown& shown);

    // Everything is hidden until its part is shown.
    void show(std::initializer_list<int> tags) { page->setChildrenVisible(tags, true); }
    void write(int labelTag, const std::string& text);
    void showPicture(int tag);

    AssetToken token;
    Shown artifact;
    engine::Ref<LayoutLoaderNode> page;
    bool isTouching = false; // a second finger is refused

private:
    void showHeading();
};

}
