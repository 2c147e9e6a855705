/*
 * Turns a dialog's Yes and dismissal callbacks into exactly one of two answers.
 */
#include "game/screens/growth/common/askToAgree.h"

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

void askToAgree(AbsDialog& question, std::function<void()> onAgreed, std::function<void()> onRefused)
{
    // Shared by both callbacks, which outlive this call. The dismissal callback reads it to tell a
    // Yes from any other way out.
    const auto hasAgreed = std::make_shared<bool>(false);
    question.setYesCallback(question.dismissAfter([hasAgreed, onAgreed = std::move(onAgreed)] {
        *hasAgreed = true;
        onAgreed();
    }));
    question.setDismissedCallback([hasAgreed, onRefused = std::move(onRefused)] {
        if (!*hasAgreed)
            onRefused();
    });
    question.show();
}

}
