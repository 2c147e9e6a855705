/*
 * Reads one scene from its table row, with its actions in the order of the script, and gathers the
 * files that the background and all the actions need. The scene keeps the whole list; the player
 * works through a copy of it.
 */
#include "game/screens/story/script/NovelScene.h"

#include "game/assets/AssetFileUtils.h"
#include "game/master/schema/novels_rows.h"

namespace korvan {

using namespace novel;

std::shared_ptr<NovelScene> NovelScene::createFromNovelItem(const korvanfbs::NovelItem* raw)
{
    const rows::NovelItem row(raw);
    auto scene = std::make_shared<NovelScene>();
    scene->background = row.background();
    // A layout or camera that is missing or misspelt falls back to the plain one, and the scene
    // still plays.
    scene->layout = fromWord<Layout>(row.layout()).value_or(Layout::SIDE_BY_SIDE);
    scene->camera = fromWord<Camera>(row.camera()).value_or(Camera::FIXED);
    for (const rows::NovelAction action : row.actions())
        scene->actions.push_back(NovelAction::createFromAction(action.raw()));
    return scene;
}

void NovelScene::getRequiredAssets(AssetNames& files) const
{
    // A scene without a background asks for no picture of its own.
    if (!background.empty())
        files.insert(AssetFileUtils::resolveCompressedTexturePath(background));
    for (const NovelActionPtr& action : actions)
        action->getRequiredAssets(files);
}

}
