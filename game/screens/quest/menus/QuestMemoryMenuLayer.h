#pragma once

#include "game/screens/quest/SectionBannerMenuLayer.h"

namespace korvan {

// The past events of one kind, which can be ridden again for as long as the player likes: no schedule counts here.
class QuestMemoryMenuLayer : public SectionBannerMenuLayer {
public:
    // The kind is a place among the chapters of the quest memories; an unknown one stands for the first.
    static engine::Ref<QuestMemoryMenuLayer> create(const AssetToken& token, int typeIndex)
    {
        return engine::create<QuestMemoryMenuLayer>(token, typeIndex);
    }
    // Of every kind.
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, int typeIndex);

    static Sections getAvailableSections(const ChapterMaster& chapter);

private:
    engine::Ref<Banner> createBanner(const Section& section) override;
    void fillBanner(Banner& banner, const Section& section) override;
};

}
