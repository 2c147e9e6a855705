#pragma once

#include <functional>

namespace korvan {

class AbsDialog;

// Shows a question. Any way out but Yes is a refusal, which is told once the dialog has gone.
void askToAgree(AbsDialog& question, std::function<void()> onAgreed, std::function<void()> onRefused);

}
