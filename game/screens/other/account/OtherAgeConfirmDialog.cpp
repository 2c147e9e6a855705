#include "game/screens/other/account/OtherAgeConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/storvex/Payment.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/shop/AgeVerification.h"

namespace korvan {

using storvex::AgeGroup;

namespace {

enum Tag { INTRODUCTION = 15, MESSAGE = 22 };

constexpr std::pair<AgeGroup, const char*> TEXTS[] = {
    { AgeGroup::UNDER_15, "dialog_modal26.22_15" },
    { AgeGroup::FROM_16_TO_19, "dialog_modal26.22_16_19" },
    { AgeGroup::OVER_20, "dialog_modal26.22_20" },
};

const char* textOfUnsubmitted()
{
    const AgeVerification noted = UserSettings::getAgeVerification(); // by the shops, which may ask nothing more
    return noted == AGE_VERIFICATION_UNDER_20 || noted == AGE_VERIFICATION_20_AND_OVER
        ? "dialog_modal26.22_16_19_without_birthday"
        : "dialog_modal26.22_unknown";
}

}

void OtherAgeConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal26);
}

engine::Ref<engine::Node> OtherAgeConfirmDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_OK);
    auto layout = loadLayout(token, Resources::Layout::Modal26);
    layout->write(INTRODUCTION, tableText("dialog_modal26.15"));
    message = layout->child<Label>(MESSAGE);
    const std::string ownWords = message->getString();
    message->setString(tableText("common_loading01.26_3")); // nobody has to wait for the answer

    const auto onAnswer = [=, this](const storvex::AgeVerification& age) {
        message->setString(ownWords);
        showGroup(age.group());
    };
    const auto onFailure = [this](int code, const std::string&) {
        message->setVisible(false);
        CommonDialog::create(token, tableText("dialog_error_unknown_needs_retry", code))->show();
    };
    storvex::Payment::getInstance()->verifyAge(whileAlive(this, onAnswer), whileAlive(this, onFailure));
    return layout;
}

// A group that nobody knows keeps the layout's own words.
void OtherAgeConfirmDialog::showGroup(AgeGroup group)
{
    const auto* known = std::ranges::find(TEXTS, group, &std::pair<AgeGroup, const char*>::first);
    if (group == AgeGroup::UNSUBMITTED)
        message->setString(tableText(textOfUnsubmitted()));
    else if (known != std::end(TEXTS))
        message->setString(tableText(known->second));
}

}
