/*
 * Builds the header frame for the garage's screens and gathers the picture files that bikes and
 * their parts need. buildGarageFrame ties both header buttons to BikeGarageManager;
 * buildEntranceFrame calls it and then sets another handler for back. addBikeAssets goes through
 * listParts, which leaves out a missing main part. The asset functions only add names to the list
 * they are given, and fetching is up to the caller.
 */
#include "game/screens/garage/flow/garageFrame.h"

#include "game/app/SceneBase.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeSkinBook.h"

namespace korvan {

ScreenFrame::Parts buildGarageFrame(const ScreenFrame& frame, SceneBase& scene, const AssetToken& token)
{
    ScreenFrame::Parts parts = frame.build(scene, token);
    // The handlers hold the scene by reference, so it must outlive them. With a dialog open a
    // press leads nowhere, yet still returns true.
    parts.header->setOnHomeButtonClicked([&scene] {
        if (!scene.isShowingDialog())
            BikeGarageManager::getInstance()->goHome();
        return true;
    });
    parts.header->setOnBackButtonClicked([&scene] {
        if (!scene.isShowingDialog())
            BikeGarageManager::getInstance()->goBack();
        return true;
    });
    return parts;
}

ScreenFrame::Parts buildEntranceFrame(const ScreenFrame& frame, SceneBase& scene, const AssetToken& token)
{
    ScreenFrame::Parts parts = buildGarageFrame(frame, scene, token);
    // Has to come after buildGarageFrame, which sets its own back handler. Home keeps the one from
    // there.
    parts.header->setOnBackButtonClicked([&scene] {
        if (!scene.isShowingDialog())
            BikeGarageManager::getInstance()->goBackHome();
        return true;
    });
    return parts;
}

void addBikeAssets(AssetNames& files, const BikeBox& bike)
{
    // A bike without a skin adds nothing here, but its parts are still gathered below.
    if (const auto& skin = bike.getBikeSkinMaster()) {
        BikeDisplayNode::getRequiredContentAssets(files, skin);
        BikePartsThumbnailNode::getRequiredContentAssets(files, skin);
    }
    for (const PartsInfo& part : listParts(bike))
        BikePartsThumbnailNode::getRequiredContentAssets(files, part.thumbnail);
}

void addOwnedSkinAssets(AssetNames& files)
{
    for (const auto& entry : UserData::getInstance()->getBikeSkinBookList()) {
        if (const auto skin = entry->getBikeSkinMaster()) {
            BikeDisplayNode::getRequiredContentAssets(files, skin);
            BikePartsThumbnailNode::getRequiredContentAssets(files, skin);
        }
    }
}

std::vector<PartsInfo> listParts(const BikeBox& bike)
{
    std::vector<PartsInfo> parts;
    // Without a main part the list starts with the first sub part, so index 0 is not sure to be
    // the main part.
    if (bike.getBikeMainParts())
        parts.emplace_back(bike.getBikeMainParts());
    parts.insert(parts.end(), bike.getBikeSubPartsList().begin(), bike.getBikeSubPartsList().end());
    return parts;
}

BikePartsThumbnailNode::Made createCopies(const AssetToken& token, const PartsInfo& parts)
{
    auto picture = BikePartsThumbnailNode::create(token, parts.thumbnail);
    picture->setLevelVisiblity(false);
    picture->setCountVisiblity(true);
    return picture;
}

}
