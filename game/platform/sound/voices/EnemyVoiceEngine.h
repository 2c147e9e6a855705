#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/schema/enemies_rows.h"
#include "game/platform/Singleton.h"

namespace korvan {

// The line that an enemy speaks with a skill. It follows the player's setting for unit voices.
class EnemyVoiceEngine : public Singleton<EnemyVoiceEngine> {
public:
    bool canSayEnemyVoice() const;
    void say(const AssetToken& token, const rows::EnemySkill& skill) const;
};

}
