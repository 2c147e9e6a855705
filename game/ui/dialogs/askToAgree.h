#pragma once

#include <functional>

namespace korvan {

class AbsDialog;

// Shows a question to which a screen waits for the answer. `onAgreed` follows a Yes or an OK. Every other way out, the
// X and the back key included, is a refusal, which is told once the dialog has gone, be it with its scene: so the asker
// is always freed.
//
//     askToAgree(*dialog, whileAlive(this, [this] { start(); }), lock.hold());
void askToAgree(AbsDialog& question, std::function<void()> onAgreed, std::function<void()> onRefused);

}
