#pragma once

#include "game/screens/quest/QuestMenuBaseLayer.h"

namespace korvan {

// The plain list of a section's quests.
class QuestMenuLayer : public QuestMenuBaseLayer {
public:
    static engine::Ref<QuestMenuLayer> create(const AssetToken& token, const QuestPlace& place)
    {
        return engine::create<QuestMenuLayer>(token, place);
    }
};

}
