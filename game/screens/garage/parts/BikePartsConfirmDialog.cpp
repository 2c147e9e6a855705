/*
 * Asks a question about one or two parts and calls back on a yes. ask gathers the files, creates
 * the dialog and gives it the callback; init keeps what setupContent reads. The question picks the
 * layout, texts and sound through wordingOf, while a part's position in the list picks its panel,
 * so the caller's order decides where it appears.
 */
#include "game/screens/garage/parts/BikePartsConfirmDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using Resources::Layout::Modal67;
using Resources::Layout::Modal68;

namespace {

// ARROW has the same number as a text of Modal68, but it is looked up only for Overwrite, which
// uses Modal67.
enum Tag { ARROW = 1, REFUSE = 30, AGREE = 31 };

// Where the window shows a part.
struct Panel {
    int picture;
    int name;
    int skill;
};
// One row for each part in the order given, so there can be at most two. For Overwrite the old
// part takes 15, 11 and 13 and the new one 3, 2 and 5.
constexpr Panel PANELS[] = { { 15, 11, 13 }, { 3, 2, 5 } };

struct Wording {
    Resources::Layout layout;
    std::vector<std::pair<int, const char*>> texts;
    MenuSound::BankEffect yesSound = MenuSound::DECIDE01;
};

const Wording& wordingOf(BikePartsConfirmDialog::Question question)
{
    // The rows must stand in the order of Question, whose value is the index: Overwrite 0,
    // Disappear 1, NotRemove 2. A row that names no sound gets DECIDE01.
    static const Wording WORDINGS[] = {
        { Modal67, { { 6, "dialog_modal67.6" } } },
        { Modal68, { { 1, "dialog_modal68.1" }, { 6, "dialog_modal68.6" } } },
        { Modal68,
            { { 23, "dialog_modal68.empty.23" }, { 1, "dialog_modal68.empty.1" }, { 6, "dialog_modal68.empty.6" } },
            MenuSound::BIKE_RECYCLE },
    };
    return WORDINGS[static_cast<int>(question)];
}

}

void BikePartsConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Modal67, Modal68);
}

void BikePartsConfirmDialog::ask(Question question, const std::vector<PartsInfo>& parts, Callback onYes)
{
    AssetNames files;
    getRequiredAssets(files);
    for (const PartsInfo& part : parts)
        BikePartsThumbnailNode::getRequiredContentAssets(files, part.thumbnail);
    openScreen(files, [=](const AssetToken& token) {
        const auto dialog = engine::create<BikePartsConfirmDialog>(token, question, parts);
        dialog->setYesCallback(onYes);
        return dialog;
    });
}

bool BikePartsConfirmDialog::init(const AssetToken& assets, Question asked, const std::vector<PartsInfo>& shown)
{
    // Both are set before the base's init, so that they are in place when setupContent is called.
    question = asked;
    parts = shown;
    if (!AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    return true;
}

Ref<Node> BikePartsConfirmDialog::setupContent(LayoutLoader*)
{
    const Wording& wording = wordingOf(question);
    const auto layout = loadLayout(token, wording.layout);
    for (const auto& [tag, key] : wording.texts)
        layout->write(tag, tableText(key));
    for (size_t index = 0; index < parts.size(); ++index) {
        const Panel& panel = PANELS[index];
        UIUtil::fixScaleToNode(
            layout->child(panel.picture), BikePartsThumbnailNode::create(token, parts[index].thumbnail));
        layout->write(panel.name, parts[index].name);
        layout->write(panel.skill, parts[index].describeSkill(parts[index].level));
    }
    if (question == Question::Overwrite)
        BikeGarageManager::addVerticalArrowActionToNode(layout->child(ARROW));
    layout->onTap(REFUSE, [this] { onCancelClicked(); });
    layout->onTap(AGREE, [this, sound = wording.yesSound] {
        // Lets only the first tap count; another one while the dialog closes would give the answer
        // twice. dismiss comes before the callback, so a question that follows, as Disappear does
        // after Overwrite, is opened when this one is already on its way out.
        if (isDismissing)
            return;
        MenuSound::play(sound);
        dismiss();
        callIfSet(getCallback(Choice::Yes));
    });
    return layout;
}

}
