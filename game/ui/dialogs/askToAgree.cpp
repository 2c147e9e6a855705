/*
 * Turns the dialog's separate callbacks into one of two outcomes, by a flag that they share and
 * that outlives this function.
 */
#include "game/ui/dialogs/askToAgree.h"

#include "game/base/Lock.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

void askToAgree(AbsDialog& question, std::function<void()> onAgreed, std::function<void()> onRefused)
{
    const auto hasAgreed = std::make_shared<bool>(false);
    // The flag is set before onAgreed runs, so that the dismissed callback doesn't take the
    // agreement for a refusal.
    const auto agree = question.dismissAfter([hasAgreed, onAgreed = std::move(onAgreed)] {
        *hasAgreed = true;
        callIfSet(onAgreed);
    });
    question.setYesCallback(agree);
    question.setOkCallback(agree);
    question.setDismissedCallback(Hold([hasAgreed, onRefused = std::move(onRefused)] {
        if (!*hasAgreed)
            callIfSet(onRefused);
    }));
    question.show();
}

}
