#pragma once

#include "game/ui/header/HeaderNode.h"

namespace korvan {

class SceneBase;

// What an ordinary screen stands on: a background, a header and the screen's layout between them.
//
//     constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0050,
//         .layout = "ui/example/example.json.txt" };
//
//     FRAME.addAssets(files);                            // in getRequiredAssets
//     auto [layout, header] = FRAME.build(*this, token); // in init
struct ScreenFrame {
    // A file by its path, or by its name in Resources if it has one.
    template <class Name>
    struct File {
        constexpr File(const char* path)
            : path(path)
        {
        }
        constexpr File(Name name)
            : name(name)
        {
        }

        std::string getPath() const { return path ? path : Resources::getPath(name); }

        const char* path = nullptr;
        Name name{};
    };

    // The background's tag in the scene.
    static constexpr int BACKDROP = 9000;

    struct Parts {
        engine::Ref<LayoutLoaderNode> layout;
        engine::Ref<HeaderNode> header; // its back button does nothing while a dialog is open
    };

    File<Resources::Image> title;
    File<Resources::Layout> layout;
    HeaderNode::CurrencyMode currencies = HeaderNode::NONE;
    File<Resources::Background> background = Resources::Background::Bg0051;

    void addAssets(AssetNames& files) const;
    Parts build(SceneBase& scene, const AssetToken& token) const;
};

}
