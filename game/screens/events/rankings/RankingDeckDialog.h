#pragma once

#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/decks/RankedDeck.h"

namespace korvan {

// The deck with which somebody holds a place in a ranking. A tap on a unit opens its page.
class RankingDeckDialog : public AbsDialog {
public:
    using Deck = std::shared_ptr<RankedDeck>;

    // Asks the server for the deck, and shows a notice when there is none. `isInDavozi`: that rider is in the partner's
    // app, where the player can visit them.
    static void open(const std::string& rankingId, const std::string& userId, bool isInDavozi);

    static engine::Ref<RankingDeckDialog> create(const AssetToken& token, const Deck& deck, bool isInDavozi)
    {
        return engine::create<RankingDeckDialog>(token, deck, isInDavozi);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const RankedDeck& deck);
    bool init(const AssetToken& token, const Deck& deck, bool isInDavozi);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    engine::Ref<LayoutLoaderNode> createPanel() const;
    void showTotals(LayoutLoaderNode& panel) const;
    void showBike(LayoutLoaderNode& panel) const;

    Deck deck;
    bool isInDavozi = false;
};

}
