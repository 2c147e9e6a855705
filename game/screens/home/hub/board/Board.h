#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/screens/home/hub/board/HomeTags.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// What the parts of the home's board share: the layout, its files, and the life of the layer that owns them all.
class Board {
public:
    Board(engine::Node* layer, AssetToken token);

    template <class T = engine::Node>
    T* find(int tag) const
    {
        return root->child<T>(tag);
    }
    void show(std::initializer_list<int> tags, bool isShown) const;

    // A callback of a part that may capture its `this`: it does nothing once the layer has gone.
    template <class Call>
    auto whileAlive(Call call) const
    {
        return engine::whileAlive(layer, std::move(call));
    }
    void onTap(int buttonTag, std::function<void()> handler) const;

    engine::Node* const layer;
    const AssetToken token;
    LayoutLoaderNode* const root;
};

// Puts a whole picture on the sprite. False, and no change, for "" and for a picture that can't be had.
bool showPicture(engine::Sprite* sprite, const AssetToken& token, const std::string& name);

}
