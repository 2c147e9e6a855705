/*
 * Runs one dialog through three states of a single layout: the question, the celebration, and the
 * button that closes it. setupContent fills the texts and picks the widgets for enough or for too
 * few copies. A yes with enough copies locks the dialog and calls the opener's callback; the
 * opener answers through onStrengthenSuccess, whose animation events bring in the new level and at
 * last unlock the dialog. touchEnabled gates the buttons throughout, so each path that clears it
 * without closing has to set it again.
 */
#include "game/screens/garage/parts/BikeStrengthenConfirmDialog.h"

#include "engine/timeline/QAVNode.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    COMPLETED = 1,
    PICTURE = 3,
    OWNED = 4,
    NEEDED = 6,
    OWNED_CAPTION = 8,
    NEEDED_CAPTION = 10,
    READY_BAR = 16,
    READY_COUNT = 17,
    NEXT_LEVEL = 18,
    ARROW = 20,
    REFUSE = 30,
    AGREE = 31,
    NEXT_SKILL = 32,
    SKILL = 37,
    LEVEL = 41,
    YES_WHEN_SHORT = 42,
    COUNT = 43,
    BAR = 45,
    DONE = 49,
    QUESTION = 58,
};
// What comes and goes together. Those without a name are ornaments of some layouts.
constexpr std::initializer_list<int> OF_QUESTION{ QUESTION, REFUSE, AGREE, OWNED, NEEDED, OWNED_CAPTION, NEEDED_CAPTION,
    READY_BAR, READY_COUNT, 9, 11, 12, 13, 14, 19, 26, 28, 50 };
constexpr std::initializer_list<int> OF_COMPLETED{ COMPLETED, 23 };
constexpr std::initializer_list<int> OF_DONE{ DONE, 48 };

}

void BikeStrengthenConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal64, Resources::QAV::BikePartsEnhance);
}

bool BikeStrengthenConfirmDialog::init(const AssetToken& assets, const PartsInfo& shown)
{
    // Stored before the base init, so that the part is there whenever the base class asks for the
    // content.
    parts = shown;
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> BikeStrengthenConfirmDialog::setupContent(LayoutLoader*)
{
    layout = loadLayout(token, Resources::Layout::Modal64);
    BikeGarageManager::addVerticalArrowActionToNode(layout->child(ARROW));
    layout->onTap(REFUSE, [this] { onNoClicked(); });
    layout->onTap(DONE, [this] { onCompletedClicked(); });
    // These two groups stay hidden until showNewLevel() and finish() bring them out.
    setOptionalVisible(*layout, OF_COMPLETED, false);
    setOptionalVisible(*layout, OF_DONE, false);
    showPart();
    showCopies();
    return layout;
}

void BikeStrengthenConfirmDialog::showPart()
{
    const auto picture = BikePartsThumbnailNode::create(token, parts->thumbnail);
    thumbnail = picture;
    UIUtil::fixScaleToNode(layout->child(PICTURE), picture);

    const int level = parts->level;
    // With a maxLevel of 10, a part at 9 gets the "max" text for its next level, since 9 + 1
    // reaches 10; a part at 8 gets the plain text with 9.
    const bool isNextBest = level + 1 >= parts->maxLevel;
    const std::pair<Tag, std::string> texts[] = {
        { QUESTION, tableText("bike_garage_enhance_confirm", parts->name) },
        { COMPLETED, tableText("bike_garage_enhance_completed", parts->name) },
        { LEVEL, tableText("bike_garage_enhance_level", level) },
        { SKILL, parts->describeSkill(level) },
        { NEXT_LEVEL,
            tableText(isNextBest ? "bike_garage_enhance_level_max" : "bike_garage_enhance_level", level + 1) },
        { NEXT_SKILL, parts->describeSkill(level + 1) },
    };
    for (const auto& [tag, text] : texts)
        layout->write(tag, text);
}

void BikeStrengthenConfirmDialog::showCopies()
{
    // The stock is cut to the highest count shown, and the cut number also decides canStrengthen,
    // so texts, bar and button agree.
    const int owned = std::min(parts->countInStock(), BikeMainParts::HIGHEST_SHOWN_COUNT);
    const int needed = parts->nextCount;
    canStrengthen = owned >= needed;
    const Tag count = canStrengthen ? READY_COUNT : COUNT;
    const Tag bar = canStrengthen ? READY_BAR : BAR;
    layout->write(OWNED, tableText("dialog_modal64.4", double(owned)));
    layout->write(NEEDED, tableText("dialog_modal64.4", double(needed)));
    layout->write(count, tableText("common_number2", owned, needed));
    // With 3 copies of 4 the bar stands at 75. Enough copies give a fixed 100, because 6 of 4
    // would come to 150, and a need of 0 takes that branch too instead of being divided by.
    layout->child<ProgressBarNode>(bar)->setValue(canStrengthen ? 100 : 100.0f * owned / needed);
    // Either button leads to the same handler, which looks at canStrengthen again to choose
    // between the purchase of the level and the notice.
    layout->onTap(canStrengthen ? AGREE : YES_WHEN_SHORT, [this] { onYesClicked(); });
    if (canStrengthen)
        layout->hideChildren({ COUNT, BAR, YES_WHEN_SHORT });
    else
        layout->hideChildren({ READY_COUNT, READY_BAR, AGREE });
}

void BikeStrengthenConfirmDialog::onYesClicked()
{
    if (!touchEnabled)
        return;
    // Cleared before anything else happens, so a second tap can't start a second call. It comes
    // back in finish(), or when the notice about missing copies is closed.
    touchEnabled = false;
    if (canStrengthen) {
        // The back button must not close the dialog while the opener's call is under way; finish()
        // turns it on again.
        setAndroidBackButtonEnabled(false);
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(getCallback(Choice::Yes));
        return;
    }
    MenuSound::play(MenuSound::CANCEL);
    const auto notice = CommonDialog::create(token, tableText("bike_garage_not_strengthen_dialog.message"));
    // The callback touches a member, so it is tied to the life of this dialog, which the notice
    // doesn't own.
    notice->setDismissedCallback(whileAlive(this, [this] { touchEnabled = true; }));
    notice->show();
}

void BikeStrengthenConfirmDialog::onNoClicked()
{
    leave(MenuSound::CANCEL);
}

void BikeStrengthenConfirmDialog::onCompletedClicked()
{
    leave(MenuSound::DECIDE01);
}

void BikeStrengthenConfirmDialog::leave(MenuSound::BankEffect sound)
{
    // Does nothing while a yes is being answered or the animation plays, so the dialog is still
    // there for the outcome.
    if (!touchEnabled)
        return;
    MenuSound::play(sound);
    dismiss();
}

void BikeStrengthenConfirmDialog::dismiss()
{
    // Every way of closing that comes through here blocks the buttons first, so none of them
    // answers during the closing.
    touchEnabled = false;
    AbsDialog::dismiss();
}

// It may have grown before, by a call whose answer was lost and is given now.
void BikeStrengthenConfirmDialog::onStrengthenSuccess(const PartsInfo& grown)
{
    // Replaced first, because both the glow below and the picture in showNewLevel() are taken from
    // the grown part.
    parts = grown;
    MenuSound::play(MenuSound::BIKE_ENHANCE);
    const auto show = QAVNode::create(assetPath(token, Resources::QAV::BikePartsEnhance));
    // Without the animation its events would never come and the dialog would stay locked, so both
    // of their steps are done at once.
    if (!show) {
        showNewLevel();
        return finish();
    }
    show->update(0);
    playLabel(show, "scene", "start");
    playLabel(show, "thumbnailGlow", parts->isMain ? "core" : "accessory");
    // The timeline sets the pace: "levelUp" swaps the question for the completed text while it
    // still plays, and "end" unlocks the dialog.
    show->getAnimation().AddEventHandler("levelUp", [this] { showNewLevel(); });
    show->getAnimation().AddEventHandler("end", [this] { finish(); });
    Node* holder = layout->child(PICTURE);
    show->setPosition(holder->getContentSize().center());
    holder->addChild(show);
}

void BikeStrengthenConfirmDialog::showNewLevel()
{
    setOptionalVisible(*layout, OF_QUESTION, false);
    setOptionalVisible(*layout, OF_COMPLETED, true);
    // The node that showPart() put into the layout is filled again, not replaced.
    thumbnail->setData(parts->thumbnail);
}

void BikeStrengthenConfirmDialog::finish()
{
    touchEnabled = true;
    setAndroidBackButtonEnabled(true);
    setOptionalVisible(*layout, OF_DONE, true);
}

}
