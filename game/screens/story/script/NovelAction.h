#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/story/script/NovelWords.h"

namespace korvanfbs {
struct NovelAction;
}

namespace korvan {

// One thing that a story does: a character enters, a line is spoken, the music changes. It has its own copy of the
// row's texts, so a story plays on while the tables are replaced. docs/stories.md says what each type's values mean.
class NovelAction {
public:
    static std::shared_ptr<NovelAction> createFromAction(const korvanfbs::NovelAction* row);

    novel::Type getType() const { return type; }
    novel::Target getTarget() const { return target; }
    // A line that names none has the plain one of its side, or of a narration.
    novel::Balloon getBalloon() const { return balloon; }

    const std::string& getValue() const { return value; }
    const std::string& getValue2() const { return value2; }
    const std::string& getValue3() const { return value3; }
    const std::string& getFullVoice() const { return fullVoice; }
    bool getToggleValue() const { return value == "on"; }

    // A narration on an overlay.
    bool getFullscreen() const { return target == novel::Target::NONE && isOverlay(balloon); }

    void getRequiredAssets(AssetNames& files) const;

private:
    novel::Type type = novel::Type::SET;
    novel::Target target = novel::Target::NONE;
    novel::Balloon balloon = novel::Balloon::NONE;
    std::string value;
    std::string value2;
    std::string value3;
    std::string fullVoice;
};

using NovelActionPtr = std::shared_ptr<NovelAction>;

}
