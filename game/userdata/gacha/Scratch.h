#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// One cell of a scratch card, and what was won in it.
class ScratchCardAttr {
public:
    ScratchCardAttr(int index, std::string scratchItemId)
        : index(index)
        , scratchItemId(std::move(scratchItemId))
    {
    }

    int getIndex() const { return index; }
    void setIndex(int value) { index = value; }
    const std::string& getScratchItemId() const { return scratchItemId; } // "" while it is covered
    void setScratchItemId(std::string id) { scratchItemId = std::move(id); }

private:
    int index;
    std::string scratchItemId;
};

// Why the server has covered the card again.
enum class ScratchCardResetType {
    NONE,
    ALL_WON, // every prize is found
    ALL_OPEN, // no cell was left
};

// The player's card of one scratch campaign.
class Scratch : public UserRow<Scratch, UserData::TYPE_SCRATCH> {
public:
    explicit Scratch(json_t* row);

    // A campaign that the player has no row for gives a card with nothing open.
    static std::shared_ptr<Scratch> get(const std::string& scratchMasterId);
    static std::shared_ptr<Scratch> createEmpty(const std::string& scratchMasterId);

    std::string getScratchMasterId() const { return text("scratch_master_id"); }
    int getRestScratchCount() const { return integer("rest_scratch_count"); }
    ScratchCardResetType getScratchCardReset() const;

    // The cells keep the server's order, and are the caller's own to change.
    const std::vector<std::shared_ptr<ScratchCardAttr>>& getScratchCard() const { return cells; }
    std::shared_ptr<ScratchCardAttr> getScratchCardAttrByIndex(int index) const;
    int getIndexCount() const { return static_cast<int>(cells.size()); }

    // Draws bring more scratches during chance time. Whether it is on, as of the server's last answer about this card.
    bool getIsChanceTime() const { return flag("is_chance_time"); }
    // Its limits are epoch seconds; the end is no longer part of it.
    long getChanceTimeStartedAt() const { return static_cast<long>(integer64("chance_time_started_at")); }
    long getChanceTimeCloseAt() const;
    bool isDuringChanceTime(long now) const;
    long getRestChanceTimeLimit(long now) const { return getChanceTimeCloseAt() - now; }

private:
    std::vector<std::shared_ptr<ScratchCardAttr>> cells;
};

}
