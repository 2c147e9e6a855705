/*
 * Sets up a question with two answer buttons and a text about spending limits, which
 * getOverLimitText() chooses for the present player. What follows from an answer is not decided
 * here.
 */
#include "game/screens/shop/age/ShopAgeSelectDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/translated.h"
#include "game/screens/shop/age/getOverLimitText.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { LIMITS = 15 };
}

void ShopAgeSelectDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal15);
}

Ref<Node> ShopAgeSelectDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_DOUBLE_ORANGE);
    // The labels belong to the button pair chosen above, so their words are set after it.
    getDoubleOrangeLeftLabel()->setString(translated("19歳以下"));
    getDoubleOrangeRightLabel()->setString(translated("20歳以上"));

    auto layout = loadLayout(token, Resources::Layout::Modal15);
    layout->write(LIMITS, getOverLimitText());
    return layout;
}

void ShopAgeSelectDialog::playSoundOf(Choice choice) const
{
    // The right answer gets the execute sound here, and every other choice keeps the base class's.
    if (choice == Choice::DoubleOrangeRight)
        playExecuteSound();
    else
        AbsDialog::playSoundOf(choice);
}

}
