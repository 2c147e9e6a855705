#pragma once

#include "game/ui/header/HeaderNode.h"

namespace korvan {

class SceneBase;

// What an ordinary screen stands on: a background, a header and the screen's layout between them.
//
//     constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0050, .layout = Resources::Layout::Example };
//
//     FRAME.addAssets(files);                            // in getRequiredAssets
//     auto [layout, header] = FRAME.build(*this, token); // in init
struct ScreenFrame {
    struct Parts {
        engine::Ref<LayoutLoaderNode> layout;
        engine::Ref<HeaderNode> header; // its back button does nothing while a dialog is open
    };

    Resources::Image title;
    Resources::Layout layout;
    HeaderNode::CurrencyMode currencies = HeaderNode::NONE;
    Resources::Background background = Resources::Background::Bg0051;

    void addAssets(AssetNames& files) const;
    Parts build(SceneBase& scene, const AssetToken& token) const;
};

}
