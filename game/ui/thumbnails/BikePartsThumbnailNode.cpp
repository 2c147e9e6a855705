/*
 * Draws a bike skin, a part or an empty slot from a Subject, into which the constructors turn
 * whatever the caller has. setData clears the layout first and then shows the picture, level,
 * count and rarity frame that the subject has values for. The choosing mark, covers and count are
 * switched afterwards by their own setters, and since setData takes the mark and covers off, these
 * have to be set again after it. Presses go through one listener, which is added with the first
 * callback and reports the index.
 */
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikePartsBox.h"

namespace korvan {

using namespace engine;
using Subject = BikePartsThumbnailNode::Subject;

namespace {

// Tags of children in the bike layout. The rarity frames run on from 31, so rarity 6 has tag 36.
enum Tag {
    CHOOSING_MARK = 1,
    EMPTY_BASE = 3,
    LEVEL = 5,
    SUB_COVER = 7,
    MAIN_COVER = 8,
    PICTURE = 9,
    COUNT = 10,
    EMPTY_SUB = 11,
    EMPTY_MAIN = 16,
    FIRST_RARITY_FRAME = 31,
};
constexpr int HIGHEST_RARITY = 6;

// A kind that the tables don't know has no picture.
template <class Master>
Subject describe(BikePartsThumbnailNode::BikePartsAssetType type, const Master& master, int level, int count)
{
    // Without a master the bare type converts to a Subject with no id and zeros, for which no
    // picture, level or rarity is shown.
    return master ? Subject(type, master->getId(), level, master->getMaxLevel(), master->getRarity(), count) : type;
}

// Looks only in the box of the kind asked for. Empty means that the player has no box for the
// part, which isn't the same as a count of 0.
std::optional<int> findStock(const std::string& partsId, bool isMain)
{
    if (auto box = isMain ? UserData::getInstance()->getBikeMainPartsBox(partsId) : nullptr)
        return box->getBikeMainParts()->getCount();
    if (auto box = isMain ? nullptr : UserData::getInstance()->getBikeSubPartsBox(partsId))
        return box->getBikeSubParts()->getCount();
    return std::nullopt;
}

}

Subject::Subject(BikePartsAssetType type, std::string id, int level, int maxLevel, int rarity, int count)
    : type(type)
    , id(std::move(id))
    , level(level)
    , maxLevel(maxLevel)
    , rarity(rarity)
    , count(count)
{
}

// A null skin becomes an empty id, and so a thumbnail without a picture.
Subject::Subject(const std::shared_ptr<BikeSkinMaster>& skin)
    : Subject(SKIN, skin ? skin->getId() : "")
{
}

// The part itself must not be null; only its master may be missing.
Subject::Subject(const std::shared_ptr<BikeMainParts>& parts)
    : Subject(describe(MAIN_PARTS, parts->getBikeMainPartsMaster(), parts->getLevel(), parts->getCount()))
{
}

Subject::Subject(const std::shared_ptr<BikeSubParts>& parts)
    : Subject(describe(SUB_PARTS, parts->getBikeSubPartsMaster(), parts->getLevel(), parts->getCount()))
{
}

// A master has no owner's data, so it stands at level 1, and its count of 0 leaves the text alone.
Subject::Subject(const std::shared_ptr<BikeMainPartsMaster>& master)
    : Subject(describe(MAIN_PARTS, master, 1, 0))
{
}

Subject::Subject(const std::shared_ptr<BikeSubPartsMaster>& master)
    : Subject(describe(SUB_PARTS, master, 1, 0))
{
}

BikePartsThumbnailNode::Made BikePartsThumbnailNode::create(const AssetToken& token, const Subject& subject)
{
    return engine::create<BikePartsThumbnailNode>(token, subject);
}

void BikePartsThumbnailNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::BikeThumbnail));
}

// Takes the path from the function that setData uses, so the file asked for is the one shown.
void BikePartsThumbnailNode::getRequiredContentAssets(AssetNames& files, const Subject& subject)
{
    if (std::string path = getThumbnailPath(subject.type, subject.id); !path.empty())
        files.insert(std::move(path));
}

// The masters made from null serve only to turn the given id into a path. The id isn't looked up
// in the tables, so one they don't know still gives a path.
std::string BikePartsThumbnailNode::getThumbnailPath(BikePartsAssetType type, const std::string& id)
{
    if (id.empty())
        return "";
    switch (type) {
    case SKIN: return BikeSkinMaster(nullptr).getThumbImagePath(id);
    case MAIN_PARTS: return BikeMainPartsMaster(nullptr).getFrameImagePath(id);
    case SUB_PARTS: return BikeSubPartsMaster(nullptr).getFrameImagePath(id);
    default: return "";
    }
}

// Unlike getThumbnailPath, this looks the skin up, and gives "" for an id that isn't found.
std::string BikePartsThumbnailNode::getSkinThumbnailPath(const std::string& skinId)
{
    auto skin = BikeSkinMaster::get(skinId);
    return skin ? skin->getThumbImagePath() : "";
}

bool BikePartsThumbnailNode::init(const AssetToken& granted, const Subject& subject)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::BikeThumbnail);
    setCascadeOpacityEnabled(true);

    setCountVisiblity(false);
    // Written before setData, because a subject with a count of 0 leaves the text as it is and
    // would otherwise show whatever the layout holds.
    setCount(1);
    setData(subject);
    return true;
}

void BikePartsThumbnailNode::setData(const Subject& subject)
{
    // Stored first, since setEmpty and isMainSlot go by it.
    assetType = subject.type;
    if (assetType == EMPTY_MAIN_PARTS || assetType == EMPTY_SUB_PARTS)
        return setEmpty();

    // Has to come before the rest, as it hides what the next lines show.
    disableLayout();
    showPicture(getThumbnailPath(assetType, subject.id));
    showLevel(subject.level, subject.maxLevel);
    if (subject.count >= 1)
        setCount(subject.count);
    // The check keeps the sum within the frames' tags: rarity 4 shows tag 34, while 0 or 7 shows
    // none.
    if (subject.rarity >= 1 && subject.rarity <= HIGHEST_RARITY)
        layout->child(FIRST_RARITY_FRAME + subject.rarity - 1)->setVisible(true);
}

// The picture becomes a child of the frame, which is how disableLayout gets rid of it. The frame
// shows even when there is no name.
void BikePartsThumbnailNode::showPicture(const std::string& name)
{
    Node* frame = layout->child(PICTURE);
    frame->setVisible(true);
    if (!name.empty())
        UIUtil::fixScaleToNode(frame, AssetFileUtils::getSprite(token, name), ZOrder::TOP, ZOrder::TOP);
}

// The highest level is tested first: 10 of 10 gets the text for a full level, 3 of 10 its number.
// A highest level of 0 counts as unknown, and a level of 0 writes nothing, so the label stays
// hidden.
void BikePartsThumbnailNode::showLevel(int level, int maxLevel)
{
    if (maxLevel >= 1 && level >= maxLevel)
        showText(layout->child<Label>(LEVEL), tableText("unit_unit_thumbnail.13"));
    else if (level >= 1)
        showText(layout->child<Label>(LEVEL), tableText("bike_garage_bike_thumbnail.5", level));
}

void BikePartsThumbnailNode::disableLayout()
{
    // Hiding the frame wouldn't remove the old picture, and the next one would be laid over it.
    layout->child(PICTURE)->removeAllChildren();
    layout->hideChildren({ CHOOSING_MARK, EMPTY_BASE, LEVEL, SUB_COVER, MAIN_COVER, PICTURE, EMPTY_SUB, EMPTY_MAIN });
    for (int frame = 0; frame < HIGHEST_RARITY; ++frame)
        layout->child(FIRST_RARITY_FRAME + frame)->setVisible(false);
}

void BikePartsThumbnailNode::setEmpty()
{
    disableLayout();
    // A skin has no empty slot to show, so for it everything but the count just stays hidden.
    if (assetType != SKIN)
        layout->setChildrenVisible({ EMPTY_BASE, isMainSlot() ? EMPTY_MAIN : EMPTY_SUB }, true);
}

// The sub cover is also the one canNotSelect uses for sub parts, so for those the later of the two
// calls decides. A main part has a cover of its own and keeps it.
void BikePartsThumbnailNode::setChoosing(bool isChosen)
{
    choosing = isChosen;
    layout->setChildrenVisible({ CHOOSING_MARK, SUB_COVER }, isChosen);
}

void BikePartsThumbnailNode::canNotSelect(bool cannot)
{
    layout->child(isMainSlot() ? MAIN_COVER : SUB_COVER)->setVisible(cannot);
}

void BikePartsThumbnailNode::setLevelVisiblity(bool visible)
{
    layout->child(LEVEL)->setVisible(visible);
}

void BikePartsThumbnailNode::setCountVisiblity(bool visible)
{
    layout->child(COUNT)->setVisible(visible);
}

void BikePartsThumbnailNode::setCount(int count)
{
    layout->write(COUNT, tableText("bike_garage_bike_thumbnail.10", count));
}

// A part in stock gets its number and leaves the covers as they were. One without a box shows
// neither level nor count, and gets the cover of its kind.
void BikePartsThumbnailNode::setupCountLayout(const std::string& partsId, bool isMain)
{
    std::optional<int> stock = findStock(partsId, isMain);
    setLevelVisiblity(false);
    setCountVisiblity(stock.has_value());
    if (stock)
        return setCount(*stock);
    layout->child(MAIN_COVER)->setVisible(isMain);
    layout->child(SUB_COVER)->setVisible(!isMain);
}

// The listener reads the member when a press comes, so a callback can be replaced at any time
// without listening again.
void BikePartsThumbnailNode::setPressedCallback(Callback callback)
{
    pressedCallback = std::move(callback);
    setTouchListener();
}

void BikePartsThumbnailNode::setLongPressedCallback(Callback callback)
{
    longPressedCallback = std::move(callback);
    setTouchListener();
}

void BikePartsThumbnailNode::setTouchListener()
{
    // Both setters end up here. A second listener would report each press twice.
    if (std::exchange(isListening, true))
        return;
    listenForPresses(*this,
        {
            .isListening = [this] { return getParent() && getParent()->isVisible(); },
            .onHeld = [this] { return report(longPressedCallback); },
            .onTapped = [this] { report(pressedCallback); },
        });
}

// The callback is a copy, so it outlives a call in which it sets another in its own place. The
// sound plays only when there is somebody to tell.
bool BikePartsThumbnailNode::report(Callback callback) const
{
    if (!callback)
        return false;
    if (isTouchSound)
        MenuSound::play(MenuSound::DECIDE01);
    callback(index);
    return true;
}

}
