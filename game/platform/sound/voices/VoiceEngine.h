#pragma once

#include "game/platform/Singleton.h"
#include "game/platform/sound/voices/VoiceLines.h"

namespace korvan {

// The three guides of the menus: the scientist in the lab, the headhunter at the gacha, the researcher of the special
// quests. An event can replace their lines with those of a special voice row.
class VoiceEngine : public Singleton<VoiceEngine> {
public:
    enum Type : int {
        SHOW_COMPOSE,
        START_ENHANCE,
        START_EVOLVE,
        START_SELL,
        SHOW_GACHA,
        START_GACHA,
        SHOW_SPECIAL_QUEST,
        START_SPECIAL_QUEST,
    };

    // With a special id only that row's lines count, even when it has none.
    void play(const AssetToken& token, Type type, const std::string& specialVoiceId = "") const;
    void playRandomVoice(const AssetToken& token, const VoiceLines& lines) const;

    static VoiceLines getTargetVoiceFileNameListByType(Type type, const std::string& specialVoiceId);
    static void getRequiredContentAssets(
        AssetNames& names, Type type, const std::vector<std::string>& specialVoiceIds = {});
};

}
