#pragma once

#include "game/screens/quest/QuestMenuBaseLayer.h"

namespace korvan {

class SimpleSpecialQuestLayer;

// The quests of a section of the kind "special", which may have a page of information.
class SpecialQuestMenuLayer : public QuestMenuBaseLayer {
public:
    static constexpr char SECTION_TYPE[] = "special";

    static engine::Ref<SpecialQuestMenuLayer> create(const AssetToken& token, const QuestPlace& place)
    {
        return engine::create<SpecialQuestMenuLayer>(token, place);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const QuestPlace& place) override;

    engine::Rect getTouchableRect() override;

private:
    SimpleSpecialQuestLayer* simpleSpecialQuestLayer = nullptr; // null where the section names no information
};

}
