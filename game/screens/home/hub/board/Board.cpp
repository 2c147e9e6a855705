/*
 * Loads the home layout into the layer and gives the board's parts access to its nodes by tag. The
 * nodes found are used without a null check, so a tag passed in has to exist in the layout.
 */
#include "game/screens/home/hub/board/Board.h"

#include "engine/graphics/TextureCache.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

Board::Board(engine::Node* layer, AssetToken token)
    : layer(layer)
    , token(token)
    , root(layer->add(loadLayout(token, Resources::Layout::Home)))
{
}

void Board::show(std::initializer_list<int> tags, bool isShown) const
{
    for (int tag : tags)
        find(tag)->setVisible(isShown);
}

void Board::onTap(int buttonTag, std::function<void()> handler) const
{
    find<Button>(buttonTag)->addTapHandler(whileAlive(std::move(handler)));
}

bool showPicture(engine::Sprite* sprite, const AssetToken& token, const std::string& name)
{
    const std::string path = assetPath(token, name);
    auto texture = path.empty() ? nullptr : engine::TextureCache::getInstance().load(path);
    // A texture that is already on the sprite isn't set again, but the result is still true.
    if (texture && texture != sprite->getTexture())
        sprite->showWholeTexture(texture);
    return texture != nullptr;
}

}
