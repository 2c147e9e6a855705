#include "game/ui/units/detailFrame.h"

#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "engine/scene/Director.h"
#include "game/assets/assetPath.h"
#include "game/ui/ZOrder.h"
#include "game/ui/fingers.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan::detailFrame {

namespace {
constexpr auto BACKGROUND = Resources::Background::Bg0010_2;

// Most of a page opens the picture or closes the page, which isn't what a double tap on a thumbnail is meant for. Nor
// is one that closes the page meant for what lies below.
void waitOutDoubleTap(engine::Scene& scene)
{
    const auto cover = engine::make<engine::Node>();
    swallowTouches(cover);
    cover->runAction(
        engine::actions::sequence({ engine::actions::delay(DOUBLE_TAP_SECONDS), engine::actions::removeSelf() }));
    scene.addChild(cover, ZOrder::TOP);
}

}

void getRequiredAssets(AssetNames& files)
{
    addAssets(files, BACKGROUND);
    HeaderNode::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
}

HeaderNode* addTo(engine::Scene& scene, const AssetToken& token)
{
    const auto background = UIBackgroundNode::create(token, HeaderType::Normal);
    background->setType(BACKGROUND);
    background->setHeaderVisible(false);
    scene.addChild(background, PAGE_Z - 1);

    const auto header = HeaderNode::create(token);
    header->setHomeVisibility(false);
    scene.addChild(header, PAGE_Z + 1);
    waitOutDoubleTap(scene);
    return header;
}

void leave()
{
    engine::Director::getInstance().popScene();
    engine::mainQueue().async([] {
        if (engine::Scene* below = engine::runningScene())
            waitOutDoubleTap(*below);
    });
}

}
