/*
 * Collects a year, a month and a day from three edit boxes and hands them on as numbers once that
 * day is over. Typed text is reduced to digits at each change, and a box's text reaches its member
 * when editing returns. OK judges those members, not the boxes.
 */
#include "game/screens/shop/age/BirthdayinputDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/base/leadingNumber.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/shop/age/getOverLimitText.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/clock/Time.h"

#include <ctime>

namespace korvan {

using namespace engine;

namespace {

enum Tag { YEAR = 4, MONTH = 6, DAY = 8, LIMITS = 21 };

// Whether the day has ended. A month or a day out of range runs on into the next one.
bool isPast(int year, int month, int day)
{
    // mktime() carries a day too many into the next month: 31 December 2000 becomes day 32, and so
    // the start of 1 January 2001 in local time. Months below 1 count as January and years before
    // 1900 as 1900.
    std::tm dayAfter{ .tm_mday = day + 1, .tm_mon = std::max(month - 1, 0), .tm_year = std::max(year - 1900, 0) };
    const std::time_t start = std::mktime(&dayAfter);
    // A date that mktime() can't express gives -1 and counts as not past.
    return start != -1 && start <= Time::now();
}

}

void BirthdayinputDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal12);
}

Ref<Node> BirthdayinputDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_OK);
    auto layout = loadLayout(token, Resources::Layout::Modal12);
    for (const auto& [tag, length] : { std::pair(YEAR, 4), { MONTH, 2 }, { DAY, 2 } }) {
        if (auto* box = layout->getChildByTag<EditBox>(tag)) {
            box->setMaxLength(length);
            box->setDelegate(this);
        }
    }
    layout->write(LIMITS, getOverLimitText());
    return layout;
}

void BirthdayinputDialog::editBoxTextChanged(EditBox* box, const std::string& text)
{
    std::string digits;
    for (const char letter : text) {
        if (letter >= '0' && letter <= '9')
            digits += letter;
        else
            MenuSound::play(MenuSound::CANCEL);
    }
    // The whole text is written back, so a pasted "19a9" becomes "199", with one cancel sound for
    // the letter.
    box->setText(digits);
}

void BirthdayinputDialog::editBoxReturn(EditBox* box)
{
    switch (box->getTag()) {
    case YEAR: year = box->getText(); break;
    case MONTH: month = box->getText(); break;
    case DAY: day = box->getText(); break;
    default: break;
    }
}

void BirthdayinputDialog::onOkClicked()
{
    const int numbers[] = { leadingNumber(year), leadingNumber(month), leadingNumber(day) };
    // Checked on the texts, so that an empty box is refused whatever number it would give.
    const bool isComplete = !year.empty() && !month.empty() && !day.empty();
    if (!isComplete || !isPast(numbers[0], numbers[1], numbers[2]))
        return MenuSound::play(MenuSound::CANCEL);

    MenuSound::play(MenuSound::DECIDE01);
    callIfSet(onFinished, numbers[0], numbers[1], numbers[2]);
}

}
