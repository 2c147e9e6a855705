#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/bikes/BikeParts.h"

namespace korvan {

class BikeSkinMaster;

// The square picture of a bike's skin, of a main or sub part, or of an empty slot for one. Its presses report an index
// that its owner has given it.
//
//     auto thumbnail = BikePartsThumbnailNode::create(token, skin);     // or a part, owned or as its master
class BikePartsThumbnailNode : public engine::Node {
public:
    using Made = engine::Ref<BikePartsThumbnailNode>;
    using Callback = std::function<void(int index)>;

    enum BikePartsAssetType { EMPTY_MAIN_PARTS, EMPTY_SUB_PARTS, SKIN, MAIN_PARTS, SUB_PARTS };

    // All that a thumbnail shows. It converts from whatever has one, so each function below takes any of them.
    struct Subject {
        Subject(BikePartsAssetType type, std::string id = "", int level = 0, int maxLevel = 0, int rarity = 0,
            int count = 0);
        Subject(const std::shared_ptr<BikeSkinMaster>& skin);
        Subject(const std::shared_ptr<BikeMainParts>& parts);
        Subject(const std::shared_ptr<BikeSubParts>& parts);
        Subject(const std::shared_ptr<BikeMainPartsMaster>& master);
        Subject(const std::shared_ptr<BikeSubPartsMaster>& master);

        BikePartsAssetType type;
        std::string id;
        int level;
        int maxLevel;
        int rarity;
        int count; // 0 leaves the count's text as it is
    };

    static Made create(const AssetToken& token, const Subject& subject);
    static Made createEmptyMainParts(const AssetToken& token) { return create(token, EMPTY_MAIN_PARTS); }
    static Made createEmptySubParts(const AssetToken& token) { return create(token, EMPTY_SUB_PARTS); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Subject& subject);
    bool init(const AssetToken& token, const Subject& subject);

    // "" for what has no picture.
    static std::string getThumbnailPath(BikePartsAssetType type, const std::string& id);
    static std::string getSkinThumbnailPath(const std::string& skinId);

    // Shows something else, and takes the choosing mark and the covers off.
    void setData(const Subject& subject);
    // Hides all but the count; the second then shows the empty slot of the same kind.
    void disableLayout();
    void setEmpty();

    // Choosing veils the picture with the cover that sub parts have when they can't be selected.
    void setChoosing(bool isChosen);
    bool getChoosing() const { return choosing; }
    void canNotSelect(bool cannot); // only veils the picture

    void setLevelVisiblity(bool visible);
    void setCountVisiblity(bool visible);
    void setCount(int count);

    // Shows the player's stock of a part in place of its level, and covers a part that the player hasn't got.
    void setupCountLayout(const std::string& partsId, bool isMain);
    void setupCountLayoutByMainParts(const std::string& partsId) { setupCountLayout(partsId, true); }
    void setupCountLayoutBySubParts(const std::string& partsId) { setupCountLayout(partsId, false); }

    // A touch is one of the two at most, and neither once it has become a drag.
    void setPressedCallback(Callback callback);
    void setLongPressedCallback(Callback callback);
    int getIndex() const { return index; }
    void setIndex(int newIndex) { index = newIndex; }
    bool getIsTouchSound() const { return isTouchSound; }
    void setIsTouchSound(bool sounds) { isTouchSound = sounds; }

private:
    bool isMainSlot() const { return assetType == MAIN_PARTS || assetType == EMPTY_MAIN_PARTS; }
    void showLevel(int level, int maxLevel);
    void showPicture(const std::string& name);
    void setTouchListener();
    // Whether there was anybody to tell.
    bool report(Callback callback) const;

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    Callback pressedCallback;
    Callback longPressedCallback;
    BikePartsAssetType assetType = EMPTY_MAIN_PARTS;
    int index = 0;
    bool isTouchSound = true;
    bool choosing = false;
    bool isListening = false;
};

}
