#pragma once

#include "game/app/ScreenFrame.h"
#include "game/screens/garage/flow/garageLists.h"

// What all screens of the garage stand on.
namespace korvan {

constexpr ScreenFrame garageFrame(Resources::Layout layout)
{
    return {
        .title = Resources::Image::HeaderLabel0200, .layout = layout, .background = Resources::Background::BikeGarage
    };
}

// Its buttons lead back and home by way of the manager, without a slide.
ScreenFrame::Parts buildGarageFrame(const ScreenFrame& frame, SceneBase& scene, const AssetToken& token);

// The same for the screens that the menu opens: back leads out of the garage.
ScreenFrame::Parts buildEntranceFrame(const ScreenFrame& frame, SceneBase& scene, const AssetToken& token);

// The pictures of a bike, whole and part by part.
void addBikeAssets(AssetNames& files, const BikeBox& bike);

// The pictures of bikes in all the skins that the player has.
void addOwnedSkinAssets(AssetNames& files);

// The main part, then the sub parts.
std::vector<PartsInfo> listParts(const BikeBox& bike);

// A part's picture with its count in place of its level.
BikePartsThumbnailNode::Made createCopies(const AssetToken& token, const PartsInfo& parts);

}
