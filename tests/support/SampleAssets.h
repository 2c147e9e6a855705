#pragma once

#include "game/assets/AssetToken.h"
#include "tests/support/TempFolder.h"

namespace support {

// Makes every file of the sample content count as packaged and current, so that names resolve with or without a
// token and every request is granted at once. Nothing is downloaded. It also sets up the text table and the system
// font. It moves the package folder, so it comes after a Device.
//
//     SampleAssets assets;
//     auto layout = LayoutLoader::load(assets.token(), "home/home.json.txt");
class SampleAssets {
public:
    SampleAssets();

    // Grants every file.
    korvan::AssetToken token() const;

private:
    TempFolder folder;
    mutable korvan::AssetToken everything; // asked for once, since the list is long
};

}
