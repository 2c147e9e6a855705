#pragma once

#include <string>
#include <string_view>

namespace korvan {

// How one error code of the game server is shown, and what follows its dialog.
struct ServerErrorRule {
    enum Trait {
        NO_DIALOG = 1 << 0,
        SHOWS_CODE = 1 << 1, // the text takes the code as its argument
        NOT_CANCELABLE = 1 << 2, // nor is any later dialog of the same list of errors
        OK_TO_TITLE = 1 << 3, // OK ends the list of errors there; without this or the next, it shows the next one
        OK_TO_HOME = 1 << 4,
        DELETES_BATTLE_SNAPSHOT = 1 << 5,
        FORGETS_USER_ID = 1 << 6,
    };

    int code = 0;
    std::string_view textKey;
    int traits = 0;

    // Every code has a rule: an unknown one shows its number and leads to the title.
    static ServerErrorRule of(int code);
    // For a player whom the title would cost something. What has side effects, or would meet any other call too, leads
    // there all the same.
    ServerErrorRule staying() const;

    bool has(Trait trait) const { return traits & trait; }
    std::string getText() const;

    // What the error does to the device's data. It is done before the dialog opens, so that it holds without an OK.
    void runSideEffects() const;
    bool hasSideEffects() const { return has(DELETES_BATTLE_SNAPSHOT) || has(FORGETS_USER_ID); }
};

}
