#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <optional>

namespace korvan {

class BikeStrengthenConfirmDialog;
class Button;
class LayoutLoaderNode;
struct PartsInfo;

// One part of the bike at hand, or an empty slot for one: its picture, how many copies the player has for its next
// level, and the button that spends them.
class BikePartsInfoAggregationNode : public engine::Node {
public:
    using Made = engine::Ref<BikePartsInfoAggregationNode>;
    using Callback = std::function<void()>;

    enum BikePartsIndex { MAIN, SUB_1, SUB_2 };

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const PartsInfo& parts);

    static Made create(const AssetToken& token, const PartsInfo& parts, BikePartsIndex index);
    static Made createEmptySubParts(const AssetToken& token, BikePartsIndex index);
    bool init(const AssetToken& token, const PartsInfo* parts, BikePartsIndex index);

    // On the picture.
    void setPressedCallback(Callback callback) { pressedCallback = std::move(callback); }
    void setLongPressedCallback(Callback callback) { longPressedCallback = std::move(callback); }

private:
    void showStock(const PartsInfo& parts);
    void addGloss(Button& button);
    void openDialog(const PartsInfo& parts);
    static void strengthen(
        const std::string& bikeId, const PartsInfo& parts, BikePartsIndex index, BikeStrengthenConfirmDialog* dialog);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    BikePartsIndex index = MAIN;
    Callback pressedCallback;
    Callback longPressedCallback;
};

}
