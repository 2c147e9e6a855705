/*
 * Tells the player that the artifact box is full and offers two ways out: expanding the box in the
 * shop, or selling artifacts. init labels and wires the two buttons, and setupContent writes the
 * number held and the limit into the message.
 */
#include "game/screens/units/ArtifactBoxExceedsMaxDialog.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/ShopExpandBoxDialog.h"
#include "game/screens/units/ArtifactSellScene.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int MESSAGE = 3;
}

bool ArtifactBoxExceedsMaxDialog::init()
{
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_DOUBLE_ORANGE))
        return false;
    // The frame has the words on the buttons of the dialog about a full unit box.
    getDoubleOrangeLeftLabel()->setString(getThreeLabel1()->getString());
    getDoubleOrangeRightLabel()->setString(getThreeLabel3()->getString());
    setDoubleOrangeLeftCallback(dismissAfter(ShopExpandBoxDialog::open));
    // The left button closes the dialog by itself, while here openSellScene removes it once the
    // files are granted.
    setDoubleOrangeRightCallback([this] { openSellScene(); });
    return true;
}

Ref<Node> ArtifactBoxExceedsMaxDialog::setupContent(LayoutLoader*)
{
    auto content = loadLayout(token, Resources::Layout::Modal01);
    const auto* player = UserData::getInstance();
    content->write(MESSAGE,
        tableText("dialog_error_artifact_box_full", player->getNumberOfIdentifier(UserData::TYPE_ARTIFACT),
            player->getLimitOfHoldingArtifacts()));
    return content;
}

void ArtifactBoxExceedsMaxDialog::openSellScene()
{
    openScreen(this, filesOf<ArtifactSellScene>(), [this](const AssetToken& granted) {
        // Goes back to the root first, so that the sell scene doesn't pile up on the scenes that
        // led here.
        Director::getInstance().popToRootScene();
        // This may drop the last reference to the dialog, so what follows uses only granted and no
        // member.
        removeFromParent();
        return engine::create<ArtifactSellScene>(granted);
    });
}

}
