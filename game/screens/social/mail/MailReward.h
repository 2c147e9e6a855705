#pragma once

#include "game/base/Json.h"

#include <map>
#include <string>
#include <vector>

namespace korvan {

class Mail;

enum class MailRewardType { NONE, SC1, SC2, HC, UNIT, RING, ARTIFACT, GACHA_TICKET, QUEST_OPEN_KEY, BIKE_SKIN, ANIMA };

// One line of what the player has got.
struct MailRewardData {
    MailRewardType type = MailRewardType::NONE;
    std::string masterId = {};
    int count = 0;
    int level = 0;
};

// What reading many mails at once has brought, in the order of the answer. Each mail has lines of its own.
class MailReward {
public:
    // Of tickets, keys and mail that a full purse keeps unread, an answer only tells what there is now, so it takes
    // what was there before the call.
    struct Held {
        static Held now();

        int questKeys = 0;
        long chips = 0;
        std::map<std::string, int> tickets = {};
        std::vector<std::shared_ptr<Mail>> unread = {};
    };

    static std::shared_ptr<MailReward> create(const JsonPtr& answer, const Held& before);

    const std::vector<MailRewardData>& getDataList() const { return dataList; }
    // What says that there was no room for more.
    const std::vector<std::string>& getFullPurses() const { return fullPurses; }

private:
    void addMail(const json_t* mail);
    void addAmounts(const json_t* mail, const json_t* rest);
    void leaveOutLostChips(long gained);
    void addTotals(const json_t* answer, const Held& before);
    void addEach(const json_t* list, const char* idKey, MailRewardType type);

    std::vector<MailRewardData> dataList;
    std::vector<std::string> fullPurses;
};

}
