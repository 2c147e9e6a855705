/*
 * Puts the failure of a call into words and shows them in a notice, which can't be cancelled, so
 * that its OK leads to the retry.
 */
#include "game/ui/dialogs/offerRetry.h"

#include "game/app/loading/describeStorageShortage.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

std::string getRetryText(const std::vector<GameServerError>& errors)
{
    if (errors.empty())
        return getFailureText("dialog_retry_minus_one");

    std::vector<std::string> codes;
    // Errors with the codes 12 and 40 give "12, 40"; a code that occurs twice is listed twice.
    for (const GameServerError& error : errors)
        codes.push_back(std::to_string(error.getCode()));
    return tableText("dialog_retry", StringUtil::join(codes, ", "));
}

void offerRetry(const std::vector<GameServerError>& errors, std::function<void()> retry)
{
    auto dialog = CommonDialog::createNotice(nullptr, getRetryText(errors));
    dialog->setOkCallback(dialog->dismissAfter(std::move(retry)));
    dialog->show();
}

}
