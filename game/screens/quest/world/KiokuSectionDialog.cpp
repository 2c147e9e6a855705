/*
 * Fills a plain OK dialog with two numbers, the player's memories and those the section requires,
 * each beside the same icon. The texts come from the string table, and both numbers are read when
 * the content is built.
 */
#include "game/screens/quest/world/KiokuSectionDialog.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { HELD = 8, REQUIRED = 13 };
constexpr auto ICON = Resources::Image::WorldMemory38;
constexpr int ICON_HOLDERS[] = { 7, 12 };
constexpr int TEXTS[] = { 1, 3, 5, 10 }; // their tags are also their keys

}

void KiokuSectionDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal45, ICON);
}

bool KiokuSectionDialog::init(const AssetToken& newToken, const std::string& id)
{
    // Kept before the base class is set up, because setupContent() needs it to look up the
    // section.
    sectionId = id;
    return AbsDialog::init(newToken, DIALOG_TYPE_OK);
}

Ref<Node> KiokuSectionDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, Resources::Layout::Modal45);
    // A text's tag completes its key: tag 5 is filled from "dialog_modal45.5".
    for (int tag : TEXTS)
        content->write(tag, tableText("dialog_modal45." + std::to_string(tag)));
    for (int tag : ICON_HOLDERS)
        fitPictureIn(content->child(tag), token, Resources::getPath(ICON));
    content->write(HELD, std::to_string(UserData::getInstance()->getKioku()));
    content->write(REQUIRED, std::to_string(SectionMaster::get(sectionId)->getRequiredKioku()));
    return content;
}

}
