#include "game/screens/results/BikeWithStampNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/rooms/StampMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { STAMP = 1, BIKE };

constexpr const char* FOLLOWED_MOVIES[] = { "Balloon", "Icon", "Label" };
constexpr float RAISED_BY[] = { 0, 0, 30 };

constexpr float JUMP_HEIGHT = 150;
constexpr float JUMP_SECONDS = 0.13f;
constexpr float LANDING_SECONDS = 0.234f;

}

void BikeWithStampNode::getRequiredAssets(AssetNames& files)
{
    BikeDisplayNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::BikeWithStamp, Resources::Sound::StampMulti);
    for (const auto& stamp : StampMaster::getAll())
        stamp->getRequiredAssets(files);
}

// Of every bike, since nobody knows who will come.
void BikeWithStampNode::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& skin : BikeSkinMaster::getAll())
        BikeDisplayNode::getRequiredContentAssets(files, skin);
}

bool BikeWithStampNode::init(const AssetToken& granted, const Skin& skin)
{
    token = granted;
    layout = loadLayout(token, Resources::Layout::BikeWithStamp);
    setContentSize(layout->getContentSize());
    addChild(layout);
    layout->child(STAMP)->setAnchorPoint({ 0, 1 });
    if (skin) {
        const auto display = BikeDisplayNode::create(token, skin);
        bike = display;
        bike->visibleShadow(true, 1);
        bike->setQavVisiblity(true, true, false, true);
        bike->setPositionX(layout->child(BIKE)->getContentSize().width / 2);
        layout->child(BIKE)->addChild(display);
    }
    scheduleUpdate();
    return true;
}

void BikeWithStampNode::showStamp(const std::string& stampId)
{
    const auto row = StampMaster::get(stampId);
    const auto motion = row && !stamp ? QAVNode::create(assetPath(token, row->getQavPath())) : nullptr;
    if (!motion)
        return;
    playEffect(token, Resources::Sound::StampMulti);

    Node* holder = layout->child(STAMP);
    const std::string files[] = { row->getBalloonImagePath(), row->getIconImagePath(), row->getTextImagePath() };
    for (size_t index = 0; index < pictures.size(); ++index) {
        const auto picture = AssetFileUtils::getSprite(token, files[index]);
        picture->setVisible(false);
        holder->addChild(picture);
        pictures[index] = picture;
    }
    motion->setVisible(false);
    motion->getAnimation().AddEventHandler("end", [this] { hideStamp(); });
    holder->addChild(motion);
    stamp = motion;
}

void BikeWithStampNode::hideStamp()
{
    stamp = nullptr;
    layout->child(STAMP)->removeAllChildren();
}

void BikeWithStampNode::update(float)
{
    if (!stamp)
        return;
    const float top = layout->child(STAMP)->getContentSize().height;
    for (size_t index = 0; index < pictures.size(); ++index)
        syncSpriteWithQAVMovie(
            pictures[index], stamp->findMovie(FOLLOWED_MOVIES[index]), { 0, top + RAISED_BY[index] });
}

void BikeWithStampNode::jump(std::function<void(Point)> onTop)
{
    if (isJumping || !bike)
        return callIfSet(onTop, Point());
    isJumping = true;
    bike->jump();
    const auto reportPlace = [this, onTop = std::move(onTop)] {
        const Size holder = layout->child(BIKE)->getContentSize();
        callIfSet(onTop, UIUtil::getGlobalBoundingRect(this).origin + Point(holder.width / 2, holder.height / 2));
    };
    const auto land = [this] { bike->landing(); };
    runAction(sequence(
        { moveBy(JUMP_SECONDS, { 0, JUMP_HEIGHT }), call(reportPlace), moveBy(JUMP_SECONDS, { 0, -JUMP_HEIGHT }),
            call(land), place(getPosition()), delay(LANDING_SECONDS), call([this] { isJumping = false; }) }));
}

}
